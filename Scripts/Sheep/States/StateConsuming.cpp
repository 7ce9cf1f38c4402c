/*
 * Lets a sheep use up a Consumable bit by bit until its clip time is over, the supply is empty or
 * the thing is no longer there. All three ways lead to EndState, which works out from mTimeLeft
 * and the remaining value what to report. Subclasses supply the clip, the need that sets the pace
 * and the reactions.
 */
#include "Scripts/Sheep/States/StateConsuming.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateConsuming> StateConsuming::registered = StateClass<StateConsuming, TargetState>("StateConsuming");

void StateConsuming::BeginState(ISheepState*)
{
    mSheepMover = Get<SheepMover>();
    mConsumable = dynamic_cast<Consumable*>(target.get());
    // Set before the early exit below: with mTimeLeft still at 0, EndState would take a target
    // that isn't consumable for a finished meal.
    mTimeLeft = mSheepAnimationController->GetAnimationDuration(GetAnimation()) - 0.1f;
    if (!mConsumable)
        return mSheepStateMachine->EndState();
    mSheepAnimationController->PlayAnimation(GetAnimation());
}

// Food that the player holds counts as gone.
bool StateConsuming::IsThere() const
{
    if (!mConsumable || !mConsumable->enabled())
        return false;
    const InputHandler* handler = mConsumable->Get<InputHandler>();
    return !handler || !handler->HasUserInput();
}

void StateConsuming::UpdateState()
{
    if (!IsThere())
        return mSheepStateMachine->EndState();
    // The sign of the need's speed is turned round: a speed of -2 over 0.5 seconds gives an amount
    // of 1.
    mConsumable->Consume(mFlockSheep, -GetNeed().speed * Time::DeltaTime());
    mTimeLeft -= Time::DeltaTime();
    if (mTimeLeft <= 0 || mConsumable->consumeValue() <= 0)
        return Finish();
    if (mTurning || !ShouldTurn() || !mSheepMover->isGrounded())
        return;
    // Not set back in this state, so the sheep turns at most once per meal.
    mTurning = true;
    mSheepMover->TurnAround(!mSheepMover->IsFlipped(), false, &GetAnimation());
}

bool StateConsuming::ShouldTurn() const
{
    const float way = mConsumable->transform()->position().x - transform()->position().x;
    // A flipped sheep faces right. At x 3 with its food at 2, way is -1 and it turns; at equal x
    // it stays as it is.
    return mSheepMover->IsFlipped() ? way < 0 : way > 0;
}

void StateConsuming::Finish() { mSheepStateMachine->EndState(); }

void StateConsuming::EndState(ISheepState*)
{
    if (mConsumable)
    {
        OnConsumed();
        mConsumable->DeleteIfBelowMinimumValue();
    }
    // mConsumable is tested again because the deletion above may have emptied it. A meal and a
    // success differ: food used up with clip time left calls OnMeal if it still exists, yet the
    // state reports failure.
    if (mTimeLeft <= 0 || (mConsumable && mConsumable->consumeValue() <= 0))
        OnMeal();
    (mTimeLeft <= 0 ? OnStateSucceded : OnStateFailed)();
}

Vector3 StateConsuming::GetCheckmarkPosition() const { return transform()->position() + Checkmark::OFFSET_SHEEP; }
