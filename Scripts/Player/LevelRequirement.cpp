#include "Scripts/Player/LevelRequirement.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ItemEnum.h"

#include <algorithm>
#include <map>

std::unique_ptr<LevelRequirement> LevelRequirement::GetRequirement(ItemEnum item)
{
    using enum ItemEnum;
    static constexpr int kFirstLevel = 2;
    static const std::vector<ItemEnum> itemsOfLevels[] = {
        { ItemInjection, ItemGoblet },
        { ItemWater, ItemBarrow },
        { ItemSexChange, ItemScareCrow, ItemColorYellow },
        { ItemGrassSeedling, ItemBottle, ItemEasterBasket },
        { ItemWateringCan, ItemColorDarkBrown, ItemColorBeige },
        { ItemHatShepherd, ItemHatBunny },
        { ItemColorBrightBrown, ItemColorBrightGrey, ItemParrot },
        { ItemBlackberry, ItemBunnyTree, ItemHatEasterBasket },
        { ItemMilkBottle, ItemSteeringWheel, ItemBrokenBarrel },
        { ItemHatFemale02, ItemHatFloppy, ItemColorTurquois },
        { ItemColorPink, ItemHatEarMuffs, ItemEasterIslandStatue },
        { ItemHatWoolenCap, ItemSingingSanta },
        { ItemCoffee, ItemTreasure },
        { ItemHatFemale01, ItemHatViking, ItemHeylevers },
        { ItemColorBrightOrange, ItemAxe, ItemFabergeEgg },
        { ItemBanana, ItemHatSombrero, ItemHatZylinder },
        { ItemBrokenWheel, ItemStake },
        { ItemApple, ItemFigurehead, ItemHatChinese },
        { ItemColorPurple, ItemLamp },
        { ItemHatBeret, ItemHatFemale03 },
        { ItemPerfume, ItemGold },
        { ItemHatFemale04 },
        { ItemColorBrightBlue, ItemSaddle },
        { ItemHatFootball },
        { ItemColorBrightGreen },
        { ItemHatFemale06 },
        { ItemColorBlue },
        { ItemColorDarkRed },
        { ItemColorDarkBlue },
    };
    const auto found = std::ranges::find_if(itemsOfLevels, [item](const auto& items) { return std::ranges::find(items, item) != items.end(); });
    if (found == std::end(itemsOfLevels))
        return nullptr;
    return std::make_unique<LevelRequirement>(kFirstLevel + static_cast<int>(found - itemsOfLevels));
}

std::unique_ptr<LevelRequirement> LevelRequirement::GetLevelRequirement(Environments environment)
{
    static const std::map<Environments, int> levels = { { Environments::kWinter, 4 }, { Environments::kPirate, 7 }, { Environments::kWildWest, 11 } };
    const auto found = levels.find(environment);
    return found == levels.end() ? nullptr : std::make_unique<LevelRequirement>(found->second);
}

bool LevelRequirement::IsFulfilled() const
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    return player && player->Level() >= mLevel;
}

static std::string Tell(const char* key, int level) { return kzutil::Language::GetStringWithParams({ key, "number", std::to_string(level) }); }
std::string LevelRequirement::GetUnlockMessage() const { return Tell("T_ITEM_UNLOCK_BY_LEVEL", mLevel); }
std::string LevelRequirement::GetEnvironmentUnlockMessage() const { return Tell("T_SCENARIO_LOCKED", mLevel); }
