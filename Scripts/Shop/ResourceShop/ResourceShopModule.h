// ResourceShopModule.h
// A module that sells something for the resource whose shop it is in.
#pragma once

#include "Scripts/Shop/ResourceShop/FlexGridModule.h"
#include "Scripts/World/ResourceSystem/Resource.h"

class ResourceShopModule : public FlexGridModule
{
protected:
    Resource GetResourceType() const;

    void AddPriceBox(SceneObject& root, Vector2 place, Resource currency, int price) const;
    // The player is short of gems: they are sold next, and then this shop opens again.
    void ShowGemShop() const;

    static const ComponentClass<ResourceShopModule> registered;

    Vector2 size = { 0.9f, 0.9f };                      // of its box; set in the template, like the next ones
    float heightOffset = 0;                             // of its box from the middle of its cells
    float margin = 0.05f;
    Vector2 buttonSize = { 0.7f, 0.25f };               // of its price
    float buttonHeightOffset = 0;                       // from the bottom of its box
    float buttonRotation = 0;                           // degrees
};
