/*
 * Runs a lesson as a queue of elements, shown one after the other. StartTutorial sets the target
 * and shows the first; each ShowNextElement hides the old one and takes the next, until EndQueue
 * hands out the items and, if the lesson ends with its queue, has TutorialSystem stop it. When the
 * target or the highlighted object goes, the lesson starts again or looks for another. A loaded
 * one waits for the game, then takes elements off the queue up to the one seen last.
 */
#include "Scripts/Tutorial/Tutorial.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialElementBoard.h"
#include "Scripts/Tutorial/TutorialElementChallenge.h"
#include "Scripts/Tutorial/TutorialElementSpeechBubble.h"
#include "Scripts/Tutorial/TutorialElementSpeechBubbleBook.h"
#include "Scripts/Tutorial/TutorialElementSpeechBubbleShop.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>
#include <array>
#include <cmath>

static const PlainClass<Tutorial> registered("Tutorial");

using enum Tutorial::TutorialState;
static const EnumNames<Tutorial::TutorialState> stateNames(Tutorial::TutorialStateMembers);

Tutorial::Tutorial() = default;
Tutorial::~Tutorial() = default;

// The type of the actual lesson, not of this base class, so that queueing it again brings back the
// same lesson.
ClassInfo Tutorial::classInfo() const { return ClassInfo::OfType(typeid(*this)); }

// By which a saved game finds it again; -1 for things that aren't saved.
static int64_t IdOf(const SceneObject* object)
{
    SaveGameObject* mark = object ? object->Get<SaveGameObject>() : nullptr;
    if (!mark)
        return -1;
    // An object that may be saved gets its id when it's first asked for, and keeps it.
    if (!mark->hasUniqueId())
        mark->uniqueId = Config::uniqueId();
    return mark->uniqueId;
}

static void ConstrainAllSheep()
{
    if (const FlockManager* flock = GlobalGameObjects::FlockManager())
        for (const Ref<FlockSheep>& sheep : flock->mSheeps)
            if (sheep)
                sheep->ConstrainValues();
}

// ---------------------------------------------------------------- From the start to the end

void Tutorial::Init()
{
    mState = kStateAvailable;
    mTutorialElements.clear();
    // Drops the element without hiding it, so whoever resets a running lesson has to hide it
    // first, as OnSheepDied and OnTargetRemoved do.
    mCurrentElement.reset();
    mElementProgress = 0;
    mStepCount = 0;
}

// One that has run was unlocked for good: locked again, it would end the chain that leads on from it.
void Tutorial::Reset()
{
    Init();
    // Changes something only if Init leaves the lesson locked; the one above makes it available.
    Unlock();
}

// If OnStart refuses, for want of a target for instance, the lesson goes back into the queue for
// later and this run is stopped as not solved.
void Tutorial::StartTutorial(SceneObject* target)
{
    mTarget = target;
    activeSince = Date::Now();
    if (const int64_t id = IdOf(target); id >= 0)
        mTargetId = id;
    if (OnStart())
        return ShowNextElement();
    TutorialSystem::EnqueueTutorial(classInfo(), TutorialSystem::TUTORIAL_DELAY_DEFAULT);
    TutorialSystem::StopTutorial(*this, false);
}

bool Tutorial::OnStart() { return mTarget != nullptr; }

void Tutorial::ShowNextElement()
{
    // The old element may still be in the middle of a call, so it lives until this one returns.
    const std::unique_ptr<TutorialElement> previous = std::move(mCurrentElement);
    if (previous)
        previous->Hide();
    // Counts from 1 and once more at the end: with three elements it's 1, 2 and 3 while they are
    // shown, and 4 when the queue is empty. ShowElementNumber relies on this after loading.
    ++mElementProgress;
    if (mTutorialElements.empty())
        return EndQueue();
    mCurrentElement = std::move(mTutorialElements.front());
    mTutorialElements.pop_front();
    mCurrentElement->Show();
}

// The items are given at the end of the queue even if the lesson isn't solved by that; it then
// goes on without elements until something else solves it.
void Tutorial::EndQueue()
{
    UnlockTutorialItems();
    if (ShopHud* shop = GlobalGameObjects::ShopHud(); shop && mOpenShopOnQueueEnd && !mTutorialItems.empty())
        shop->OpenShopLater(mTutorialItems);
    if (!mSolveOnQueueEnd)
        return;
    TutorialSystem::StopTutorial(*this, true);
    if (mTarget && GetShowCheckmark())
        TutorialSystem::ShowCheckmark(TutorialDisplay::GetPlaceOnPasture(*mTarget));
}

