#include "Scripts/Shop/ShopHud/ShopHud.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Shop/ShopHud/ChestAnimationController.h"
#include "Scripts/Shop/ShopHud/ItemDescriptionManager.h"
#include "Scripts/Shop/ShopHud/ShopChestController.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"

const ComponentClass<ShopHud> ShopHud::registered = ComponentClass<ShopHud>("ShopHud")
    .Interface<IBackButtonReceiver>()
    .Field("material", &ShopHud::material)
    .Field("chargesTextMaterial", &ShopHud::chargesTextMaterial)
    .Field("materialChestUnlockedItems", &ShopHud::materialChestUnlockedItems)
    .Field("cooldownSprite", &ShopHud::cooldownSprite)
    .Field("cooldownBackground", &ShopHud::cooldownBackground)
    .Field("chargesBackground", &ShopHud::chargesBackground)
    .Field("lockedIcon", &ShopHud::lockedIcon)
    .Field("shopItemUnlockIcon", &ShopHud::shopItemUnlockIcon)
    .Field("iconBackground", &ShopHud::iconBackground)
    .Field("iconBackgroundSmall", &ShopHud::iconBackgroundSmall)
    .Field("priceTagBackgroundBoxBig", &ShopHud::priceTagBackgroundBoxBig)
    .Field("priceTagBackgroundBoxBigForegroundUpper", &ShopHud::priceTagBackgroundBoxBigForegroundUpper)
    .Field("priceTagBackgroundBoxBigForegroundLower", &ShopHud::priceTagBackgroundBoxBigForegroundLower)
    .Field("priceTagBackgroundBoxSmall", &ShopHud::priceTagBackgroundBoxSmall)
    .Field("priceTagBackgroundBoxSmallForeground", &ShopHud::priceTagBackgroundBoxSmallForeground)
    .Field("subcategoryBackground", &ShopHud::subcategoryBackground)
    .Field("categoryBackgroundBig", &ShopHud::categoryBackgroundBig)
    .Field("categoryBackgroundBigForeground", &ShopHud::categoryBackgroundBigForeground)
    .Field("categoryBackgroundSmall", &ShopHud::categoryBackgroundSmall)
    .Field("itemDescriptionBackground", &ShopHud::itemDescriptionBackground)
    .Field("itemDescriptionSpeachBubble", &ShopHud::itemDescriptionSpeachBubble)
    .Field("shopItemDiscountIconForeground", &ShopHud::shopItemDiscountIconForeground)
    .Field("shopItemDiscountIconBackground", &ShopHud::shopItemDiscountIconBackground)
    .Field("unlockedIndicatorCategory", &ShopHud::unlockedIndicatorCategory)
    .Field("shopPosition", &ShopHud::shopPosition)
    .Field("chestPrefab", &ShopHud::chestPrefab);

ShopHud::ShopHud() = default;
ShopHud::~ShopHud() = default;

void ShopHud::OpenShop(const std::vector<ItemEnum>&) {}
void ShopHud::OpenShopLater(const std::vector<ItemEnum>&) {}
void ShopHud::CloseShop() {}
void ShopHud::EnableShop() {}
void ShopHud::MoveShopIntoScreen(bool) {}
void ShopHud::UpdateShopPosition() {}
void ShopHud::ChangeCategory(Category) {}
ItemSelectionInputHandler* ShopHud::GetCurrentItemSelectionInputHandler() const { return nullptr; }
void ShopHud::HighlightItem(const std::vector<ItemEnum>&) {}
void ShopHud::ResetItemSelection() {}
void ShopHud::EnableInputColliders() {}
bool ShopHud::NonGamePadInputsPresent() const { return false; }

void ShopHud::SetSelectedShopItem(ShopHudItem* tile) { mSelectedShopHudItem = tile; }

SceneObject* ShopHud::GetDragShopItem(const ShopHudItem*) { return nullptr; }
SceneObject* ShopHud::GetDragShopItem(const ShopItem*) { return nullptr; }
SceneObject* ShopHud::GetDragShopItem(Sprite*, Sprite*, std::optional<Color>) { return nullptr; }

float ShopHud::GetShopWidth() { return 0; }
float ShopHud::GetCurrentWidth() const { return 0; }
float ShopHud::GetShopExtentX() const { return 0; }
Transform* ShopHud::GetItemRoot() { return transform(); }
Vector3 ShopHud::openShopHudButtonPosition() const { return transform()->position(); }
int ShopHud::GetAmountOfUnseenItems() const { return 0; }

void ShopHud::UpdateCursorPosition() {}
void ShopHud::ResetCursorPositions() {}
void ShopHud::OnEnvironmentUnlocked() {}
void ShopHud::OnUnlockedEnvironmentSeen() {}
void ShopHud::OnDiscountChanged(bool) {}
void ShopHud::HandleDiscountAnimation() {}
void ShopHud::OnBackButtonPressed() {}
