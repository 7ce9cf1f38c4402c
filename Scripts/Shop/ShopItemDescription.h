// ShopItemDescription.h
// What a long press tells about an item: what it does, or what the player must reach before it can be bought.
#pragma once

#include "Scripts/Shop/ShopHud/ItemDescription.h"

class ShopItem;

class ShopItemDescription : public ItemDescription
{
public:
    Ref<ShopItem> shopItem;

protected:
    std::string GetDescription() override;
    std::string GetName() override;

private:
    static const ComponentClass<ShopItemDescription> registered;

    std::string GetRequirements();
};
