// ShopItem.h
// Something that the player can buy. The shop has nothing to sell yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/World/ResourceSystem/Resource.h"

class ShopItem : public Behaviour
{
public:
    struct CurrencyPrices
    {
        Resource resource = Resource::HappyStars;
        int amount = 0;
        bool operator==(const CurrencyPrices&) const = default;
    };
};
