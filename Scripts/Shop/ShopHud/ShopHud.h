// ShopHud.h
// The shop's panel at the left edge of the screen: the chest that opens it, the column of category tabs, and for
// each category a strip of items that can be scrolled, tapped and dragged onto the pasture.
//
// Open or closed is one thing, on the screen or moved out of it another: the whole shop with its chest slides
// away while the player carries an item, while a dialog is open and in the main menu.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItem.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <map>
#include <memory>
#include <optional>
#include <vector>

class Camera;
class CategorySelectionInputHandler;
class ChestAnimationController;
class ItemDescriptionManager;
class ItemSelectionInputHandler;
class Material;
class ShopChestController;
class ShopGamePadInputHandler;
class ShopHudItem;
class Sprite;
class Transform;

class ShopHud : public Behaviour, public IBackButtonReceiver
{
public:
    using Category = ShopItem::ShopItemCategory;
    class DiscountCarrier;                              // a badge that leads to the item that costs less right now
    class DiscountCarrierItem;
    class DiscountCarrierCategoryTab;
    class DiscountCarrierSubCategory;
    class DiscountCarrierChest;

    ShopHud();
    ~ShopHud() override;

    // ---- open and closed
    void OpenShop(const std::vector<ItemEnum>& items = {});             // and shows the first of them
    void OpenShopLater(const std::vector<ItemEnum>& items = {});        // once it is back on the screen
    void CloseShop();
    void EnableShop();                                  // a new player's game has none until it was explained
    template <class T> void ShowTutorial()              // on the chest
    {
        CloseShop();
        TutorialSystem::ShowTutorial<T>(mChest);
    }

    // ---- on the screen and out of it
    void MoveShopIntoScreen(bool intoScreen);           // false: a request to stay away; true gives one back
    void UpdateShopPosition();
    bool IsShopOnScreen() const { return shopVisible && !mMovedOutOfScreen; }
    bool IsShopMovedOutOfScreen() const { return mMovedOutOfScreen; }
    bool IsShopMoving() const { return mShopIsMoving; }

    // ---- what it shows
    void ChangeCategory(Category category);
    Category GetCurrentlyShownCategory() const { return mLastCategoryIndex; }
    ItemSelectionInputHandler* GetCurrentItemSelectionInputHandler() const;
    CategorySelectionInputHandler* GetCategoryInputHandler() const { return mCategorySelectionInputHandler; }
    ShopGamePadInputHandler* GetGamePadInputHandler() const { return mShopGamePadInputHandler; }
    void HighlightItem(const std::vector<ItemEnum>& items);
    void ResetItemSelection();                          // another environment has other items
    void EnableInputColliders(bool enable = true);
    bool NonGamePadInputsPresent() const;               // a finger or the mouse holds the tabs or the strip

    // ---- an item that was tapped: the next tap in the world uses it
    ShopHudItem* GetSelectedShopItem() const { return mSelectedShopHudItem; }
    void SetSelectedShopItem(ShopHudItem* tile);

    // ---- the picture that follows a drag
    SceneObject* GetDragShopItem(const ShopHudItem* tile);
    SceneObject* GetDragShopItem(const ShopItem* item);
    SceneObject* GetDragShopItem(Sprite* icon, Sprite* overlay, std::optional<Color> overlayColor);

    // ---- where it is
    float GetShopWidth();                               // of the items' area, in units
    float GetCurrentWidth() const;                      // in pixels, of what is open
    float GetShopExtentX() const;                       // the right edge in units, from the screen's corner
    Transform* GetItemRoot();                           // what the strips and the tabs hang at
    SceneObject* GetChest() const { return mChest; }
    Vector3 openShopHudButtonPosition() const;          // the chest's
    int GetAmountOfUnseenItems() const;

    // ---- the pad's cursor waits where it was while the shop is open
    void UpdateCursorPosition();
    void ResetCursorPositions();

    void OnEnvironmentUnlocked();
    void OnUnlockedEnvironmentSeen();                   // nothing new to show on the chest

    // ---- badges of the discount
    void OnDiscountChanged(bool active);
    void HandleDiscountAnimation();                     // shows those that lead on from here

    void OnBackButtonPressed() override;
    int GetBackButtonPriority() const override { return 3; }

