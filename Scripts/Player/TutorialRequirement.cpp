/*
 * Ties a fixed list of items to the tutorials; the requirement never reports itself fulfilled and
 * only supplies the message for the player.
 */
#include "Scripts/Player/TutorialRequirement.h"

#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/ItemEnum.h"

#include <algorithm>

std::unique_ptr<TutorialRequirement> TutorialRequirement::GetRequirement(ItemEnum item)
{
    using enum ItemEnum;
    // An item that a tutorial is to unlock must be listed here, or it gets no such requirement.
    static constexpr ItemEnum items[] = {
        ItemBuySheep, ItemScissors, ItemFlowerSeedling, ItemHerbSeedling, ItemCampFire, ItemHatBasecap, ItemHatFemale05, ItemHotWaterBottle,
    };
    // find returns the end when the item isn't listed.
    return std::ranges::find(items, item) == std::end(items) ? nullptr : std::make_unique<TutorialRequirement>();
}

// A lesson unlocks its items itself.
bool TutorialRequirement::IsFulfilled() const { return false; }
std::string TutorialRequirement::GetUnlockMessage() const { return kzutil::Language::Get("T_ITEM_UNLOCK_BY_TUTORIAL"); }
