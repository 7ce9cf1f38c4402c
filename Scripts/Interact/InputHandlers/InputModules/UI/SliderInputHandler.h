// SliderInputHandler.h
// Drags a slider's thumb.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class SliderInputHandler : public UIInputModule
{
private:
    static const ComponentClass<SliderInputHandler> registered;
};
