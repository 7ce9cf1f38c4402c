/*
 * Steers the sheep over the ground to target, with short detours around what it bumps into.
 * BeginState makes sure that there is a target in the world; then UpdateState measures the
 * distance, ends the state on arrival or after too many detours, and otherwise hands
 * GetDirection's answer to the mover. HandleCollisions works beside it through mAlternativeTarget,
 * which GetDirection prefers as long as it is set. EndState stops the mover and reports success or
 * failure by the distance left.
 */
#include "Scripts/Sheep/States/StateMove.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Maths/Quaternion.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/CollisionInformation.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<StateMove> StateMove::registered = StateClass<StateMove>("StateMove");

static const int kPace = Animator::Hash("WalkingPace");         // its feet keep step with the ground
static constexpr int kDetours = 12;                             // after so many it goes no further

namespace
{
// The rectangle in which sheep live, as seen from above: y is the depth.
struct World
{
    // Without constraints the bounds stay infinite, so points count as inside and clamping changes
    // nothing.
    World()
    {
        if (const WorldConstraints* constraints = GlobalGameObjects::WorldConstraints())
            min = constraints->worldMin, max = constraints->worldMax;
    }
    Vector2 min{ -Maths::kInfinity, -Maths::kInfinity };
    Vector2 max{ Maths::kInfinity, Maths::kInfinity };

    bool HasX(float x) const { return x >= min.x && x <= max.x; }
    bool HasZ(float z) const { return z >= min.y && z <= max.y; }
    bool Has(Vector3 point) const { return HasX(point.x) && HasZ(point.z); }
    Vector3 Clamped(Vector3 point) const { return { Clamp(point.x, min.x, max.x), point.y, Clamp(point.z, min.y, max.y) }; }
};

Vector3 OnGround(Vector3 v) { return { v.x, 0, v.z }; }
Vector3 PointBetween(Vector3 low, Vector3 high)
{
    return { Lerp(low.x, high.x, Random::Value()), 0, Lerp(low.z, high.z, Random::Value()) };
}
}

// ---------------------------------------------------------------- Where to

bool StateMove::ClampTarget(float radius)
{
    const World world;
    const Vector3 position = transform()->position();
    const bool outside = !world.Has(position) || (target && !world.Has(*target));
    if (radius <= 3 && !outside)
        return false;

    // Both corners are clamped first, so a sheep outside gets a direction that leads back in. It
    // then takes a step of 1, also when only its old target was outside. Inside, a radius of 8
    // gives a way of 2 to 8, clamped again at the border.
    const Vector3 corner(radius, 0, radius);
    const Vector3 somewhere = PointBetween(world.Clamped(position - corner), world.Clamped(position + corner));
    const Vector3 direction = OnGround(somewhere - position).normalized();
    const float distance = outside ? 1 : Random::Float(0.25f, 1) * radius;
    target = world.Clamped(position + direction * distance);
    return true;
}

void StateMove::ChooseTarget()
{
    const World world;
    const Vector3 position = transform()->position();
    for (int tries = 0; tries < 8; ++tries)
    {
        // After eight blocked tries the last place stays, so target has a value in any case.
        target = PointBetween({ world.min.x, 0, world.min.y }, { world.max.x, 0, world.max.y });
        const Vector3 way = *target - position;
        Hit hit;
        if (!Physics::Ray({ position, way.normalized() }, way.magnitude(), Layers::MaskOf(LayerID::Default), hit))
            return;
    }
}

// Nothing keeps a sheep from coming back into the world.
bool StateMove::CanReachNewTarget() const
{
    const float radius = Get<PlanController>()->GetSize().x * 0.5f;
    return !World().Has(transform()->position()) || !Physics::AnyInSphere(*target, radius, Layers::MaskOf(LayerID::CollisionObject3D));
}

void StateMove::BeginState(ISheepState*)
{
    mSheepMover = Get<SheepMover>();
    mLatestCollisionTime = Time::RealNow();
    ListenToCollisions();

    // A given target that had to be moved to a blocked place ends the walk before it starts; one
    // that needed no change isn't tested.
    if (!target)
        ChooseTarget();
    else if (ClampTarget(3) && !CanReachNewTarget())
        return mSheepStateMachine->EndState();

    if (lookTarget)
        mSheepMover->SetTarget(*target, *lookTarget);
    if (targetObject)
        for (Collider* collider : targetObject->AllInChildren<Collider>())
            mTargetObjectCollider.emplace_back(collider->object());
    mSheepAnimationController->SetFloat(kPace, mSheepMover->speed * GetWalkSpeed());
    mSheepAnimationController->ForcePlayAnimation(Animations::BodyWalkingSeparated);
}

// The distance is measured afresh, so a walk that is broken off near enough to its target succeeds
// too.
void StateMove::EndState(ISheepState*)
{
    mSheepMover->StopMovement();
    mSheepMover->ResetTarget();
    (InRange(GetSqrDistanceToTarget()) ? OnStateSucceded : OnStateFailed)();
}

