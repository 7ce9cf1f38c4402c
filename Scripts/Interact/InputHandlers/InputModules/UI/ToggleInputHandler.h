// ToggleInputHandler.h
// Flips a switch with every press.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class ToggleInputHandler : public UIInputModule
{
public:
    bool WantsToClaim() override { return true; }
    bool TouchBegin(int fingerId) override;
    bool MouseBegin(int mouseBtn) override;
    bool GamePadBegin(int index) override;
    void HitControllerInput(int number) override;

protected:
    void Start() override;

private:
    static const ComponentClass<ToggleInputHandler> registered;

    bool Flip();
};
