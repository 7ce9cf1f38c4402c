// ToggleInputHandler.h
// Flips a switch.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class ToggleInputHandler : public UIInputModule
{
private:
    static const ComponentClass<ToggleInputHandler> registered;
};
