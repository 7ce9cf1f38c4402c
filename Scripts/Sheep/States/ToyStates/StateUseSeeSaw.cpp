/*
 * Lets a sheep ride a seesaw, sitting on its end or flying above it. SetHeight receives the height
 * of that end and starts a jump at the top if the swing was strong enough. AfterUpdateRide then
 * moves the sheep through Fly until it lands and Sit until the next jump. Taps go to the seesaw,
 * and SuccessfulTap judges whether the moment was right.
 */
#include "Scripts/Sheep/States/ToyStates/StateUseSeeSaw.h"

#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Items/Toys/SeeSawController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateUseSeeSaw> StateUseSeeSaw::registered = StateClass<StateUseSeeSaw, StateUseToy>("StateUseSeeSaw");

static constexpr float kGravity = 10;                           // units per second, each second

bool StateUseSeeSaw::IsLamb() const { return mSheepAnimationController->isBaby(); }

void StateUseSeeSaw::BeginState(ISheepState*)
{
    mSeeSaw = FreeToy<SeeSawController>();
    // EndState sees the empty mSeeSaw too and reports failure, without getting off something it
    // never got on.
    if (!mSeeSaw)
        return mSheepStateMachine->EndState();
    GetOn();
    mSeeSaw->SetUser(this, transform()->position());
    mSheepAnimationController->ForcePlayAnimation(Animations::FullSeesawBlend);
    mBody = GetWholeBody();
}

void StateUseSeeSaw::EndState(ISheepState* nextState)
{
    if (!mSeeSaw)
        return OnStateFailed();
    StateUseToy::EndState(nextState);
    GetOff();
    mSeeSaw->SetUser(nullptr);
    StepOff();
    mSeeSaw->StateEnded(mShouldBeFinished);
    Report(mShouldBeFinished, SheepNeedSolution::Solution::kSeesaw);
}

void StateUseSeeSaw::Tapped(Vector2 screenPos, ActivatedByInputMethod) { mSeeSaw->OnTapped(screenPos, false); }

// ---------------------------------------------------------------- Up and down

void StateUseSeeSaw::SetHeight(float height)
{
    // True once per rise, when the height reaches 1 from below. It is tested before mBlendValue
    // takes the new height, otherwise it could never be true.
    const bool hasJustComeUp = height >= 1 && mBlendValue < 1;
    if (hasJustComeUp && mLanded && mSeeSaw->GetJumpModifier() > SeeSawController::MODIFIER_WITHOUT_PRESS)
        JumpOff();
    if (height == mBlendValue)
        return;
    mBlendValue = height;
    // During a jump the blend value holds the jump's strength, so the height is noted but not
    // shown.
    if (!mIsInJumpAnimation)
        BlendToy(height);
}

void StateUseSeeSaw::JumpOff()
{
    const float modifier = mSeeSaw->GetJumpModifier();
    // mForce is the upward speed. A modifier of 1 gives 2.5, which gravity uses up in 0.25 seconds
    // at about 0.31 above the start.
    mForce = modifier * 2.5f;
    mLanded = false;

    const auto seconds = [this](const AnimationData& clip) { return mSheepAnimationController->GetAnimationDuration(clip); };
    // 0 at MODIFIER_PRESS_MIN, 1 at twice that.
    const float level = (modifier - SeeSawController::MODIFIER_PRESS_MIN) / SeeSawController::MODIFIER_PRESS_MIN;
    float length = seconds(Animations::FullSeesawJumpBlend);
    // A grown sheep's jump has clips of different lengths: level 0.5 lasts halfway between the
    // first and the second, from 0.99 on the third counts. A lamb keeps the length of the blend
    // clip.
    if (!IsLamb())
        length = level >= 0.99f ? seconds(Animations::FullSeesawJump03)
                                : Lerp(seconds(Animations::FullSeesawJump01), seconds(Animations::FullSeesawJump02), Clamp01(level));
    mIsInJumpAnimation = true;
    mJumpAnimationTimer = length - 0.1f;
    mSheepAnimationController->PlayAnimation(Animations::FullSeesawJumpBlend);
    BlendAfterFrame(level);
}

// The old clip is still seen in this frame.
void StateUseSeeSaw::BlendAfterFrame(float value)
{
    Helper::CallAtEndOfFrame([this, value] { BlendToy(value); }, *this);
}

void StateUseSeeSaw::AfterUpdateRide()
{
    if (mBody)
        mBody->transform()->setLocalRotation({});
    if (mIsInJumpAnimation)
        mJumpAnimationTimer -= Time::DeltaTime();
    const Vector3 seat = mSeeSaw->GetAnchorPosition(transform()->position().x);
    mLanded ? Sit(seat) : Fly(seat);
    // A sheep in the air finishes its jump first and gets off from the seat.
    if (mShouldBeFinished && mLanded)
        mSheepStateMachine->EndState();
}

void StateUseSeeSaw::Fly(Vector3 seat)
{
    mForce -= kGravity * Time::DeltaTime();
    Vector3 position = transform()->position();
    position.y += mForce * Time::DeltaTime();
    // It lands when it is falling and has reached the seat. Without the test of mForce a rising
    // seat could catch it right after the start.
    if (position.y > seat.y || mForce > 0)
        return transform()->setPosition(position);
    mLanded = true;
    mLandedTimer = 0;
    transform()->setPosition(seat);
}

void StateUseSeeSaw::Sit(Vector3 seat)
{
    mLandedTimer += Time::DeltaTime();
    // The jump clip may outlast the flight, so it plays on while the sheep already sits.
    if (mIsInJumpAnimation && mJumpAnimationTimer <= 0)
    {
        mIsInJumpAnimation = false;
        mSheepAnimationController->PlayAnimation(Animations::FullSeesawBlend);
        BlendAfterFrame(1);
    }
    transform()->setPosition(seat);
}

bool StateUseSeeSaw::SuccessfulTap() const
{
    // A tap counts up to half a second after landing, or shortly before it: falling and less than
    // 0.25 above the seat. At 0.2 on the way down it succeeds, at 0.2 on the way up it doesn't.
    if (mLanded)
        return mLandedTimer < 0.5f;
    const Vector3 position = transform()->position();
    return mForce < 0 && position.y - mSeeSaw->GetAnchorPosition(position.x).y < 0.25f;
}
