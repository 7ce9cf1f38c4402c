// CategorySelectionInputHandler.h
// The column of tabs beside the shop's strips. It shows all categories that stand by themselves, or, inside a
// subcategory, that one's tab and the way back. A tap changes the category, holding a tab tells what is in it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/ILongPressFilter.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Shop/ShopItem.h"

#include <map>
#include <vector>

class CategoryTab;
class HighlightableShopObject;

class CategorySelectionInputHandler : public ModularInputHandler, public ILongPressFilter
{
public:
    using Category = ShopItem::ShopItemCategory;

    void Init();                                        // later calls do nothing
    void UpdateCategoryTabSelection();                  // another category is shown

    // That many tabs below the current one. kNone: the way back.
    Category GetCategoryInDirection(int direction) const;
    CategoryTab* GetCategoryTabForCategory(Category category) const;    // kNone: the way back
    HighlightableShopObject* GetCurrentCategoryTab() const;
    void AddHighlightToCategory(Category category);     // of the pad
    void AddHighlightToCurrentCategory();
    bool IsValidLongpressLocation(Vector2 screenPosition) override;

    float GetInputValue(Vector2) override { return 1; }
    bool WantsToClaim() override { return true; }

private:
    static const ComponentClass<CategorySelectionInputHandler> registered;
};
