// FlyTowardsScreenPosition.h
// Lets a thing fly to a point of the screen, in a soft arc and ever smaller. Add it and call Init.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class PhysicObject;
class ShadowMeshGenerator;

class FlyTowardsScreenPosition : public Behaviour, public ISavegameSerializeable
{
public:
    std::function<void()> arriveCallback;
    bool isInHud = false;                               // it flies inside the interface, also while the game is paused

    void Init(Vector2 targetScreenPosition);
    void Arrive(bool tryToPool);                        // now
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Update() override;
    virtual void UpdateTarget() {}                      // it may move
    virtual void OnArrived();

    Vector2 mTargetScreenPosition;

private:
    static const ComponentClass<FlyTowardsScreenPosition> registered;
    Vector3 GetTargetPosition() const;
    void LoadTimer(float timer);
    void LoadDuration(float seconds);
    void LoadMotionOffset(float offset);
    void Move();

    float mTimer = 0;                                   // 0..1
    float mDuration = 1;                                // seconds
    float mMotionOffset = 0;                            // how far the arc swings out
    Vector3 mStartingPosition;
    Vector3 mTargetPosition;                            // as the camera stands in this frame
    Vector3 mStartScale;
    Vector2 mShadowSize;
    Ref<ShadowMeshGenerator> mShadow;
    Ref<PhysicObject> mPhysicObject;
    bool mHasArrived = false;
};
