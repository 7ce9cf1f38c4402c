/*
 * Counts steps towards the achievements in a fixed table and keeps the result in step with the
 * social-gaming service. AddProgress and SetProgress lead to Count, which raises the progress and
 * sends it. While the service's list is awaited, reports queue up in mWaitingReports, and
 * EndRequest counts them once the list has been merged or the request has failed. Update runs the
 * timers for giving up, asking again and resending.
 */
#include "Scripts/Player/AchievementManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "SocialGamingManager/SocialGamingManager.h"

#include <algorithm>
#include <cstdint>
#include <utility>

using kzutil::SocialGamingManager;

static constexpr float kResendDelay = 60;                       // seconds
static constexpr float kRetryDelay = 30;
static constexpr float kPatience = 60;                          // with a service that doesn't answer

using namespace Achievements;
// Identifier and the steps it takes. A report for an identifier without a row is refused, and its
// saved or received progress is ignored.
static constexpr std::pair<const char*, int> kAchievements[] = {
    { SKY_SCRAPER, 100 }, { SHEAR_LEADER, 100 }, { SHEEP_COUNTER, 10 }, { WOOLY_JUMPER, 100 }, { WOOLY_LOOPING, 1 }, { I_DONT_GIVE_A_LAMB, 10 },
    { SHEEP_IMPACT, 100 }, { I_LOVE_EWE, 1 }, { SHEEP_HAPPENS, 1 }, { CLOUD_BURST, 100 }, { RAIN_MAKER, 3 }, { SHEEP_HIT_THE_FAN, 1 },
    { LAWN_MOWER, 100 }, { BAAD_HATTER, 10 }, { PAINTING_BY_NUMBERS, 100 }, { CAPTAIN_BLACKBAA, 1 }, { BILLY_THE_SHEEP, 1 }, { SHEEP_WEEK, 7 },
    { GOD_OF_THUNDER, 25 }, { ART_COLLECTOR, 10 }, { NOT_A_MOMENT_TOO_SOON, 1 }, { THE_GOOD_SHEPHERD, 100 }, { SNOWMAN_SQUAD, 11 },
    { MINI_SNOWMAN, 1 }, { CONIFERS, 100 }, { GREAT_EGG_HUNT, 100 }, { ADVENTURER, 1 },
};

const ComponentClass<AchievementManager> AchievementManager::registered = ComponentClass<AchievementManager>("AchievementManager")
    .Interface<ISavegameSerializeable>()
    .Field("logStatus", &AchievementManager::logStatus)
    .Saved("savedAchievements", &AchievementManager::savedAchievements, &AchievementManager::setSavedAchievements)
    .SavedField("savedPlayerIdentifier", &AchievementManager::savedPlayerIdentifier);

void AchievementManager::Created()
{
    for (const auto& [identifier, steps] : kAchievements)
        mAchievements.push_back({ identifier, 0, steps });
    // Comes after the rows are filled, because an answer is matched against them.
    RequestAchievementInformation();
}

AchievementManager::Achievement* AchievementManager::Find(const std::string& identifier)
{
    const auto found = std::ranges::find(mAchievements, identifier, &Achievement::identifier);
    return found == mAchievements.end() ? nullptr : &*found;
}
const AchievementManager::Achievement* AchievementManager::GetAchievementByIdentifier(const std::string& identifier) const
{
    return const_cast<AchievementManager*>(this)->Find(identifier);
}

// ---------------------------------------------------------------- Counting

void AchievementManager::AddProgress(const std::string& identifier, int steps)
{
    // Without a manager the progress is dropped, not kept for later.
    if (AchievementManager* manager = GlobalGameObjects::AchievementManager())
        manager->Count({ identifier, steps, false });
}
void AchievementManager::SetProgress(const std::string& identifier, int newProgress)
{
    if (AchievementManager* manager = GlobalGameObjects::AchievementManager())
        manager->Count({ identifier, newProgress, true });
}

void AchievementManager::Count(const Report& report)
{
    Achievement* achievement = Find(report.identifier);
    if (!achievement)
        return LogError("The achievement '" + report.identifier + "' has no row in AchievementManager.cpp: nothing is counted");
    if (report.steps <= 0)
        return;
    // The list on its way may replace the progress, so counting now could lose these steps.
    if (mPendingInformationRequest)
        return mWaitingReports.push_back(report);
    // From a progress of 40, adding 3 gives 43, while a sum of 30 changes nothing because progress
    // never falls here. A step beyond the goal is kept: 99 plus 5 is 104, and after that the
    // achievement is done and ignores reports.
    const int progress = report.isSum ? report.steps : achievement->progress + report.steps;
    if (achievement->progress >= progress || achievement->IsDone())
        return;
    achievement->progress = progress;
    Send(*achievement);
    if (logStatus)
        LogInfo("Set Achievement Progress: " + achievement->identifier + " (" + std::to_string(progress) + "/" + std::to_string(achievement->steps) + ")");
}

