// UIInputModule.h
// The base of what can be touched on the interface: buttons, sliders, switches, scrolled lists.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class UIInputModule : public IInputModule
{
public:
    float GetInputValue(Vector2) override { return 1; }
    bool ContinueOnPause() override { return true; }

private:
    static const ComponentClass<UIInputModule> registered;
};
