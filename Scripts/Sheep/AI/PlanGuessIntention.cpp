/*
 * Sends a sheep to a given item, or to the closest one found, and lets it do there what fits the
 * item. ExecutePlan settles the action, the place to stand and the item's position before the walk
 * starts. Act runs on arrival and checks them again, since the item may have moved or gone
 * meanwhile. DestroyPlan gives up the hold on a puddle.
 */
#include "Scripts/Sheep/AI/PlanGuessIntention.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Consumable/PuddleWaterController.h"
#include "Scripts/Interact/InputHandlers/InputModules/TossableItem.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Sheep/States/StateWarmUp.h"
#include "Scripts/Shop/NoItem.h"

const ComponentClass<PlanGuessIntention> PlanGuessIntention::registered =
    ComponentClass<PlanGuessIntention>("PlanGuessIntention").Base<Plan>();

void PlanGuessIntention::ExecutePlan()
{
    if (mPlanController->CheckTutorial())
        return;
    const Vector3 position = mPlanController->GetPosition();
    if (!targetedItem)
        targetedItem = Item::FindClosest<Item>(2, position, mPlanController);
    if (!target())
        return GiveUp();

    // From here until DestroyPlan the puddle can't be removed, so it doesn't vanish while the
    // sheep is on its way.
    if (As<Consumable>(target()))
        mPuddle = target()->Get<PuddleWaterController>();
    if (mPuddle)
        mPuddle->DisablePuddleRemoval();

    mAction = target()->GetDefaultAction(mPlanController->GetSheep()->IsBaby());
    Vector3 place = targetedItem->targetPosition;
    // GetTargetPosition is asked only when the item came without a place of its own; if it finds
    // none either, there is nowhere to walk to.
    if (!targetedItem->hasTargetPosition && !target()->GetTargetPosition(mPlanController, place))
        return GiveUp();
    const Toy* toy = As<Toy>(target());
    // An important need to play replaces both the default action and the place, but only for a toy
    // that can be used from here.
    if (toy && mPlanController->GetSheep()->playValue.IsImportant() && toy->CanBeUsed(position))
    {
        mAction = toy->UseAction();
        place = toy->GetPositionToPlay(position);
    }

    mTargetPosition = target()->transform()->position();
    StateMove* walk = AddWalk(place, SheepMover::MOVEMENT_SPEED_DEFAULT);
    walk->lookTarget = mTargetPosition;
    walk->targetObject = target()->object();
    StayInReach(*walk);
    Run(walk, [this] { Act(); });
}

void PlanGuessIntention::GiveUp()
{
    Idle();
    Fail();
}

void PlanGuessIntention::Act()
{
    // The limit is a squared distance, so about 0.03 units count as a move: 0.03 gives 0.0009 and
    // passes, 0.04 gives 0.0016 and fails the plan.
    const bool hasMoved = target() && (target()->transform()->position() - mTargetPosition).sqrMagnitude() >= 0.001f;
    if (!IsTargetUsable() || !mAction || hasMoved)
        return Fail();
    const Toy* toy = As<Toy>(target());
    if (toy && mAction == toy->UseAction() && !toy->CanBeUsed(mPlanController->GetPosition()))
        return Fail();

    auto* tossable = target()->Get<TossableItem>();
    if (tossable && tossable->itemType != NO_ITEM)
    {
        // The item makes the sheep do something, and is gone.
        tossable->UseItem(object());
        return Succeed();
    }
    // A sleepy sheep that was to warm up falls asleep there instead.
    if (mAction == ClassInfo::Of<StateWarmUp>() && mPlanController->GetSheep()->energy.isSleepy())
        mAction = ClassInfo::Of<StateSleeping>();
    Run(AddState(mAction));
}

void PlanGuessIntention::DestroyPlan()
{
    Plan::DestroyPlan();
    // Clearing the reference keeps a second call from enabling the removal again.
    if (mPuddle)
        mPuddle->EnablePuddleRemoval();
    mPuddle = nullptr;
}
