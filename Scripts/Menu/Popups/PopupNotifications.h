// PopupNotifications.h
// Whether the sheep may send messages while the game isn't played.
#pragma once

#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupSettingsPage.h"

class PopupNotifications : public PopupSettingsPage
{
public:
    static Popup* Create(const PopupQueue::PopupNotificationsParameters& parameters);

private:
    static const ComponentClass<PopupNotifications> registered;

    void CreateToggleBox();
    void CreateDescription();
};