void AchievementManager::Send(const Achievement& achievement)
{
    // This send carries the latest total, so a resend still waiting for the same achievement is no
    // longer needed.
    mResendList.erase(achievement.identifier);
    SocialGamingManager::Instance()->SetAchievementProgress(achievement.identifier, achievement.progress, false, MODULE_IDENTIFIER);
}

void AchievementManager::ShowAchievementPopup() { SocialGamingManager::Instance()->ShowAchievements(MODULE_IDENTIFIER); }

// ---------------------------------------------------------------- The service

void AchievementManager::RequestAchievementInformation()
{
    if (mPendingInformationRequest || !SocialGamingManager::Instance()->GetModule(MODULE_IDENTIFIER))
        return;
    // Flag and timer are set before the call, so an answer that came during it would not be
    // overwritten.
    mPendingInformationRequest = true;
    mRequestTimer = kPatience;
    SocialGamingManager::Instance()->RequestAchievements(MODULE_IDENTIFIER);
}

void AchievementManager::EndRequest()
{
    // Cleared first, or Count would put each report straight back into the queue. The exchange
    // empties the queue and leaves the loop its own list.
    mPendingInformationRequest = false;
    for (const Report& report : std::exchange(mWaitingReports, {}))
        Count(report);
}

// Another player's progress takes the place of this one's. What was reached before anybody signed in is kept.
void AchievementManager::OnAchievementsReceived(const std::vector<kzutil::SocialGaming::Achievement>& list)
{
    mRequestTimer = 0;
    if (const kzutil::SocialGaming::Player player = SocialGamingManager::Instance()->GetActivePlayer(MODULE_IDENTIFIER))
    {
        // An empty identifier means that no list was merged yet, so the progress made until now
        // counts as this player's.
        const bool isSamePlayer = savedPlayerIdentifier.empty() || savedPlayerIdentifier == player->PlayerIdentifier;
        for (const kzutil::SocialGaming::Achievement& received : list)
            if (Achievement* achievement = Find(received.AchievementIdentifier))
            {
                mResendList.erase(achievement->identifier);
                // For the same player the higher number wins: 40 here against 25 there is kept and
                // sent, against 60 it becomes 60. For another player the 25 replaces the 40.
                if (!isSamePlayer || received.Progress >= achievement->progress)
                    achievement->progress = received.Progress;
                else
                    Send(*achievement);
            }
        savedPlayerIdentifier = player->PlayerIdentifier;
    }
    // Only after the merge, so that waiting steps are added to the merged number: 60 received and
    // 3 waiting make 63.
    EndRequest();
    OnAchievementsReloaded();
}

void AchievementManager::OnFailedToReceiveAchievements()
{
    EndRequest();
    // No request is pending now, so Update takes this as the time until the next try.
    mRequestTimer = kRetryDelay;
}

void AchievementManager::OnFailedToSubmitAchievement(const std::string& identifier)
{
    if (Find(identifier))
        mResendList.emplace(identifier, kResendDelay);
}

void AchievementManager::Update()
{
    const float seconds = RealTimesystem::RealDeltaTime();
    // One timer with two meanings: during a request its end counts as a failure, otherwise it
    // starts a new request. A silent service is thus given up after 60 seconds and asked again 30
    // seconds later.
    if (mRequestTimer > 0 && (mRequestTimer -= seconds) <= 0)
        mPendingInformationRequest ? OnFailedToReceiveAchievements() : RequestAchievementInformation();
    // Walks over a copy because Send erases from the list; the countdown itself is written to the
    // real one.
    for (auto& [identifier, time] : std::map(mResendList))
        if ((mResendList[identifier] -= seconds) <= 0)
            Send(*Find(identifier));
}

// ---------------------------------------------------------------- Saving

std::string AchievementManager::savedAchievements() const
{
    std::string text;
    for (const Achievement& achievement : mAchievements)
        text += achievement.identifier + "," + std::to_string(achievement.progress) + "," + std::to_string(achievement.steps) + "\n";
    return text;
}

void AchievementManager::setSavedAchievements(const std::string& text)
{
    for (const std::string& line : Text::Split(text, "\n"))
        if (const std::vector<std::string> parts = Text::Split(line, ","); parts.size() >= 2)
            if (Achievement* achievement = Find(parts[0]))
                achievement->progress = std::max(achievement->progress, static_cast<int>(std::clamp<int64_t>(Numbers::ReadInt(parts[1]).value_or(0), 0, 1000000)));
}
