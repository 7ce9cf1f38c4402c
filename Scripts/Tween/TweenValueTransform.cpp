/*
 * Subscribes ChangeValue to UpdateValue, so an eased step reaches the derived class's Apply as
 * long as the transform still exists.
 */
#include "Scripts/Tween/TweenValueTransform.h"

TweenValueTransform::TweenValueTransform(Transform* transform, Vector3 start, Vector3 end, float duration, TweenType type)
    : TweenValue(duration, type), mStart(start), mEnd(end), mValue(transform)
{
    UpdateValue.Add([this](float progress) { ChangeValue(progress); });
}

void TweenValueTransform::ChangeValue(float progress)
{
    if (mValue)
        Apply(*mValue, progress);
}
