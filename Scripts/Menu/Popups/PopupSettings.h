// PopupSettings.h
// The settings, and the pause of the game: the volumes, the way to everything that can be looked up or set, and
// the way home. It grows out of the button that opened it.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class PopupSettings : public Popup
{
public:
    static Popup* Create(const PopupQueue::PopupSettingsParameters& parameters);

    void ClosePopup() override;

private:
    static const ComponentClass<PopupSettings> registered;
};
