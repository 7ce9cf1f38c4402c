/*
 * Takes tutorials from waiting through running to solved, failed or skipped. Register makes one
 * object per class below Tutorial and mAvailableTutorials owns it; the queue, the running list and
 * the class map only point at these objects. Update counts down two shared timers, one for lessons
 * and one for adventures, and moves queued tutorials into the running list by way of BeginOne,
 * BeginNext and Begin, whereas ShowTutorial goes to Begin without waiting. Callbacks may start or
 * end tutorials, so loops that call them work on copies or by index.
 */
#include "Scripts/Tutorial/TutorialSystem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/CheckmarkController.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/TutorialBalloon.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/SaveGame/SaveGameObject.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialObject.h"

#include <algorithm>

// Declarations are enough here: Class<T>() asks ClassInfo::OfDeclared, so the tutorials' own
// headers needn't be included.
class TutorialFeedSheep;
class TutorialHint;

const ComponentClass<TutorialSystem> TutorialSystem::registered = ComponentClass<TutorialSystem>("TutorialSystem")
    .Saved("tutorialStates", &TutorialSystem::tutorialStates, &TutorialSystem::setTutorialStates)
    .Saved("tutorialTimer", &TutorialSystem::tutorialTimer, &TutorialSystem::setTutorialTimer);

using enum Tutorial::TutorialState;

Ref<TutorialSystem> TutorialSystem::mInstance;

TutorialSystem* TutorialSystem::GetInstance()
{
    // As long as none is found, each call searches the scenes again.
    if (!mInstance)
        mInstance = Scenes::FindExact<TutorialSystem>();
    return mInstance;
}

void TutorialSystem::Created()
{
    // GetInstance may have found this very object before Created ran, so only a different one
    // counts as a duplicate. The duplicate leaves before Register and so never has tutorials of
    // its own.
    if (mInstance && mInstance != this)
    {
        LogWarning("TutorialSystem started, although another instance is still active.");
        return Destroy(this);
    }
    mInstance = this;
    Register();
}

void TutorialSystem::Destroyed()
{
    // A duplicate that Created turned away comes through here too and must not clear the reference
    // to the real one.
    if (mInstance == this)
        mInstance.reset();
}

void TutorialSystem::Register()
{
    // Registering a second time would add a second object per class and point mByClass at the new
    // ones, while the queue and the running list still held the old.
    if (!mAvailableTutorials.empty())
        return;
    for (const ClassInfo tutorial : ClassInfo::List<Tutorial>())
    {
        mAvailableTutorials.emplace_back(tutorial.Make<Tutorial>());
        // The raw pointer stays good while the vector grows, since only the unique_ptr moves and
        // not the tutorial. It is entered before Init, so Find already knows the tutorial there.
        mByClass[tutorial] = mAvailableTutorials.back().get();
        mAvailableTutorials.back()->Init();
    }
}

void TutorialSystem::Start() { StartRoutine(BeginWithTheFirst()); }

Routine TutorialSystem::BeginWithTheFirst()
{
    co_await Seconds(0.5f);
    // mFinishedTutorials is raised only by ReadRecord, for each record that says done. One learned
    // lesson in the loaded game is therefore enough to leave this out.
    if (mFinishedTutorials == 0)                        // also where a sheep's need has just brought another one
        EnqueueTutorial<TutorialFeedSheep>();
}

// ---------------------------------------------------------------- Finding them

Tutorial* TutorialSystem::Find(ClassInfo tutorial) const
{
    const auto found = mByClass.find(tutorial);
    return found == mByClass.end() ? nullptr : found->second;
}

Tutorial* TutorialSystem::GetTutorial(ClassInfo tutorial)
{
    const TutorialSystem* system = GetInstance();
    return system ? system->Find(tutorial) : nullptr;
}

// Deriving from Adventure is what decides which countdown a tutorial waits for, whether it slows
// down the lessons and whether Skip spares it.
bool TutorialSystem::IsAdventure(const Tutorial& tutorial) { return dynamic_cast<const Adventure*>(&tutorial) != nullptr; }
bool TutorialSystem::IsRunning(const Tutorial& tutorial) const { return std::ranges::find(mCurrentTutorials, &tutorial) != mCurrentTutorials.end(); }
bool TutorialSystem::IsQueued(const Tutorial& tutorial) const { return std::ranges::find(mNextTutorials, &tutorial) != mNextTutorials.end(); }

