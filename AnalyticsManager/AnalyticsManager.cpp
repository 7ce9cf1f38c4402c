/*
 * Passes each report to the ready module, or drops it without a word when there is none. Nothing
 * is queued, so a report made too early isn't sent later. The overloads that take a map split it
 * into single reports and send these through the overloads that take three texts, so the module
 * itself never sees a map.
 */
#include "AnalyticsManager/AnalyticsManager.h"

#include "AnalyticsManager/AnalyticsConnectorJava.h"
#include "CoreFramework/PluginRegistry.h"

using namespace kzutil;
using kzinternal::AnalyticsConnector;

static const kzinternal::PluginAttribute plugin(14, [] {
    // Ties the type name "google" to a factory for the phone's connector, on behalf of
    // AnalyticsManager.
    PluginRegistry::RegisterModuleType(
        { "google", [](const std::string& moduleIdentifier, const std::string& moduleType) {
             return std::make_unique<kzinternal::AnalyticsConnectorJava>(moduleIdentifier, moduleType, "com.kz.framework.AnalyticsBackendGoogle");
         } },
        ClassInfo::Of<AnalyticsManager>());
});

void AnalyticsManager::LogEvent(const std::string& eventName, const std::string& moduleIdentifier)
{
    if (AnalyticsConnector* module = ReadyModule(moduleIdentifier))
        module->LogEvent(eventName);
}

void AnalyticsManager::LogEvent(const std::string& eventName, int32_t eventValue, const std::string& moduleIdentifier)
{
    if (AnalyticsConnector* module = ReadyModule(moduleIdentifier))
        module->LogEvent(eventName, eventValue);
}

void AnalyticsManager::LogEventWithParameters(const std::string& eventCategory, const std::string& eventAction, const std::string& eventLabel, const std::string& moduleIdentifier)
{
    if (AnalyticsConnector* module = ReadyModule(moduleIdentifier))
        module->LogEventWithParameters(eventCategory, eventAction, eventLabel);
}

void AnalyticsManager::LogEventWithParameters(const std::string& eventCategory, const std::string& eventAction, const std::string& eventLabel, int32_t eventValue, const std::string& moduleIdentifier)
{
    if (AnalyticsConnector* module = ReadyModule(moduleIdentifier))
        module->LogEventWithParameters(eventCategory, eventAction, eventLabel, eventValue);
}

void AnalyticsManager::LogEventWithParameters(const std::string& eventName, const Parameters& parameters, const std::string& moduleIdentifier)
{
    // The event's name becomes the category, each key the action and each value the label. For
    // "level" with mode=hard and stars=3 the module gets (level, mode, hard) and then (level,
    // stars, 3), in the order of the keys. An empty map sends nothing.
    for (const auto& [key, value] : parameters)
        LogEventWithParameters(eventName, key, value, moduleIdentifier);
}

void AnalyticsManager::LogEventWithParameters(const std::string& eventName, const Parameters& parameters, int32_t eventValue, const std::string& moduleIdentifier)
{
    // The number is repeated with every parameter: two parameters and the value 5 make two reports
    // of 5 each, which add up to 10 if somebody sums them.
    for (const auto& [key, value] : parameters)
        LogEventWithParameters(eventName, key, value, eventValue, moduleIdentifier);
}

void AnalyticsManager::LogTimedEvent(const std::string& eventName, const std::string& moduleIdentifier)
{
    if (AnalyticsConnector* module = ReadyModule(moduleIdentifier))
        module->LogTimedEvent(eventName);
}

void AnalyticsManager::LogTimedEventWithParameters(const std::string& eventCategory, const std::string& eventAction, const std::string& eventLabel, const std::string& moduleIdentifier)
{
    if (AnalyticsConnector* module = ReadyModule(moduleIdentifier))
        module->LogTimedEventWithParameters(eventCategory, eventAction, eventLabel);
}

void AnalyticsManager::LogTimedEventWithParameters(const std::string& eventName, const Parameters& parameters, const std::string& moduleIdentifier)
{
    // Starts one timed event for each parameter, not one for the whole map.
    for (const auto& [key, value] : parameters)
        LogTimedEventWithParameters(eventName, key, value, moduleIdentifier);
}

void AnalyticsManager::EndTimedEvent(const std::string& eventName, const std::string& moduleIdentifier)
{
    // The manager doesn't remember which timed events are running, so a name that was never
    // started is passed on too.
    if (AnalyticsConnector* module = ReadyModule(moduleIdentifier))
        module->EndTimedEvent(eventName);
}

void AnalyticsManager::EnterView(const std::string& viewName, const std::string& moduleIdentifier)
{
    if (AnalyticsConnector* module = ReadyModule(moduleIdentifier))
        module->EnterView(viewName);
}

kzinternal::ServiceManager::Module AnalyticsManager::CreateDummyConnector(const std::string& moduleIdentifier)
{
    // The plain connector's log methods have empty bodies, so what reaches this module is
    // forgotten.
    return std::make_unique<kzinternal::BackendDummy<AnalyticsConnector>>(moduleIdentifier);
}
