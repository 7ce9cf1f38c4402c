// ItemEffectController.h
// Shows items at work on a sheep: scissors, brushes, a sleeper's breath. Nothing of that is drawn yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"

#include <vector>

class ItemEffectController : public Behaviour
{
public:
    void PlayItemEffect(const std::string&, Vector3, bool = false) {}
    void PlayItemEffect(const std::string&, Vector3, Color, const std::vector<std::string>&) {}     // those parts in the colour
    void StopItemEffect() {}
};
