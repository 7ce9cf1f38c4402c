#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<UIInputModule> UIInputModule::registered = ComponentClass<UIInputModule>("UIInputModule").Base<IInputModule>();