// ---------------------------------------------------------------- Beginning

void TutorialSystem::EnqueueTutorial(ClassInfo tutorial, float delay)
{
    if (TutorialSystem* system = GetInstance())
        if (Tutorial* found = system->Find(tutorial))
            system->Enqueue(*found, delay);
}

// All lessons that wait share one countdown, and all adventures.
void TutorialSystem::Enqueue(Tutorial& tutorial, float delay)
{
    // One that waits already keeps its place, and the countdown isn't touched.
    if (!tutorial.IsAvailable() || IsQueued(tutorial))
        return;
    mNextTutorials.push_back(&tutorial);
    // This overwrites the countdown for those already waiting as well: with 1 second left, a new
    // lesson with a delay of 3 puts them all back to 3.
    TimerOf(IsAdventure(tutorial)) = delay;
}

// One of a loaded game points at its sheep again as soon as the player is back on the pasture.
static bool IsAwaitedAt(const Tutorial& tutorial, const SceneObject& sheep)
{
    // Matches by saved id while the tutorial has no target object yet. hasUniqueId is asked first,
    // so that a sheep without an id of its own can't match by accident.
    const auto* mark = sheep.Get<SaveGameObject>();
    return !tutorial.GetTarget() && mark && mark->hasUniqueId() && mark->uniqueId == tutorial.GetTargetId();
}

void TutorialSystem::ShowTutorial(ClassInfo tutorial, SceneObject* target)
{
    TutorialSystem* system = GetInstance();
    if (!system)
        return;
    Tutorial* found = system->Find(tutorial);
    if (!found)
        return LogInfo("Tutorial " + tutorial.name() + " could not be found in mAvailableTutorials!");
    if (!found->IsAvailable() || system->IsRunning(*found))
        return;
    // FindTarget may still come up with another object, so a missing or parked target doesn't end
    // the attempt yet.
    if (!target || target->isParked())                  // it has left the pasture since
        target = found->FindTarget();
    if (!target)
    {
        LogInfo("Couldn't find target for tutorial!");
        // Goes straight into the queue and, unlike Enqueue, leaves the countdown as it is.
        system->mNextTutorials.push_back(found);
        return;
    }
    const auto isAwaited = [&](const Tutorial* one) { return IsAwaitedAt(*one, *target); };
    // A sheep carries one lesson at a time, counting a loaded one that still waits for it by id.
    // Nothing is queued here; ContinueWith calls EnqueueTutorial afterwards for just this case.
    // Targets without a SheepChallengeHandler aren't held back.
    if (const auto* sheep = target->Get<SheepChallengeHandler>(); sheep && (sheep->hasTutorial() || std::ranges::any_of(system->mCurrentTutorials, isAwaited)))
        return;
    system->Begin(*found, target);
}

void TutorialSystem::Begin(Tutorial& tutorial, SceneObject* target)
{
    // Listed before it starts, so that whatever StartTutorial sets off already finds it running.
    // Adding at the end keeps the order of start, on which TellRunning and Skip rely.
    mCurrentTutorials.push_back(&tutorial);
    tutorial.StartTutorial(target);
}

void TutorialSystem::Update()
{
    const PopupManager* popups = GlobalGameObjects::PopupManager();
    // An open popup halts both countdowns, but not the hint timers.
    if (!mNextTutorials.empty() && !(popups && popups->IsPopupOpen()))
        StepQueue();
    StepHints();
}

// The more the player has to do, the longer the next lesson waits; adventures don't.
void TutorialSystem::StepQueue()
{
    const auto lessons = std::ranges::count_if(mCurrentTutorials, [](const Tutorial* one) { return !IsAdventure(*one); });
    mAdventureTimer -= Time::DeltaTime();
    // With one lesson running the divisor is 6, so the default 3 seconds last 18; with two it is
    // 11 and they last 33. Running adventures aren't counted.
    mTutorialTimer -= Time::DeltaTime() / (1 + 5 * static_cast<float>(lessons));
    // At most one tutorial begins per frame. When an adventure does, the lessons' timer stays
    // below zero and gets its turn in the next frame in which the queue is stepped.
    if (mAdventureTimer < 0 && BeginOne(true))
        return;
    if (mTutorialTimer < 0)
        BeginOne(false);
}