// ---------------------------------------------------------------- The way

void StateMove::UpdateState()
{
    // Between two props each detour may only lead back to the other one.
    const bool givesUp = mChangedTargetTimes > kDetours || (mChangedTargetTimes > 5 && Time::RealNow() - mLatestCollisionTime > 1);
    // Kept for GetDirection and HandleCollisions, which read it until the next update.
    mSqrDistanceToTarget = GetSqrDistanceToTarget();
    if (givesUp || InRange(mSqrDistanceToTarget))
        return mSheepStateMachine->EndState();
    mSheepMover->SetDirection(GetDirection() * GetWalkSpeed());
    UpdateHeadAnimation();
}

float StateMove::GetSqrDistanceToTarget() const { return OnGround(*target - transform()->position()).sqrMagnitude(); }

Vector3 StateMove::GetDirection()
{
    const Vector3 position = transform()->position();
    if (mAlternativeTarget)
    {
        const Vector3 way = OnGround(*mAlternativeTarget - position);
        // Within 0.1 of its end the detour is dropped; this frame still follows it.
        if (way.sqrMagnitude() < 0.01f)
            mAlternativeTarget.reset();
        return way.normalized();
    }
    const Vector3 way = OnGround(*target - position).normalized();
    // Closer than the minimum, the sheep backs off until it is in range.
    return mSqrDistanceToTarget < minSqrDistanceToTarget ? -way : way;
}

// ---------------------------------------------------------------- Around others

// Whoever the sheep walks to isn't in its way.
bool StateMove::IsExpected(const CollisionInformation& contact, size_t count) const
{
    // The partner is let through only as the sole contact; the target's own colliders count in any
    // crowd.
    const auto& own = mTargetObjectCollider;
    return std::find(own.begin(), own.end(), contact.gameObject) != own.end() || (count == 1 && contact.gameObject.get() == GetOtherPartner());
}

StateMove::CollisionHelper* StateMove::GetCollision(const SceneObject& other)
{
    for (CollisionHelper& collision : mLastSecondsCollisions)
        if (collision.other.get() == &other)
            return &collision;
    return nullptr;
}

void StateMove::HandleCollisions(const std::vector<CollisionInformation>& collisions)
{
    // On the last unit of the way it goes straight on. The distance starts at the largest float,
    // so this can't apply before the first update.
    if (mSqrDistanceToTarget < 1)
        return mAlternativeTarget.reset();

    bool metSomebody = false;
    for (const CollisionInformation& contact : collisions)
    {
        if (!contact.gameObject)
            continue;
        // One expected contact ends the handling of the whole list, so no new detour leads away
        // from the target.
        if (IsExpected(contact, collisions.size()))
            return;
        if (GetCollision(*contact.gameObject))
            continue;
        mLastSecondsCollisions.push_back({ contact.gameObject, Time::SinceSceneLoad() });
        metSomebody = true;
    }
    // Known obstacles renew this time as well, which puts off the earlier giving up after more
    // than 5 detours.
    mLatestCollisionTime = Time::RealNow();
    if (!metSomebody)
        return;

    // Obstacles on opposite sides can cancel out, and then no direction is left to normalise.
    const Vector3 away = DirectionOrAny(EvaluateCollisionAvoidanceDirection(AwayFromCollisions()));
    const Vector3 direction = Quaternion::AngleAxis(Random::Float(-5, 5), Vector3::up()) * away;
    ++mChangedTargetTimes;
    // Detours may grow with their number: the first is 1 to 1.5 long, the fourth 1 to 3.
    const float distance = 1 + Random::Value() * static_cast<float>(mChangedTargetTimes) * 0.5f;
    mAlternativeTarget = World().Clamped(transform()->position() + direction * distance);
}

Vector3 StateMove::AwayFromCollisions()
{
    const float now = Time::SinceSceneLoad();
    // Empty references have to go before the loop reads their positions.
    std::erase_if(mLastSecondsCollisions, [&](const CollisionHelper& collision) { return !collision.other || now - collision.lastCollision > 1; });
    Vector3 away;
    for (CollisionHelper& collision : mLastSecondsCollisions)
    {
        // Renewed, so that obstacles met in quick succession push together.
        collision.lastCollision = now;
        away += OnGround(transform()->position() - collision.other->transform()->position());
    }
    return away;
}

// Whoever steps aside doesn't leave the world: such a direction is left out.
Vector3 StateMove::EvaluateCollisionAvoidanceDirection(Vector3 direction) const
{
    const World world;
    // Each axis is tested alone: at the left border a way of (-1, 0, 1) becomes (0, 0, 1), and the
    // sheep slides along it.
    const Vector3 goal = transform()->position() + direction;
    return { world.HasX(goal.x) ? direction.x : 0, 0, world.HasZ(goal.z) ? direction.z : 0 };
}
