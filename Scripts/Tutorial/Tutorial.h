// Tutorial.h
// Something that the player learns by doing it. A tutorial starts on a target, shows its elements one after the
// other, and is solved when they have run out or when the game reports that the player did it.
//
//     class TutorialWool : public Tutorial
//     {
//         bool OnStart() override
//         {
//             if (!Tutorial::OnStart())
//                 return false;
//             Arrow("T_TUTORIAL_POKE_SHEEP_03");
//             Bubble("T_TUTORIAL_WOOL_01");
//             Board("T_TUTORIAL_WOOL_02", "tut_use_scissor", 3).Then([this] { ... });
//             return true;
//         }
//     };
//     static const PlainClass<TutorialWool> registered = PlainClass<TutorialWool>("TutorialWool").Base<Tutorial>().Rank(17).NamedInSaves();
//
// There is one of each for a whole game; TutorialSystem has them.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/Routine.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Tutorial/TutorialElementArrow.h"

#include <bitset>
#include <deque>
#include <memory>
#include <string>
#include <vector>

class TutorialObject;

class Tutorial
{
public:
    // Saves carry the members' names.
    NAMED_ENUM(TutorialState,
        kStateLocked = 0,
        kStateAvailable = 1,
        kStateHighlight = 2,            // running: points at its target
        kStateActive = 3,               // running: waits for the player to do it
        kStateDone = 4,
    );
    // How a player is reminded who doesn't do it.
    enum class HintType
    {
        kHintNone, kHintSpecific, kHintHappystar, kHintPlay, kHintPuddle, kHintMergeClouds, kHintHungry, kHintThirsty, kHintCold,
        kHintPoisoned, kHintScissors, kHintWool, kHintHat, kHintTree, kHintCampfire, kHintPlantFlowers, kHintFeedFlowers, kHintPickFlowers,
        kHintWood, kHintIncreasePasture, kHintIncreaseStorage,
    };
    using Direction = TutorialElementArrow::Direction;
    using ArrowLook = TutorialElementArrow::Look;

    static constexpr float HINT_DELAY = 120;            // seconds

    virtual ~Tutorial();
    Tutorial(const Tutorial&) = delete;
    Tutorial& operator=(const Tutorial&) = delete;

    // ---- what a concrete tutorial may do its own way; it calls the base first
    virtual bool FinishStep(int step, bool increment);  // true when nothing is left to do
    virtual void Init();                                // as at the beginning: its state, the items of the shop that it brings
    virtual SceneObject* FindTarget();                  // none: it waits. Base: a sheep near the middle of the screen
    virtual void OnSolved();                            // what comes next
    virtual bool GetShowCheckmark() const { return true; }
    virtual void OnLoaded() {}                          // it goes on after a loaded game
    virtual bool OnStart();                             // builds the elements; also when a game was loaded. False: not now
    virtual void OnSkip();                              // gives what solving it would have given
    virtual void OnSheepDied(int numberOfSheepLeft);
    virtual void OnTutorialObjectAdded(TutorialObject&) {}
    virtual void OnTargetRemoved(SceneObject* newTarget);
    virtual void OnHighlightLost() {}                   // what the player needs for it is gone, and there's no other

    // ---- running it
    void StartTutorial(SceneObject* target);
    void ShowNextElement();
    void LoadTutorial(int progress, int64_t targetId, int64_t highlightId, int activeSeconds);
    void Reset();                                       // it failed: it may begin again
    void Unlock();
    void SetState(TutorialState state);                 // one that is done stays so
    void UnlockTutorialItems();
    void HideElements();
    void CleanUp(bool success);