// Also called for a skipped lesson. The message names just the items whose Unlock returned true;
// without any there's no message.
void Tutorial::UnlockTutorialItems()
{
    const ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder();
    std::vector<IIconSupplier*> unlocked;
    for (const ItemEnum identifier : mTutorialItems)
        if (ShopItem* item = shop ? shop->GetItem(identifier) : nullptr; item && item->Unlock(false))
            unlocked.push_back(item);
    if (MessageSystem* messages = GlobalGameObjects::MessageSystem(); messages && !unlocked.empty())
        messages->ShowMessage<ItemUnlockMessage>(ItemMessage::IconsOf(unlocked));
}

// Each step is a bit, the first one the lowest. Returns whether exactly the lowest mStepCount bits
// are set, for 3 steps 0b111 = 7. A lesson without steps is finished by the first call.
bool Tutorial::FinishStep(int step, bool increment)
{
    if (mStepCount == 0)
        return true;
    // Here the number of the step doesn't matter: 0b001 becomes 0b011, whichever it was.
    if (increment)
        mSteps = (mSteps << 1).set(0);
    else if (const auto bit = static_cast<size_t>(step); bit < mSteps.size() && (bit == 0 || mSteps[bit - 1]))
        mSteps.set(bit);
    return mSteps.to_ulong() == (1UL << mStepCount) - 1;
}

// Counts the steps done without a gap from the first: 2 of 4 give 0.5. A lesson without steps
// stays at 0.
float Tutorial::GetProgressPercentage() const
{
    size_t done = 0;
    while (done < mSteps.size() && mSteps[done])
        ++done;
    return mStepCount > 0 ? static_cast<float>(done) / static_cast<float>(mStepCount) : 0;
}

// The state comes first: from then on SetState can't change it any more.
void Tutorial::OnSolved()
{
    mState = kStateDone;
    ConstrainAllSheep();
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_TUTORIAL_SOLVED, name(), activeSeconds());
    CleanUp(true);
}

// A skipped lesson still gives its items, so that the player doesn't lack them later. The elements
// are not touched here.
void Tutorial::OnSkip()
{
    UnlockTutorialItems();
    ConstrainAllSheep();
}

void Tutorial::CleanUp(bool success)
{
    TutorialSystem::DestroyBalloon(*this, success);
    HideElements();
    mTutorialElements.clear();
}

void Tutorial::HideElements()
{
    // Taken out before it's hidden, so that mCurrentElement is already empty during Hide. The
    // element is destroyed right after that.
    if (const std::unique_ptr<TutorialElement> element = std::move(mCurrentElement))
        element->Hide();
    HideHighlight();
}

void Tutorial::Unlock()
{
    if (mState == kStateLocked)
        mState = kStateAvailable;
}

// A solved lesson stays solved; only Init takes it back.
void Tutorial::SetState(TutorialState state)
{
    if (mState != kStateDone)
        mState = state;
}

int Tutorial::activeSeconds() const
{
    const double since = activeSince == Date::Min() ? 0 : Date::Now().SecondsSince(activeSince);
    return _activeSeconds + static_cast<int>(std::lrint(since));
}

// ---------------------------------------------------------------- Its target

float Tutorial::DistanceToMiddle(const SceneObject& object)
{
    // Only sideways, in pixels of the screen. Without a camera everything is equally near.
    const Camera* camera = Camera::Game();
    return camera ? std::abs(camera->WorldToScreen(object.transform()->position()).x - static_cast<float>(camera->pixelWidth() / 2)) : 0;
}

// Whose lesson nobody else waits for: rather an adult than a lamb, rather a lamb than one that has to be woken,
// rather one without a challenge, and then the one nearest the middle of the screen.
SceneObject* Tutorial::FindTarget()
{
    struct Candidate
    {
        const FlockSheep* sheep = nullptr;
        bool hasChallenge = false;
        float distance = 0;
    };
    // The order is the order of preference: the loop at the end takes the first group that has a
    // sheep.
    enum { kAwake, kBaby, kAsleep };
    std::array<Candidate, 3> best;
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    if (!flock)
        return nullptr;
    for (const Ref<FlockSheep>& sheep : flock->mSheeps)
    {
        const auto* mark = sheep ? sheep->Get<SheepChallengeHandler>() : nullptr;
        // Sheep that already have a lesson are left out.
        if (!sheep || (mark && mark->hasTutorial()))
            continue;
        const Candidate candidate = { sheep, mark && mark->hasExclamationMark(), DistanceToMiddle(*sheep->object()) };
        // A sleeping lamb counts as a lamb, since its age is asked first.
        Candidate& present = best[sheep->IsBaby() ? kBaby : sheep->Get<StateSleeping>() ? kAsleep : kAwake];
        if (!present.sheep || (present.hasChallenge && !candidate.hasChallenge) || candidate.distance < present.distance)
            present = candidate;
    }
    for (const Candidate& candidate : best)
        if (candidate.sheep)
            return candidate.sheep->object();
    return nullptr;
}

