/*
 * Defines the tree of shop categories by one table from child to parent. The questions about
 * children and decoration are answered from it, so a new subcategory needs its case there. The
 * parents must not form a circle, because the catalogue climbs them until it meets kNone.
 */
#include "Scripts/Shop/ShopItemCategoryRelations.h"

#include "Engine/Core/EnumNames.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>

using Category = ShopItem::ShopItemCategory;

Category ShopItemCategoryRelations::GetParentCategoryFor(Category category)
{
    switch (category)
    {
    case Category::kSheepHat:
    case Category::kSheepColor: return Category::kSheepItem;
    case Category::kTree: return Category::kCheat;
    case Category::kFarm:
    case Category::kPirate:
    case Category::kWildWest:
    case Category::kWinter: return Category::kDecoObjects;
    default: return Category::kNone;
    }
}

bool ShopItemCategoryRelations::IsDecoration(Category category)
{
    return category == Category::kDecoObjects || GetParentCategoryFor(category) == Category::kDecoObjects;
}

Category ShopItemCategoryRelations::GetCategoryOf(Environments environment)
{
    switch (environment)
    {
    case Environments::kFarm: return Category::kFarm;
    case Environments::kPirate: return Category::kPirate;
    case Environments::kWildWest: return Category::kWildWest;
    case Environments::kWinter: return Category::kWinter;
    default: return Category::kNone;
    }
}

std::vector<Category> ShopItemCategoryRelations::GetChildCategorysFor(Category category)
{
    std::vector<Category> children;
    // kNone is left out because its own parent is kNone, which would make it its own child. Asking
    // for the children of kNone gives the categories that stand by themselves.
    for (const Category child : MembersOf<Category>())
        if (child != Category::kNone && GetParentCategoryFor(child) == category)
            children.push_back(child);
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    const Category current = environments ? GetCategoryOf(environments->CurrentEnvironment()) : Category::kNone;
    // Swaps rather than shifts: in winter a list of farm, pirate, wild west, winter becomes
    // winter, pirate, wild west, farm. A current of kNone is never found.
    if (const auto found = std::ranges::find(children, current); found != children.end())
        std::iter_swap(children.begin(), found);
    return children;
}
