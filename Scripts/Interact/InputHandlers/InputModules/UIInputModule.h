// UIInputModule.h
// The base of what can be touched on the interface: buttons, sliders, switches, scrolled lists.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class InputHandler;

class UIInputModule : public IInputModule
{
public:
    float GetInputValue(Vector2) override { return 1; }
    bool ContinueOnPause() override { return true; }

protected:
    // Swells under the finger, or back; on the clock of the interface.
    static Routine Scale(std::function<void(Vector3)> setScale, Vector3 from, Vector3 to);

    // What a pad can push takes it from whoever holds it, and gives it back there when the player is done.
    void TakePad(int number);
    void GiveBackPad();
    // For the frame around it: the answer while something is held here, else none.
    std::function<Vector3()> WhileHeld(std::function<Vector3()> answer) const;

private:
    static const ComponentClass<UIInputModule> registered;

    Ref<InputHandler> mClaimee;                         // whom the pad goes back to
};
