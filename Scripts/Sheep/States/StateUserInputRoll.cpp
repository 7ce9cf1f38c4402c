/*
 * Turns the movement of a finger into a pulled tail and poses the sheep to match. BeginState needs
 * tail to be set and records the resting pose, which EndState puts back. In between
 * SetTailPosition keeps two tail positions: an unlimited one, which ShouldBeReleased and
 * ShouldBeRolled test, and a limited one, which is drawn and which GetPullValue measures.
 * AfterUpdateState rebuilds the pose from the limited one.
 */
#include "Scripts/Sheep/States/StateUserInputRoll.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateUserInputRoll> StateUserInputRoll::registered = StateClass<StateUserInputRoll>("StateUserInputRoll");

static constexpr float kTailPerFinger = 1.75f;                  // the tail moves farther than the finger

const StateUserInputRoll::Rig& StateUserInputRoll::rig() const
{
    // Values stand in the order of Rig's fields: 3.5 is how far a grown sheep's tail goes, 1.5 the
    // margin beyond a limit before the pull ends.
    static constexpr Rig kAdult = { 3.5f, 0.1f, 1.3f, -0.85f, 1.5f, 0.3f, 4.5f };
    static constexpr Rig kLamb = { 1.75f, 0.1f, 0.6f, -0.6f, 1, 0.075f, 15.5f };
    return mSheepAnimationController->isBaby() ? kLamb : kAdult;
}

float StateUserInputRoll::GetMaxDragLength() const { return rig().maxDragLength; }

// ---------------------------------------------------------------- Beginning and end

void StateUserInputRoll::BeginState(ISheepState*)
{
    mSheepAnimationController->ForcePlayAnimation(Animations::FullRollCharge);
    // PlayClips takes over 0.1 seconds before the charge clip is through.
    mAnimationTimer = mSheepAnimationController->GetAnimationDuration(Animations::FullRollCharge) - 0.1f;

    mOffset = tail->position() - transform()->position();
    // All three start at the rest position, so the pull is zero until the finger moves.
    mTailOrigin = mLocalTarget = mLocalTargetAbsolute = tail->localPosition();
    // Must come before the lines below, which read the parts it finds.
    FindParts();
    mDefaultRotation = mTailSource->localRotation();
    mDefaultScale = mTailSource->localScale();
    mCurrentHeadRotation = mHeadRotationDefault = mSheepPartHead->transform()->localRotation();
    mBodyPositionDefault = mSheepPartBody->transform()->localPosition();
}

void StateUserInputRoll::FindParts()
{
    mTailSource = tail->parent()->InChildren<SheepPartTailSource>(Inactive::Include)->transform();
    mSheepPartHead = GetSheepPart<SheepPartHead>();
    mSheepPartBody = GetSheepPart<SheepPartBody>();
    mLeaningParts = { GetSheepPart<SheepPartLegLeftBack>(), GetSheepPart<SheepPartLegLeftFront>(), GetSheepPart<SheepPartLegRightBack>(),
        GetSheepPart<SheepPartLegRightFront>() };
    // A lamb is shifted by the parent of its body part. It returns before overlays and feet are
    // collected, so mFeet stays empty and LeanAgainstPull turns no feet.
    if (mSheepAnimationController->isBaby())
    {
        mSheepPartBody = mSheepPartBody->parent();
        return;
    }
    for (const Ref<SceneObject>& overlay : GetSheepParts<SheepPartWoolOverlay>())
        mLeaningParts.push_back(overlay);
    mFeet = GetSheepParts<SheepPartFoot>();
}

void StateUserInputRoll::EndState(ISheepState*)
{
    mSheepPartBody->transform()->setLocalPosition(mBodyPositionDefault);
    mSheepPartHead->transform()->setLocalRotation(mHeadRotationDefault);
    tail->setLocalPosition(mTailOrigin);
    mTailSource->setLocalRotation(mDefaultRotation);
    mTailSource->setLocalScale(mDefaultScale);
}

// ---------------------------------------------------------------- The pull

Vector3 StateUserInputRoll::SetTailPosition(Vector3 worldPos)
{
    const Vector3 target = worldPos + mOffset;
    // The first call merely notes where the finger is; movement counts from the second, so the
    // tail doesn't jump to the finger.
    if (mTarget)
    {
        Vector3 moved = (target - *mTarget) * kTailPerFinger;
        // A sheep that faces the other way is mirrored by a negative x scale, so its local x runs
        // against the world's. A finger moving 1 to the right then moves the tail by -1.75.
        if (transform()->localScale().x < 0)
            moved.x = -moved.x;
        // Movement is added to the unlimited position. A finger that went past a limit must first
        // come back over the excess before the tail leaves that limit.
        mLocalTargetAbsolute += moved;
        mLocalTarget = mTailOrigin + WithinLimits(mLocalTargetAbsolute - mTailOrigin);
    }
    mTarget = target;
    return worldPos;
}

