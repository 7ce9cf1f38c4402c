/*
 * Asks the dialog for IGamepadTriggerHandler once, on construction, and passes new presses of the
 * two upper shoulder buttons to it. A dialog without the interface causes a warning, and its
 * presses are dropped.
 */
#include "Scripts/Menu/PopupGamepadModuleTriggerHandler.h"

#include "Engine/Core/Log.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Menu/Popups/Popup.h"

PopupGamepadModuleTriggerHandler::PopupGamepadModuleTriggerHandler(Popup& dialog)
    : PopupGamePadModule(dialog), mTriggerHandler(As<IGamepadTriggerHandler>(&dialog))
{
    if (!mTriggerHandler)
        LogWarning("TriggerHandlerModule created on a Popup that doesn't implement the \"IGamepadTriggerHandler\" interface.");
}

void PopupGamepadModuleTriggerHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    // The sides are independent: pressed in the same frame, both are passed on, left first.
    if (mTriggerHandler && gamePad.GetButtonDown(GamePadButton::kButtonLeftShoulderUpper))
        mTriggerHandler->OnLeftTriggerPressed();
    if (mTriggerHandler && gamePad.GetButtonDown(GamePadButton::kButtonRightShoulderUpper))
        mTriggerHandler->OnRightTriggerPressed();
}
