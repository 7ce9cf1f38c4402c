// AnimatedLimitterObject.h
// A post or a sign while the fence moves out: it bounces, shrinks to nothing, comes up at its new place and bounces again.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"

class SceneObject;

class AnimatedLimitterObject
{
public:
    AnimatedLimitterObject(SceneObject& object, float offset);

    void UpdateObject(bool waitBelow);                  // it doesn't come up yet
    bool IsBelow() const { return mTimer >= kBelow; }   // it has shrunk to nothing
    bool IsDone() const { return !mObject || mTimer > 3; }
    void Restore() const;                               // its size

private:
    static constexpr float kBelow = 1.5f;

    void Move();

    Ref<SceneObject> mObject;
    float mOffset;                                      // how far it goes along x
    Vector3 mDefaultScale;
    float mTimer = 0;                                   // 0..1 and 2..3: bouncing
    bool mSetPosition = false;                          // it is there
};
