// DialogManager.h
// Asks for a rating or a "like" when its time has come. The game asks whether it has, and either draws the question
// itself and reports the button, or lets the module draw it; then listeners hear of the button.
#pragma once

#include "CoreFramework/AbstractManager.h"
#include "DialogManager/DialogConnector.h"

namespace kzutil
{
class DialogDelegate
{
public:
    virtual ~DialogDelegate() = default;
    virtual void OnDialogButtonPressed(const std::string& moduleId, int buttonNumber) = 0;
};

class DialogManager : public kzinternal::AbstractManager<DialogManager, kzinternal::DialogConnector, DialogDelegate>
{
public:
    using Delegate = DialogDelegate;
    using RequestType = kzinternal::DialogRequestType;
    enum Button
    {
        kYes = 0,
        kLater = 1,
    };

    static void RegisterPlugin();

    bool RequestDialog(RequestType requestType, const std::string& moduleIdentifier = "");          // false: it isn't shown
    bool CheckShowDialog(RequestType requestType, const std::string& moduleIdentifier = "") const;  // is it time?
    void SendDialogButtonPressed(int buttonNumber, const std::string& moduleIdentifier = "");

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;
};
}
