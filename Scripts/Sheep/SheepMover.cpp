/*
 * Moves a sheep once per frame: Update measures the distance to the ground, then either applies
 * the hand's movement or lets the sheep fall and walk, and finally lifts it onto props that it
 * touches. AfterUpdate then fits the back legs to the slope. The vertical speed lives in mVelocity
 * and mDirection.y together, and the measured distance decides whether gravity works. Turns with a
 * clip run as a routine beside Update and block walking until they end or are stopped.
 */
#include "Scripts/Sheep/SheepMover.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateLanding.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"
#include "Scripts/Sheep/WoolSizeController.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldGenerator.h"

#include <utility>

const ComponentClass<SheepMover> SheepMover::registered = ComponentClass<SheepMover>("SheepMover")
    .Field("speed", &SheepMover::speed)
    .Field("sheepWoolThrowFactor", &SheepMover::sheepWoolThrowFactor)
    .Field("useGravity", &SheepMover::useGravity)
    .Field("colliders", &SheepMover::colliders)
    .Order(UpdateStep::kMovers)
    .AfterOrder(AfterUpdateStep::kMovers);

// A direction of 0.3 gives 0.09 and is standing, 0.4 gives 0.16 and is walking.
static constexpr float kMinimumWalk = 0.1f;             // squared; slower is standing
// That is a distance of 0.8.
static constexpr float kBackwardsDistance = 0.64f;      // squared; so near its target a sheep walks backwards
static constexpr float kShadowOffset = 0.1f;            // of the shadow's anchor, for a sheep seen from the side
static constexpr float kSinkIntoProps = 0.025f;
static constexpr float kClimbSpeed = 2.5f;              // units per second
static constexpr float kClimbs = 0.4f;                  // of its own height: trampolines, but neither fences nor trees
static constexpr float kStance = 0.3f;                  // of its own length, to both sides of its middle: the hold it needs

void SheepMover::Init()
{
    if (mInitialized)
        return;
    // Set before the rest, because TurnAround below calls Init again and would otherwise recurse
    // without end.
    mInitialized = true;
    mShadow = Get<ShadowMeshGenerator>();
    mWorldGenerator = GlobalGameObjects::WorldGenerator();
    mStateMachine = Get<SheepStateMachine>();
    mPlanController = Get<PlanController>();
    mInputHandler = Get<InputHandler>();
    mAnimationController = Get<BaseAnimationController>();
    mWoolSizeController = Get<WoolSizeController>();
    // Without such a leg mLegs stays empty and AfterUpdate leaves the legs alone.
    if (const auto* leg = InChildren<SheepPartLegRightBack>(Inactive::Include))
        mLegs = leg->transform()->parent();
    // Must be read before the first Face, which builds each later scale from it.
    mDefaultScale = transform()->localScale();

    for (const ColliderData& data : colliders)
    {
        BoxCollider* box = object()->Add<BoxCollider>();
        box->setCenter(data.center);
        box->setSize(data.size);
        box->setTrigger(true);
    }
    object()->GetOrAdd<Body>();

    TurnAround(false, true);
    mAnimationController->AddObserver(*this);
}

void SheepMover::Destroyed()
{
    // Empty if the sheep goes before Init has run.
    if (mAnimationController)
        mAnimationController->RemoveObserver(*this);
}

void SheepMover::Reset()
{
    // The huge distance makes the sheep count as airborne, and forgetting where it was measured
    // forces a new measurement even if the sheep hasn't moved. Target, facing and contacts stay as
    // they are.
    mGroundDistance = std::numeric_limits<float>::max();
    mMeasuredAt.reset();
    mVelocity = 0;
    mDirection = {};
    CheckSky();
}

// ---------------------------------------------------------------- Where to

void SheepMover::SetDirection(Vector3 direction)
{
    // A sheep falling with a y of -2 that is told (1, 0, 0) goes on with (1, -2, 0).
    mDirection = { direction.x, direction.y != 0 ? direction.y : mDirection.y, direction.z };
}

