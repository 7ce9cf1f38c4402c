// AnalyticsManager.h
// Takes the reports of what players do. Nobody reads them yet.
#pragma once

#include <functional>
#include <string>

namespace kzutil
{
class AnalyticsManager
{
public:
    static AnalyticsManager* Instance();

    std::string GetModuleType(const std::string&) const { return ""; }         // no module sends them on
    void LogEventWithParameters(const std::string& category, const std::string& action, const std::string& label);
    void LogEventWithParameters(const std::string& category, const std::string& action, const std::string& label, int value);
    void EnterView(const std::string& viewName);

    std::function<void(const std::string&)> reader;     // of one line for each report
};
}
