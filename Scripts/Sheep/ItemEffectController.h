// ItemEffectController.h
// Shows items at work on a sheep: scissors, brushes, a sleeper's breath. Nothing of that is drawn yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class ItemEffectController : public Behaviour
{
public:
    void PlayItemEffect(const std::string&, Vector3, bool = false) {}
    void StopItemEffect() {}
};