void SheepMover::SetDirection(Vector2 direction) { SetDirection(Vector3(direction.x, 0, direction.y)); }
void SheepMover::StopMovement() { SetDirection(Vector3()); }

void SheepMover::ResetVelocity()
{
    // Both have to go: if mVelocity stayed, Fall would add the old speed to mDirection.y again.
    mVelocity = 0;
    mDirection.y = 0;
}

void SheepMover::SetTarget(Vector3 target, Vector3 lookTarget)
{
    mTarget = target;
    mLookTarget = lookTarget;
}

void SheepMover::ResetTarget()
{
    mTarget.reset();
    mLookTarget.reset();
}

// ---------------------------------------------------------------- A frame

void SheepMover::Update()
{
    MeasureGround();
    if (mInputHandler && mInputHandler->HasUserInput())
        FollowHand();
    else
    {
        Fall();
        Walk();
    }
    StandOnProps();
}

float SheepMover::GetGroundHeight(Vector3 position) const { return mWorldGenerator ? mWorldGenerator->GetGroundHeight(position) : 0; }

void SheepMover::MeasureGround()
{
    const Vector3 position = transform()->position();
    // Before the first measurement and after Reset there is no place to compare with, so the ray
    // is cast.
    if (mMeasuredAt == position)
        return;
    mMeasuredAt = position;
    Hit hit;
    // The ray starts one unit above the feet, so that ground slightly above them is still found.
    const bool found = Physics::Ray({ position + Vector3::up(), Vector3::down() }, 100, Layers::MaskOf(LayerID::Terrain), hit);
    mGroundDistance = position.y - (found ? hit.point.y : GetGroundHeight(position));
}

void SheepMover::FollowHand()
{
    // The hand carries the sheep, so a fall begins from rest when it lets go.
    ResetVelocity();
    if (mUserDelta.sqrMagnitude() <= std::numeric_limits<float>::epsilon())
        return;
    MoveBy(mUserDelta);
    // Each movement of the hand is used once; otherwise the sheep would drift on while the hand
    // rests.
    mUserDelta = {};
    CheckSky();
}

void SheepMover::Fall()
{
    if (!useGravity || (isGrounded() && !mIsInSky))
    {
        mVelocity = 0;
        return;
    }
    const float gravity = Physics::Gravity().y;
    const int wool = static_cast<int>(mWoolSizeController->GetWoolSize());
    // A wool size of 3 falls normally. With a factor of 0.1, size 5 gives 1.2 and size 1 gives
    // 0.8.
    const float weight = 1 + sheepWoolThrowFactor * static_cast<float>(wool - 3);
    // Gravity points down and is negative, so max limits the fall: at -10, mVelocity stops at -20.
    // It is itself added up into mDirection.y: with frames of 0.1 s and a weight of 1 it is -1,
    // then -2, and mDirection.y is -0.1, then -0.3.
    mVelocity = std::max(mVelocity + mGravityModifier * Time::DeltaTime() * weight * gravity, 2 * gravity);
    mDirection.y += Time::DeltaTime() * mVelocity;
    CheckSky();
}

void SheepMover::Walk()
{
    // In the air the sheep goes on even without sideways movement, since the fall is carried out
    // below.
    if (mDirection.x * mDirection.x + mDirection.z * mDirection.z <= kMinimumWalk && isGrounded())
        return;
    // The walking speed doesn't change the flight of a falling or landing sheep; the vertical part
    // is not scaled in either case.
    const bool flies = mStateMachine->Is<StateFalling>() || mStateMachine->Is<StateLanding>();
    const float sideways = flies ? 1 : speed;
    if (!mBlockMovement)
        MoveBy(Vector3(mDirection.x * sideways, mDirection.y, mDirection.z * sideways) * Time::DeltaTime());
    // True when it moves to the side it doesn't face. A running turn is not started anew.
    if (mDirection.x != 0 && mDirection.x > 0 != mFlipped && !mIsTurning && MayTurn())
        TurnAround(mDirection.x > 0, false);
    if (!mAnimationController->isBaby())
        TellAnimatorWalkingDirection();
}

