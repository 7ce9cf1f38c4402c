// TweenValueCustom.h
// Hands the eased progress to whoever makes something of it.
#pragma once

#include "Scripts/Tween/TweenValue.h"

class TweenValueCustom : public TweenValue
{
public:
    TweenValueCustom(std::function<void(float)> action, float duration, TweenType type);
};
