// PopupInputhandler.h
// The pad's way through a dialog. What else the pad can do there, the dialog's module says.
#pragma once

#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"
#include "Scripts/Menu/PopupGamePadModule.h"

#include <memory>

class Popup;

class PopupInputhandler : public GamepadUIBaseInputHandler
{
public:
    Ref<Popup> popup;                                   // set by the dialog, like the module
    std::unique_ptr<PopupGamePadModule> module;
    bool mAllowResourceShopToBeOpened = false;          // with Y
    bool spendsGems = false;                            // with its default button. Who presses A on and on doesn't mean that

    void FindInputHandlers() override;
    bool AllowResourceShopToBeOpened() override;

protected:
    void Start() override;
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;
    void PressHighlighted(GamePadDevice& gamePad) override;

private:
    static const ComponentClass<PopupInputhandler> registered;

    float mSincePress = 0;                              // real seconds; or since it opened
};
