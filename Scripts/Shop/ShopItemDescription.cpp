/*
 * Chooses the text about an item: its unmet requirements while it is locked, otherwise the item's
 * own description. shopItem must be set before the texts are asked for.
 */
#include "Scripts/Shop/ShopItemDescription.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Player/Requirement.h"
#include "Scripts/Shop/ShopItem.h"

const ComponentClass<ShopItemDescription> ShopItemDescription::registered =
    ComponentClass<ShopItemDescription>("ShopItemDescription").Base<ItemDescription>();

std::string ShopItemDescription::GetName() { return shopItem->GetLocalizedDisplayName(); }

std::string ShopItemDescription::GetDescription()
{
    const std::string requirements = GetRequirements();
    return requirements.empty() ? shopItem->GetLocalizedDescription() : requirements;
}

std::string ShopItemDescription::GetRequirements()
{
    constexpr float kTimeToRead = 4.5f;
    // A free charge makes a locked item available, so its requirements are left out, unless the
    // environment forbids it.
    if (!shopItem->IsLocked() || (shopItem->HasCharges() && !shopItem->IsLockedByEnvironment()))
        return "";
    mDescriptionMinTimer = kTimeToRead;
    std::string text;
    // If no unmet requirement has a message, text stays empty and GetDescription falls back to the
    // item's description.
    for (const auto& requirement : shopItem->Requirements())
        if (const std::string message = requirement->GetUnlockMessage(); !message.empty() && !requirement->IsFulfilled())
            text += message + "\n";
    return text;
}
