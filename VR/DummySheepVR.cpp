/*
 * Runs a sheep as a chain of coroutines in which each activity starts its successor as its last
 * act. Idling leads to grazing or wandering, grazing leads to wandering, and wandering leads back
 * to idling, so the chain never ends by itself. Walking and turning are steps that an activity
 * awaits before it goes on. They share the transform, whose position and sign of the x scale are
 * the only record of where the sheep is and which way it looks.
 */
#include "VR/DummySheepVR.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Physics.h"

#include <algorithm>

const ComponentClass<DummySheepVR> DummySheepVR::registered = ComponentClass<DummySheepVR>("DummySheepVR")
    .Field("isBaby", &DummySheepVR::isBaby)
    .Field("idleAnimationName", &DummySheepVR::idleAnimationName)
    .Field("walkingAnimationName", &DummySheepVR::walkingAnimationName)
    .Field("eatingAnimationName", &DummySheepVR::eatingAnimationName)
    .Field("turning01AnimationName", &DummySheepVR::turning01AnimationName)
    .Field("turning02AnimationName", &DummySheepVR::turning02AnimationName)
    .Field("minX", &DummySheepVR::mMinX)
    .Field("maxX", &DummySheepVR::mMaxX)
    .Field("minZ", &DummySheepVR::mMinZ)
    .Field("maxZ", &DummySheepVR::mMaxZ);

void DummySheepVR::Start()
{
    mAnimator = Get<Animator>();
    // The place set in the scene is given up for a random one within the limits, at height 0.
    transform()->setPosition(FindTargetPosition());
    StartRoutine(Random::Chance(0.5f) ? Idle() : MoveRandomly());
}

Vector3 DummySheepVR::FindTargetPosition() const { return { Random::Float(mMinX, mMaxX), 0, Random::Float(mMinZ, mMaxZ) }; }

void DummySheepVR::Show(const std::string& animation) const
{
    if (mAnimator)
        mAnimator->CrossFade(animation, 0.1f);
}

// What lies neither to the left nor to the right counts as right.
bool DummySheepVR::IsBehind(float x) const { return (x >= transform()->position().x) == (transform()->localScale().x >= 0); }

// ---------------------------------------------------------------- What it does

Routine DummySheepVR::Idle()
{
    Show(idleAnimationName);
    co_await Seconds(Random::Float(5, 10));
    Transform* grass = Random::Chance(0.5f) ? FindGrass() : nullptr;
    StartRoutine(grass ? EatGrass(grass) : MoveRandomly());
}

Transform* DummySheepVR::FindGrass() const
{
    // Takes the first match within 2 units in the order the query returns them, which needn't be
    // the nearest.
    for (const Collider* collider : Physics::Sphere(transform()->position(), 2))
        if (collider->name() == "Grass")
            return collider->transform();
    return nullptr;
}

Routine DummySheepVR::MoveRandomly()
{
    co_await MoveToTarget(FindTargetPosition());
    StartRoutine(Idle());
}

Routine DummySheepVR::EatGrass(Ref<Transform> targetTransform)
{
    static constexpr float kReach = 0.75f;
    // Read once before the first wait, so the walk and the turn don't depend on the grass still
    // being there.
    const Vector3 grass = targetTransform->position();
    // It stops on the side it comes from. With grass at x = 2, a sheep at 0 heads for 1.25 and
    // arrives facing the grass; one at 1.5 also heads for 1.25, walks away from it and has to turn
    // afterwards.
    const float side = transform()->position().x < grass.x ? -kReach : kReach;
    co_await MoveToTarget({ grass.x + side, 0, grass.z });
    if (IsBehind(grass.x))
        co_await TurnAround();
    Show(eatingAnimationName);
    co_await Seconds(isBaby ? 6 : 4.5f);
    StartRoutine(MoveRandomly());
}

Routine DummySheepVR::MoveToTarget(Vector3 target)
{
    static constexpr float kSpeed = 0.5f;
    static constexpr float kNearSquared = 0.05f;
    if (IsBehind(target.x))
        co_await TurnAround();
    Show(walkingAnimationName);
    while (true)
    {
        const Vector3 way = target - transform()->position();
        const float distance = way.magnitude();
        // Ends about 0.22 units short of the target. It also keeps a distance of zero out of the
        // division below.
        if (distance * distance <= kNearSquared)
            co_return;
        // The factor is the share of the remaining way covered in this frame: 0.02 s at 2 units
        // gives 0.01 / 2 = 0.005. The cap of 1 keeps a long frame from overshooting.
        Vector3 next = transform()->position() + way * std::min(kSpeed * Time::DeltaTime() / distance, 1.f);
        next.y = 0;
        transform()->setPosition(next);
        co_await NextFrame();
    }
}

Routine DummySheepVR::TurnAround()
{
    static constexpr float kHalf = 0.25f;
    Show(turning01AnimationName);
    co_await Seconds(kHalf);
    const Vector3 scale = transform()->localScale();
    // Mirrored between the two halves of the animation; from here on IsBehind gives the opposite
    // answer for the same x.
    transform()->setLocalScale({ -scale.x, scale.y, scale.z });
    Show(turning02AnimationName);
    co_await Seconds(kHalf);
}
