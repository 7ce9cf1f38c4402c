// BuyResourceModule.h
// Sells an amount of the shop's resource for another one.
#pragma once

#include "Scripts/Shop/ResourceShop/ResourceShopModule.h"

#include <vector>

class BuyResourceModule : public ResourceShopModule
{
protected:
    void InitModule() override;

private:
    static const ComponentClass<BuyResourceModule> registered;

    void OnClicked();
    void AddDecoration(SceneObject& root, Vector2 place, Sprite& sprite, Color color) const;

    int Amount = 10;                                    // set in the template, like the next ones
    Resource PriceType = Resource::Gem;
    int Price = 8;
    float labelHeightOffset = 0;
    float iconScaleFactor = 1;
    float iconHeightOffset = 0;
    std::vector<Vector2> decoPositions;                 // of pale pictures on its box, from its middle. The frame cuts them off
};
