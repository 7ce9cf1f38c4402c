// Reports of what the player does, as lines of "analytics.log" in the data folder. They stay on this machine.
#include "Engine/Core/Date.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"
#include "Host/AnalyticsService.h"

#include <fstream>

namespace
{
// The first argument, the module, is ignored throughout, so the reports of different modules share
// one file in the order they come.
class LocalAnalytics : public AnalyticsService
{
public:
    using Name = const std::string&;

    bool create(Name, Name, const BackendData&) override { return true; }
    void logEvent(Name, Name name) override { Write("event " + name); }
    void logEventWithValue(Name, Name name, int32_t value) override { Write(Format("event {0}: {1}", name, value)); }
    void logEventWithParameters(Name, Name category, Name action, Name label) override { Write(Format("event {0}/{1}/{2}", category, action, label)); }
    void logEventWithParametersAndValue(Name, Name category, Name action, Name label, int32_t value) override
    {
        // For example "event shop/buy/sword: 3".
        Write(Format("event {0}/{1}/{2}: {3}", category, action, label, value));
    }
    // No duration is measured. It follows from the times of the "begin" and "end" lines, which are
    // matched by name.
    void logTimedEvent(Name, Name name) override { Write("begin " + name); }
    void logTimedEventWithParameters(Name, Name category, Name action, Name label) override { Write(Format("begin {0}/{1}/{2}", category, action, label)); }
    void endTimedEvent(Name, Name name) override { Write("end " + name); }
    void enterView(Name, Name view) override { Write("view " + view); }

private:
    static void Write(const std::string& line)
    {
        // The stream lives for this one statement: it opens the file, appends a line and closes
        // it. What was reported before a crash is therefore already out of the program's hands.
        std::ofstream(Files::DataFolder() + "analytics.log", std::ios::app) << Date::Now().Format("yyyy-MM-dd HH:mm:ss ") << line << '\n';
    }
} sAnalytics;

// Stands after sAnalytics because objects of one file are built in order, and the service must
// exist before it's offered.
const PhoneService::Provider<AnalyticsService> provider(sAnalytics);
}
