/*
 * Asks a question with a headline and a row of two buttons. GetButtons stores the cancel callback
 * for closings that come without a button, and derived dialogs reuse it for their own rows.
 * ClosePopup closes first and then runs that callback.
 */
#include "Scripts/Menu/Popups/PopupYesNo.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"

const ComponentClass<PopupYesNo> PopupYesNo::registered = ComponentClass<PopupYesNo>("PopupYesNo").Base<PopupOK>();
static const PopupClass<PopupYesNo> dialog(&PopupYesNo::Create);

Popup* PopupYesNo::Create(const PopupQueue::PopupYesNoParameters& parameters)
{
    auto* popup = NewDialog<PopupYesNo>();
    popup->Arrange(DEFAULT_SIZE.x, { GetHeadline(parameters.Title), popup->GetButtons(DEFAULT_SIZE.x, parameters) });
    return popup;
}

PopupOK::Row PopupYesNo::GetButtons(float width, const PopupQueue::PopupYesNoParameters& parameters)
{
    mCancelCallback = parameters.CallbackCancel;
    SceneObject* row = SceneObject::Create("ButtonRoot");
    AddButton(*row, "ButtonNo", PopupConfiguration::ButtonIconCancel(), ClosePopupWithCallback(parameters.CallbackCancel), width, -1);
    // Without a confirm callback the yes button gets an empty action, not one that merely closes.
    Action agree = parameters.CallbackConfirm ? ClosePopupWithCallback(parameters.CallbackConfirm) : nullptr;
    SceneObject* yes = AddButton(*row, "ButtonYes", PopupConfiguration::ButtonAccept(), std::move(agree), width, 1);
    defaultInputHandler = yes->Get<InputHandler>();
    return { row, kButtonHeight };
}

void PopupYesNo::ClosePopup()
{
    PopupOK::ClosePopup();
    // The callback is moved out before it is called, so a second ClosePopup, even from inside it,
    // finds the member empty and cancels nothing.
    if (const Action cancel = std::exchange(mCancelCallback, nullptr))
        cancel();
}
