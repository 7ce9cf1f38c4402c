/*
 * Decides which items and environments wait for a player level, and from which level on. The two
 * lookup methods turn a fixed table into a requirement object, or return null where no level is
 * needed. That object then compares its level with the player's and words the message for what is
 * still locked.
 */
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
    // Each row holds a level and the items it opens. An item belongs in one row only: the search
    // runs from the top and stops at the first match, so a second entry further down would have no
    // effect.
    static const std::pair<int, std::vector<ItemEnum>> itemsOfLevels[] = {
        { 2, { ItemInjection, ItemGoblet } },
        { 3, { ItemWater, ItemBarrow } },
        { 4, { ItemSexChange, ItemScareCrow, ItemColorYellow } },
        { 5, { ItemGrassSeedling, ItemBottle, ItemEasterBasket } },
        { 6, { ItemWateringCan, ItemColorDarkBrown, ItemColorBeige } },
        { 7, { ItemHatShepherd, ItemHatBunny } },
        { 8, { ItemColorBrightBrown, ItemColorBrightGrey, ItemParrot } },
        { 9, { ItemBlackberry, ItemBunnyTree, ItemHatEasterBasket } },
        { 10, { ItemMilkBottle, ItemSteeringWheel, ItemBrokenBarrel } },
        { 11, { ItemHatFemale02, ItemHatFloppy, ItemColorTurquois } },
        { 12, { ItemColorPink, ItemHatEarMuffs, ItemEasterIslandStatue } },
        { 13, { ItemHatWoolenCap, ItemSingingSanta } },
        { 14, { ItemCoffee, ItemTreasure } },
        { 15, { ItemHatFemale01, ItemHatViking, ItemHeylevers } },
        { 16, { ItemColorBrightOrange, ItemAxe, ItemFabergeEgg } },
        { 17, { ItemBanana, ItemHatSombrero, ItemHatZylinder } },
        { 18, { ItemBrokenWheel, ItemStake } },
        { 19, { ItemApple, ItemFigurehead, ItemHatChinese } },
        { 20, { ItemColorPurple, ItemLamp } },
        { 21, { ItemHatBeret, ItemHatFemale03 } },
        { 22, { ItemPerfume, ItemGold } },
        { 23, { ItemHatFemale04 } },
        { 24, { ItemColorBrightBlue, ItemSaddle } },
        { 25, { ItemHatFootball } },
        { 26, { ItemColorBrightGreen } },
        { 27, { ItemHatFemale06 } },
        { 28, { ItemColorBlue } },
        { 29, { ItemColorDarkRed } },
        { 30, { ItemColorDarkBlue } },
    };
    // ItemCoffee, for example, is found in the row of level 14 and yields a requirement of 14.
    for (const auto& [level, items] : itemsOfLevels)
        if (std::ranges::find(items, item) != items.end())
            return std::make_unique<LevelRequirement>(level);
    // Callers must expect null, which here means unrestricted and not a failed lookup.
    return nullptr;
}

std::unique_ptr<LevelRequirement> LevelRequirement::GetLevelRequirement(Environments environment)
{
    // An environment without an entry, such as kFarm, has no level to wait for and gives null.
    static const std::map<Environments, int> levels = { { Environments::kWinter, 4 }, { Environments::kPirate, 7 }, { Environments::kWildWest, 11 } };
    const auto found = levels.find(environment);
    return found == levels.end() ? nullptr : std::make_unique<LevelRequirement>(found->second);
}

bool LevelRequirement::IsFulfilled() const
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    // Reaching the level itself is enough: a requirement of 4 is met at 4. Without player stats
    // the answer is locked.
    return player && player->Level() >= mLevel;
}

// The list starts with the key of the text, followed by the name of a parameter and its value.
static std::string Tell(const char* key, int level) { return kzutil::Language::GetStringWithParams({ key, "number", std::to_string(level) }); }
std::string LevelRequirement::GetUnlockMessage() const { return Tell("T_ITEM_UNLOCK_BY_LEVEL", mLevel); }
std::string LevelRequirement::GetEnvironmentUnlockMessage() const { return Tell("T_SCENARIO_LOCKED", mLevel); }
