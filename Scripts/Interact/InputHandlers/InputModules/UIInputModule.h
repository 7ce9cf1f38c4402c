// UIInputModule.h
// The base of what can be touched on the interface: buttons, sliders, switches, scrolled lists.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class UIInputModule : public IInputModule
{
public:
    float GetInputValue(Vector2) override { return 1; }
    bool ContinueOnPause() override { return true; }

protected:
    // Swells under the finger, or back; on the clock of the interface.
    static Routine Scale(std::function<void(Vector3)> setScale, Vector3 from, Vector3 to);

private:
    static const ComponentClass<UIInputModule> registered;
};
