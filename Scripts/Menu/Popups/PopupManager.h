// PopupManager.h
// Counts the dialogs that are open or still fading out.
#pragma once

#include "Engine/Core/Behaviour.h"

class PopupManager : public Behaviour
{
public:
    bool IsPopupOpen() const { return mOpenPopups > 0; }
    void PopupOpened() { ++mOpenPopups; }
    void PopupClosed();

private:
    static const ComponentClass<PopupManager> registered;

    int mOpenPopups = 0;
};
