// LocalDialogs.h
// Remembers on this machine what the player said to a rating or a "like". Who says yes isn't asked again; who says
// later is asked after a while, and then after a longer one. Its own dialogs are those of the system.
#pragma once

#include "Host/DialogService.h"

class LocalDialogs : public DialogService
{
public:
    bool create(const std::string& module, const std::string& moduleClass, const BackendData& backendData) override;
    bool requestDialog(const std::string& module, int type) override;
    bool checkShowDialog(const std::string& module, int type) override;
    void sendDialogButtonPressed(const std::string& module, int button) override;

private:
    // The waiting time before that question, in seconds; the last one stays.
    int TimeoutOf(const std::string& module, int question);
    std::string Find(const std::string& module, const std::string& keyEnding);          // among the settings; "" without any

    std::map<std::string, BackendData> mModules;
};
