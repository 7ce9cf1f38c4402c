// TutorialSystem.h
// Teaches the player, one thing after the other. The rest of the game tells it what the player did, shows
// a tutorial where the player first meets something, and asks whether a thing was learned already.
//
// It has one of each class below Tutorial. Some run, some wait in a queue for their turn, and what is learned stays
// learned. All of it can be said with a class' name alone: TutorialSystem::FinishTutorial<TutorialWool>().
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/ClassInfo.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Tutorial/Tutorial.h"

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class TutorialDisplay;
class TutorialObject;

class TutorialSystem : public Behaviour, public ISavegameSerializeable
{
public:
    using TutorialState = Tutorial::TutorialState;
    static constexpr float TUTORIAL_DELAY_DEFAULT = 3;          // seconds

    static TutorialSystem* GetInstance();

    // ---- beginning one, if it is available
    static void EnqueueTutorial(ClassInfo tutorial, float delay = TUTORIAL_DELAY_DEFAULT);      // seconds
    template <class T> static void EnqueueTutorial(float delay = TUTORIAL_DELAY_DEFAULT) { EnqueueTutorial(Class<T>(), delay); }
    // At once. Without a target it looks for one, and waits in the queue when there is none.
    static void ShowTutorial(ClassInfo tutorial, SceneObject* target = nullptr);
    template <class T> static void ShowTutorial(SceneObject* target = nullptr) { ShowTutorial(Class<T>(), target); }

    // At once too, or in its turn when that sheep is busy with another lesson. For what a chain goes on with.
    template <class T> static void ContinueWith(SceneObject* target)
    {
        ShowTutorial<T>(target);
        EnqueueTutorial<T>();
    }

    // ---- ending one
    // The player did what it teaches: the given step, or the next one. True when that solved it. A checkmark appears
    // at the position. With a target it counts only for that one.
    static bool FinishTutorial(ClassInfo tutorial, int step = 0, bool increment = false, std::optional<Vector3> position = {},
        SceneObject* target = nullptr);
    template <class T>
    static bool FinishTutorial(int step = 0, bool increment = false, std::optional<Vector3> position = {}, SceneObject* target = nullptr)
    {
        return FinishTutorial(Class<T>(), step, increment, position, target);
    }
    static void FailTutorial(ClassInfo tutorial, bool enqueue);         // and tries again later
    template <class T> static void FailTutorial(bool enqueue) { FailTutorial(Class<T>(), enqueue); }
    static void StopTutorial(Tutorial& tutorial, bool solved);
    static void SkipTutorial();                                         // all but the adventures

    // ---- which may begin
    static void LockTutorial(ClassInfo tutorial);
    template <class T> static void LockTutorial() { LockTutorial(Class<T>()); }
    static void UnlockTutorial(ClassInfo tutorial);
    template <class T> static void UnlockTutorial() { UnlockTutorial(Class<T>()); }

    // ---- how far the player is
    static TutorialState GetTutorialState(ClassInfo tutorial);          // locked, if there is no such tutorial; done in scenes that teach nothing
    template <class T> static TutorialState GetTutorialState() { return GetTutorialState(Class<T>()); }
    static bool IsTutorialActive(ClassInfo tutorial) { return GetTutorialState(tutorial) == TutorialState::kStateActive; }
    template <class T> static bool IsTutorialActive() { return IsTutorialActive(Class<T>()); }
    static bool IsTutorialFinished(ClassInfo tutorial) { return GetTutorialState(tutorial) == TutorialState::kStateDone; }
    template <class T> static bool IsTutorialFinished() { return IsTutorialFinished(Class<T>()); }
    static bool IsTutorialQueued(ClassInfo tutorial);                   // it waits for its turn, or for what it is about
    template <class T> static bool IsTutorialQueued() { return IsTutorialQueued(Class<T>()); }
    static float GetTutorialProgress(ClassInfo tutorial);               // 0..1 of its steps
    template <class T> static float GetTutorialProgress() { return GetTutorialProgress(Class<T>()); }
    static Tutorial* GetTutorial(ClassInfo tutorial);                   // none: there is no such tutorial
    template <class T> static Tutorial* GetTutorial() { return GetTutorial(Class<T>()); }
    static Tutorial* GetHintedTutorial() { return GetInstance() ? GetInstance()->mHintedTutorial : nullptr; }     // that TutorialHint is about
    static int GetAdventureNextLevel();                                 // that the next adventure asks for; -1: none does

