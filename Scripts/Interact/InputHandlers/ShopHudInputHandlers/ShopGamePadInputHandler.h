// ShopGamePadInputHandler.h
// Works the shop's panel with the pad. It doesn't yet: it never gets one.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Shop/ShopItem.h"

class ShopGamePadInputHandler : public InputHandler
{
public:
    void ActivateWithGamepad(GamePadDevice&) {}
    Vector2 GetHighlightedScreenPosition() const { return {}; }
    void RemoveAllHighlights() {}
    void ResetHighlights() {}                                   // the shop has other things that can be highlighted
    void OnCategoryChanged() {}
    void StoreItemIndexForCategory(ShopItem::ShopItemCategory, int) {}
    void StoreItemIndexForCategory(ShopItem::ShopItemCategory) {}
    void LoadStoredItemIndexForCategory(ShopItem::ShopItemCategory) {}
    void SetIsItemSelection(bool /*scrollUp*/) {}
    void IgnoreInputForTheRestOfTheFrame() {}

    bool WantsToClaim() override { return true; }

    bool itemSelection = false;                                 // the highlight is in the strip, not on a tab
    int _mCurrentlySelectedShopItemIndex = 0;                   // subcategories are below 0

private:
    static const ComponentClass<ShopGamePadInputHandler> registered;
};
