// Resource.h
// What the player earns and pays with.
#pragma once

#include "Engine/Core/NamedEnum.h"

NAMED_ENUM(Resource,
    HappyStars = 0,
    Wool = 1,
    Wood = 2,
    Petal = 3,
    Gem = 4,
);
