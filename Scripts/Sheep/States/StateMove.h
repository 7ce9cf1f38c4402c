// StateMove.h
// The sheep walks somewhere, around whom it meets. It succeeds when it ends near enough to its target. Without a
// target it picks a place of the pasture.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

#include <limits>
#include <optional>

class Collider;
class SheepMover;

class StateMove : public ISheepState
{
public:
    std::optional<Vector3> target;
    std::optional<Vector3> lookTarget;                          // to be faced on arrival
    Ref<SceneObject> targetObject;                              // never in its own way
    float minSqrDistanceToTarget = 0;                           // on the ground
    float maxSqrDistanceToTarget = 0.01f;

    // A target in the world, near the sheep. Farther than 3 it is always a new one; else only when the sheep or its
    // target is outside. True when the target changed.
    bool ClampTarget(float radius);

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool SupportsSmoothFlip() const override { return true; }

protected:
    void UpdateState() override;
    void HandleCollisions(const std::vector<CollisionInformation>& collisions) override;

private:
    static const ComponentClass<StateMove> registered;

    // Something that was in the way lately.
    struct CollisionHelper
    {
        Ref<SceneObject> other;
        float lastCollision = 0;                                // on the level's clock
    };

    void ChooseTarget();
    bool CanReachNewTarget() const;
    bool IsExpected(const CollisionInformation& contact, size_t count) const;
    Vector3 AwayFromCollisions();
    Vector3 EvaluateCollisionAvoidanceDirection(Vector3 direction) const;
    CollisionHelper* GetCollision(const SceneObject& other);
    Vector3 GetDirection();
    bool InRange(float sqrDistance) const { return sqrDistance >= minSqrDistanceToTarget && sqrDistance <= maxSqrDistanceToTarget; }
    float GetSqrDistanceToTarget() const;

    Ref<SheepMover> mSheepMover;
    std::optional<Vector3> mAlternativeTarget;                  // a detour
    int mChangedTargetTimes = 0;
    std::vector<CollisionHelper> mLastSecondsCollisions;
    float mLatestCollisionTime = 0;                             // real time
    float mSqrDistanceToTarget = std::numeric_limits<float>::max();
    std::vector<Ref<SceneObject>> mTargetObjectCollider;        // what carries the colliders of the target
};
