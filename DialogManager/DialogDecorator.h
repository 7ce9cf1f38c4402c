// DialogDecorator.h
// Puts the game's texts into the settings of a dialog's module before it starts, and otherwise leaves everything to it.
#pragma once

#include "DialogManager/DialogConnector.h"

#include <memory>

namespace kzinternal
{
class DialogDecorator : public DialogConnector
{
public:
    explicit DialogDecorator(std::unique_ptr<DialogConnector> inner)
        : DialogConnector(inner->ModuleIdentifier, inner->ModuleType, inner->ModuleClass), connector(std::move(inner))
    {
    }
    bool Create() override { return connector->Create(); }
    void Init() override { connector->Init(); }
    void Dispose() override { connector->Dispose(); }
    bool RequestDialog(RequestType type) override { return connector->RequestDialog(type); }
    bool CheckShowDialog(RequestType type) override { return connector->CheckShowDialog(type); }
    void SendDialogButtonPressed(int button) override { connector->SendDialogButtonPressed(button); }

protected:
    bool HasSetting(const char* key) const;
    void Set(const char* key, const std::string& value) const;
    // Only what the configuration has left open.
    void SetText(const char* key, const char* textKey) const;

private:
    const std::unique_ptr<DialogConnector> connector;
};
}
