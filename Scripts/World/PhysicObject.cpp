/*
 * Moves a thing under gravity frame by frame, lets it roll, bounce, climb obstacles and ride
 * ramps, and puts it to sleep once it lies still. Update runs the steps in a fixed order: fall,
 * meet obstacles, settle on the ground, turn, stay within the pasture. They share the velocity,
 * the ground height, the obstacle found and whether the thing is grounded, and each step builds on
 * what the earlier ones left there. A push or a new contact wakes a resting thing. Start has to
 * find a collider, or Update does nothing.
 */
#include "Scripts/World/PhysicObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>

const ComponentClass<PhysicObject> PhysicObject::registered = ComponentClass<PhysicObject>("PhysicObject")
    .Interface<IResetable>()
    .Field("friction", &PhysicObject::friction)
    .Field("drag", &PhysicObject::drag)
    .Field("gravityScale", &PhysicObject::gravityScale)
    .Field("allowRotation", &PhysicObject::allowRotation)
    .Field("rotationTransforms", &PhysicObject::rotationTransforms)
    .Field("bounciness", &PhysicObject::bounciness)
    .Field("bounceThreshold", &PhysicObject::bounceThreshold)
    .Field("rotationOffset", &PhysicObject::rotationOffset)
    .Field("clampInsidePastureBounds", &PhysicObject::clampInsidePastureBounds)
    .Field("rampDownSpeedModifier", &PhysicObject::rampDownSpeedModifier)
    .Field("rollThreshold", &PhysicObject::rollThreshold)
    .Field("collisionSphere", &PhysicObject::collisionSphere)
    .Field("massPoints", &PhysicObject::massPoints);

namespace
{
// How far above its resting height a thing still counts as grounded. Update also uses it as a
// speed, below which a thing is still.
constexpr float kTouching = 0.001f;

constexpr float kRampSpeed = 2.5f;                      // faster things run up a ramp
constexpr float kRampBoost = 7.5f;
constexpr float kRampLift = 75;
constexpr float kRampMaximumSpeed = 4;                  // of what slides down
}

// ---------------------------------------------------------------- From outside

void PhysicObject::AddForce(Vector3 force)
{
    // The force is added to the velocity as it is, without mass or time: 2 along x makes the thing
    // 2 units per second faster at once.
    if (isSleeping())
        WakeUp();
    mVelocity += force;
    // Keeps Update from putting the thing to sleep in the very step in which it was pushed.
    mAddedForceThisTick = true;
}

void PhysicObject::Sleep()
{
    mSleeping = true;
    mVelocity = {};
    // Once at rest it no longer passes through the thing it came from.
    mOrigin.reset();
}

void PhysicObject::PassThrough(const SceneObject& origin) { mOrigin = &origin; }
// Its own parts never block it, nor do those of its origin until Sleep or Reset forgets that.
bool PhysicObject::IsPassedThrough(const SceneObject& thing) const { return thing.IsBelow(object()) || (mOrigin && thing.IsBelow(mOrigin)); }

void PhysicObject::WakeUp()
{
    mSleeping = false;
    // The ground is measured again, since nothing kept it up to date during sleep.
    CheckIsGrounded(transform()->position());
}

// Judged by the movement, not by the flag that Sleep sets: a grounded thing without sideways speed
// counts as sleeping even while Update still runs.
bool PhysicObject::isSleeping() const { return mIsGrounded && std::abs(mVelocity.x) < 0.001f; }

void PhysicObject::CheckIsGrounded(Vector3 position)
{
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        mGroundY = ground->GetGroundHeight(position);
    mIsGrounded = position.y < RestingHeight() + kTouching;
}

// The higher of ground and obstacle: with ground at 0 and an obstacle at 1.5 the thing rests at
// 1.5.
float PhysicObject::RestingHeight() const { return mObstacle ? std::max(mGroundY, mObstacle->y) : mGroundY; }

void PhysicObject::Reset()
{
    mVelocity = {};
    // Has to be cleared before WakeUp, whose ground check would otherwise still count the old
    // obstacle as support.
    mObstacle.reset();
    mObstacleCount = 0;
    mOrigin.reset();
    mCollidedWithRampLastFrame = mHasLeftRamp = false;
    WakeUp();
    PerformUpdate(true);
}

void PhysicObject::ContactBegan(Collider& other)
{
    if (other.object()->layer() != LayerID::CollisionObject3D)
        return;
    ++mObstacleCount;
    if (isSleeping())
        WakeUp();
}

