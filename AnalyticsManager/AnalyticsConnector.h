// AnalyticsConnector.h
// A module that takes reports of what players do. As it stands here it forgets them.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"

#include <cstdint>

namespace kzinternal
{
class AnalyticsConnector : public AbstractBackendConnector
{
public:
    using AbstractBackendConnector::AbstractBackendConnector;
    virtual void LogEvent(const std::string&) {}
    virtual void LogEvent(const std::string&, int32_t) {}
    virtual void LogEventWithParameters(const std::string&, const std::string&, const std::string&) {}      // category, action, label
    virtual void LogEventWithParameters(const std::string&, const std::string&, const std::string&, int32_t) {}
    virtual void LogTimedEvent(const std::string&) {}
    virtual void LogTimedEventWithParameters(const std::string&, const std::string&, const std::string&) {}
    virtual void EndTimedEvent(const std::string&) {}
    virtual void EnterView(const std::string&) {}
};
}