void SheepMover::MoveBy(Vector3 motion) { Place(transform()->position() + motion); }

void SheepMover::Place(Vector3 position)
{
    // Only the ground counts here; props are left to StandOnProps.
    position.y = std::max(position.y, GetGroundHeight(position));
    transform()->setPosition(position);
    if (mShadow)
        mShadow->SetDirty();
}

void SheepMover::StandOnProps()
{
    Vector3 position = transform()->position();
    // Read before mGroundHeight is replaced: this frame's fall may already have pulled the sheep a
    // little into its prop, and what it can climb is measured from where it stood.
    const float stoodAt = std::max(position.y, mGroundHeight);
    mGroundHeight = GetGroundHeight(position);
    // A prop can vanish while it is touched, which leaves an empty reference.
    std::erase_if(mCollisions, [](const Collision& collision) { return !collision.collider; });
    const ISheepState* state = mStateMachine->GetCurrentState();
    if (mCollisions.empty() || (state && !state->StandsOnProps()))
        return;

    const bool isHeld = mInputHandler->HasUserInput();
    const float reach = isHeld ? Maths::kInfinity : stoodAt + mInputHandler->colliderSize().y * kClimbs;
    // While held or landing it is put on top at once; otherwise frames of 0.02 s lift it by at
    // most 0.05 each.
    const float step = isHeld || mStateMachine->Is<StateLanding>() ? Maths::kInfinity : kClimbSpeed * Time::DeltaTime();
    const float top = isHeld || mStateMachine->Is<StateRoll>() ? TopBelowBody(reach) : TopBelowFeet(reach);
    // Also taken when nothing gives hold, as top is then minus infinity.
    if (position.y >= top)
        return;
    position.y = std::min(position.y + step, top);
    transform()->setPosition(position);
    mGroundHeight = position.y;
    // On a prop the sheep is still above the terrain, so Fall pulls at it in each frame; without
    // this the speed would build up while it stands. An upward movement is kept.
    mVelocity = 0;
    mDirection.y = std::max(mDirection.y, 0.f);
}

float SheepMover::TopBelowBody(float reach) const
{
    const Vector3 size = mInputHandler->colliderSize();
    // For a length of 1 the searched strip reaches 0.375 to both sides, in a roll about 0.28.
    const float width = mStateMachine->Is<StateRoll>() ? size.x * 0.75f : size.x;
    return TopBelow(mInputHandler->averageColliderCenter().x, width * 0.375f, reach);
}

// Both ends must find hold: on a stone, or with one foot beside a trampoline, the sheep would hover.
float SheepMover::TopBelowFeet(float reach) const
{
    constexpr float foot = 0.02f;
    const float stance = mInputHandler->colliderSize().x * kStance;
    // If one foot finds nothing, its minus infinity wins and the sheep isn't lifted at all.
    return std::min(TopBelow(-stance, foot, reach), TopBelow(stance, foot, reach));
}

// Of the props that it touches, between two points beside its middle. What it can't reach doesn't count.
float SheepMover::TopBelow(float middle, float extent, float reach) const
{
    const Vector3 position = transform()->position();
    const Vector3 size = mInputHandler->colliderSize();
    const Vector3 center = position + Vector3(middle, 0, size.z * 0.5f);
    const Vector3 extents(extent, size.y * 0.375f, size.z * 0.375f);
    float top = -Maths::kInfinity;
    // A sheep of height 1 standing at 0 reaches 0.4: a prop 0.42 high counts with 0.395, one 0.9
    // high is passed over.
    for (const Collision& collision : mCollisions)
        if (Vector3 highest = position; Helper::GetHighestCollisionPoint(*collision.collider, center, extents, highest) && highest.y - kSinkIntoProps <= reach)
            top = std::max(top, highest.y - kSinkIntoProps);
    return top;
}

