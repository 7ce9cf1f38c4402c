// SwingInputModule.h
// Taps on the swing push it; a pad pushes it with A or the stick for as long as the player holds them.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/ToyInputModule.h"

class SwingInputModule : public ToyInputModule
{
public:
    void OnTapped(Vector2 screenPosition) override;
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

protected:
    void OnBecameVacant() override;

private:
    static const ComponentClass<SwingInputModule> registered;

    bool newControllerInput = true;                     // the next push of a pad is the first of a series
};
