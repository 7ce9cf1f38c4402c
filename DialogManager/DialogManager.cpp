/*
 * Hands each question about a dialog to the module it names, and passes the button presses that
 * come back as native messages on to the listeners.
 */
#include "DialogManager/DialogManager.h"

#include "CoreFramework/PluginRegistry.h"

using namespace kzutil;
using namespace kzinternal;

static const PluginAttribute plugin(2, &DialogManager::RegisterPlugin);

void DialogManager::RegisterPlugin() { PluginRegistry::RegisterPlugin({ "DialogManager", "2.0.0", "" }); }

bool DialogManager::RequestDialog(RequestType requestType, const std::string& moduleIdentifier)
{
    DialogConnector* module = ReadyModule(moduleIdentifier);
    // Without a ready module the answer is false, the same as when it isn't time.
    return module && module->RequestDialog(requestType);
}

// Constant for the manager, but not for the module: a check can move a metaconfig on to its next
// turn.
bool DialogManager::CheckShowDialog(RequestType requestType, const std::string& moduleIdentifier) const
{
    DialogConnector* module = ReadyModule(moduleIdentifier);
    return module && module->CheckShowDialog(requestType);
}

void DialogManager::SendDialogButtonPressed(int buttonNumber, const std::string& moduleIdentifier)
{
    if (DialogConnector* module = ReadyModule(moduleIdentifier))
        module->SendDialogButtonPressed(buttonNumber);
}

void DialogManager::OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes&)
{
    // Messages with another number are ignored. The button is argument 0, which is where
    // DialogBackendMetaconfig puts it too.
    if (callbackMethod == DialogConnector::CALLBACK_ON_DIALOG_BUTTON_PRESSED)
        Tell(&Delegate::OnDialogButtonPressed, moduleIdentifier, messageArguments.Int(0));
}

ServiceManager::Module DialogManager::CreateDummyConnector(const std::string& moduleIdentifier)
{
    // DialogConnector's own methods refuse every request and ignore buttons.
    return std::make_unique<BackendDummy<DialogConnector>>(moduleIdentifier);
}
