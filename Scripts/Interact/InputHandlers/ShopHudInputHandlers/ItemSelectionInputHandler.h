// ItemSelectionInputHandler.h
// One category's strip of the shop: its subcategories and items, one below the other, as far as the panel is high.
// The player scrolls it, taps an item to use it with the next tap in the world, holds one to read about it, and drags
// one out of the panel onto a sheep or the pasture.
//
// Whatever a drag takes away (the shop, the discount's time, the photo button) comes back when that drag ends,
// however it ends. A thing to place has its own handler: it takes over the finger, and what it took away is given
// back when the player has decided.
#pragma once

#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/InputModules/ILongPressFilter.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItem.h"

#include <map>
#include <vector>

class HighlightableShopObject;
class ItemDescription;
class Material;
class ShopHud;
class ShopHudItem;
class SubCategoryShopItem;

class ItemSelectionInputHandler : public ModularInputHandler, public IHighlightRequester, public ILongPressFilter
{
public:
    using Category = ShopItem::ShopItemCategory;
    static constexpr int NO_SUBCATEGORY = 10000;

    // ---- given by the panel before Init
    Category category = Category::kNone;
    std::vector<Ref<ShopItem>> CategoryShopItems;       // the strip sorts them

    void Init();                                        // once the game is loaded; later calls do nothing

    // ---- what it shows
    void RenewItems();                                  // all tiles are made anew
    void UpdateItemLayout();                            // a tile became higher, or an item was unlocked
    void BecameInactive();                              // out of sight: the player has seen what was new
    ShopHudItem* GetShopHudItemForShopItem(const ShopItem* item) const;
    int GetSubCategoryAmount() const;
    HighlightableShopObject* GetSubCategory(int index) const;           // none beyond the last
    // Counted from the top: a valid subcategory as it is, else the item's place after all of them. Throws when it isn't here.
    int GetShopObjectIndex(ItemEnum item, int subcategory) const;

    // ---- scrolling
    void ShowItem(ItemEnum item, bool showHighlight, int subcategory = NO_SUBCATEGORY);
    void ScrollToTop();                                 // glides there
    void MoveToTop();

    // ---- what lies under a point of the screen
    ShopItem* GetCurrentShopItem(Vector2 screenPosition) const;
    Category GetCurrentCategory(Vector2 screenPosition) const;          // kNone: no subcategory
    bool IsValidLongpressLocation(Vector2 screenPosition) override;

    // ---- what is on its way from the strip to the pasture: the dragged picture, or the thing that is being placed
    bool GetIsPlacingProp() const { return GetPlacedProp() != nullptr; }
    SceneObject* GetPlacedProp() const;
    void SetPlacingGameObject(SceneObject* object) { mPlacingGameObject = object; }

    // ---- how its tiles are drawn: cut off at the panel's ends
    Ref<Material> material;
    Ref<Material> materialGrayscaled;                   // a colour's alpha 0 is grey
    Ref<Material> materialChargesText;
    Material* GetPriceTagMaterial(Resource resource) const;

    bool mInputStillClick = false;                      // the press may still become a tap

    float GetInputValue(Vector2) override { return 1; }
    bool WantsToClaim() override;
    HighlightProperties GetHighlightProperties() override;

private:
    static const ComponentClass<ItemSelectionInputHandler> registered;

    Ref<SceneObject> mPlacingGameObject;
};
