#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollbarInputHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ScrollbarInputHandler> ScrollbarInputHandler::registered = ComponentClass<ScrollbarInputHandler>("ScrollbarInputHandler").Base<UIInputModule>();
