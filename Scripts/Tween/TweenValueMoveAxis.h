// TweenValueMoveAxis.h
// Moves along the axes whose start and end differ. The others are left to whoever else moves the object.
#pragma once

#include "Scripts/Tween/TweenValueTransform.h"

class TweenValueMoveAxis : public TweenValueTransform
{
public:
    TweenValueMoveAxis(Transform* transform, Vector3 start, Vector3 end, float duration, TweenType type)
        : TweenValueTransform(transform, start, end, duration, type)
    {
    }

private:
    void Apply(Transform& transform, float progress) override;
};