    Event<> shopOpenStateChangedCallback;
    Event<> shopMoved;                                  // it began to slide in or out
    Event<> onCategoryChanged;

    bool shopVisible = false;                           // the panel is open
    bool mMovedOutOfScreen = false;
    bool mShopIsMoving = false;                         // and slides in or out
    Category mLastCategoryIndex = NO_CATEGORY_YET;
    Ref<SceneObject> mChest;
    Ref<ShopChestController> mChestController;
    Ref<ChestAnimationController> chestAnimationController;
    Ref<CategorySelectionInputHandler> mCategorySelectionInputHandler;
    Ref<ShopGamePadInputHandler> mShopGamePadInputHandler;
    Ref<ItemDescriptionManager> shopItemDescriptionmanager;
    Ref<ShopHudItem> mSelectedShopHudItem;
    std::map<Category, Ref<ItemSelectionInputHandler>> mItemSelectionInputHandlers;
    std::map<int, Vector3> cursorScreenPositionBeforeOpeningShop;       // by the pad's number

    // ---- set in the scene
    Ref<Material> material;
    Ref<Material> chargesTextMaterial;
    Ref<Material> materialChestUnlockedItems;
    Ref<Sprite> cooldownSprite;
    Ref<Sprite> cooldownBackground;
    Ref<Sprite> chargesBackground;
    Ref<Sprite> lockedIcon;
    Ref<Sprite> shopItemUnlockIcon;
    Ref<Sprite> iconBackground;
    Ref<Sprite> iconBackgroundSmall;
    Ref<Sprite> priceTagBackgroundBoxBig;
    Ref<Sprite> priceTagBackgroundBoxBigForegroundUpper;
    Ref<Sprite> priceTagBackgroundBoxBigForegroundLower;
    Ref<Sprite> priceTagBackgroundBoxSmall;
    Ref<Sprite> priceTagBackgroundBoxSmallForeground;
    Ref<Sprite> subcategoryBackground;
    Ref<Sprite> categoryBackgroundBig;
    Ref<Sprite> categoryBackgroundBigForeground;
    Ref<Sprite> categoryBackgroundSmall;
    Ref<Sprite> itemDescriptionBackground;
    Ref<Sprite> itemDescriptionSpeachBubble;
    Ref<Sprite> shopItemDiscountIconForeground;
    Ref<Sprite> shopItemDiscountIconBackground;
    Ref<Sprite> unlockedIndicatorCategory;
    Vector3 shopPosition;                               // the chest's distance from the corner, in its own sizes
    Ref<SceneObject> chestPrefab;

protected:
    void Created() override;
    void AfterUpdate() override;
    void Destroyed() override;

private:
    static const ComponentClass<ShopHud> registered;
    static constexpr Category NO_CATEGORY_YET = static_cast<Category>(-1);

    void CreateChest();
    void CreateCategoryColumn();
    void CreateItemStrips();
    void CreatePadControls();
    void PlaceCategoryColumn();
    void OnGameStateChanged(StateHandler::State, StateHandler::State current);
    // Where: in sizes of what carries it.
    template <class T> void CreateDiscountIcon(SceneObject* parent, Vector3 size, Vector3 where, Category category);
    void LeadToDiscount();
    void ShowDiscount(ItemSelectionInputHandler& strip);
    ItemSelectionInputHandler* GetShownStrip() const;   // none before the first opening
    Vector3 GetPlace(bool onScreen) const;
    Routine Slide(bool intoScreen);
    Routine OpenWhenOnScreen(std::vector<ItemEnum> items);
    void KeepSizeOfItems();

    Ref<Camera> mUICamera;
    float mShopWidth = -1;                              // below 0: not asked for yet
    Ref<SceneObject> mChestCarrier;
    Ref<Transform> mItemRootTransform;
    Ref<Transform> mBeamPosition;                       // the band
    Ref<SceneObject> mItemSelectionParent;
    Ref<SceneObject> mCategorySelectionParent;
    int mMoveShopOutRequestAmount = 0;
    bool mHasSelection = false;                         // also when the selected tile is gone meanwhile
    RoutineHandle mMoveCoroutine;
    int64_t mShopOpenFrame = -1;
    bool mIsItemBroughtIntoView = false;                // by a lesson, until the player has closed the shop again
    std::vector<std::unique_ptr<DiscountCarrier>> mDiscountCarrier;
};
