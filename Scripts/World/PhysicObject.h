// PhysicObject.h
// Lets a loose thing fall, bounce, roll, climb over what stands in its way and come to rest: fruit, eggs,
// snowballs, sledges, tumbleweed. Asleep it costs nothing.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Maths/Curve.h"
#include "Engine/Maths/Geometry.h"
#include "Scripts/ObjectPool/IResetable.h"

#include <optional>
#include <vector>

class Collider;
class ShadowMeshGenerator;
class Transform;
class WorldGenerator;

class PhysicObject : public Behaviour, public IResetable
{
public:
    Event<> OnLeftRamp;
    Event<Vector3> OnImpact;                            // it landed with that velocity
    Event<> OnRoll;                                     // it has rolled for a while
    Event<Vector3> OnClampedInPasture;                  // the pasture's side stopped it

    void AddForce(Vector3 force);                       // wakes it
    void Sleep();
    void WakeUp();
    void PerformUpdate(bool on) { mPerformUpdate = on; }            // off while somebody else moves it
    void PassThrough(const SceneObject& origin);        // until it lies still: what it came out of doesn't stop it
    bool isSleeping() const;
    bool isGrounded() const { return mIsGrounded; }
    bool isOnRamp() const { return mCollidesWithRamp; }
    void setGrounded(bool grounded) { mIsGrounded = grounded; }
    void CheckIsGrounded(Vector3 position);
    Vector3 GetVelocity() const { return mVelocity; }
    float GetCollisionHeight(Vector3 obstacle) const;   // where it comes to lie on that point
    void Reset() override;

    // Set in the template.
    float friction = 1;                                 // part of the speed lost per second on the ground
    float drag = 1;                                     // and everywhere
    float gravityScale = 0.25f;
    bool allowRotation = true;
    float bounciness = 0.33f;
    float bounceThreshold = -2;                         // slower landings don't bounce
    bool clampInsidePastureBounds = false;
    float rampDownSpeedModifier = 10;
    float rollThreshold = 1;                            // the way after which OnRoll tells
    float collisionSphere = 0;                          // how round its underside is

protected:
    void Start() override;
    void Update() override;
    void ContactBegan(Collider& other) override;
    void ContactEnded(Collider& other) override;

private:
    static const ComponentClass<PhysicObject> registered;

    float RestingHeight() const;                        // of what lies below it
    void Damp(float value, float seconds);
    void Fall(float seconds);
    bool IsPassedThrough(const SceneObject& thing) const;
    void MeetObstacles(float seconds);
    void PassRamp(const Collider& ramp, float seconds);
    void RunInto(const Collider& obstacle, const Bounds& bounds, Vector3& position);
    void ClimbOnto(Vector3& position);
    void Land(bool wasGrounded);
    void TipOver(float seconds);
    void Turn(float way, float seconds);
    void StayInPasture();
    void CountRolling(float seconds);

    std::vector<Ref<Transform>> rotationTransforms;     // what turns: wheels, or all of it; set in the template
    std::vector<Ref<Transform>> massPoints;             // the lowest one should hang below the middle
    Curve rotationOffset = Curve::Linear({ { 0, 0 }, { 1, 0 } });       // how high a turning part sits, over one turn

    Vector3 mVelocity;                                  // units per second
    bool mIsGrounded = false;
    bool mSleeping = false;
    bool mPerformUpdate = true;
    bool mAddedForceThisTick = false;
    bool mCollidesWithRamp = false;
    bool mCollidedWithRampLastFrame = false;
    bool mHasLeftRamp = false;                          // and hasn't touched the ground since
    int mObstacleCount = 0;                             // that touch it
    float rollDistance = 0;
    float mGroundY = 0;
    std::optional<Vector3> mObstacle;                   // the highest point of what it lies on or runs into
    std::vector<Vector3> mRotationStartPositions;
    Ref<const SceneObject> mOrigin;
    Ref<WorldGenerator> mWorldGenerator;
    Ref<ShadowMeshGenerator> mShadow;
    Ref<Collider> mCollider;
};
