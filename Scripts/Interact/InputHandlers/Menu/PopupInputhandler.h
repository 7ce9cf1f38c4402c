// PopupInputhandler.h
// Takes the pad from button to button in a dialog. It can't do that yet, so the pad stays where it was.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/PopupGamePadModule.h"

#include <memory>

class Popup;

class PopupInputhandler : public InputHandler
{
public:
    Ref<InputHandler> defaultInputHandler;              // where it begins; this and the next two are set by the dialog
    Ref<Popup> popup;
    std::unique_ptr<PopupGamePadModule> module;

    bool WantsToClaim() override { return true; }
    void HighlightInputHandler(InputHandler*) {}

private:
    static const ComponentClass<PopupInputhandler> registered;
};