// One that can't begin yet keeps no other waiting.
bool TutorialSystem::BeginOne(bool adventure)
{
    // Reset before trying, so that a round in which nothing can begin is repeated after the next
    // countdown and not in every frame.
    TimerOf(adventure) = TUTORIAL_DELAY_DEFAULT;
    // Walks a copy, because BeginNext erases from the queue and may append to it.
    for (Tutorial* next : std::deque<Tutorial*>(mNextTutorials))
        if (IsAdventure(*next) == adventure && BeginNext(*next))
            return true;
    return false;
}

bool TutorialSystem::BeginNext(Tutorial& next)
{
    // Out of the queue first, whatever follows. Only one without a target returns, at the back: if
    // A has none and B begins, the queue A, B, C becomes C, A.
    std::erase(mNextTutorials, &next);
    // A queued hint is dropped once the tutorial it is about no longer runs.
    if (&next == Find(Class<TutorialHint>()) && !(mHintedTutorial && IsRunning(*mHintedTutorial)))
        return false;                                   // the player has done it without
    SceneObject* target = next.FindTarget();
    if (!target)
        mNextTutorials.push_back(&next);
    else if (next.IsAvailable() && !IsRunning(next))
        Begin(next, target);
    // Also true for one that was started by ShowTutorial while it still stood in the queue. One
    // that is no longer available has dropped out and gives false, so BeginOne tries the next.
    return IsRunning(next);
}

// ---------------------------------------------------------------- Hints for those who don't do it

void TutorialSystem::StepHints()
{
    // Goes by index because GiveHint can append to mCurrentTutorials, which would invalidate
    // iterators. The reference below is to the tutorial itself and survives that.
    for (size_t i = 0; i < mCurrentTutorials.size(); ++i)
    {
        Tutorial& tutorial = *mCurrentTutorials[i];
        // Counting here never leaves a timer at HINT_DELAY or above, as it is put back to 0 on
        // reaching it. A value that high, set from elsewhere, therefore keeps hints off for that
        // tutorial.
        if (tutorial.hintTimer >= Tutorial::HINT_DELAY || tutorial.GetState() == kStateHighlight)
            continue;
        tutorial.hintTimer += Time::DeltaTime();
        if (tutorial.hintTimer < Tutorial::HINT_DELAY)
            continue;
        // Starts over even if no hint can be given now, so the next attempt comes a full
        // HINT_DELAY later.
        tutorial.hintTimer = 0;
        if (tutorial.hintType != Tutorial::HintType::kHintNone)
            GiveHint(tutorial);
    }
}

void TutorialSystem::GiveHint(Tutorial& tutorial)
{
    Tutorial* hint = Find(Class<TutorialHint>());
    // There is one hint object for all tutorials, so a second tutorial can't get a hint while the
    // first one's is still running.
    if (!hint || !hint->IsAvailable() || IsRunning(*hint))
        return;
    SceneObject* target = hint->FindTarget();
    const auto* sheep = target ? target->Get<SheepChallengeHandler>() : nullptr;
    if (!target || (sheep && sheep->hasTutorial()))
        return;
    // Set before Begin, so that GetHintedTutorial already names this tutorial while the hint
    // starts.
    mHintedTutorial = &tutorial;
    Begin(*hint, target);
}

// ---------------------------------------------------------------- Ending

static bool IsGameRunning()
{
    using enum StateHandler::State;
    const StateHandler* states = GlobalGameObjects::StateHandler();
    // Without a StateHandler the game counts as loading, and FinishTutorial then refuses.
    const StateHandler::State state = states ? states->GetState() : Loading;
    return state == Game || state == Pause || state == Transition || state == EnvironmentChange;
}

