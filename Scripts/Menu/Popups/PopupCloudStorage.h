// PopupCloudStorage.h
// Asks once whether the game may keep a copy in the cloud.
#pragma once

#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupSettingsPage.h"

class PopupCloudStorage : public PopupSettingsPage
{
public:
    static Popup* Create(const PopupQueue::PopupCloudStorageParameters& parameters);

    void ClosePopup() override;

private:
    static const ComponentClass<PopupCloudStorage> registered;
};
