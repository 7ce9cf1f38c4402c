// MessageBox.h
// A dialog of the system: another name for Framework::DisplaySystemDialog.
#pragma once

#include "CoreFramework/Framework.h"

namespace kzutil
{
class MessageBox
{
public:
    static void Show(const std::string& title, const std::string& message) { Framework::DisplaySystemDialog(title, message); }
    static void Show(const std::string& title, const std::string& message, const std::string& defaultButtonText, Framework::Action defaultButtonAction,
        const std::string& cancelButtonText = "", Framework::Action cancelButtonAction = nullptr)
    {
        Framework::DisplaySystemDialog(title, message, defaultButtonText, std::move(defaultButtonAction), cancelButtonText, std::move(cancelButtonAction));
    }
};
}
