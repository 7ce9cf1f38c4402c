// ScrollablePopupInputHandler.h
// For dialogs whose buttons lie on something that scrolls: it brings the framed one into view.
#pragma once

#include "Scripts/Interact/InputHandlers/Menu/PopupInputhandler.h"

class ScrollableButton;

class ScrollablePopupInputHandler : public PopupInputhandler
{
public:
    float paddingTop = 0.1f;                            // room that stays free around it
    float paddingBottom = 0.1f;
    float paddingLeft = 0.1f;
    float paddingRight = 0.1f;

protected:
    void OnDirectionalInput(float x, float y) override;

private:
    static const ComponentClass<ScrollablePopupInputHandler> registered;
};
