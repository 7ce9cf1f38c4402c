#include "Scripts/World/Environments/Environments.h"

#include "Engine/Core/EnumNames.h"

static const EnumNames<Environments> names = {
    { Environments::kUndefined, "kUndefined" },
    { Environments::kFarm, "kFarm" },
    { Environments::kPirate, "kPirate" },
    { Environments::kWildWest, "kWildWest" },
    { Environments::kWinter, "kWinter" },
};
