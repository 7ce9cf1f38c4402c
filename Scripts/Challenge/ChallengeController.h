// ChallengeController.h
// Sets the player small tasks and pays for them: it puts a mark on a sheep now and then, offers a challenge when the
// player taps that sheep, counts for those that run whatever the rest of the game reports, and owns their balloons.
//
//     ChallengeController::OnChallengeProgress<ChallengeSheepEat>(position + Checkmark::OFFSET_SHEEP);
//
// Whoever sees something happen reports it, whether or not anybody asked for it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Date.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/General/INotificationProvider.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <array>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>

class Challenge;
class SheepChallengeHandler;
class Sprite;
template <class T> class RecordClass;

class ChallengeController : public Behaviour, public ISavegameSerializeable, public INotificationProvider
{
public:
    using Action = std::function<void()>;
    using ChallengePointer = std::shared_ptr<Challenge>;

    // How a kind of challenge is drawn, and what it pays; set in the scene.
    struct ChallengeIcon
    {
        std::string TypeName;                               // its class
        Ref<Sprite> Icon;
        Ref<Sprite> OverlayIcon;
        Color OverlayColor = Color::white();
        static const RecordClass<ChallengeIcon> record;
    };
    struct ChallengeRewardType
    {
        std::string typeName;
        Resource resource = Resource::HappyStars;
        ItemEnum itemType = NO_ITEM;                        // and so many uses of that, for a step of an adventure
        int itemCount = 0;
        static const RecordClass<ChallengeRewardType> record;
    };

    // ---- reports, from everywhere
    // Adds to the count, or sets it when 'increment' is false. A checkmark pops up at the position.
    template <class T>
    static void OnChallengeProgress(int numberOfSolves = 1, bool increment = true, ItemEnum item = NO_ITEM, std::optional<Vector3> position = {})
    {
        OnChallengeProgress(ClassInfo::OfDeclared<T>(), numberOfSolves, increment, item, position);
    }
    template <class T> static void OnChallengeProgress(Vector3 position) { OnChallengeProgress<T>(1, true, NO_ITEM, position); }
    static void OnChallengeProgress(ClassInfo type, int numberOfSolves = 1, bool increment = true, ItemEnum item = NO_ITEM,
        std::optional<Vector3> position = {});
    static void OnFlockSizeChange();                        // or the sheep's wool changed

    // ---- what runs
    template <class T> static ChallengePointer GetChallenge() { return GetChallenge(ClassInfo::OfDeclared<T>()); }
    static ChallengePointer GetChallenge(ClassInfo type);   // item quests aside
    static float GetDifficulty();                           // the player's level, 10 at most
    const ChallengePointer& GetCurrentAdventure() const { return currentAdventure; }
    ItemEnum GetCurrentItemQuestReward() const { return currentItemQuestReward; }

    ChallengeIcon GetIcon(ClassInfo type) const;            // an empty one when the table has none
    const ChallengeRewardType* GetChallengeRewardType(const Challenge& challenge) const;
    Resource GetRewardType(const Challenge& challenge) const;
    Sprite* GetExclamationMark() const { return exclamationMark; }

    // ---- for tutorials and adventures
    // Offers one that can't be refused. 'accepted' is called when the player has agreed.
    ChallengePointer StartChallenge(ClassInfo type, SceneObject* target, Action accepted);
    void StartLevelUpAdventure();
    void SkipWaitTime() { mTimeToNextChallenge = 0; }       // the next offer comes at once

    // ---- balloons. Their identifier is the name of the class of their challenge or tutorial
    void CreateChallengeBalloon(const ChallengePointer& challenge, Vector3 position, bool playSound);
    void CreateTutorialBalloon(const std::string& identifier, Vector3 position, const std::string& description, const std::string& animation, int xp, bool playSound);
    void AddBalloon(const std::string& identifier, SceneObject* balloon);       // one that was saved
    void DestroyBalloon(const std::string& identifier, bool success);           // on success it pays first
    void ForgetBalloon(const SceneObject& balloon);                             // it goes back to the pool
    SceneObject* GetBalloonObject(const std::string& identifier);
    template <class T> T* GetBalloon(const std::string& identifier)
    {
        const SceneObject* balloon = GetBalloonObject(identifier);
        return balloon ? balloon->Get<T>() : nullptr;
    }

