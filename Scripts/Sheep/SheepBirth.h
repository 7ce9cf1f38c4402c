// SheepBirth.h
// The small cloud out of which a lamb jumps. None comes yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Animation/SheepColor.h"

class SheepBirth : public Behaviour
{
public:
    void SetSheepColor(SheepColor) {}
    void StartAnimation() {}
};
