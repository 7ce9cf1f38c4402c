#include "Scripts/Player/LevelRequirement.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Player/PlayerStats.h"

const LevelRequirement* LevelRequirement::GetLevelRequirement(Environments environment)
{
    static const std::map<Environments, LevelRequirement> levels = {
        { Environments::kWinter, LevelRequirement(4) },
        { Environments::kPirate, LevelRequirement(7) },
        { Environments::kWildWest, LevelRequirement(11) },
    };
    const auto found = levels.find(environment);
    return found == levels.end() ? nullptr : &found->second;
}

bool LevelRequirement::IsFulfilled() const
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    return player && player->Level() >= mLevel;
}

std::string LevelRequirement::GetEnvironmentUnlockMessage() const
{
    return kzutil::Language::GetStringWithParams({ "T_SCENARIO_LOCKED", "number", std::to_string(mLevel) });
}
