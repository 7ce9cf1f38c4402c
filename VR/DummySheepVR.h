// DummySheepVR.h
// A sheep that is only there to be looked at: it stands, wanders about, grazes. It needs nothing and knows no flock.
// It looks to the left, and to the right while its x scale is negative.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <string>

class Animator;
class Transform;

class DummySheepVR : public Behaviour
{
public:
    // What it does. Each starts the next one at its end.
    Routine Idle();
    Routine MoveRandomly();
    Routine EatGrass(Ref<Transform> targetTransform);
    // Parts of that.
    Routine MoveToTarget(Vector3 target);
    Routine TurnAround();

    Vector3 FindTargetPosition() const;

protected:
    void Start() override;

private:
    static const ComponentClass<DummySheepVR> registered;

    void Show(const std::string& animation) const;
    bool IsBehind(float x) const;
    Transform* FindGrass() const;

    // Set in the scene.
    bool isBaby = false;                        // it grazes longer
    std::string idleAnimationName;
    std::string walkingAnimationName;
    std::string eatingAnimationName;
    std::string turning01AnimationName;         // the two halves of a turn
    std::string turning02AnimationName;
    float mMinX = -5;                           // where it wanders
    float mMaxX = 5;
    float mMinZ = 0;
    float mMaxZ = 5;

    Ref<Animator> mAnimator;
};
