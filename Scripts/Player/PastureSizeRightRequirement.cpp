/*
 * Ties items to how far the pasture has been enlarged to the right, separately for each
 * environment. GetRequirement collects the size an item needs in each environment that lists it.
 * IsFulfilled and GetUnlockMessage then look up the current environment in that collection, so the
 * answer for one item can change when the player moves to another environment.
 */
#include "Scripts/Player/PastureSizeRightRequirement.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/World/Environments/EnvironmentData.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"

std::unique_ptr<PastureSizeRightRequirement> PastureSizeRightRequirement::GetRequirement(ItemEnum item)
{
    using enum ItemEnum;
    using enum Environments;
    // The position of a row is the size that its items need, counted from 0, so inserting or
    // moving a row changes the requirements of all rows after it. Within a row, an environment can
    // have one item only, as it is the key of the map.
    static const std::map<Environments, ItemEnum> itemsOfSizes[] = {
        { { kFarm, ItemTreeSeedling } },
        { { kFarm, ItemTrampoline }, { kPirate, ItemSaber }, { kWildWest, ItemSkull }, { kWinter, ItemIceSculpture } },
        { { kFarm, ItemPinwheel }, { kPirate, ItemReeling }, { kWildWest, ItemCactus }, { kWinter, ItemConiferSeedling } },
        { { kFarm, ItemBlackberryBushSeedling }, { kPirate, ItemSwing }, { kWildWest, ItemLeather }, { kWinter, ItemStreetLight } },
        { { kFarm, ItemBirdhouse }, { kPirate, ItemFishTrap }, { kWildWest, ItemSkeleton }, { kWinter, ItemRamp } },
        { { kFarm, ItemWell }, { kPirate, ItemWell }, { kWildWest, ItemWell }, { kWinter, ItemWell } },
        { { kFarm, ItemAppleTreeSeedling }, { kPirate, ItemBananaTreeSeedling }, { kWildWest, ItemSeeSaw }, { kWinter, ItemStove } },
    };
    Sizes sizes;
    // The search does not stop at a match, because an item may belong to several environments:
    // ItemWell gets size 5 in all four, ItemSaber only size 1 in kPirate. If an environment listed
    // an item twice, the larger size would win.
    for (int size = 0; size < static_cast<int>(std::size(itemsOfSizes)); ++size)
        for (const auto& [environment, unlocked] : itemsOfSizes[size])
            if (unlocked == item)
                sizes[environment] = size;
    return sizes.empty() ? nullptr : std::make_unique<PastureSizeRightRequirement>(sizes);
}

bool PastureSizeRightRequirement::IsFulfilled() const
{
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    const PastureLimitter* pasture = GlobalGameObjects::PastureLimitter();
    if (!environments || !pasture)
        return false;
    const auto size = mSizes.find(environments->CurrentEnvironment());
    // An item that the current environment does not list stays locked there, whatever the size:
    // ItemSaber is not fulfilled in kFarm.
    return size != mSizes.end() && pasture->mCurrentLimitRight >= size->second;
}

// When the pasture of another environment is too small, the text names it: otherwise the player would enlarge the wrong one.
std::string PastureSizeRightRequirement::GetUnlockMessage() const
{
    const std::string message = kzutil::Language::Get("T_ITEM_UNLOCK_BY_PASTURE");
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    // The plain text is enough if the current environment lists the item, since its own pasture is
    // then the one to enlarge.
    if (!environments || mSizes.empty() || mSizes.contains(environments->CurrentEnvironment()))
        return message;
    return EnvironmentData::GetName(mSizes.begin()->first) + ": " + message;
}
