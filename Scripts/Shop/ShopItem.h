// ShopItem.h
// Something that the player can buy. The shop has nothing to sell yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Shop/IIconSupplier.h"
#include "Scripts/World/ResourceSystem/Resource.h"

class Sprite;

class ShopItem : public Behaviour, public IIconSupplier
{
public:
    // The environments' own categories are 10 above them.
    enum class ShopItemCategory
    {
        kSheepItem = 0,
        kSheepHat = 1,
        kSheepColor = 2,
        kPlant = 3,
        kBuilding = 4,
        kBackground = 5,
        kTree = 7,
        kDecoObjects = 9,
        kFarm = 10,
        kPirate = 11,
        kWildWest = 12,
        kWinter = 13,
        kCheat = 1000000,
        kNone = 1000001,
    };
    struct CurrencyPrices
    {
        Resource resource = Resource::HappyStars;
        int amount = 0;
        bool operator==(const CurrencyPrices&) const = default;
    };

    SceneObject* SupplyIcon(int layer) const override;

    Ref<Sprite> icon;                                   // set in the template

private:
    static const ComponentClass<ShopItem> registered;
};
