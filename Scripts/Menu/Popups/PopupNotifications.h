// PopupNotifications.h
// Whether the sheep may send messages while the game isn't played.
#pragma once

#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupSettingsPage.h"

class TextBox;
class Toggle;

class PopupNotifications : public PopupSettingsPage
{
public:
    static Popup* Create(const PopupQueue::PopupNotificationsParameters& parameters);

    void ToggleSwitch(bool value);

private:
    static const ComponentClass<PopupNotifications> registered;

    void CreateToggleBox();
    void CreateDescription();
    void ShowState();

    Ref<Toggle> mToggle;
    Ref<TextBox> textBoxOff;
    Ref<TextBox> textBoxOn;
};