bool TutorialSystem::FinishTutorial(ClassInfo type, int step, bool increment, std::optional<Vector3> position, SceneObject* target)
{
    TutorialSystem* system = GetInstance();
    Tutorial* tutorial = system && IsGameRunning() ? system->Find(type) : nullptr;
    if (!tutorial || !system->IsRunning(*tutorial))
        return false;
    // Remembered now, since FinishStep and OnSolved may change the state before it is needed again
    // below.
    const bool wasHighlight = tutorial->GetState() == kStateHighlight;
    // While highlighted, only a tutorial that allows it can be solved; otherwise it must be active
    // with no elements left. What the player does earlier isn't counted and returns false.
    const bool waits = wasHighlight ? tutorial->canBeSolvedDuringHighlight : tutorial->GetState() == kStateActive && !tutorial->HasElementsLeft(false);
    if (!waits || (target && target != tutorial->GetTarget()))
        return false;

    const bool solved = tutorial->FinishStep(step, increment);
    ShowProgress(*tutorial, solved ? 1 : tutorial->GetProgressPercentage());
    if (solved)
    {
        // Takes it off the running list before OnSolved is called, so a lesson that OnSolved
        // begins is not mixed up with this one.
        StopTutorial(*tutorial, true);
        if (wasHighlight)
            tutorial->OnSkip();
    }
    // Shown for each step that counted, not just for the last.
    if (position && tutorial->GetShowCheckmark())
        ShowCheckmark(*position);
    // Solving the tutorial also ends its hint. This goes one level deep only: GiveHint begins
    // nothing while the hint runs, so the hint is never its own mHintedTutorial.
    if (solved && system->mHintedTutorial == tutorial)
        FinishTutorial<TutorialHint>();
    return solved;
}

void TutorialSystem::FailTutorial(ClassInfo type, bool enqueue)
{
    TutorialSystem* system = GetInstance();
    Tutorial* tutorial = system ? system->Find(type) : nullptr;
    if (!tutorial || !system->IsRunning(*tutorial))
        return;
    LogInfo("fail tutorial " + tutorial->name());
    if (enqueue)
    {
        // The order matters: Enqueue turns away a tutorial that isn't available, so Reset has to
        // come before it.
        tutorial->CleanUp(false);
        tutorial->Reset();
        system->Enqueue(*tutorial, TUTORIAL_DELAY_DEFAULT);
    }
    // With false OnSolved isn't called; the tutorial just leaves the running list.
    StopTutorial(*tutorial, false);
}

void TutorialSystem::StopTutorial(Tutorial& tutorial, bool solved)
{
    if (TutorialSystem* system = GetInstance())
        std::erase(system->mCurrentTutorials, &tutorial);
    if (solved)
        tutorial.OnSolved();
}

void TutorialSystem::SkipTutorial()
{
    if (TutorialSystem* system = GetInstance())
        system->Skip();
}

void TutorialSystem::Skip()
{
    // A copy, since the loop erases from mCurrentTutorials. It goes from the newest to the oldest.
    const std::vector<Tutorial*> running = mCurrentTutorials;
    for (auto one = running.rbegin(); one != running.rend(); ++one)
    {
        Tutorial& tutorial = **one;
        if (IsAdventure(tutorial))
            continue;
        if (SheepStateMachine* sheep = tutorial.GetTarget() ? tutorial.GetTarget()->Get<SheepStateMachine>() : nullptr)
            sheep->Force<StateIdle>();
        tutorial.CleanUp(false);
        tutorial.SetState(kStateDone);
        std::erase(mCurrentTutorials, &tutorial);
    }
    // Now those that weren't running, locked ones included. The ones ended above are done already,
    // so OnSkip isn't called for them here.
    for (const auto& tutorial : mAvailableTutorials)
        if (tutorial->GetState() != kStateDone && !IsAdventure(*tutorial))
        {
            tutorial->SetState(kStateDone);
            tutorial->OnSkip();
        }
}

// ---------------------------------------------------------------- Which may begin, and how far the player is

void TutorialSystem::LockTutorial(ClassInfo tutorial)
{
    // One that is running or done keeps its state; only one that hasn't begun can be locked.
    if (Tutorial* found = GetTutorial(tutorial); found && found->IsAvailable())
        found->SetState(kStateLocked);
}

