/*
 * Carries a sheep through a timed ride on a swing. BeginState claims the seat and hides the
 * shadow. AfterUpdateRide counts mTimer, lets the ears trail and, once the timer passes mDuration,
 * throws the sheep off with the swing's force. Good taps lengthen mDuration. EndState undoes the
 * set-up and reports success only if the time ran out.
 */
#include "Scripts/Sheep/States/ToyStates/StateUseSwing.h"

#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Items/Toys/SwingController.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

const ComponentClass<StateUseSwing> StateUseSwing::registered = StateClass<StateUseSwing, StateUseToy>("StateUseSwing");

bool StateUseSwing::IsLamb() const { return mSheepAnimationController->isBaby(); }

void StateUseSwing::BeginState(ISheepState*)
{
    mSwing = FreeToy<SwingController>();
    if (!mSwing)
        return mSheepStateMachine->EndState();
    GetOn();
    mSwing->SetUser(this);
    mSheepAnimationController->ForcePlayAnimation(IsLamb() ? Animations::BabyFullSwing : Animations::FullSwingBlend);
    mLastPosition = transform()->position();
    mBody = GetWholeBody();
    mEars = { GetSheepPart<SheepPartEarLeft>(), GetSheepPart<SheepPartEarRight>() };
    // As a signed angle, 350 becomes -10, so the ears start turning from the near side of zero.
    if (mEars[0])
        mEarRotation = DeltaAngle(0, mEars[0]->transform()->eulerAngles().z);
    if (auto* shadow = Get<ShadowMeshGenerator>())
        shadow->SetEnabled(false);
}

void StateUseSwing::EndState(ISheepState* nextState)
{
    if (!mSwing)
        return OnStateFailed();
    StateUseToy::EndState(nextState);
    GetOff();
    if (auto* shadow = Get<ShadowMeshGenerator>())
        shadow->SetEnabled(true);
    mSwing->SetUser(nullptr);
    StepOff();
    const bool success = mTimer > mDuration;
    mSwing->StateEnded(success);
    Report(success, SheepNeedSolution::Solution::kSwing);
}

void StateUseSwing::AfterUpdateRide()
{
    if (mBody)
        mBody->transform()->setLocalRotation({});
    mTimer += Time::DeltaTime();
    if (mTimer > mDuration)
        return FallOff(mSwing->GetForce());
    TrailEars();
    mLastPosition = transform()->position();
}

// Against the way that it goes.
void StateUseSwing::TrailEars()
{
    constexpr float speed = 270;
    constexpr float farthest = 90;
    const Vector3 ahead = transform()->right() * (transform()->localScale().x > 0 ? -1.f : 1.f);
    // The vector points from the new place to the last one: if it agrees with ahead, the sheep has
    // moved backwards.
    const bool goesBack = Dot(ahead, mLastPosition - transform()->position()) > 0;
    mEarRotation = MoveTowards(mEarRotation, goesBack ? -farthest : farthest, speed * Time::DeltaTime());
    for (const Ref<SceneObject>& ear : mEars)
        if (ear)
            ear->transform()->setLocalEulerAngles({ 0, 0, mEarRotation });
}

// The clip knows only one facing, so the other way round it is read from its end: 0.2 becomes 0.8.
void StateUseSwing::SetAnimationBlending(float progress) { BlendToy(transform()->localScale().x > 0 ? 1 - progress : progress); }

void StateUseSwing::Tapped(Vector2, ActivatedByInputMethod) { mSwing->OnTapped(true); }

void StateUseSwing::OnTapped(bool success)
{
    // Five good taps take the ride from 20 seconds to 30, and more change nothing.
    if (success)
        mDuration = std::min(mDuration + 2, MAX_STATE_DURATION);
}
