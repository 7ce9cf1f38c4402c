// SheepNeeds.h
// What a sheep can need. Game code says FlockSheep::Needs.
#pragma once

#include "Engine/Core/NamedEnum.h"

NAMED_ENUM(SheepNeeds,
    kEat = 0,
    kDrink = 1,
    kLove = 2,
    kHeat = 3,
    kEnergy = 4,
    kHealth = 5,
    kPlay = 6,
    kPoison = 7,
    kWool = 8,                          // has no value of its own
);
