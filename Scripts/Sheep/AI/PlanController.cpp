/*
 * Keeps at most one plan at work on the sheep and sees to it that another follows. While there is
 * none, Update counts a delay down and then calls DecideNewPlan; the events of the plan come back
 * to the two handlers here, which remove it and set the next delay. A new plan first clears away
 * the old one and the running state, whoever asked for it. The rest finds other sheep that are
 * free, pairs two of them up through a connector, and turns a drop by the player into a plan.
 */
#include "Scripts/Sheep/AI/PlanController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/Item.h"
#include "Scripts/Sheep/AI/MakeLoveConnector.h"
#include "Scripts/Sheep/AI/PlanGuessIntention.h"
#include "Scripts/Sheep/AI/PlanMakeLove.h"
#include "Scripts/Sheep/AI/PlanMoveRandomly.h"
#include "Scripts/Sheep/AI/PlanSingleState.h"
#include "Scripts/Sheep/AI/PlanTalkToSheep.h"
#include "Scripts/Sheep/AI/TalkToSheepConnector.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/ISheepState.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>

const ComponentClass<PlanController> PlanController::registered = ComponentClass<PlanController>("PlanController")
    .Order(UpdateStep::kPlans);

void PlanController::Created()
{
    mSheepStateMachine = Get<SheepStateMachine>();
    mSheepMover = Get<SheepMover>();
    mSheep = Get<FlockSheep>();
    mInputHandler = Get<InputHandler>();
    // Reads wool and health through mSheep, so it has to come after the lookups.
    WaitSomeTime();
}

Vector3 PlanController::GetPosition() const { return transform()->position(); }

Vector3 PlanController::GetOffset(const Item& item) const { return item.GetOffset(mSheep->IsBaby()); }

Vector3 PlanController::GetSize() const { return mInputHandler ? mInputHandler->colliderSize() : Vector3(); }

void PlanController::Update()
{
    // The star timer runs on during a plan, so it stands before the return. The delay to the next
    // plan stands still until the sheep is free.
    mHappyStarSpawnTimer -= Time::DeltaTime();
    if (mCurrentPlan || !IsAvailable())
        return;
    mTimeToNextPlan -= Time::DeltaTime();
    if (mTimeToNextPlan < 0)
        DecideNewPlan();
}

bool PlanController::IsAvailable() const
{
    // Only the present state counts, not the plan: a sheep in the middle of a plan can still be
    // called away if its state allows it. Without a state it is free.
    const ISheepState* state = mSheepStateMachine ? mSheepStateMachine->GetCurrentState() : nullptr;
    return !state || state->CanBeAborted(ISheepState::AbortType::kAbortByState);
}

// ---------------------------------------------------------------- Plans

Plan* PlanController::StartNewPlan(ClassInfo planType, bool fromGuessIntention, const Target& target)
{
    StopCurrentPlan();
    auto* plan = As<Plan>(object()->AddByClass(planType));
    mCurrentPlan = plan;
    if (!plan)
        return nullptr;
    // The plan is already attached here but still empty. Target and handlers must be in place
    // before its Start calls ExecutePlan, which reads the one and may report through the others at
    // once.
    plan->targetedItem = target;
    plan->fromGuessIntention = fromGuessIntention;
    plan->OnPlanSucceded.Add(this, &PlanController::OnCurrentPlanSucceded);
    plan->OnPlanFailed.Add(this, &PlanController::OnCurrentPlanFailed);
    return plan;
}

void PlanController::StartNewPlanWithState(ClassInfo stateType, const Target& target)
{
    StartNewPlan<PlanSingleState>(false, target)->stateType = stateType;
}

void PlanController::StopCurrentPlan()
{
    // The state goes first. If its end makes the plan report, the handler has removed the plan
    // already and EndCurrentPlan finds nothing to do.
    if (mSheepStateMachine)
        mSheepStateMachine->EndState();
    EndCurrentPlan();
}

void PlanController::EndCurrentPlan()
{
    if (!mCurrentPlan)
        return;
    Plan* plan = mCurrentPlan;
    // Cleared before the plan is torn down, so that a call that comes back here during DestroyPlan
    // returns at once and doesn't destroy it twice.
    mCurrentPlan = nullptr;
    plan->OnPlanSucceded.RemoveAll(this);                       // it reports no more
    plan->OnPlanFailed.RemoveAll(this);
    plan->DestroyPlan();
    Destroy(plan);
}

void PlanController::OnCurrentPlanSucceded()
{
    // Has to be asked before EndCurrentPlan, which clears mCurrentPlan. After a talk the sheep
    // walks off without a pause.
    const bool hasTalked = As<PlanTalkToSheep>(mCurrentPlan.get());
    EndCurrentPlan();
    if (hasTalked)
        StartNewPlan<PlanMoveRandomly>();
    else
        WaitSomeTime();
}

void PlanController::OnCurrentPlanFailed()
{
    EndCurrentPlan();
    WaitSomeTime();
}

bool PlanController::StartNewInteractionPlan(ClassInfo planType, std::shared_ptr<InteractionConnector> connector,
    PlanController* other, bool fromGuessIntention)
{
    // The present plan is gone even if no partner turns up below; the sheep then stands idle and
    // the caller gets false.
    StopCurrentPlan();
    if (!other)
    {
        // Looks within the fixed 3 units, not within searchRadius, which grows with unserved
        // needs.
        const std::vector<PlanController*> others = FindAvailableController(MIN_SEARCH_RADIUS, GetPosition());
        other = others.empty() ? nullptr : others.front();
    }
    if (!other)
    {
        Idle();
        return false;
    }
    // Both sheep get a plan of the same type, and the other one loses what it was doing. The
    // connector can only be set up once both plans exist, as it takes a reference to each.
    auto* mine = As<PlanInteraction>(StartNewPlan(planType, fromGuessIntention, {}));
    auto* theirs = As<PlanInteraction>(other->StartNewPlan(planType, fromGuessIntention, {}));
    connector->Init(*mine, *theirs);
    return true;
}