void PhysicObject::ContactEnded(Collider& other)
{
    // Reset sets the count to 0 while contacts may still exist, so their end must not push it
    // below that.
    if (other.object()->layer() == LayerID::CollisionObject3D)
        mObstacleCount = std::max(0, mObstacleCount - 1);
}

// ---------------------------------------------------------------- A step

void PhysicObject::Start()
{
    mShadow = Get<ShadowMeshGenerator>();
    mCollider = Get<Collider>();
    // Same order as the parts, since Turn looks up both by one index.
    for (const Ref<Transform>& part : rotationTransforms)
        mRotationStartPositions.push_back(part->localPosition());
}

void PhysicObject::Update()
{
    if (!mPerformUpdate || mSleeping || !mCollider)
    {
        rollDistance = 0;
        return;
    }
    const float seconds = Time::DeltaTime();
    const Vector3 before = transform()->position();
    // Remembered before Fall decides anew, so that Land can tell a landing from lying there.
    const bool wasGrounded = mIsGrounded;

    Damp(drag, seconds);
    Fall(seconds);
    MeetObstacles(seconds);
    if (mIsGrounded)
    {
        TipOver(seconds);
        Damp(friction, seconds);
        Land(wasGrounded);
    }
    // The way is measured from the real positions, so a thing held up by an obstacle doesn't go on
    // rolling on the spot.
    Turn(before.x - transform()->position().x, seconds);
    if (clampInsidePastureBounds)
        StayInPasture();
    if (mShadow)
        mShadow->SetDirty();

    // A limit on speed, whatever the frame's length: at 0.02 seconds it is 0.00002 units. Both
    // sides are squared to spare the root.
    const float stillness = kTouching * seconds;
    const bool isStill = (transform()->position() - before).sqrMagnitude() <= stillness * stillness;
    if (mIsGrounded && isStill && mObstacleCount == 0 && !mAddedForceThisTick)
        Sleep();
    mAddedForceThisTick = false;
    CountRolling(seconds);
}

void PhysicObject::Damp(float value, float seconds)
{
    // A value of 3 at 0.02 seconds leaves 94 percent of the speed. The clamp keeps a long frame
    // from turning the direction round.
    const float left = 1 - Clamp01(seconds * value);
    // Height is left to gravity. Tiny speeds become exactly 0, as they would otherwise fade for
    // ever.
    for (float* speed : { &mVelocity.x, &mVelocity.z })
        if (std::abs(*speed *= left) < 0.001f)
            *speed = 0;
}

void PhysicObject::Fall(float seconds)
{
    const float gravity = Physics::Gravity().y * gravityScale;
    // With a gravity of -10 a frame of 0.02 seconds adds -0.2, and the limit is reached after one
    // second.
    mVelocity.y = std::max(mVelocity.y + gravity * seconds, gravity);           // it falls no faster than that

    Vector3 position = transform()->position() + mVelocity * seconds;
    // Checked before the position is lifted to the ground, so a thing that sank below it counts as
    // grounded. The obstacle considered here is still that of the previous step.
    CheckIsGrounded(position);
    position.y = std::max(position.y, mGroundY);
    transform()->setPosition(position);
}

void PhysicObject::Land(bool wasGrounded)
{
    const float speed = mVelocity.y;
    // The speed is copied before this call, so the bounce doesn't depend on what a listener does
    // to the velocity.
    if (!wasGrounded)
        OnImpact(mVelocity);
    // Falling is negative, and so is a useful threshold: at -2, a fall of -5 with bounciness 0.4
    // goes back up at 2. A bouncing thing isn't grounded, so its next touch is a landing again.
    const bool bounces = !wasGrounded && speed < bounceThreshold;
    mVelocity.y = bounces ? -speed * bounciness : 0;
    mIsGrounded = !bounces;
}

// Towards its lowest point, unless that hangs nearly straight below its middle already.
void PhysicObject::TipOver(float seconds)
{
    const auto height = [](const Ref<Transform>& point) { return point->position().y; };
    const auto lowest = std::min_element(massPoints.begin(), massPoints.end(), [&](const auto& a, const auto& b) { return height(a) < height(b); });
    if (lowest == massPoints.end())
        return;
    const Vector3 way = (*lowest)->position() - mCollider->bounds().center;
    // 0.975 is the cosine of about 13 degrees. Going through AddForce also keeps a tipping thing
    // awake.
    if (Dot(way.normalized(), Vector3::down()) < 0.975f)
        AddForce({ way.x * seconds * 20, 0, 0 });
}

