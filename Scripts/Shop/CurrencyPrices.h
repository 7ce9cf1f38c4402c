// CurrencyPrices.h
// What something costs: an amount of one resource. Most prices are lists of one or two of them.
#pragma once

#include "Scripts/World/ResourceSystem/Resource.h"

struct CurrencyPrices
{
    Resource resource = Resource::HappyStars;
    int amount = 0;
    bool operator==(const CurrencyPrices&) const = default;
};