    // ---- paying. What is solved is owed until one of these has paid it, and stays in the saves that long
    void PayOwed(const Challenge& challenge);               // its balloon pops and pays
    void GrantRewardsInstantly(const Challenge& challenge); // into the player's purse, before the game may end

    // ---- the dialog about a challenge, and what its buttons do
    void ShowChallengePopup(const ChallengePointer& challenge, SceneObject* sheep, bool newChallenge);
    Action GetChallengeAcceptedCallback(const ChallengePointer& challenge, SceneObject* sheep, bool newChallenge);
    Action GetChallengeRefusedCallback(const ChallengePointer& challenge, SceneObject* sheep);      // none: it can't be refused

    // ---- the mark on a sheep
    void AddSheepChallengeHandler(SheepChallengeHandler& handler);
    void RemoveSheepChallengeHandler(SheepChallengeHandler& handler);
    void RemoveExclamationMarkFromSheep(SheepChallengeHandler& handler);
    void OnSheepLoadedWithExclamationMark(SheepChallengeHandler& handler);
    void ActivateChallengeForSheep(SceneObject* sheep);     // the player has tapped it

    // ---- gem and item quests, in ChallengeControllerQuests.cpp
    static constexpr int QUESTS_BETWEEN_ITEM_QUESTS = 10;
    static constexpr int HOURS_FOR_GEM_QUEST = 10;
    static constexpr int DAYS_BETWEEN_GEM_CHALLENGES = 2;
    static constexpr int HOUR_OF_DAY_FOR_GEM_QUESTS = 9;
    static constexpr int GEM_QUESTS_IN_ADVANCE = 2;

    void AllowGemQuests();
    bool IsGemQuestCurrentlyActive() const;                 // this is a time for one
    int GetGemChallengeDuration() const { return HOURS_FOR_GEM_QUEST * 3600; }
    int GetRemainingDurationGemChallenge() const;           // seconds
    std::vector<Notification> CreateNotifications() override;               // when the next ones begin, and when they end

    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Created() override;
    void Update() override;
    void AppPaused(bool paused) override;                   // in ChallengeControllerQuests.cpp

private:
    friend class ChallengesTest;
    static const ComponentClass<ChallengeController> registered;

    void Initialize();                                      // once, by whoever comes first
    void Count(ClassInfo type, int numberOfSolves, bool increment, ItemEnum item, std::optional<Vector3> position);
    std::optional<Vector3> ShowProgress(const Challenge& challenge);    // on its balloon; where that is

    // ---- offering
    void ListenToOffers();
    void ForgetOffer(const Challenge& challenge);
    bool IsOffered(const Challenge& challenge) const;       // the player hasn't answered yet
    void ActivateSheepChallengeHandler();
    void GiveWhatTheBookAsks();
    void ResetTimeToNextChallenge();
    ChallengePointer ChooseAdventureChallenge();
    ChallengePointer ChooseNextChallenge();
    ChallengePointer Run(const ChallengePointer& challenge);
    bool IsRunning(const ChallengePointer& challenge) const;
    bool IsFull() const;                                    // no more may run at once
    void OnChallengeInitiated(SceneObject* sheep, const ChallengePointer& challenge, bool playSound);
    void EndStateLater(SceneObject* sheep);

    // ---- ending
    void RemoveCurrentChallenge(ClassInfo type, bool success);
    void End(const ChallengePointer& challenge, bool success);
    bool TakeOwed(const Challenge& challenge);              // whoever takes it pays
    void CreateBalloons();
    void Register(const std::string& identifier, SceneObject& balloon, bool playSound);
    void Grant(const Challenge& challenge);

