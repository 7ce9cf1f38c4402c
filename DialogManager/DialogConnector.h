// DialogConnector.h
// A module that knows when the player may be asked for something. As it stands here the time never comes.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"

namespace kzinternal
{
enum class DialogRequestType
{
    DIALOG_REQUEST_TYPE_DEFAULT = 0,
    DIALOG_REQUEST_TYPE_CUSTOM = 1,
    DIALOG_REQUEST_TYPE_FORCED = 2,             // also before its time
};

class DialogConnector : public AbstractBackendConnector
{
public:
    enum CallbackMethods
    {
        CALLBACK_ON_DIALOG_BUTTON_PRESSED = 0,
    };
    using RequestType = DialogRequestType;

    using AbstractBackendConnector::AbstractBackendConnector;
    virtual bool RequestDialog(RequestType) { return false; }
    virtual bool CheckShowDialog(RequestType) { return false; }
    virtual void SendDialogButtonPressed(int) {}
};
}
