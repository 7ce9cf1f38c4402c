// SheepNeedManager.h
// Knows the picture of each need. It has none yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Sheep/Needs/SheepNeeds.h"

class Sprite;

class SheepNeedManager : public Behaviour
{
public:
    Sprite* GetSpriteForNeed(SheepNeeds) const { return nullptr; }

private:
    static const ComponentClass<SheepNeedManager> registered;
};
