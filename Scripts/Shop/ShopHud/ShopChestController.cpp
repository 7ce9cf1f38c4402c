#include "Scripts/Shop/ShopHud/ShopChestController.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ShopChestController> ShopChestController::registered = ComponentClass<ShopChestController>("ShopChestController");

void ShopChestController::Init() {}
void ShopChestController::AddUnlockToCategory(ShopItem::ShopItemCategory) {}
void ShopChestController::RemoveUnlockFromCategory(ShopItem::ShopItemCategory) {}
void ShopChestController::OnUnlockedEnvironmentSeen() {}
float ShopChestController::GetWidthOfItemArea() { return 0; }
bool ShopChestController::OnTapSuccess(Vector2, bool, ActivatedByInputMethod) { return false; }
