#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepInputHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SheepInputHandler> SheepInputHandler::registered = ComponentClass<SheepInputHandler>("SheepInputHandler").Base<IInputModule>();

HighlightProperties SheepInputHandler::GetHighlightProperties() { return {}; }
