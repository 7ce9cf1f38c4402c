/*
 * Gives a requirement for a single item, the fountain of youth, and null for others; its unlock
 * message is a localized text.
 */
#include "Scripts/Player/AdventureRequirement.h"

#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/ItemEnum.h"

std::unique_ptr<AdventureRequirement> AdventureRequirement::GetRequirement(ItemEnum item)
{
    return item == ItemEnum::ItemFountainOfYouth ? std::make_unique<AdventureRequirement>() : nullptr;
}

std::string AdventureRequirement::GetUnlockMessage() const { return kzutil::Language::Get("T_ITEM_UNLOCK_BY_ADVENTURE"); }