    // ---- how far it is
    ClassInfo classInfo() const;
    const std::string& name() const { return classInfo().name(); }
    TutorialState GetState() const { return mState; }
    bool IsAvailable() const { return mState == TutorialState::kStateAvailable; }
    bool IsRunning() const { return mState == TutorialState::kStateHighlight || mState == TutorialState::kStateActive; }
    bool HasElementsLeft(bool includeArrows) const;
    const TutorialElement* GetNextElement() const;
    bool ShouldEnd() const { return mTutorialElements.empty() && mSolveOnQueueEnd; }
    int GetProgress() const { return mElementProgress; }
    float GetProgressPercentage() const;                // of its steps
    SceneObject* GetTarget() const { return mTarget; }
    int64_t GetTargetId() const { return mTargetId; }
    const std::vector<ItemEnum>& GetTutorialItems() const { return mTutorialItems; }
    int activeSeconds() const;
    void setActiveSeconds(int seconds) { _activeSeconds = seconds; }

    // ---- a second arrow, on something that the player needs for it
    void InitHighlight(const std::string& description, Direction direction, float height);
    void SetHightlight(SceneObject* target);
    void HideHighlight();
    void OnHighlightedObjectRemoved(SceneObject* oldObject);
    SceneObject* GetHighlightedObject() const { return mHighlightedObject; }
    int64_t GetHighlightId() const { return mHighlightId; }

    float hintTimer = 0;                                // seconds of running
    bool canBeSolvedDuringHighlight = false;
    bool enqueueOnTargetRemoved = true;
    bool alsoReactToTargetRemovedIfOutOfElements = false;
    bool saveTutorialStateActive = true;                // false: a saved game starts it anew
    bool saveTutorialStateHighlight = true;
    int cloudsNeeded = 0;                               // in view, all sizes together: only where the sky may be empty for minutes without
    HintType hintType = HintType::kHintNone;
    std::string hintText;

protected:
    Tutorial();

    // ---- for OnStart: the elements in their order. What the player reads is a key
    TutorialElement& Arrow(const std::string& text = {}, ArrowLook look = {});
    TutorialElement& Bubble(const std::string& text, bool smiles = true);           // or a text as it is
    TutorialElement& ShopBubble(const std::string& text);                           // at the chest
    TutorialElement& BookBubble(const std::string& text);                           // at the book of adventures
    TutorialElement& Board(const std::string& text, const std::string& animation, int xp);
    template <class T> TutorialElement& Challenge() { return Challenge(ClassInfo::OfDeclared<T>()); }
    TutorialElement& Challenge(ClassInfo challenge);
    void ForgetElementsLeft() { mTutorialElements.clear(); }       // others take their place
    void Hint(const std::string& text, HintType type = HintType::kHintSpecific);

    // Of the screen, in pixels sideways: of equal things a lesson means the one that the player sees.
    static float DistanceToMiddle(const SceneObject& object);

    TutorialState mState = TutorialState::kStateAvailable;
    Ref<SceneObject> mTarget;
    bool mSolveOnQueueEnd = false;
    bool mOpenShopOnQueueEnd = true;                    // on the items that it brings
    int mStepCount = 0;                                 // how often, or how many things in turn; 0: once
    std::vector<ItemEnum> mTutorialItems;

private:
    template <class Element, class... Arguments> TutorialElement& Add(Arguments&&... arguments);
    Routine ReplaceHighlight();
    Routine Load(int progress, int64_t targetId, int64_t highlightId, int activeSeconds);
    void ShowElementNumber(int number);
    void EndQueue();

    std::deque<std::unique_ptr<TutorialElement>> mTutorialElements;
    std::unique_ptr<TutorialElement> mCurrentElement;
    int mElementProgress = 0;                           // elements shown since the start
    std::bitset<8> mSteps;                              // never cleared
    int64_t mTargetId = -1;
    int64_t mHighlightId = -1;
    Ref<SceneObject> mHighlightedObject;
    int mDisplayHighlightIndex = -1;
    std::string mHighlightDescription;
    Direction mHighlightDirection = Direction::kDown;
    float mHighlightOffset = 1;
    int _activeSeconds = 0;                             // before the present start
    Date activeSince;
};
