#include "Scripts/Interact/InputHandlers/InputModules/UI/SliderInputHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SliderInputHandler> SliderInputHandler::registered = ComponentClass<SliderInputHandler>("SliderInputHandler").Base<UIInputModule>();
