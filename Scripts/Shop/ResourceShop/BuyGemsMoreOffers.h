// BuyGemsMoreOffers.h
// Leads from the small gem shop, which helps out when a payment lacks gems, to the large one.
#pragma once

#include "Scripts/Shop/ResourceShop/FlexGridModule.h"

class BuyGemsMoreOffers : public FlexGridModule
{
protected:
    void InitModule() override;

private:
    static const ComponentClass<BuyGemsMoreOffers> registered;

    void OnClicked();

    Vector2 buttonSize = { 1, 0.3f };                   // set in the template, like the next ones
    std::string buttonText;                             // a key
    Color buttonColor;
    Ref<Material> buttonMaterial;                       // of the text
};