void Tutorial::OnSheepDied(int numberOfSheepLeft)
{
    // Only the last sheep matters, and only while the lesson still waits in the highlight state
    // for a target that is a sheep.
    if (numberOfSheepLeft > 0 || mState != kStateHighlight || !mTarget || !mTarget->Get<FlockSheep>())
        return;
    CleanUp(false);
    Reset();
    TutorialSystem::EnqueueTutorial(classInfo(), TutorialSystem::TUTORIAL_DELAY_DEFAULT);
    TutorialSystem::StopTutorial(*this, false);
}

void Tutorial::OnTargetRemoved(SceneObject* newTarget)
{
    // Has to come before HideElements, which destroys the element.
    if (mCurrentElement)
        mCurrentElement->ForgetCallback();
    HideElements();
    Reset();
    TutorialSystem::StopTutorial(*this, false);
    // With a new target the lesson begins again at once. Without one it's queued only if it wants
    // that; otherwise it stays reset and available.
    if (newTarget)
        TutorialSystem::ShowTutorial(classInfo(), newTarget);
    else if (enqueueOnTargetRemoved)
        TutorialSystem::EnqueueTutorial(classInfo(), TutorialSystem::TUTORIAL_DELAY_DEFAULT);
}

// ---------------------------------------------------------------- Elements

template <class Element, class... Arguments> TutorialElement& Tutorial::Add(Arguments&&... arguments)
{
    // The queue owns the element. The reference returned, for further settings, stays valid while
    // the element moves on to mCurrentElement, and ends with the element.
    mTutorialElements.push_back(std::make_unique<Element>(*this, std::forward<Arguments>(arguments)...));
    return *mTutorialElements.back();
}

TutorialElement& Tutorial::Arrow(const std::string& text, ArrowLook look) { return Add<TutorialElementArrow>(text, std::move(look)); }
TutorialElement& Tutorial::Bubble(const std::string& text, bool smiles) { return Add<TutorialElementSpeechBubble>(text, smiles); }
TutorialElement& Tutorial::ShopBubble(const std::string& text) { return Add<TutorialElementSpeechBubbleShop>(text); }
TutorialElement& Tutorial::BookBubble(const std::string& text) { return Add<TutorialElementSpeechBubbleBook>(text); }
TutorialElement& Tutorial::Board(const std::string& text, const std::string& animation, int xp) { return Add<TutorialElementBoard>(text, animation, xp); }
TutorialElement& Tutorial::Challenge(ClassInfo challenge) { return Add<TutorialElementChallenge>(challenge); }

void Tutorial::Hint(const std::string& text, HintType type)
{
    hintType = type;
    hintText = text;
}

// Without arrows, only an arrow that is shown now is overlooked; one still in the queue counts.
// The type is compared exactly, so a class derived from the arrow counts as well.
bool Tutorial::HasElementsLeft(bool includeArrows) const
{
    if (!mTutorialElements.empty())
        return true;
    const TutorialElement* element = mCurrentElement.get();
    return element && (includeArrows || typeid(*element) != typeid(TutorialElementArrow));
}

const TutorialElement* Tutorial::GetNextElement() const { return mTutorialElements.empty() ? nullptr : mTutorialElements.front().get(); }

// ---------------------------------------------------------------- Its own highlight

void Tutorial::InitHighlight(const std::string& description, Direction direction, float height)
{
    mHighlightDescription = description;
    mHighlightDirection = direction;
    mHighlightOffset = height;
}

void Tutorial::SetHightlight(SceneObject* target)
{
    TutorialDisplay* display = TutorialSystem::GetTutorialDisplay();
    if (!target || !display)
        return;
    // Before the new id is set, since it clears the id and the object. Without a target or display
    // the old highlight stays.
    HideHighlight();
    // An object that can't be saved is highlighted too, but isn't remembered as
    // mHighlightedObject.
    if (const int64_t id = IdOf(target); id >= 0)
    {
        mHighlightId = id;
        mHighlightedObject = target;
    }
    mDisplayHighlightIndex = display->ShowHighlight(target, mHighlightDescription, mHighlightDirection, mHighlightOffset);
}