void TutorialSystem::UnlockTutorial(ClassInfo tutorial)
{
    if (Tutorial* found = GetTutorial(tutorial))
        found->Unlock();
}

Tutorial::TutorialState TutorialSystem::GetTutorialState(ClassInfo tutorial)
{
    const TutorialSystem* system = GetInstance();
    if (!system)
        return kStateDone;
    const Tutorial* found = system->Find(tutorial);
    return found ? found->GetState() : kStateLocked;
}

bool TutorialSystem::IsTutorialQueued(ClassInfo tutorial)
{
    const Tutorial* found = GetTutorial(tutorial);
    // GetInstance can't be null here, because found came through it.
    return found && GetInstance()->IsQueued(*found);
}

float TutorialSystem::GetTutorialProgress(ClassInfo tutorial)
{
    const Tutorial* found = GetTutorial(tutorial);
    return found ? found->GetProgressPercentage() : 0;
}

int TutorialSystem::GetAdventureNextLevel()
{
    // Levels of 0 or less don't count as a demand. With undone adventures at 7 and 4 and a done
    // one at 2 the result is 4.
    int lowest = -1;
    if (const TutorialSystem* system = GetInstance())
        for (const auto& tutorial : system->mAvailableTutorials)
            if (const auto* step = dynamic_cast<const Adventure*>(tutorial.get()); step && step->GetState() != kStateDone && step->GetMinLevel() > 0)
                lowest = lowest < 0 ? step->GetMinLevel() : std::min(lowest, step->GetMinLevel());
    return lowest;
}

int TutorialSystem::GetCloudsNeeded()
{
    // The highest need and not the sum: tutorials that need 2 and 3 clouds give 3.
    int most = 0;
    if (const TutorialSystem* system = GetInstance())
        for (const Tutorial* tutorial : system->mCurrentTutorials)
            most = std::max(most, tutorial->cloudsNeeded);
    return most;
}

// ---------------------------------------------------------------- What they are about

bool TutorialSystem::IsTutorialTarget(const SceneObject* object)
{
    const TutorialSystem* system = GetInstance();
    // Null has to be ruled out, or it would match each running tutorial that has no target at the
    // moment.
    return system && object && std::ranges::any_of(system->mCurrentTutorials, [&](const Tutorial* one) { return one->GetTarget() == object; });
}

bool TutorialSystem::IsPointedAt(const SceneObject* object)
{
    const TutorialSystem* system = GetInstance();
    return IsTutorialTarget(object)
        || (system && object && std::ranges::any_of(system->mCurrentTutorials, [&](const Tutorial* one) { return one->GetHighlightedObject() == object; }));
}

// From the last to the first, without those that a call before has ended.
template <class Call> void TutorialSystem::TellRunning(const Call& call)
{
    // Copied because a call may end or begin tutorials. The pointers stay valid, as
    // mAvailableTutorials keeps the objects; one begun during the round isn't told.
    const std::vector<Tutorial*> running = mCurrentTutorials;
    for (auto one = running.rbegin(); one != running.rend(); ++one)
        if (IsRunning(**one))
            call(**one);
}

void TutorialSystem::OnObjectRemoved(SceneObject* oldObject, SceneObject* newObject)
{
    TutorialSystem* system = GetInstance();
    if (!system || !oldObject)
        return;
    system->TellRunning([&](Tutorial& tutorial) {
        if (tutorial.GetTarget() == oldObject && (tutorial.HasElementsLeft(true) || tutorial.alsoReactToTargetRemovedIfOutOfElements))
            tutorial.OnTargetRemoved(newObject);
        // Asked separately and after OnTargetRemoved, since the object may be both target and
        // highlighted, and the answer may have changed by then.
        if (tutorial.GetHighlightedObject() == oldObject)
            tutorial.OnHighlightedObjectRemoved(oldObject);
    });
}

void TutorialSystem::OnSheepDied(int numberOfSheepLeft)
{
    if (TutorialSystem* system = GetInstance())
        system->TellRunning([&](Tutorial& tutorial) { tutorial.OnSheepDied(numberOfSheepLeft); });
}

