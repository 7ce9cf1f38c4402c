#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/SelectedShopItemHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SelectedShopItemHandler> SelectedShopItemHandler::registered =
    ComponentClass<SelectedShopItemHandler>("SelectedShopItemHandler").Base<IInputModule>();

void SelectedShopItemHandler::Init() { setPriority(kPrioritySelectedShopItemHandler); }
bool SelectedShopItemHandler::MouseBegin(int) { return false; }
bool SelectedShopItemHandler::TouchBegin(int) { return false; }
