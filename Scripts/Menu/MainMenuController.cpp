#include "Scripts/Menu/MainMenuController.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

const ComponentClass<MainMenuController> MainMenuController::registered = ComponentClass<MainMenuController>("MainMenuController");
