// DialogConnectorJava.h
// Leaves it to the phone to know the time.
#pragma once

#include "CoreFramework/PhoneConnector.h"
#include "DialogManager/DialogManager.h"
#include "Host/DialogService.h"

namespace kzinternal
{
// Keeps no state about the dialog: each call goes straight to service(), with ModuleIdentifier to
// say which module is meant.
class DialogConnectorJava : public PhoneConnector<kzutil::DialogManager, DialogService>
{
public:
    using PhoneConnector::PhoneConnector;
    // The cast is enough because DialogRequestType takes its values from DialogService's own
    // constants.
    bool RequestDialog(RequestType type) override { return service().requestDialog(ModuleIdentifier, static_cast<int>(type)); }
    bool CheckShowDialog(RequestType type) override { return service().checkShowDialog(ModuleIdentifier, static_cast<int>(type)); }
    void SendDialogButtonPressed(int button) override { service().sendDialogButtonPressed(ModuleIdentifier, button); }
};
}
