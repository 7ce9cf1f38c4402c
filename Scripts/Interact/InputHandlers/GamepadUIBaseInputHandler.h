// GamepadUIBaseInputHandler.h
// Takes the pad from whoever has it while something of the interface is worked with it, and gives it back in the end.
// From button to button of a menu it doesn't go yet: there the pad keeps its free cursor.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include <map>

class GamepadUIBaseInputHandler : public InputHandler
{
public:
    Ref<InputHandler> defaultInputHandler;                      // where it begins

    void Activate() {}                                          // of a menu: takes the pad
    virtual void FindInputHandlers() {}                         // the menu has other buttons now
    void ReleaseInputs();                                       // each pad goes back to who had it at first

    bool WantsToClaim() override { return false; }
    bool AllowScreenshot() override { return false; }

protected:
    void Start() override;
    void Destroyed() override;
    virtual void OnGamePadBecameActive();
    void TakePad(GamePadDevice& pad);

private:
    static const ComponentClass<GamepadUIBaseInputHandler> registered;

    std::map<int, Ref<InputHandler>> mGamePadIndexToInitialClaimee;
};
