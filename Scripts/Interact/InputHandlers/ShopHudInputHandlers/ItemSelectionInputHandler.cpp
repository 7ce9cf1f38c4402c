#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"

const ComponentClass<ItemSelectionInputHandler> ItemSelectionInputHandler::registered =
    ComponentClass<ItemSelectionInputHandler>("ItemSelectionInputHandler").Base<ModularInputHandler>().Interface<IHighlightRequester>().Interface<ILongPressFilter>();

void ItemSelectionInputHandler::Init() {}
void ItemSelectionInputHandler::RenewItems() {}
void ItemSelectionInputHandler::UpdateItemLayout() {}
void ItemSelectionInputHandler::BecameInactive() {}
ShopHudItem* ItemSelectionInputHandler::GetShopHudItemForShopItem(const ShopItem*) const { return nullptr; }
int ItemSelectionInputHandler::GetSubCategoryAmount() const { return 0; }
HighlightableShopObject* ItemSelectionInputHandler::GetSubCategory(int) const { return nullptr; }
int ItemSelectionInputHandler::GetShopObjectIndex(ItemEnum, int) const { return 0; }
void ItemSelectionInputHandler::ShowItem(ItemEnum, bool, int) {}
void ItemSelectionInputHandler::ScrollToTop() {}
void ItemSelectionInputHandler::MoveToTop() {}
ShopItem* ItemSelectionInputHandler::GetCurrentShopItem(Vector2) const { return nullptr; }
ItemSelectionInputHandler::Category ItemSelectionInputHandler::GetCurrentCategory(Vector2) const { return Category::kNone; }
bool ItemSelectionInputHandler::IsValidLongpressLocation(Vector2) { return false; }
SceneObject* ItemSelectionInputHandler::GetPlacedProp() const { return mPlacingGameObject; }
Material* ItemSelectionInputHandler::GetPriceTagMaterial(Resource) const { return nullptr; }
bool ItemSelectionInputHandler::WantsToClaim() { return false; }
HighlightProperties ItemSelectionInputHandler::GetHighlightProperties() { return {}; }
