/*
 * Sets the local position on the line from start to end, without clamping the progress.
 */
#include "Scripts/Tween/TweenValueMove.h"

void TweenValueMove::Apply(Transform& transform, float progress) { transform.setLocalPosition(mStart + (mEnd - mStart) * progress); }
