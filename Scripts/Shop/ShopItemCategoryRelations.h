// ShopItemCategoryRelations.h
// Which categories of the shop lie inside which: hats and colours among the things for sheep, the environments' own
// things among the decoration.
#pragma once

#include "Scripts/Shop/ShopItem.h"

class ShopItemCategoryRelations
{
public:
    using Category = ShopItem::ShopItemCategory;

    static Category GetParentCategoryFor(Category category);                // kNone: it stands by itself
    static std::vector<Category> GetChildCategorysFor(Category category);   // that of the current environment comes first
    static Category GetCategoryOf(Environments environment);                // of the things that only it has
    static bool IsDecoration(Category category);                            // the environments' own things, too
};
