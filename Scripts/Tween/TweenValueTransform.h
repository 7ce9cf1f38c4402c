// TweenValueTransform.h
// The base of the tweens that move, turn or scale a scene object. It ends with the object.
#pragma once

#include "Engine/Core/Transform.h"
#include "Scripts/Tween/TweenValue.h"

class TweenValueTransform : public TweenValue
{
public:
    void ChangeValue(float progress) final;

protected:
    TweenValueTransform(Transform* transform, Vector3 start, Vector3 end, float duration, TweenType type);
    virtual void Apply(Transform& transform, float progress) = 0;

    const Vector3 mStart;
    const Vector3 mEnd;

private:
    Ref<Transform> mValue;
};
