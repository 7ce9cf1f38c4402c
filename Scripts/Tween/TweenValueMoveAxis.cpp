/*
 * Interpolates the local position axis by axis, unclamped; an axis with equal start and end is
 * written back with its present value.
 */
#include "Scripts/Tween/TweenValueMoveAxis.h"

#include "Engine/Maths/Maths.h"

void TweenValueMoveAxis::Apply(Transform& transform, float progress)
{
    const auto along = [&](float start, float end, float present) { return start == end ? present : LerpUnclamped(start, end, progress); };
    const Vector3 present = transform.localPosition();
    transform.setLocalPosition({ along(mStart.x, mEnd.x, present.x), along(mStart.y, mEnd.y, present.y), along(mStart.z, mEnd.z, present.z) });
}
