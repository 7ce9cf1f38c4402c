/*
 * Runs the timed experience boost. A successful film stores the start time and sets boostActive,
 * which GetBoostedExperience reads for each reward. Update compares the stored start with the
 * current date instead of counting frames, so time spent outside the game counts too, and it
 * either ends the boost or passes its progress to the display.
 */
#include "Scripts/Player/Experience/XpBoostManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Player/PlayerStats.h"

#include <cmath>

const ComponentClass<XpBoostManager> XpBoostManager::registered = ComponentClass<XpBoostManager>("XpBoostManager")
    .Interface<ISavegameSerializeable>()
    .SavedField("timeLastBoostStarted", &XpBoostManager::timeLastBoostStarted)
    .SavedField("boostActive", &XpBoostManager::boostActive);

Event<> XpBoostManager::OnXpBoostSuccess;
Event<> XpBoostManager::OnXpBoostFailed;
static const ResetHook resetting(ResetHook::Order::kXpBoostManager, &XpBoostManager::Reset);

void XpBoostManager::Reset()
{
    OnXpBoostSuccess.Clear();
    OnXpBoostFailed.Clear();
}

int XpBoostManager::GetBoostedExperience(int amount)
{
    constexpr float kFactor = 1.5f;
    const XpBoostManager* boost = GlobalGameObjects::XpBoostManager();
    // Rounded up, so even the smallest reward gains: 1 becomes 2, and 5 becomes 7.5 and then 8.
    return boost && boost->boostActive ? static_cast<int>(std::ceil(static_cast<float>(amount) * kFactor)) : amount;
}

bool XpBoostManager::CanStartXpBoost() const
{
    constexpr int kBeginners = 3;
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    // Level 4 is the first that may start one, and a running boost cannot be extended.
    return !boostActive && player && player->Level() > kBeginners;
}

void XpBoostManager::OnLoad(const AttributeKinds&)
{
    if (ExperienceDisplay* display = GlobalGameObjects::ExperienceDisplay())
        display->SetXpBoost(boostActive);
}

void XpBoostManager::XpBoostInterstitialSucceeded()
{
    timeLastBoostStarted = Date::Now();
    boostActive = true;
    // Used here, and when the boost ends, just to pass boostActive on to the display.
    OnLoad({});
    OnXpBoostSuccess();
}

void XpBoostManager::XpBoostInterstitialFailed() { OnXpBoostFailed(); }

void XpBoostManager::Update()
{
    if (!boostActive)
        return;
    constexpr float kDuration = 60.f * XP_BOOST_DURATION_MINUTES, kDay = 86400;
    const auto passed = static_cast<float>(Date::Now().SecondsSince(timeLastBoostStarted));
    ExperienceDisplay* display = GlobalGameObjects::ExperienceDisplay();
    // A start up to one day in the future is tolerated: the boost goes on, and the max below shows
    // it as 0 passed. Beyond a day it ends, as it could otherwise last far too long.
    if (passed >= kDuration || passed < -kDay)           // it began while the clock was wrong
    {
        boostActive = false;
        OnLoad({});
    }
    else if (display)
        display->ShowXpBoostPassed(std::max(passed / kDuration, 0.f));
}
