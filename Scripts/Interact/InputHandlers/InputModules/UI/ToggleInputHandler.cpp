#include "Scripts/Interact/InputHandlers/InputModules/UI/ToggleInputHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ToggleInputHandler> ToggleInputHandler::registered = ComponentClass<ToggleInputHandler>("ToggleInputHandler").Base<UIInputModule>();
