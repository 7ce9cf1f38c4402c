// SheepNeedHandler.h
// Shows what a sheep wishes for when the player asks it, and hears when it gets something. Sheep have no wishes yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Sheep/Needs/SheepNeedSolution.h"

class SheepNeedHandler : public Behaviour
{
public:
    void DisplayMostUrgentNeed() {}
    void OnNeedSolved(SheepNeedSolution::Solution) {}
};