    static int GetCloudsNeeded();                                       // in view, for what the player is to do now

    // ---- what they are about
    static bool IsTutorialTarget(const SceneObject* object);            // a running one is about it
    static bool IsPointedAt(const SceneObject* object);                 // or shows it with its second arrow
    // Something left the pasture, or another object takes its place.
    static void OnObjectRemoved(SceneObject* oldObject, SceneObject* newObject = nullptr);
    static void OnSheepDied(int numberOfSheepLeft);
    static void AddTutorialObject(TutorialObject& tutorialObject);
    static void RemoveTutorialObject(TutorialObject& tutorialObject);
    static TutorialObject* GetTutorialObject(const std::string& tutorialName);

    // ---- for tutorials
    static TutorialDisplay* GetTutorialDisplay();
    static void ShowCheckmark(Vector3 position);
    struct Reminder                                     // the board, for whoever wants to see it again
    {
        std::string description;
        std::string animationName;
        int xp = 0;
    };
    static void CreateBalloon(const Tutorial& tutorial, const Reminder& reminder);
    static void DestroyBalloon(const Tutorial& tutorial, bool success);
    static void ShowProgress(const Tutorial& tutorial, float progress);     // 0..1, on its balloon

    // Some gestures are shown differently while a pad is in use.
    static std::string GetAnimationNameForGamepad(const std::string& animationName);

    // ---- saved
    std::string tutorialStates() const;
    void setTutorialStates(const std::string& states);
    float tutorialTimer() const { return mTutorialTimer; }
    void setTutorialTimer(float seconds) { mTutorialTimer = seconds; }
    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    static const ComponentClass<TutorialSystem> registered;

    template <class T> static ClassInfo Class() { return ClassInfo::OfDeclared<T>(); }
    static bool IsAdventure(const Tutorial& tutorial);

    void Register();
    Tutorial* Find(ClassInfo tutorial) const;
    bool IsRunning(const Tutorial& tutorial) const;
    bool IsQueued(const Tutorial& tutorial) const;
    void Enqueue(Tutorial& tutorial, float delay);
    void Begin(Tutorial& tutorial, SceneObject* target);
    void Skip();
    template <class Call> void TellRunning(const Call& call);
    void StepQueue();
    float& TimerOf(bool adventure) { return adventure ? mAdventureTimer : mTutorialTimer; }
    bool BeginOne(bool adventure);                                      // false: none can
    bool BeginNext(Tutorial& next);
    void StepHints();
    void GiveHint(Tutorial& tutorial);
    Routine BeginWithTheFirst();
    std::string Record(const Tutorial& tutorial) const;
    void ReadRecord(const std::string& record);

    static Ref<TutorialSystem> mInstance;

    std::vector<std::unique_ptr<Tutorial>> mAvailableTutorials;         // one of each class, by rank
    std::map<ClassInfo, Tutorial*> mByClass;
    std::deque<Tutorial*> mNextTutorials;                               // the first one is next
    std::vector<Tutorial*> mCurrentTutorials;                           // in the order of their start
    std::map<std::string, Ref<TutorialObject>> mTutorialObjects;
    Tutorial* mHintedTutorial = nullptr;
    int mFinishedTutorials = 0;                                         // of a loaded game
    float mTutorialTimer = TUTORIAL_DELAY_DEFAULT;                      // until the next lesson begins
    float mAdventureTimer = TUTORIAL_DELAY_DEFAULT;                     // or the next adventure
};
