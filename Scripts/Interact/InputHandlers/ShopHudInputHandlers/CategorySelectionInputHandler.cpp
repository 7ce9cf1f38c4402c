#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<CategorySelectionInputHandler> CategorySelectionInputHandler::registered =
    ComponentClass<CategorySelectionInputHandler>("CategorySelectionInputHandler").Base<ModularInputHandler>().Interface<ILongPressFilter>();

void CategorySelectionInputHandler::Init() {}
void CategorySelectionInputHandler::UpdateCategoryTabSelection() {}
CategorySelectionInputHandler::Category CategorySelectionInputHandler::GetCategoryInDirection(int) const { return Category::kNone; }
CategoryTab* CategorySelectionInputHandler::GetCategoryTabForCategory(Category) const { return nullptr; }
HighlightableShopObject* CategorySelectionInputHandler::GetCurrentCategoryTab() const { return nullptr; }
void CategorySelectionInputHandler::AddHighlightToCategory(Category) {}
void CategorySelectionInputHandler::AddHighlightToCurrentCategory() {}
bool CategorySelectionInputHandler::IsValidLongpressLocation(Vector2) { return false; }
