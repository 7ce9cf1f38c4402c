#include "AnalyticsManager/AnalyticsManager.h"

namespace kzutil
{
AnalyticsManager* AnalyticsManager::Instance()
{
    static AnalyticsManager manager;
    return &manager;
}

void AnalyticsManager::LogEventWithParameters(const std::string& category, const std::string& action, const std::string& label)
{
    EnterView(category + " " + action + " " + label);
}

void AnalyticsManager::LogEventWithParameters(const std::string& category, const std::string& action, const std::string& label, int value)
{
    EnterView(category + " " + action + " " + label + " " + std::to_string(value));
}

void AnalyticsManager::EnterView(const std::string& viewName)
{
    if (reader)
        reader(viewName);
}
}
