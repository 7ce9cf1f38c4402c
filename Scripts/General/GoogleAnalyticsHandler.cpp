/*
 * Turns game events and views into reports and passes them to Send, which drops, sends or holds
 * them depending on Config. Held reports wait until ReleaseHeldReports sends or discards them.
 * Events also carry a category worked out from the player's level.
 */
#include "Scripts/General/GoogleAnalyticsHandler.h"

#include "AnalyticsManager/AnalyticsManager.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Numbers.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/PlayerStats.h"

#include <deque>

namespace
{
using Report = std::function<void(kzutil::AnalyticsManager&)>;
std::deque<Report> gHeld;
constexpr size_t kMostHeld = 200;
// Reports still held when the engine stops are dropped unsent.
const FrameHook forget(Engine::Part::kStop, 0, [] { gHeld.clear(); });

void Send(Report report)
{
    if (!Config::AllowGoogleAnalytics())
        return;
    if (Config::IsAnalyticsAnswered())
        return report(*kzutil::AnalyticsManager::Instance());
    gHeld.push_back(std::move(report));
    // The 201st report pushes out the oldest.
    if (gHeld.size() > kMostHeld)
        gHeld.pop_front();
}

// "WildWest" -> "WILD_WEST"
std::string InCapitals(const std::string& label)
{
    std::string spaced;
    for (const char c : label)
    {
        // Every capital but a leading one starts a new word, so "ABTest" becomes "A_B_TEST".
        if (c >= 'A' && c <= 'Z' && !spaced.empty())
            spaced += ' ';
        spaced += c;
    }
    return Text::Replace(Text::Upper(spaced), " ", "_");
}

// Rows must rise by upTo, as the first match wins: level 4 passes 3 and stops at 10.
const struct
{
    int upTo;
    const char* category;
} kCategories[] = {
    { 3, "TUTORIAL" },
    { 10, "EARLY_GAME" },
    { 20, "MID_GAME" },
    { 50, "LATE_GAME" },
    { 100, "LEVEL_51-100" },
};
}

void GoogleAnalyticsHandler::ReleaseHeldReports(bool send)
{
    // The queue is emptied before the first report runs, and with send false its contents are
    // simply discarded.
    for (const Report& report : std::exchange(gHeld, {}))
        if (send)
            report(*kzutil::AnalyticsManager::Instance());
}

void GoogleAnalyticsHandler::LogEvent(const std::string& eventIdentifier, const std::string& eventLabel, int value)
{
    // Worked out now and copied into the report, so a held event keeps the category of the moment
    // it happened. Without a player the event is dropped.
    const std::string category = GetEventCategory();
    if (category.empty())
        return;
    Send([=, label = InCapitals(eventLabel)](kzutil::AnalyticsManager& service) {
        // A value of 0 counts as none.
        if (value != 0)
            service.LogEventWithParameters(category, eventIdentifier, label, value);
        else
            service.LogEventWithParameters(category, eventIdentifier, label);
    });
}

void GoogleAnalyticsHandler::LogView(const std::string& sceneName)
{
    Send([=](kzutil::AnalyticsManager& service) { service.EnterView(sceneName); });
}

std::string GoogleAnalyticsHandler::GetEventCategory()
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    if (!player)
        return "";
    const int level = player->Level();
    for (const auto& row : kCategories)
        if (level <= row.upTo)
            return row.category;
    if (level > 1000)
        return "LEVEL_OVER_1000";
    // Level 200 gives 199 / 100 * 100 = 100, thus "LEVEL_101-200"; level 201 gives
    // "LEVEL_201-300".
    const int hundred = (level - 1) / 100 * 100;                // 101..200, 201..300, ...
    return Format("LEVEL_{0}-{1}", hundred + 1, hundred + 100);
}

bool GoogleAnalyticsHandler::IsAnalyticsAvailable() { return !kzutil::AnalyticsManager::Instance()->GetModuleType("GoogleAnalytics").empty(); }
