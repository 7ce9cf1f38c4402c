/*
 * Makes a carried sheep dangle from the finger, with its body lagging behind and swinging back.
 * Each AfterUpdateState first checks whether the sheep is low enough to be set down, then works
 * out the tilt, adds the lag, lets it fade and wobble, and places the body. The lag lives in
 * currentTargetPosition, in the sheep's own mirrored axes, so each step between it and the world
 * has to flip x for a sheep with negative scale. EndState puts the body and a lamb's legs back to
 * rest.
 */
#include "Scripts/Sheep/States/StateUserInputMove.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Ticker.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepInputHandler.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"

const ComponentClass<StateUserInputMove> StateUserInputMove::registered = StateClass<StateUserInputMove>("StateUserInputMove");

static constexpr float kHighEnough = 0.6f;                      // lower than this it is set down
static constexpr float kLegTiltModifier = 0.8f;                 // of the body's tilt
static constexpr float kLargestTilt = 45;                      // of the body
static constexpr float kShortestHold = 0.5f;                    // from the finger to the feet; a shorter one would swing wildly
static constexpr float kLargeLag = 2;

void StateUserInputMove::BeginState(ISheepState*)
{
    Cloud::CloudMaster::DrawBeforeClouds(*object(), true);      // the player sees what is in his hand
    mSheepMover = Get<SheepMover>();
    mSheepInputHandler = Get<SheepInputHandler>();
    mSheepAnimationController->ForcePlayAnimation(Animations::BodyCarry);

    mSheepPartBody = GetSheepPart<SheepPartBody>();
    mHangingParts = { GetSheepPart<SheepPartLegLeftBack>(), GetSheepPart<SheepPartLegLeftFront>(), GetSheepPart<SheepPartLegRightBack>(),
        GetSheepPart<SheepPartLegRightFront>(), GetSheepPart<SheepPartEarLeft>(), GetSheepPart<SheepPartEarRight>() };
    // A lamb's legs hang in a common part, which must follow the body as a whole; for an adult
    // this stays empty.
    if (mSheepAnimationController->isBaby() && mHangingParts.front())
        mSheepPartLegsComplete = mHangingParts.front()->parent();
}

void StateUserInputMove::EndState(ISheepState*)
{
    Cloud::CloudMaster::DrawBeforeClouds(*object(), false);
    if (mSheepPartBody)
    {
        TiltBody(0);
        mSheepPartBody->transform()->setLocalPosition({});
    }
    if (mSheepPartLegsComplete)
    {
        Extensions::SetEulerRotation(*mSheepPartLegsComplete, 0, 0, 0);
        mSheepPartLegsComplete->transform()->setLocalPosition({});
    }
    OnStateSucceded();
}

StateUserInputMove::Swing StateUserInputMove::GetSwing() const
{
    const float side = transform()->worldScale().x < 0 ? -1.f : 1.f;
    // Tilt and offset are turned from the sheep's mirrored axes into the world's: a tilt of 20 on
    // a mirrored sheep is handed out as -20.
    return { mSheepPartBody, mSheepPartLegsComplete, mTilt * side, { currentTargetPosition.x * side, currentTargetPosition.y } };
}

void StateUserInputMove::AfterUpdateState()
{
    if (mSheepMover->groundDistance() <= kHighEnough)
        return mSheepStateMachine->Force<StateUserInputLook>();
    if (!mSheepPartBody)
        return;

    float tilt = 0;
    // The first frame has no earlier position, so there is no lag to measure yet.
    if (mLastFramesPosition)
    {
        tilt = GetTilt();
        Lag();
        TiltParts(tilt);
    }
    // At 60 frames a second about a twelfth of the lag goes each frame, so 1.2 becomes 1.1. It
    // comes after Lag, so fresh lag fades as well.
    currentTargetPosition = Lerp(currentTargetPosition, Vector3::zero(), Time::DeltaTime() * 5);
    Wobble();
    mSheepPartBody->transform()->setLocalPosition(currentTargetPosition);
    mLastFramesPosition = transform()->position();

    if (mSheepPartLegsComplete)
    {
        // Has to follow the placing of the body, whose world position it copies.
        mSheepPartLegsComplete->transform()->setPosition(mSheepPartBody->transform()->position());
        Extensions::SetEulerRotation(*mSheepPartLegsComplete, 0, 0, mTilt);
    }
    UpdateHeadAnimation();
}

// Degrees by which it hangs away from below the finger; a pad holds it from straight above.
float StateUserInputMove::GetTilt() const
{
    const Vector3 position = transform()->position();
    const Vector3 finger = mSheepInputHandler->inputIsGamePad ? position + Vector3(0, 5) : mSheepInputHandler->touchPosition;
    const float side = transform()->worldScale().x < 0 ? -1.f : 1.f;            // its parts are mirrored with it
    // Measured from the displaced body, not from the sheep's own position, so the lag adds to the
    // tilt.
    const Vector3 way = finger - position - Vector3(currentTargetPosition.x * side, currentTargetPosition.y);
    // A finger straight above gives no tilt. One that is 0.2 aside and 0.1 above would give 63
    // degrees, but with the height raised to 0.5 it is 22. As the height stays positive, the tilt
    // stays below 90 degrees to either side.
    return side * DeltaAngle(90, std::atan2(std::max(way.y, kShortestHold), way.x) * Maths::kRadiansToDegrees);
}

void StateUserInputMove::Lag()
{
    // A move from x = 2 to 2.3 leaves the body 0.3 behind. Moving up or down adds no lag.
    const float behind = mLastFramesPosition->x - transform()->position().x;
    currentTargetPosition.x += transform()->worldScale().x < 0 ? -behind : behind;
}

void StateUserInputMove::TiltParts(float tilt)
{
    // The parts take the tilt before it is limited: at 60 degrees they turn by 48 while the body
    // stops at 45.
    for (const Ref<SceneObject>& part : mHangingParts)
        if (part)
            Extensions::SetEulerRotation(*part, 0, 0, tilt * kLegTiltModifier);
    mTilt = Clamp(tilt, -kLargestTilt, kLargestTilt);
    TiltBody(mTilt);
}

// All sprites lean back like the camera; a lamb's body hangs in a part that does.
void StateUserInputMove::TiltBody(float tilt) { Extensions::SetEulerRotation(*mSheepPartBody, mSheepAnimationController->isBaby() ? 0 : 12, 0, tilt); }

// After a fast move it swings back past the middle and comes to rest.
void StateUserInputMove::Wobble()
{
    // A lag this large restarts the swing and notes its side, so that the swing pushes the other
    // way once the lag has shrunk.
    if (std::abs(currentTargetPosition.x) >= kLargeLag)
    {
        mSwungFor = 0;
        wasNegative = currentTargetPosition.x < 0;
        return;
    }
    const float t = mSwungFor += Time::DeltaTime();
    const float sixtyDegrees = Maths::kPi / 3;
    // Dividing by the sine makes the swing start at exactly 0.01. The power dampens it to 0.44 of
    // its strength after one second, and a full sway takes about 2.2 seconds.
    const float swing = 0.01f * std::pow(1.5f, -2 * t) * std::sin(std::sqrt(8.f) * t + sixtyDegrees) / std::sin(sixtyDegrees);
    // The push is meant for one tick, so it is scaled by the frame's length in ticks to stay
    // independent of the frame rate.
    currentTargetPosition.x += (wasNegative ? swing : -swing) * Time::DeltaTime() / Ticker::kTick;
}