void SheepMover::CheckSky()
{
    // The old answer goes into the call before the new one replaces it.
    const bool wasInSky = std::exchange(mIsInSky, Cloud::CloudMaster::DrawInSkyOrBelow(*object(), mIsInSky));
    if (mIsInSky != wasInSky && mStateMachine && mStateMachine->Is<StateUserInputMove>())
        Cloud::CloudMaster::DrawBeforeClouds(*object(), true);  // also when the hand goes up or down with it
}

void SheepMover::ContactBegan(Collider& other)
{
    if (other.object()->layer() != LayerID::CollisionObject3D)
        return;
    // Each of the sheep's colliders reports for itself. If two touch the same stone, the count is
    // 2, and the stone is forgotten only when both have left it.
    for (Collision& collision : mCollisions)
        if (collision.collider.get() == &other)
        {
            ++collision.count;
            return;
        }
    mCollisions.push_back({ &other });
}

void SheepMover::ContactEnded(Collider& other)
{
    std::erase_if(mCollisions, [&](Collision& collision) { return collision.collider.get() == &other && --collision.count <= 0; });
}

// ---------------------------------------------------------------- The slope

void SheepMover::AfterUpdate()
{
    if (!mLegs)
        return;
    Vector3 position = mLegs->localPosition();
    // The offset written last is still contained and must come out, or the legs would sink further
    // in each frame. From 0.1 with an offset of -0.02 they go to 0.08, and the next frame starts
    // from 0.1 again.
    if (position.y == mLegsHeight)                      // no clip has moved them since the last frame
        position.y -= mLegsOffset;
    // Divided by the scale because the legs are placed in local units; the limits let them reach
    // down but not up.
    mLegsOffset = Clamp(GetRightLegOffset() / transform()->localScale().y, -0.035f, 0.f);
    mLegsHeight = position.y + mLegsOffset;
    mLegs->setLocalPosition({ position.x, mLegsHeight, position.z });
}

float SheepMover::GetRightLegOffset() const
{
    const Vector3 position = transform()->position();
    // With the feet at 1 and the ground behind at 0.98 this is -0.0275; on level ground it is
    // -0.0075.
    return GetGroundHeight(position + Vector3(0, 0, 0.15f)) - (position.y + 0.0075f);
}

Quaternion SheepMover::GetGroundRotation() const
{
    const Vector3 normal = mWorldGenerator ? mWorldGenerator->GetNormal(transform()->position()) : Vector3::up();
    // A normal straight up has 90 degrees and gives no rotation; one leaning to +x at 60 degrees
    // gives -30.
    return Quaternion::Euler(0, 0, std::atan2(normal.y, normal.x) * Maths::kRadiansToDegrees - 90);
}

// ---------------------------------------------------------------- Turning

Vector3 SheepMover::Forward() const { return transform()->localScale().x > 0 ? Vector3::left() : Vector3::right(); }

bool SheepMover::MayTurn() const
{
    // Off the ground only a falling sheep may turn.
    if (!isGrounded())
        return mStateMachine->Is<StateFalling>();
    if (!mTarget)
        return true;
    const Vector3 position = transform()->position();
    // Close to its target it turns only if what it should look at lies behind it.
    return (*mTarget - position).sqrMagnitude() > kBackwardsDistance || (mLookTarget && Dot(*mLookTarget - position, Forward()) < 0);
}

void SheepMover::TellAnimatorWalkingDirection()
{
    const bool forwards = !mTarget || Dot(Forward(), mDirection) > 0;
    if (forwards == mMovesForward)
        return;
    mMovesForward = forwards;
    mAnimationController->SetFloat(BaseAnimationController::animatorParamterHashForwardMovement, forwards ? 0 : 1);
}