// An index of -1 means that nothing is highlighted; then only the fields are cleared.
void Tutorial::HideHighlight()
{
    if (TutorialDisplay* display = TutorialSystem::GetTutorialDisplay(); display && mDisplayHighlightIndex >= 0)
        display->HideHighlight(mDisplayHighlightIndex);
    mDisplayHighlightIndex = -1;
    mHighlightedObject = nullptr;
    mHighlightId = -1;
}

void Tutorial::OnHighlightedObjectRemoved(SceneObject* oldObject)
{
    if (mDisplayHighlightIndex < 0)
        return;
    HideHighlight();
    if (const auto* mark = oldObject ? oldObject->Get<SaveGameObjectPool>() : nullptr)
    {
        std::vector<SceneObject*> others = ObjectPool::GetInstance().GetObjectsInPasture(mark->type);
        // The one that goes may still be in the list, and would otherwise be chosen again.
        std::erase_if(others, [&](const SceneObject* other) { return !other || other == oldObject; });
        const auto nearest = std::ranges::min_element(others, {}, [](const SceneObject* other) { return DistanceToMiddle(*other); });
        if (nearest != others.end())
            return SetHightlight(*nearest);
    }
    // Nothing of the same type is left, or the object belongs to no pool: the routine decides
    // later whether the lesson has lost its highlight.
    TutorialSystem::GetInstance()->StartRoutine(ReplaceHighlight());
}

// Not at once: the player may have solved it with that, or travels, and everything of the old landscape goes.
Routine Tutorial::ReplaceHighlight()
{
    co_await Seconds(1);
    const StateHandler* states = GlobalGameObjects::StateHandler();
    while (states && states->GetState() != StateHandler::State::Game)
        co_await NextFrame();
    // All of this is asked after the waiting, because by then the lesson may be solved, have new
    // elements, or have another highlight.
    if (mState == kStateActive && !HasElementsLeft(true) && !mHighlightedObject)
        OnHighlightLost();
}

// ---------------------------------------------------------------- After a loaded game

void Tutorial::LoadTutorial(int progress, int64_t targetId, int64_t highlightId, int activeSeconds)
{
    if (TutorialSystem* system = TutorialSystem::GetInstance())
        system->StartRoutine(Load(progress, targetId, highlightId, activeSeconds));
}

// A manager that doesn't exist isn't waited for.
static bool IsStillLoading()
{
    const SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return (manager && !manager->FinishedLoading())
        || (states && (states->GetState() == StateHandler::State::Menu || states->GetState() == StateHandler::State::CloudSaveReload));
}

Routine Tutorial::Load(int progress, int64_t targetId, int64_t highlightId, int activeSeconds)
{
    // Stored before the waiting, so that whoever asks meanwhile already finds the loaded progress.
    _activeSeconds = activeSeconds;
    activeSince = Date::Now();
    mElementProgress = progress;
    mTargetId = targetId;
    mHighlightId = highlightId;
    while (IsStillLoading())
        co_await NextFrame();
    if (!IsRunning())                                   // it was skipped meanwhile
        co_return;

    SceneObject* target = targetId >= 0 ? SaveGameObjectPool::GetGameObjectByUniqueId(targetId) : nullptr;
    // If the saved target is gone or had no id, another sheep takes its place.
    mTarget = target ? target : FindTarget();
    // In the highlight state a lesson can't go on without a target, so it starts over. In other
    // states it continues without one.
    if (!mTarget && mState == kStateHighlight)
    {
        OnTargetRemoved(nullptr);
        co_return;
    }
    OnStart();
    // After OnStart, so that the saved highlight replaces one that was set there.
    if (SceneObject* highlighted = highlightId >= 0 ? SaveGameObjectPool::GetGameObjectByUniqueId(highlightId) : nullptr)
        SetHightlight(highlighted);
    ShowElementNumber(mElementProgress);
    OnLoaded();
}

// For loaded tutorials: the elements before this one were seen already.
void Tutorial::ShowElementNumber(int number)
{
    // Of three elements, number 2 takes two off the queue and shows the second again; the first is
    // dropped without being shown. Number 4 finds the queue empty, so nothing is shown, and
    // previous holds the third.
    std::unique_ptr<TutorialElement> previous;
    for (int i = 0; i < number; ++i)
    {
        previous = std::move(mCurrentElement);
        if (mTutorialElements.empty())
            break;
        mCurrentElement = std::move(mTutorialElements.front());
        mTutorialElements.pop_front();
    }
    if (mCurrentElement)
        mCurrentElement->Show();
    else if (dynamic_cast<TutorialElementBoard*>(previous.get()))
        SetState(kStateActive);
}
