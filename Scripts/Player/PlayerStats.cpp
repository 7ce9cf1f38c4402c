#include "Scripts/Player/PlayerStats.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<PlayerStats> PlayerStats::registered = ComponentClass<PlayerStats>("PlayerStats")
    .Interface<ISavegameSerializeable>()
    .Saved("Level", &PlayerStats::Level, &PlayerStats::SetLevel);
