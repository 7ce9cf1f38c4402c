// TweenValueScale.h
// Changes the local scale; elastic curves pass the end and come back.
#pragma once

#include "Scripts/Tween/TweenValueTransform.h"

class TweenValueScale : public TweenValueTransform
{
public:
    TweenValueScale(Transform* transform, Vector3 start, Vector3 end, float duration, TweenType type)
        : TweenValueTransform(transform, start, end, duration, type)
    {
    }

private:
    void Apply(Transform& transform, float progress) override;
};
