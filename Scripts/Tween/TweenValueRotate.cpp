/*
 * Interpolates the three Euler angles separately with LerpAngle and sets them together as the
 * local rotation.
 */
#include "Scripts/Tween/TweenValueRotate.h"

#include "Engine/Maths/Maths.h"

void TweenValueRotate::Apply(Transform& transform, float progress)
{
    transform.setLocalEulerAngles({ LerpAngle(mStart.x, mEnd.x, progress), LerpAngle(mStart.y, mEnd.y, progress), LerpAngle(mStart.z, mEnd.z, progress) });
}
