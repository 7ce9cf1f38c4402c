// InfoInputHandler.h
// For a dialog with a long text: the stick scrolls it, and goes on to the buttons only beyond its end.
#pragma once

#include "Scripts/Interact/InputHandlers/Menu/PopupInputhandler.h"

class Scrollbar;

class InfoInputHandler : public PopupInputhandler
{
protected:
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

    static Vector2 GetTilt(GamePadDevice& gamePad);     // stick and cross together
    Scrollbar* GetScrollbar() const;
    void Scroll(float push) const;

private:
    static const ComponentClass<InfoInputHandler> registered;
};
