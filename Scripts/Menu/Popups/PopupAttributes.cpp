/*
 * Turns an attribute into a new pad module bound to the given dialog. The caller owns it; complete
 * module types are needed only here.
 */
#include "Scripts/Menu/Popups/PopupAttributes.h"

#include "Scripts/Menu/PopupGamePadModuleResourceBar.h"
#include "Scripts/Menu/PopupGamepadModuleTriggerHandler.h"

std::unique_ptr<PopupGamePadModule> PopupSupportsResourceBarAttribute::CreateModule(Popup& popup) const
{
    return std::make_unique<PopupGamePadModuleResourceBar>(popup);
}

std::unique_ptr<PopupGamePadModule> PopupHandleGamepadTriggerAttribute::CreateModule(Popup& popup) const
{
    return std::make_unique<PopupGamepadModuleTriggerHandler>(popup);
}
