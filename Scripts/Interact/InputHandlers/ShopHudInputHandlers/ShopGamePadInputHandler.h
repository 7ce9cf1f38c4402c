// ShopGamePadInputHandler.h
// Works the shop's panel with the pad. There is no panel yet, so it never gets one.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"

class ShopGamePadInputHandler : public InputHandler
{
public:
    void ActivateWithGamepad(GamePadDevice&) {}
    Vector2 GetHighlightedScreenPosition() const { return {}; }

    bool WantsToClaim() override { return true; }

private:
    static const ComponentClass<ShopGamePadInputHandler> registered;
};
