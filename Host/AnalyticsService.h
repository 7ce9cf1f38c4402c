// AnalyticsService.h
// The phone's collector of reports. The module that a report is for always comes first.
#pragma once

#include "Host/PhoneService.h"

class AnalyticsService : public PhoneService
{
public:
    virtual void logEvent(const std::string&, const std::string&) {}
    virtual void logEventWithValue(const std::string&, const std::string&, int32_t) {}
    virtual void logEventWithParameters(const std::string&, const std::string&, const std::string&, const std::string&) {}      // category, action, label
    virtual void logEventWithParametersAndValue(const std::string&, const std::string&, const std::string&, const std::string&, int32_t) {}
    virtual void logTimedEvent(const std::string&, const std::string&) {}
    virtual void logTimedEventWithParameters(const std::string&, const std::string&, const std::string&, const std::string&) {}
    virtual void endTimedEvent(const std::string&, const std::string&) {}
    virtual void enterView(const std::string&, const std::string&) {}
};
