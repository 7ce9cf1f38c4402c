/*
 * Reads and writes the wrapped module's settings through the dialog manager, which takes new ones
 * only until its Init is over.
 */
#include "DialogManager/DialogDecorator.h"

#include "DialogManager/DialogManager.h"
#include "Scripts/Localization/Language.h"

using namespace kzinternal;
using kzutil::DialogManager;

bool DialogDecorator::HasSetting(const char* key) const { return DialogManager::Instance()->GetBackendData(ModuleIdentifier).contains(key); }
void DialogDecorator::Set(const char* key, const std::string& value) const { DialogManager::Instance()->SetBackendData(ModuleIdentifier, key, value); }

// Presence decides, not content: a configured empty text stays as it is.
void DialogDecorator::SetText(const char* key, const char* textKey) const
{
    if (!HasSetting(key))
        Set(key, kzutil::Language::Get(textKey));
}
