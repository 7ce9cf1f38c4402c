// Environments.h
// Where the flock lives. Saves and files carry the members' names.
#pragma once

#include "Engine/Core/NamedEnum.h"

NAMED_ENUM(Environments,
    kUndefined = -1,
    kFarm = 0,
    kPirate = 1,
    kWildWest = 2,
    kWinter = 3,
);
