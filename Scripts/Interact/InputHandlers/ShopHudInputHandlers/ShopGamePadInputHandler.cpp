#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ShopGamePadInputHandler> ShopGamePadInputHandler::registered =
    ComponentClass<ShopGamePadInputHandler>("ShopGamePadInputHandler").Base<InputHandler>();
