/*
 * Keeps the dialog for the modules derived from this one.
 */
#include "Scripts/Menu/PopupGamePadModule.h"

#include "Scripts/Menu/Popups/Popup.h"

PopupGamePadModule::PopupGamePadModule(Popup& dialog) : popup(&dialog) {}