void PhysicObject::Turn(float way, float seconds)
{
    const float radius = mCollider->bounds().extents.x;
    if (!allowRotation || radius <= 0)
        return;
    // On the ground it turns half as far as a true wheel: with radius 0.5, a way of 3.14 turns it
    // by 180 degrees. In the air the speed decides: 2 units per second give 120 degrees per
    // second.
    const float angle = mIsGrounded ? way / (2 * Maths::kPi * radius) * 360 * 0.5f : -mVelocity.x * seconds * 60;
    for (size_t i = 0; i < rotationTransforms.size(); ++i)
    {
        Transform& part = *rotationTransforms[i];
        part.Rotate(Vector3::forward(), angle);
        const float turned = Repeat(part.localEulerAngles().z, 360) / 360;
        // Set from the start position, not the current one, or the offsets would add up frame by
        // frame.
        part.setLocalPosition(mRotationStartPositions[i] + Vector3(0, rotationOffset.Evaluate(turned), 0));
    }
}

void PhysicObject::StayInPasture()
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (!world)
        return;
    const float x = transform()->position().x;
    // Only movement farther out is stopped. A thing outside may come back in, and its position
    // isn't corrected.
    const bool leaves = (x < world->worldMin.x && mVelocity.x < 0) || (x > world->worldMax.x && mVelocity.x > 0);
    if (!leaves)
        return;
    // Told before the sideways speed is cancelled, so listeners get the speed it arrived with.
    OnClampedInPasture(mVelocity);
    AddForce({ -mVelocity.x, 0, 0 });
}

void PhysicObject::CountRolling(float seconds)
{
    const bool rolls = std::abs(mVelocity.x) >= std::abs(mVelocity.y) && transform()->position().y <= 1;
    if (!rolls)
    {
        rollDistance = 0;
        return;
    }
    // The distance stays at the threshold until the rolling is interrupted, so OnRoll comes once
    // for each roll.
    if (rollDistance >= rollThreshold)
        return;
    rollDistance += std::abs(mVelocity.x) * seconds;
    if (rollDistance >= rollThreshold)
        OnRoll();
}

// ---------------------------------------------------------------- What is in its way

void PhysicObject::MeetObstacles(float seconds)
{
    mObstacle.reset();
    bool touchesRamp = false;
    Vector3 position = transform()->position();
    const Bounds bounds = mCollider->bounds();
    // Searches within the full width of the thing, twice its half width. RunInto changes only the
    // local position, which is written back after the loop.
    for (const Collider* other : Physics::Sphere(position, 2 * bounds.extents.x, Layers::MaskOf(LayerID::CollisionObject3D)))
    {
        if (IsPassedThrough(*other->object()))
            continue;
        Vector3 top = mObstacle.value_or(Vector3(position.x, mGroundY, position.z));
        const bool isBelow = Helper::GetHighestCollisionPoint(*other, bounds.center, bounds.extents, top);
        if (isBelow)
            mObstacle = top;
        if (other->object()->tag() != "Ramp")
            RunInto(*other, bounds, position);
        else if (isBelow && position.y <= RestingHeight() + kTouching)
        {
            touchesRamp = true;
            PassRamp(*other, seconds);
        }
    }
    mCollidesWithRamp = touchesRamp;
    // RunInto sets the obstacle to the thing's own height, so a wall it bounced off doesn't by
    // itself lead to a climb.
    if (mObstacle && mObstacle->y > mGroundY && position.y < mObstacle->y)
        ClimbOnto(position);
    transform()->setPosition(position);

    // What hops on its way up leaves it once.
    if (mCollidedWithRampLastFrame && !mCollidesWithRamp && !std::exchange(mHasLeftRamp, true))
        OnLeftRamp();
    // Falls back only when the thing is grounded away from any ramp, so several hops on one ramp
    // are reported as one.
    mHasLeftRamp = mHasLeftRamp && (mCollidesWithRamp || !mIsGrounded);
    mCollidedWithRampLastFrame = mCollidesWithRamp;
}