Vector3 StateUserInputRoll::WithinLimits(Vector3 pull) const
{
    // The rig's limits are local positions, the pull is measured from the rest position, hence the
    // subtraction. A grown sheep's tail stays between -0.55 and 1.3 in height; after that its
    // distance from rest is cut to 3.5.
    const Vector3 lowest = Vector3(rig().minDragLength, rig().minDragHeight + 0.3f) - mTailOrigin;
    pull.x = std::max(pull.x, lowest.x);
    pull.y = Clamp(pull.y, lowest.y, rig().maxDragHeight - mTailOrigin.y);
    return Vector2(pull).magnitude() > rig().maxDragLength ? ClampMagnitude(pull, rig().maxDragLength) : pull;
}

bool StateUserInputRoll::ShouldBeReleased() const
{
    // Tests the unlimited position, since the limited one stops short of the margin. A grown
    // sheep's tail snaps back at a height of 2.8 or -2.35, or at x -1.4.
    const float margin = rig().autoReleaseOffset;
    const Vector3& pull = mLocalTargetAbsolute;
    return pull.y >= rig().maxDragHeight + margin || pull.y <= rig().minDragHeight - margin || pull.x <= rig().minDragLength - margin;
}

bool StateUserInputRoll::ShouldBeRolled() const
{
    // For a grown sheep that is 3.5 + 1.5 = 5 from rest, or nearly 2.9 of finger movement in a
    // straight line.
    return Distance(mTailOrigin, mLocalTargetAbsolute) >= rig().maxDragLength + rig().autoReleaseOffset;
}

// The roll goes against the pull. With the tail 2 along local x the result is -2 for an unmirrored
// sheep and 2 for a mirrored one, both in world direction.
Vector3 StateUserInputRoll::GetPullValue() const { return (mLocalTarget - mTailOrigin) * (transform()->localScale().x < 0 ? 1.f : -1.f); }

// ---------------------------------------------------------------- How it looks

void StateUserInputRoll::AfterUpdateState()
{
    // The tail moves first, because the stretch and the head are worked out from its world
    // position.
    tail->setLocalPosition(mLocalTarget);
    StretchTail();
    TurnHead();
    LeanAgainstPull();
    PlayClips();
}

float StateUserInputRoll::TurnTowards(Vector3 from) const
{
    const Vector3 way = tail->position() - from;
    // Mirroring x gives the angle as the unmirrored sheep would see it: a tail 2 to the left and 2
    // up of a mirrored sheep's part yields 45 degrees, not 135.
    return std::atan2(way.y, transform()->localScale().x < 0 ? -way.x : way.x) * Maths::kRadiansToDegrees;
}

void StateUserInputRoll::StretchTail()
{
    const Vector3 source = mTailSource->position();
    mTailSource->setLocalEulerAngles({ 0, 0, TurnTowards(source) });
    // The scale grows with the distance: 2 units make 9 for a grown sheep, 31 for a lamb.
    mTailSource->setLocalScale({ Distance(source, tail->position()) * rig().tailStretch, 1, 1 });
}

void StateUserInputRoll::TurnHead()
{
    const Quaternion towardsTail = Quaternion::Euler(0, 0, TurnTowards(mSheepPartHead->transform()->position()));
    // Covers a share of the remaining turn, 20% in a frame of 0.05 seconds, so the head trails the
    // tail softly.
    mCurrentHeadRotation = Quaternion::Slerp(mCurrentHeadRotation, towardsTail, Time::DeltaTime() * 4);
    mSheepPartHead->transform()->setLocalRotation(mCurrentHeadRotation);
}

void StateUserInputRoll::LeanAgainstPull()
{
    // From 0 at rest to 1 at full length; height has no part in it.
    const float pull = std::min(std::abs(GetPullValue().x) / rig().maxDragLength, 1.f);
    // Computed from the resting position, so shifts don't add up over frames. A grown sheep's body
    // goes from -0.06 without pull to +0.3 at full pull.
    mSheepPartBody->transform()->setLocalPosition(mBodyPositionDefault - Vector3(rig().bodyPullBack * (0.2f - 1.2f * pull), 0));
    // From 8 degrees without pull to -25 at full pull. The feet get the opposite angle to cancel
    // that of the legs.
    const float lean = 8 - 33 * pull;
    for (const Ref<SceneObject>& part : mLeaningParts)
        if (part)
            Extensions::SetEulerRotation(*part, 0, 0, lean);
    for (const Ref<SceneObject>& foot : mFeet)
        Extensions::SetEulerRotation(*foot, 0, 0, -lean);
}

void StateUserInputRoll::PlayClips()
{
    mAnimationTimer -= Time::DeltaTime();
    if (mAnimationTimer > 0)
        return;
    mBlinking = !mBlinking;
    const AnimationData& clip = mBlinking ? Animations::FullRollChargeIdleBlinking : Animations::FullRollChargeIdle;
    mSheepAnimationController->PlayAnimation(clip);
    // The blinking clip runs once, the calm one stays for one to three times its length, so that
    // the blinks come irregularly.
    mAnimationTimer = mSheepAnimationController->GetAnimationDuration(clip) * (mBlinking ? 1 : Random::Float(1, 3));
}
