/*
 * Takes a closed dialog off the count that IsPopupOpen reads.
 */
#include "Scripts/Menu/Popups/PopupManager.h"

#include "Engine/Core/ComponentClass.h"

#include <stdexcept>

const ComponentClass<PopupManager> PopupManager::registered = ComponentClass<PopupManager>("PopupManager");

void PopupManager::PopupClosed()
{
    // Checked before counting down, so the count never falls below zero.
    if (mOpenPopups == 0)
        throw std::logic_error("A dialog was closed that nobody had opened");
    --mOpenPopups;
}
