// MainMenuController.h
// The main menu and the way from it into the game. There is no menu yet: once everything is loaded, the game begins.
#pragma once

#include "Engine/Core/Behaviour.h"

class InputHandler;

class MainMenuController : public Behaviour
{
public:
    Ref<InputHandler> mInputHandler;            // the pad's way through the menu; enabled while it is open

    bool IsClosed() const { return true; }
    void HideButtons(bool) {}                   // each is one request, and ends with its own release
    void OpenSettingsMenu(bool, bool) {}        // from the main menu; opened again after another dialog

protected:
    void Start() override;

private:
    static const ComponentClass<MainMenuController> registered;
};
