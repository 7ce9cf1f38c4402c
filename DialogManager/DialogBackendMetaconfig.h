// DialogBackendMetaconfig.h
// Asks whichever of several modules has its time, one after the other.
#pragma once

#include "CoreFramework/ModuleRotation.h"
#include "DialogManager/DialogManager.h"

namespace kzinternal
{
class DialogBackendMetaconfig : public DialogConnector, public kzutil::DialogManager::Delegate
{
public:
    using DialogConnector::DialogConnector;
    bool Create() override;
    void Init() override {}
    void Dispose() override {}
    bool RequestDialog(RequestType type) override;
    bool CheckShowDialog(RequestType type) override;
    void SendDialogButtonPressed(int button) override;

    // The chosen one's dialog was answered: it counts as this module's.
    void OnDialogButtonPressed(const std::string& moduleId, int buttonNumber) override;

private:
    ModuleRotation mBackends;
    std::string mCurrentBackend;
    size_t mBackendIndex = 0;                   // whose turn is next
};
}
