/*
 * Adds the action to UpdateValue unless it is empty, since calling an empty std::function throws.
 */
#include "Scripts/Tween/TweenValueCustom.h"

TweenValueCustom::TweenValueCustom(std::function<void(float)> action, float duration, TweenType type) : TweenValue(duration, type)
{
    if (action)
        UpdateValue.Add(std::move(action));
}
