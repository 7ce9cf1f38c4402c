// ToggleInputHandler.h
// Flips a switch with every press.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

// Switches at the start of a press, or as soon as a pad hits it. Nothing waits for a release, and
// it adds no fields of its own.
class ToggleInputHandler : public UIInputModule
{
public:
    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press&) override { return Flip(); }
    void HitControllerInput(int number) override;

protected:
    void Start() override;

private:
    static const ComponentClass<ToggleInputHandler> registered;

    bool Flip();
};
