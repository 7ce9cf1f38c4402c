// ScrollbarInputHandler.h
// Drags a scrollbar's thumb.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class ScrollbarInputHandler : public UIInputModule
{
private:
    static const ComponentClass<ScrollbarInputHandler> registered;
};