// With a run-up it goes up and takes off; otherwise it slides down.
void PhysicObject::PassRamp(const Collider& ramp, float seconds)
{
    const float way = ramp.transform()->position().x - transform()->position().x;
    const float speed = std::abs(mVelocity.x);
    // A run-up means faster than 2.5 and towards the ramp's middle. At 0.02 seconds it adds 0.15
    // sideways and 1.5 upwards per step.
    if (speed > kRampSpeed && mVelocity.x * way > 0)
    {
        mVelocity.x += Sign(mVelocity.x) * kRampBoost * seconds;
        mVelocity.y += kRampLift * seconds;
    }
    else if (speed < kRampMaximumSpeed)
        mVelocity.x -= Sign(way) * rampDownSpeedModifier * seconds;
}

// The object bounces back from an obstacle in its way, and slips past it in depth.
void PhysicObject::RunInto(const Collider& obstacle, const Bounds& bounds, Vector3& position)
{
    if (mVelocity.x == 0)
        return;
    const float direction = Sign(mVelocity.x);
    const float width = bounds.extents.x;
    // The ray starts at the rear edge, so an obstacle that already overlaps the front is still met
    // from outside.
    Vector3 trailingEdge = bounds.center - Vector3(direction * width, 0, 0);
    // What only grazes a tree, in front of it or behind, doesn't climb it either.
    static constexpr float kInside = 0.05f;
    const float front = obstacle.bounds().min().z;
    const float back = obstacle.bounds().max().z;
    // The middle passes beside the obstacle but the edge touches it, so the ray moves just inside:
    // a front at 1 gives 1.05.
    if (trailingEdge.z < front && bounds.max().z >= front)
        trailingEdge.z = front + kInside;
    else if (trailingEdge.z > back && bounds.min().z <= back)
        trailingEdge.z = back - kInside;
    Hit hit;
    if (!obstacle.Ray({ trailingEdge, Vector3::right() * direction }, 2, hit) || hit.distance > 2 * width)
        return;

    // Puts the leading edge on the point hit: moving right with half width 0.5, a hit at 5 gives
    // 4.5.
    position.x = hit.point.x - direction * width;
    // Bounciness 0.5 returns the full speed, 0.3 turns 4 into -2.4.
    mVelocity.x *= -2 * bounciness;
    if (std::abs(mVelocity.z) < 0.25f)
        mVelocity.z = position.z >= obstacle.transform()->position().z ? 0.25f : -0.25f;
    mObstacle = Vector3(hit.point.x, position.y, hit.point.z);                  // this one is too high to climb
}

void PhysicObject::ClimbOnto(Vector3& position)
{
    // Both get the same height, so that RestingHeight agrees with where the thing now is.
    position.y = mObstacle->y = GetCollisionHeight(*mObstacle);
    // Update then skips Land in this step, which would otherwise cancel the hop.
    mIsGrounded = false;
    if (mCollidesWithRamp)
    {
        mVelocity.y = std::max(mVelocity.y, -1.f);
        return;
    }
    // A fall of -8 becomes a hop of 6, and a slow one still gives 4. The least sideways speed gets
    // it off the obstacle; without any it goes left.
    mVelocity.y = std::max(-0.75f * mVelocity.y, 4.f);
    if (std::abs(mVelocity.x) < 1.5f)
        mVelocity.x = mVelocity.x > 0 ? 1.5f : -1.5f;
}

// A round underside touches a point at its side later than one below its middle.
float PhysicObject::GetCollisionHeight(Vector3 obstacle) const
{
    if (std::abs(collisionSphere) <= 0.001f || !mCollider)
        return obstacle.y;
    const Bounds bounds = mCollider->bounds();
    const float part = std::abs((obstacle.x - bounds.min().x) / bounds.size().x);
    // 0 at the middle and 1 at both edges. With collisionSphere 0.4, an obstacle 1 high lifts the
    // thing to 1 at its middle but only to 0.6 at its edge.
    const float roundness = Clamp01(1 + std::sin(part * Maths::kPi + Maths::kPi));

    const Vector3 position = transform()->position();
    static const uint32_t solid = Layers::Mask({ "Terrain", "CollisionObject3D" });
    Hit below;
    float height = position.y;
    if (Physics::Ray({ position + Vector3::up(), Vector3::down() }, 2, solid, below))
        height = std::max(height, below.point.y);
    // The result is never below the thing's current height, so climbing can't pull it down.
    return std::max(height, obstacle.y - collisionSphere * roundness);
}
