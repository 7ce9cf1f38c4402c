// PopupPressToContinue.h
// Holds everything until the player presses anywhere.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class PopupPressToContinue : public Popup
{
public:
    static Popup* Create(const PopupQueue::PoupupPressToContinueParameters& parameters);

    void ClosePopup() override;

private:
    static const ComponentClass<PopupPressToContinue> registered;

    // True from Create, if the parameters ask for silence, until the first ClosePopup, which has
    // to undo the pause just once.
    bool mPauseSoundAndMusic = false;
};