void PlanController::Idle()
{
    mSheepStateMachine->Force<StateIdle>();
}

// ---------------------------------------------------------------- Other sheep

std::vector<PlanController*> PlanController::FindAvailableController(float radius, Vector3 startingPoint, const Condition& condition) const
{
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    if (!flock)
        return {};
    std::vector<std::pair<float, PlanController*>> found;
    for (const FlockSheep* sheep : flock->mSheeps)
    {
        const float sqrDistance = (sheep->transform()->position() - startingPoint).sqrMagnitude();
        // Squares are compared to spare the root: with a radius of 3 the limit is 9, and a sheep
        // at exactly 3 is left out.
        if (sqrDistance >= radius * radius)
            continue;
        auto* other = sheep->Get<PlanController>();
        // The condition comes last, so it is only asked about other sheep that are free.
        if (other && other != this && other->IsAvailable() && (!condition || condition(*other)))
            found.emplace_back(sqrDistance, other);
    }
    // Compares distances alone; sheep equally far away keep their order in the flock.
    std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.first < b.first; });

    std::vector<PlanController*> controllers;
    for (const auto& entry : found)
        controllers.push_back(entry.second);
    return controllers;
}

bool PlanController::CheckLoveValue(const PlanController& other)
{
    return other.mSheep->love.value() < SheepValue::LIMIT_LOW;
}

bool PlanController::CheckGender(const PlanController& other, FlockSheep::SheepGender gender)
{
    return other.mSheep->gender() != gender;
}

bool PlanController::IsInLoveWith(const PlanController& other) const
{
    // Looks at the love value of the other sheep only. Callers have to know by themselves that
    // this one wants love too.
    return CheckLoveValue(other) && CheckGender(other, mSheep->gender());
}

// ---------------------------------------------------------------- What the player wants

static constexpr float kNear = 3;                           // to where the player put it down

// The food or water where a lesson says to put the sheep.
static std::optional<TargetedItem<Item>> FindShownFood(const PlanController& mind)
{
    for (const TargetedItem<Consumable>& food : Item::Find<Consumable>(kNear, mind.GetPosition(), &mind))
        if (TutorialSystem::IsPointedAt(food.targetObject->object()))
            return TargetedItem<Item>(food);
    return {};
}

// A lamb that is brought to a lesson's flower does nothing that the lesson waits for.
static bool IsOnlyForAdults(const Item& food)
{
    const auto* consumable = As<Consumable>(&food);
    return consumable && consumable->loveValue() > 0 && !consumable->forceInvestigate;
}

void PlanController::SayItIsTooYoung()
{
    // The talk may end after the sheep has gone, so the callback holds a Ref and checks it instead
    // of relying on this.
    TutorialSystem::GetTutorialDisplay()->LetSheepTalk(*object(), "T_TUTORIAL_FLOWERS_LAMB", false, [self = Ref<PlanController>(this)] {
        if (self)
            self->Idle();
    });
}

void PlanController::StartGuessIntention(const Target& planTarget)
{
    if (const Target wanted = planTarget ? planTarget : FindShownFood(*this))
    {
        // Applies only to food that was found here through a lesson. A target handed in by the
        // caller is taken even by a lamb.
        if (!planTarget && mSheep->IsBaby() && IsOnlyForAdults(*wanted->targetObject))
            return SayItIsTooYoung();
        StartNewPlan<PlanGuessIntention>(true, wanted);
        return;
    }
    const SheepValue* shownNeed = mSheep->attentionValue;
    // A star or wool comes first unless the sheep is showing an important need. Both checks start
    // their own plan when they return true, so nothing is left to do.
    if (!(shownNeed && shownNeed->IsImportant()) && (CheckHappyStar() || CheckWoolGrowth()))
        return;

    const Target item = Item::FindClosest<Item>(kNear, GetPosition(), this);
    const std::vector<PlanController*> sheep = FindAvailableController(kNear, GetPosition());
    if (!item && sheep.empty())
    {
        WaitSomeTime();
        Idle();
        return;
    }
    const auto distance = [this](const Component& thing) { return (thing.transform()->position() - GetPosition()).sqrMagnitude(); };
    // The nearer one wins, and a tie goes to the sheep. With the item at a squared distance of 4
    // and the sheep at 9 it goes for the item. If there is no sheep, the item exists, as the case
    // of neither has returned above.
    if (sheep.empty() || (item && distance(*item->targetObject) < distance(*sheep.front())))
        StartNewPlan<PlanGuessIntention>(true, item);
    else if (CheckLoveValue(*this) && IsInLoveWith(*sheep.front()))
        StartNewInteractionPlan<PlanMakeLove, MakeLoveConnector>(sheep.front(), true);
    else
        StartNewInteractionPlan<PlanTalkToSheep, TalkToSheepConnector>(sheep.front(), true);
}

void PlanController::InterruptPlan(const Target& newTarget)
{
    if (!newTarget)
        return;
    const auto* guessing = As<PlanGuessIntention>(mCurrentPlan.get());
    // Already on its way to this very item: starting again would throw away the progress of the
    // walk each time the item calls.
    if (guessing && guessing->target() && guessing->target() == newTarget->targetObject)
        return;
    StopCurrentPlan();
    StartGuessIntention(newTarget);
}

void PlanController::InterruptPlan(ClassInfo newState)
{
    if (newState)
        StartNewPlanWithState(newState);
}