void TutorialSystem::AddTutorialObject(TutorialObject& tutorialObject)
{
    TutorialSystem* system = GetInstance();
    if (!system)
        return;
    // Creates an empty entry for a new name. If it is filled, the first object keeps the name.
    Ref<TutorialObject>& entry = system->mTutorialObjects[tutorialObject.tutorialName()];
    if (entry)
        return LogWarning("TutorialObject " + tutorialObject.tutorialName() + " already registered! Will be ignored!");
    entry = &tutorialObject;
    const std::vector<Tutorial*> running = system->mCurrentTutorials;
    for (Tutorial* tutorial : running)
        if (system->IsRunning(*tutorial))
            tutorial->OnTutorialObjectAdded(tutorialObject);
    // Only ever shortens: 2.4 becomes 0.5, while 0.2 stays. StepQueue still slows the lessons'
    // one, so with one lesson running the half second lasts 3.
    for (const bool adventure : { false, true })        // somebody may have waited for it
        system->TimerOf(adventure) = std::min(system->TimerOf(adventure), 0.5f);
}

void TutorialSystem::RemoveTutorialObject(TutorialObject& tutorialObject)
{
    // An object that was ignored as a duplicate shares the name but must not remove the entry of
    // the registered one.
    if (GetTutorialObject(tutorialObject.tutorialName()) == &tutorialObject)
        GetInstance()->mTutorialObjects.erase(tutorialObject.tutorialName());
}

TutorialObject* TutorialSystem::GetTutorialObject(const std::string& tutorialName)
{
    const TutorialSystem* system = GetInstance();
    if (!system)
        return nullptr;
    const auto found = system->mTutorialObjects.find(tutorialName);
    return found == system->mTutorialObjects.end() ? nullptr : found->second.get();
}

// ---------------------------------------------------------------- For tutorials

TutorialDisplay* TutorialSystem::GetTutorialDisplay()
{
    const TutorialSystem* system = GetInstance();
    return system ? system->Get<TutorialDisplay>() : nullptr;
}

void TutorialSystem::ShowCheckmark(Vector3 position)
{
    if (CheckmarkController* checkmarks = GlobalGameObjects::CheckmarkController())
        checkmarks->ShowCheckmark(position);
}

void TutorialSystem::CreateBalloon(const Tutorial& tutorial, const Reminder& reminder)
{
    ChallengeController* balloons = GlobalGameObjects::ChallengeController();
    if (!balloons)
        return;
    // For the shop it rises where the shop doesn't cover it.
    const SceneObject* target = tutorial.GetTarget();
    const Vector2 middle = Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / 2;
    // A target on the UI layer, or none at all, puts the balloon at the world position of the
    // screen's middle, which is (960, 540) on a 1920 by 1080 screen.
    const Vector3 place = target && target->layer() != LayerID::UI ? target->transform()->position() : Helper::GetWorldPositionForScreenPosition(middle);
    // The tutorial's name is the key by which DestroyBalloon and ShowProgress find this balloon
    // again.
    balloons->CreateTutorialBalloon(tutorial.name(), place + Vector3(0, 1.75f, 0), reminder.description, reminder.animationName, reminder.xp, true);
}

void TutorialSystem::DestroyBalloon(const Tutorial& tutorial, bool success)
{
    if (ChallengeController* balloons = GlobalGameObjects::ChallengeController())
        balloons->DestroyBalloon(tutorial.name(), success);
}

void TutorialSystem::ShowProgress(const Tutorial& tutorial, float progress)
{
    ChallengeController* balloons = GlobalGameObjects::ChallengeController();
    // Without a balloon of that name the progress is simply not shown.
    if (auto* balloon = balloons ? balloons->GetBalloon<TutorialBalloon>(tutorial.name()) : nullptr)
        balloon->OnProgress(progress);
}

std::string TutorialSystem::GetAnimationNameForGamepad(const std::string& animationName)
{
    // Only these three have a variant: tut_roll_sheep becomes tut_roll_sheep_gamepad, and other
    // names come back unchanged. Whether a pad is in use isn't checked here, so the caller must
    // know.
    static const std::vector<std::string> differ = { "tut_feed_sheep", "tut_throw_sheep", "tut_roll_sheep" };
    return std::ranges::find(differ, animationName) == differ.end() ? animationName : animationName + "_gamepad";
}
