// ItemSelectionInputHandler.h
// One category's strip of the shop: its subcategories and items, one below the other, as far as the panel is high.
// The player scrolls it, taps an item to use it with the next tap in the world, holds one to read about it, and drags
// one out of the panel onto a sheep or the pasture.
//
// Whatever a drag takes away (the shop, the discount's time, the photo button) comes back when that drag ends,
// however it ends. A thing to place has its own handler: it takes over the finger, and what was taken away for it
// comes back when the player has decided.
#pragma once

#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopHudInputHandler.h"
#include "Scripts/Menu/Popups/PopupHolds.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItem.h"

#include <map>
#include <optional>
#include <vector>

class BoxCollider;
class Material;
class PlaceablePropInputHandler;
class ShopHudItem;
class SubCategoryShopItem;

class ItemSelectionInputHandler : public ShopHudInputHandler, public IHighlightRequester
{
public:
    ~ItemSelectionInputHandler() override;

    using Category = ShopItem::ShopItemCategory;
    static constexpr int NO_SUBCATEGORY = 10000;
    // Parts of the shop's width: a tile, and the space above each.
    static constexpr float SHOP_ITEM_EDGE_LENGTH = 0.8f;
    static constexpr float SHOP_ITEM_OFFSET = 0.15f;

    // ---- given by the panel before Init
    Category category = Category::kNone;
    std::vector<Ref<ShopItem>> CategoryShopItems;       // the strip sorts them

    void Init();                                        // once the game is loaded; later calls do nothing

    // ---- what it shows
    void RenewItems();                                  // all tiles are made anew
    void UpdateItemLayout();                            // a tile became higher, or an item was unlocked
    void BecameInactive();                              // out of sight: the player has seen what was new
    ShopHudItem* GetShopHudItemForShopItem(const ShopItem* item) const;
    int GetSubCategoryAmount() const { return static_cast<int>(mSubcategories.size()); }
    HighlightableShopObject* GetSubCategory(int index) const;           // none beyond the last
    // Counted from the top: a valid subcategory as it is, else the item's place after all of them. Throws when it isn't here.
    int GetShopObjectIndex(ItemEnum item, int subcategory) const;

    // ---- scrolling
    void ShowItem(ItemEnum item, bool showHighlight, int subcategory = NO_SUBCATEGORY);
    void ScrollToTop();                                 // glides there
    void MoveToTop();
    float GetLowestScrollPosition() const;              // the first tile is at the top
    float GetHighestScrollPosition() const;             // the last one is at the bottom

    // ---- what lies under a point of the screen
    ShopItem* GetCurrentShopItem(Vector2 screenPosition) const;
    Category GetCurrentCategory(Vector2 screenPosition) const;          // kNone: no subcategory

    // ---- what is on its way from the strip to the pasture: the dragged picture, or the thing that is being placed
    bool GetIsPlacingProp() const { return GetPlacedProp() != nullptr; }
    SceneObject* GetPlacedProp() const;

    // ---- how its tiles are drawn: cut off at the panel's ends
    Ref<Material> material;
    Ref<Material> materialGrayscaled;                   // a colour's alpha 0 is grey
    Ref<Material> materialChargesText;
    Material* GetPriceTagMaterial(Resource resource) const;

    bool mInputStillClick = false;                      // the press may still become a tap

    HighlightProperties GetHighlightProperties() override;

protected:
    void Enabled() override;
    void AfterUpdate() override;
    HighlightableShopObject* ObjectAt(Vector2 screenPosition) const override;
    void InputBegin(Vector2 position) override;
    void InputUpdate(Vector2 position) override;
    void InputEnded(Vector2 position) override;
    void LetGo() override;

private:
    static const ComponentClass<ItemSelectionInputHandler> registered;

    // ---- a press
    void Clicked(Vector2 position);
    void Clicked(ShopItem& item);
    void TellWhyNot(ShopItem& item);
    void PlaceByPad(ShopItem& item, const GamePadDevice& pad);
    void CarryByPad(ShopItem& item, GamePadDevice& pad);
    bool HasLeftPanel(Vector2 position) const;
    bool Brings(Vector2 position) const;
    void LeavePanel(Vector2 position);
    void DragStart(Vector2 position);
    void DragUpdate(Vector2 position);
    void DragEnd(InputHandler* target);
    PlaceablePropInputHandler* StartPlacing(ShopItem& item, std::optional<Vector2> position);
    void OnPlacingEnded();

    // ---- ItemSelectionInputHandlerLayout.cpp: its tiles, and how they move
    void CreateMaterials();
    Material* Own(Material* made);
    void AddItems();
    void UpdateInputArea();
    void OnScreenLayoutChanged();
    void UpdateClipping();
    float Width() const;
    float Gap() const;
    float SubCategorySize() const;
    float ScrollPosition() const;
    void SetScrollPosition(float y);
    float InBounds(float y, float overshoot = 0) const;
    void ScrollItemSelection(float yChange);
    void TakeWheel();
    void Glide(float seconds);

    bool mInitialized = false;

    Ref<SceneObject> itemSelectionWrapper;              // carries all tiles; its height is the scroll position
    std::vector<Ref<SubCategoryShopItem>> mSubcategories;
    std::vector<Ref<ShopHudItem>> mShopItems;           // in the order of the items
    std::map<Resource, Ref<Material>> mMaterialPriceTagLabel;
    std::vector<Ref<Material>> mMaterials;              // all of its own
    uint64_t mClippedAt = 0;                            // where the panel was then
    Ref<BoxCollider> mInputArea;
    float mHeightOfShownItems = 0;
    float calculatedHeight = 0;                         // of all tiles

    struct Movement
    {
        float y;
        float age;                                      // seconds
    };
    std::vector<Movement> mLatestMovements;             // they decide how fast it glides
    float mYChangePerSecond = 0;                        // while it glides

    Vector2 mInitialInputPosition;
    Vector2 mLastFramesInputPosition;
    Vector2 mRestPlace;
    float mRested = 0;                                  // seconds that it hasn't left this place
    float mLastInputBegin = 0;                          // real time

    Ref<ShopItem> mDraggingShopItem;                    // that this press may carry away
    bool mUsesSelectedItem = false;                     // the press is in the world: it brings the item that was tapped before
    bool mIsDragging = false;
    Vector2 mDraggingScreenPos;
    Ref<SceneObject> mDragGameObject;                   // the picture under the finger
    Ref<SceneObject> mPlacingGameObject;
    PopupHolds mHolds;
};
