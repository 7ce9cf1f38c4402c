// Challenge.h
// A small task that the game sets the player: feed three sheep, collect twenty wool. It counts what happens on the
// pasture, and pays a resource and experience once it is solved.
//
// Each kind of task is a class of its own, and the class's name stands in saves and in the tables of the
// ChallengeController. It signs in with
//
//     PlainClass<ChallengeWood>("ChallengeWood").Base<Challenge>()
//
// EverydayChallenges.h has a shorter way for those that only differ in their numbers.
#pragma once

#include "Engine/Core/Date.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Shop/NoItem.h"

#include <functional>
#include <memory>
#include <string>

class Challenge
{
public:
    enum class ChallengeType
    {
        Challenge = 0,                                      // offered on a sheep, with a balloon
        GemQuest = 1,                                       // for some hours only; pays gems
        Adventure = 2,                                      // a step of the book of adventures
        Item = 3,                                           // pays uses of an item
    };

    static constexpr const char* VALUE_SEPERATING_SEQUENCE = "; ";
    static constexpr int PRIORITY_SHEEP_NEEDS_CRITICAL = 10;
    static constexpr int PRIORITY_SHEEP_NEEDS = 5;
    static constexpr int PRIORITY_SEASONAL = 3;
    static constexpr int PRIORITY_RESOURCE_HIGH = 2;        // a storage is nearly full: spend
    static constexpr int PRIORITY_RESOURCE_LOW = 1;         // a storage is nearly empty: earn
    static constexpr int PRIORITY_DEFAULT = 0;
    static constexpr int PRIORITY_LOW = -1;                 // rather not now

    virtual ~Challenge() = default;

    // ---- what each kind decides. These three are asked of one that isn't running
    virtual bool IsAvailable() const { return true; }       // it may be offered now
    virtual int GetPriority() const { return PRIORITY_DEFAULT; }
    virtual ChallengeType GetChallengeType() const { return ChallengeType::Challenge; }

    // The difficulty is the player's level, 1 to 10.
    virtual int GetAmountOfRepititions(float /*difficulty*/) const { return 1; }    // that solve it
    virtual int GetRewardAmount(float difficulty) const = 0;
    virtual int GetExperienceAmount(float difficulty) const { return 3 * GetRewardAmount(difficulty); }
    virtual int GetInitialAmount() const { return 0; }
    virtual int GetDuration() const { return 0; }           // seconds from its acceptance; 0: for ever
    virtual bool ShowTargetAmount() const { return true; }
    virtual std::string GetChallengeDescription() const { return {}; }      // {number} becomes the target
    virtual ChallengeController::ChallengeIcon GetChallengeIcon() const;    // an empty one when the table has none

    virtual void Initialize() {}                            // all amounts are set: the last step of its start
    virtual void OnChallengeStarted() {}                    // the player has accepted it, and its balloon is there
    virtual void OnFlockSizeChange() {}
    // Counts a report. True when that changed something.
    virtual bool OnProgress(int fulfilled, bool increment, ItemEnum item);
    virtual float GetProgress() const;                      // 1: solved
    virtual void Reset();
    virtual void Solved();                                  // tells the tutorial, the statistics and analytics

    // ---- its life
    void StartChallenge();                                  // sets all amounts
    void ActivateChallenge() { timeActivated = Date::Now(); }       // the player has accepted it
    void SetItem(ItemEnum item) { mItem = item; }
    bool IsSolved() const { return targetAmount > 0 && currentAmount >= targetAmount; }
    bool IsTimedChallenge() const { return GetDuration() > 0; }
    int GetSecondsLeft() const;                             // 0 or less: too late

    ClassInfo GetTypeOfChallenge() const { return ClassInfo::OfType(typeid(*this)); }
    const std::string& ToString() const { return GetTypeOfChallenge().name(); }     // its balloon's identifier, too

    int activeSeconds() const;                              // since it was accepted, without the time while the game was closed
    void setActiveSeconds(int seconds) { _activeSeconds = seconds; }

    // ---- saving
    std::string SaveToString(Vector3 position) const;
    void LoadFromSaveString(const std::string& text);       // throws a SavedTextError when a piece can't be read
    static std::shared_ptr<Challenge> CreateChallengeFromSaveString(const std::string& text);       // likewise, for an unknown class too

    // ---- for GetPriority. So much of the resource counts as nearly nothing, or as nearly full
    static int GetPriorityToCreateResource(Resource resource, int tolerance);
    static int GetPriorityToSpendResource(Resource resource, int tolerance);
    static int GetPriorityToSpendResourceForItem(ItemEnum itemType);

    ClassInfo tutorialType;                                 // the tutorial that it solves
    std::function<void()> tutorialElement;                  // the tutorial's step that set it hears here that the player has accepted. Not saved
    ItemEnum mItem = NO_ITEM;                               // only this one counts; PlaceHolder: whatever it is
    int rewardAmount = 0;
    int targetAmount = 0;
    int currentAmount = 0;
    int experience = 0;
    Vector3 balloonPosition;

private:
    float difficulty = 0;                                   // when it started
    int _activeSeconds = 0;                                 // before activeSince
    Date activeSince;
    Date timeActivated = Date::Max();                       // Max: not accepted yet
};

// A step of the book of adventures. It is never offered on a sheep, and what it pays stands in the table of rewards.
class ChallengeAdventure : public Challenge
{
public:
    bool ShowTargetAmount() const override { return false; }
    bool IsAvailable() const override { return false; }
    int GetExperienceAmount(float) const override { return 0; }
    int GetRewardAmount(float) const override { return 1; }
    ChallengeType GetChallengeType() const override { return ChallengeType::Adventure; }

protected:
    ChallengeAdventure() = default;                         // only its steps are made
};
