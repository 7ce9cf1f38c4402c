// ShopGamePadInputHandler.h
// Works the shop's panel with the pad: the stick moves a frame through the tabs or through the strip beside them, the
// shoulder buttons turn the categories. A press on A goes to what is framed, which gives the pad back afterwards.
#pragma once

#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Shop/ShopItem.h"

#include <map>

class CategorySelectionInputHandler;
class HighlightableShopObject;
class ItemSelectionInputHandler;
class ShopHud;

class ShopGamePadInputHandler : public InputHandler, public IBackButtonReceiver
{
public:
    using Category = ShopItem::ShopItemCategory;

    void ActivateWithGamepad(GamePadDevice& pad);       // opens or closes the shop
    Vector2 GetHighlightedScreenPosition() const;
    void Highlight(HighlightableShopObject* thing);     // and nothing else any more
    void RemoveAllHighlights() { Highlight(nullptr); }
    void OnCategoryChanged();
    void OnItemsSorted();                               // what is framed stays so, wherever it lies now
    void IgnoreInputForTheRestOfTheFrame();             // somebody used this press already

    // In the strip or in the tabs. Places in the strip are counted from the first item; subcategories are below 0.
    bool itemSelection = false;
    void SelectItem(Category category, int index);
    void SetIsItemSelection(bool scrollUp);
    void StoreItemIndexForCategory(Category category, int index) { mItemIndexForCategory[category] = index; }
    void StoreItemIndexForCategory(Category category) { StoreItemIndexForCategory(category, mIndex); }
    void LoadStoredItemIndexForCategory(Category category);

    bool WantsToClaim() override { return true; }
    void ClaimControllerInput(int number) override;
    void ReleaseControllerInput(int number) override;
    bool AllowResourceShopToBeOpened() override;
    void OnBackButtonPressed() override;
    int GetBackButtonPriority() const override { return 4; }

protected:
    void Start() override;
    void Destroyed() override;
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

private:
    static const ComponentClass<ShopGamePadInputHandler> registered;

    ItemSelectionInputHandler& Strip() const;
    CategorySelectionInputHandler& Tabs() const;
    HighlightableShopObject* Selected() const;
    void ShowSelection();
    void NavigateInShop(GamePadDevice& pad);
    void HandleItemSelection(int direction);
    void HandleCategorySelection(int direction);
    void OnGamePadBecameActive();
    void OnShopOpenStateChanged();

    Ref<ShopHud> mShopHud;
    Ref<HighlightableShopObject> mHighlighted;
    int mIndex = 0;
    std::map<Category, int> mItemIndexForCategory;      // where the player left each
    Category mTab = Category::kNone;                    // kNone: the way back
    float mNextStep = 0;                                // real time; the stick is held
    bool mFirstInput = true;
    int mIgnoredFrame = -1;
    bool mLeftTriggerWasPressed = false;
    bool mRightTriggerWasPressed = false;
};
