// BuyGemsMoreOffers.h
// Leads from the small gem shop, which helps out when a payment lacks gems, to the large one.
#pragma once

#include "Scripts/Shop/ResourceShop/GemsModul.h"

class BuyGemsMoreOffers : public GemsModul
{
protected:
    void OnClicked() override;

private:
    static const ComponentClass<BuyGemsMoreOffers> registered;
};
