/*
 * Blends start and end by the eased progress and sets the local scale.
 */
#include "Scripts/Tween/TweenValueScale.h"

void TweenValueScale::Apply(Transform& transform, float progress) { transform.setLocalScale(mStart + (mEnd - mStart) * progress); }