void SheepMover::TurnAround(bool faceRight, bool forceImmediate, const AnimationData* animData)
{
    // A turn may be asked for before Start.
    Init();
    const ISheepState* state = mStateMachine->GetCurrentState();
    if (!forceImmediate && state && state->SupportsSmoothFlip())
    {
        if (faceRight == mFlipped)
            return;
        StopRoutine(mTurnAction);
        // The routine keeps this pointer over many frames, so the clip data has to outlive the
        // turn.
        mTurnAction = StartRoutine(Turn(animData ? animData : &Animations::BodyIdleSeparated));
        return;
    }
    if (mIsTurning)
        StopTurn();
    Face(faceRight);
}

void SheepMover::StopTurn()
{
    StopRoutine(mTurnAction);
    mBlockMovement = false;
    mIsTurning = false;
    if (mShadow)
        mShadow->SetTurnAngle(0);
    // The scale changes in the middle of a turn, so one stopped before that ends on the old side,
    // one stopped later on the new side.
    Face(transform()->localScale().x < 0);
}

void SheepMover::Face(bool right)
{
    mFlipped = right;
    transform()->setLocalScale({ right ? -mDefaultScale.x : mDefaultScale.x, mDefaultScale.y, mDefaultScale.z });
    if (mShadow)
    {
        mShadow->SetFlipped(right);
        // 0.4 when it faces right, 0.6 when it faces left.
        mShadow->shadowAnchor.x = right ? 0.5f - kShadowOffset : 0.5f + kShadowOffset;
    }
    if (mInputHandler)
        mInputHandler->RecalculateColliderSize();
}

Routine SheepMover::Turn(const AnimationData* then)
{
    mBlockMovement = true;
    // Set before the clips start, so that OnAnimationChanged can tell them from a foreign clip.
    mIsTurning = true;
    for (int half = 0; half < 2; ++half)
    {
        const AnimationData& clip = half == 0 ? Animations::BodySheepTurn01 : Animations::BodySheepTurn02;
        mAnimationController->ForcePlayAnimation(clip);
        const float duration = mAnimationController->GetAnimationDuration(clip);
        for (float t = 0; t < duration; t += Time::DeltaTime())
        {
            ShowShadowTurned(half == 0 ? t / duration : 1 - t / duration);
            co_await NextFrame();
        }
        // At this moment the sheep is seen from the front, so mirroring it falls between the two
        // clips.
        if (half == 0)
            Face(!mFlipped);
    }
    ShowShadowTurned(0);
    // Cleared before the next clip plays; otherwise OnAnimationChanged would take that clip for an
    // interruption and stop this turn.
    mBlockMovement = false;
    mIsTurning = false;

    const bool walks = mDirection.x != 0 || mDirection.z != 0;
    mAnimationController->PlayAnimation(walks && *then == Animations::BodyIdleSeparated ? Animations::BodyWalkingSeparated : *then);
    mPlanController->SetMinimumDelayUntilNextPlan(2.5f);
}

void SheepMover::ShowShadowTurned(float progress)
{
    if (!mShadow)
        return;
    const float side = mFlipped ? -1 : 1;
    // Facing left, the anchor goes from 0.6 over 0.55 to 0.5 as progress goes from 0 over 0.5 to
    // 1. At 1 both sides agree, so it doesn't jump when the sheep is mirrored.
    mShadow->shadowAnchor.x = 0.5f + side * kShadowOffset * (1 - progress);
    mShadow->SetTurnAngle(side * progress * Maths::kPi / 2);
}

bool SheepMover::AnimationPreventsMoving(const std::string& animation) const
{
    return animation == mAnimationController->GetAnimationName(Animations::BodySheepTurn01)
        || animation == mAnimationController->GetAnimationName(Animations::BodySheepTurn02);
}

void SheepMover::OnAnimationChanged(const std::string& animation)
{
    // A foreign clip ends the turn, since the rest of the routine would force its own clips over
    // it and keep the sheep from walking.
    if (mIsTurning && !AnimationPreventsMoving(animation))
        StopTurn();
}
