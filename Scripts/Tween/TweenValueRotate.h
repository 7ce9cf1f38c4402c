// TweenValueRotate.h
// Turns the object the short way round, between two sets of angles in degrees.
#pragma once

#include "Scripts/Tween/TweenValueTransform.h"

class TweenValueRotate : public TweenValueTransform
{
public:
    TweenValueRotate(Transform* transform, Vector3 start, Vector3 end, float duration, TweenType type)
        : TweenValueTransform(transform, start, end, duration, type)
    {
    }

private:
    void Apply(Transform& transform, float progress) override;
};
