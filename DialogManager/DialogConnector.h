// DialogConnector.h
// A module that knows when the player may be asked for something. As it stands here the time never comes.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"
#include "Host/DialogService.h"

namespace kzinternal
{
enum class DialogRequestType
{
    DIALOG_REQUEST_TYPE_DEFAULT = DialogService::kDefault,
    DIALOG_REQUEST_TYPE_CUSTOM = DialogService::kCustom,
    DIALOG_REQUEST_TYPE_FORCED = DialogService::kForced,
};

class DialogConnector : public AbstractBackendConnector
{
public:
    enum CallbackMethods
    {
        CALLBACK_ON_DIALOG_BUTTON_PRESSED = DialogService::kButtonPressed,
    };
    using RequestType = DialogRequestType;

    using AbstractBackendConnector::AbstractBackendConnector;
    virtual bool RequestDialog(RequestType) { return false; }
    virtual bool CheckShowDialog(RequestType) { return false; }
    virtual void SendDialogButtonPressed(int) {}
};
}
