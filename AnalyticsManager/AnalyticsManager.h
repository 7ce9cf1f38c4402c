// AnalyticsManager.h
// Takes the reports of what players do to the module that wants them. This game has none: they end here.
#pragma once

#include "AnalyticsManager/AnalyticsConnector.h"
#include "CoreFramework/AbstractManager.h"

namespace kzutil
{
// AbstractManager wants a type for its listeners, and this empty one fills the place.
struct AnalyticsDelegate {};                    // reports have no answers

// Goes one way only: reports go out to a module and no message comes back to a listener.
class AnalyticsManager : public kzinternal::AbstractManager<AnalyticsManager, kzinternal::AnalyticsConnector, AnalyticsDelegate>
{
public:
    using Parameters = std::map<std::string, std::string>;

    // A second text is the module and not part of the event; only a number in that place is a
    // value.
    void LogEvent(const std::string& eventName, const std::string& moduleIdentifier = "");
    void LogEvent(const std::string& eventName, int32_t eventValue, const std::string& moduleIdentifier = "");
    // Three texts are category, action and label. A fourth text chooses the module.
    void LogEventWithParameters(const std::string& eventCategory, const std::string& eventAction, const std::string& eventLabel, const std::string& moduleIdentifier = "");
    void LogEventWithParameters(const std::string& eventCategory, const std::string& eventAction, const std::string& eventLabel, int32_t eventValue, const std::string& moduleIdentifier = "");
    // One event for each parameter.
    void LogEventWithParameters(const std::string& eventName, const Parameters& parameters, const std::string& moduleIdentifier = "");
    // Sends the same value with each parameter, so it isn't shared out among them.
    void LogEventWithParameters(const std::string& eventName, const Parameters& parameters, int32_t eventValue, const std::string& moduleIdentifier = "");
    void LogTimedEvent(const std::string& eventName, const std::string& moduleIdentifier = "");
    void LogTimedEventWithParameters(const std::string& eventCategory, const std::string& eventAction, const std::string& eventLabel, const std::string& moduleIdentifier = "");
    void LogTimedEventWithParameters(const std::string& eventName, const Parameters& parameters, const std::string& moduleIdentifier = "");
    // Takes a single name and no parameters, unlike the timed events that were started with
    // category, action and label.
    void EndTimedEvent(const std::string& eventName, const std::string& moduleIdentifier = "");
    void EnterView(const std::string& viewName, const std::string& moduleIdentifier = "");

    // The base class asks for this method, but messages for this manager have no meaning and are
    // dropped.
    void OnNativeMessageReceived(int, const std::string&, const MessageArguments&, const Bytes&) override {}

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;
};
}
