// SheepInputHandler.h
// The player's hand on a sheep: picks it up, carries it over the pasture, sets it down on a toy, drops or throws it.
// It moves the sheep only through its states and its mover.
#pragma once

#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class SheepInputHandler : public IInputModule, public IHighlightRequester
{
public:
    Vector3 touchPosition;                              // the point under the finger, at the sheep's depth
    bool inputIsGamePad = false;                        // a pad holds the sheep

    HighlightProperties GetHighlightProperties() override;

private:
    static const ComponentClass<SheepInputHandler> registered;
};
