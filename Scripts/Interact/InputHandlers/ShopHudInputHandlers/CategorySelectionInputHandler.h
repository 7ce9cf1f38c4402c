// CategorySelectionInputHandler.h
// The column of tabs beside the shop's strips. It shows all categories that stand by themselves, or, inside a
// subcategory, that one's tab and the way back. A tap changes the category, holding a tab tells what is in it.
#pragma once

#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopHudInputHandler.h"
#include "Scripts/Shop/ShopItem.h"

#include <vector>

class BoxCollider;
class CategoryTab;

class CategorySelectionInputHandler : public ShopHudInputHandler
{
public:
    using Category = ShopItem::ShopItemCategory;

    void Init();                                        // later calls do nothing
    void UpdateCategoryTabSelection();                  // another category is shown

    // That many tabs below the current one. kNone: the way back.
    Category GetCategoryInDirection(int direction) const;
    CategoryTab* GetCategoryTabForCategory(Category category) const;    // kNone: the way back

protected:
    void Enabled() override;
    HighlightableShopObject* ObjectAt(Vector2 screenPosition) const override;
    void InputBegin(Vector2 position) override;
    void InputEnded(Vector2 position) override;

private:
    static const ComponentClass<CategorySelectionInputHandler> registered;
    static constexpr Vector3 CategoryTabSize{ 0.227f, 0.227f };

    CategoryTab* CreateCategoryTab(const std::string& name, Category category);
    Category Parent() const;                            // of the current category
    Routine UpdateLayout();
    void UpdateCategoryPositions();
    void OnCheatsChanged();
    void OnShopOpenStateChanged();

    CategoryTab* TabAt(Vector2 screenPosition) const;
    void Choose(Category category);

    bool mInitialized = false;
    Ref<BoxCollider> mBoxCollider;
    std::vector<Ref<CategoryTab>> mCategoryTabs;        // from top to bottom
    std::vector<Ref<CategoryTab>> mCurrentlyDisplayedCategories;
    Ref<CategoryTab> mBackButton;                       // shown below them inside a subcategory
    Category mCurrentCategory = Category::kNone;

    float mTimeOfBeginningInput = 0;                    // game time
};
