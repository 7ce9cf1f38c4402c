// AnalyticsConnectorJava.h
// Gives the reports to the phone.
#pragma once

#include "AnalyticsManager/AnalyticsManager.h"
#include "CoreFramework/PhoneConnector.h"
#include "Host/AnalyticsService.h"

namespace kzinternal
{
// Turns the connector's overloads into service methods with names of their own, each told the
// ModuleIdentifier. Nothing is kept or checked here.
class AnalyticsConnectorJava : public PhoneConnector<kzutil::AnalyticsManager, AnalyticsService>
{
public:
    using PhoneConnector::PhoneConnector;
    void LogEvent(const std::string& name) override { service().logEvent(ModuleIdentifier, name); }
    // The number needs its own service method; it isn't folded into the name.
    void LogEvent(const std::string& name, int32_t value) override { service().logEventWithValue(ModuleIdentifier, name, value); }
    void LogEventWithParameters(const std::string& category, const std::string& action, const std::string& label) override
    {
        // The order category, action, label has to be kept: all three are plain text, so the
        // compiler wouldn't notice a swap.
        service().logEventWithParameters(ModuleIdentifier, category, action, label);
    }
    void LogEventWithParameters(const std::string& category, const std::string& action, const std::string& label, int32_t value) override
    {
        service().logEventWithParametersAndValue(ModuleIdentifier, category, action, label, value);
    }
    void LogTimedEvent(const std::string& name) override { service().logTimedEvent(ModuleIdentifier, name); }
    void LogTimedEventWithParameters(const std::string& category, const std::string& action, const std::string& label) override
    {
        service().logTimedEventWithParameters(ModuleIdentifier, category, action, label);
    }
    // Only the name goes along, so it must be the same text that LogTimedEvent was given.
    void EndTimedEvent(const std::string& name) override { service().endTimedEvent(ModuleIdentifier, name); }
    void EnterView(const std::string& view) override { service().enterView(ModuleIdentifier, view); }
};
}