    // ---- gem and item quests
    void ListenToGemQuestTimes();
    void StartGemQuest();
    void HandleGemQuestTimings() const;                     // those that are over make room for later ones; each save looks, too
    void EndGemQuestWhenOver();
    void EndMissedGemQuest();
    void HandleNewGemQuest();
    ChallengePointer ChooseNextGemQuest();
    ChallengePointer ChooseItemQuest() { return nullptr; }  // none is offered any more; those of old saves run to their end
    Routine CheckTimedQuest();
    void OnCameraShotEnded(bool intoMenu);

    // ---- saved
    std::string saveSortedChallenges() const;
    void setSaveSortedChallenges(const std::string& text);
    std::string saveCurrentChallenges() const;
    void setSaveCurrentChallenges(const std::string& text);
    std::vector<Date> savedGemQuestStartTimes() const;
    void setSavedGemQuestStartTimes(const std::vector<Date>& times);
    std::vector<Date> savedGemQuestEndTimes() const;
    void setSavedGemQuestEndTimes(const std::vector<Date>& times);
    std::string saveCurrentGemQuest() const { return SaveOne(currentGemQuest); }
    void setSaveCurrentGemQuest(const std::string& text);
    std::string saveCurrentAdventure() const { return SaveOne(currentAdventure); }
    void setSaveCurrentAdventure(const std::string& text);
    std::string saveCurrentItemQuest() const { return SaveOne(currentItemQuest); }
    void setSaveCurrentItemQuest(const std::string& text);
    std::string SaveOne(const ChallengePointer& challenge) const;

    // ---- set in the scene
    float MIN_TIME_BETWEEN_CHALLENGES = 20;                 // seconds
    float DEFAULT_TIME_BETWEEN_CHALLENGES = 60;
    float MAX_TIME_BETWEEN_CHALLENGES = 120;
    int MAX_NUMBER_OF_CHALLENGES = 3;                       // that run at once
    Ref<Sprite> exclamationMark;
    std::string testChallenge;                              // for developers: always this one
    std::vector<ChallengeIcon> ChallengeIcons;
    std::vector<ChallengeRewardType> Rewards;

    // One of each kind, to be asked whether it may be offered.
    std::vector<ChallengePointer> mAllChallenges;
    std::vector<ChallengePointer> mGemQuests;
    std::vector<ChallengePointer> mItemQuests;
    std::vector<ClassInfo> sortedChallenges;                // the latest first

    std::vector<ChallengePointer> mCurrentChallenges;       // also one that is being offered
    ChallengePointer currentGemQuest;
    ChallengePointer currentAdventure;
    ChallengePointer currentItemQuest;
    ItemEnum currentItemQuestReward = static_cast<ItemEnum>(0);
    std::vector<ChallengePointer> mOwed;                    // solved, but not paid yet

    float mTimeToNextChallenge = std::numeric_limits<float>::max();
    float timeSinceLastChallengeStart = 0;
    float mTimeWithoutGift = 0;
    int challengesToSolveUntilNextItemQuest = 0;

    bool allowGemQuests = false;
    mutable std::array<Date, GEM_QUESTS_IN_ADVANCE> gemQuestStartTimes; // the earliest date: none
    mutable std::array<Date, GEM_QUESTS_IN_ADVANCE> gemQuestEndTimes;
    bool mHasReturned = false;                              // to the program, but not yet to the pasture

    std::map<std::string, Ref<SceneObject>> mBalloons;
    std::vector<Ref<SheepChallengeHandler>> mSheepChallengeHandlers;
    Ref<SheepChallengeHandler> mHandlerWithExclamationMark;

    struct Offer
    {
        ChallengePointer challenge;
        std::shared_ptr<void> parameters;                   // of its dialog
        Ref<EngineObject> dialog;                           // once it's open
        Action noAnswer;                                    // something else closed it
    };
    std::vector<Offer> mOffers;                             // open, or waiting for their turn. Nothing counts meanwhile
    bool mFlockSizeChanged = false;                         // while the game loads
    bool mInitialized = false;
};
