/*
 * Passes the dialog manager's questions on to other modules of the same manager, in turns.
 * CheckShowDialog picks the module and keeps it in mCurrentBackend, and the request and the button
 * then go to that one.
 */
#include "DialogManager/DialogBackendMetaconfig.h"

#include "CoreFramework/NativeMessageHandler.h"

#include <set>

using namespace kzinternal;

static kzutil::DialogManager& Manager() { return *kzutil::DialogManager::Instance(); }

bool DialogBackendMetaconfig::Create()
{
    mBackends = ModuleRotation(Manager(), ModuleIdentifier);
    mCurrentBackend = mBackends.Begin(Manager(), this);
    // An empty name makes the start fail, and ServiceManager puts a dummy in this module's place.
    return !mCurrentBackend.empty();
}

bool DialogBackendMetaconfig::CheckShowDialog(RequestType type)
{
    const std::set<std::string> all(mBackends.turns.begin(), mBackends.turns.end());
    std::set<std::string> refused;
    for (int attempts = mBackends.attempts; attempts > 0 && refused.size() < all.size();)
    {
        mCurrentBackend = mBackends.turns[mBackendIndex];
        mBackendIndex = (mBackendIndex + 1) % mBackends.turns.size();
        // Skipping a module that has refused costs no attempt. With turns A, A, B and 2 attempts,
        // A refuses, its second turn is skipped, and B is still asked. With no turns the loop
        // never starts, so the remainder above can't divide by zero.
        if (refused.contains(mCurrentBackend))
            continue;
        if (Manager().CheckShowDialog(type, mCurrentBackend))
            return true;
        refused.insert(mCurrentBackend);
        --attempts;
    }
    return false;
}

bool DialogBackendMetaconfig::RequestDialog(RequestType type)
{
    // The check has already applied the wanted type, so the chosen module is then asked with the
    // forced one.
    return CheckShowDialog(type) && Manager().RequestDialog(RequestType::DIALOG_REQUEST_TYPE_FORCED, mCurrentBackend);
}

void DialogBackendMetaconfig::SendDialogButtonPressed(int button) { Manager().SendDialogButtonPressed(button, mCurrentBackend); }

void DialogBackendMetaconfig::OnDialogButtonPressed(const std::string&, int buttonNumber)
{
    NativeMessageHandler::FireNativeCallback(Manager().GetReceiverId(), CALLBACK_ON_DIALOG_BUTTON_PRESSED, ModuleIdentifier, { std::to_string(buttonNumber) });
}
