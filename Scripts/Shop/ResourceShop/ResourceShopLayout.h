// ResourceShopLayout.h
// The page of one resource in the shop for resources, and the shops for gems.
#pragma once

#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"

class ResourceShopLayout : public FlexGridLayout
{
protected:
    std::string GetTitle() const override;

private:
    static const ComponentClass<ResourceShopLayout> registered;

    std::string customTitle;                            // a text key; none: the resource's own title
};
