// Language.h
// The newer framework's own texts. The game's are those of kzutil::Language.
#pragma once

#include "KZ.CoreFramework/Framework.h"
#include "Scripts/Localization/LanguageTable.h"

#include <memory>

namespace KZ
{
class Language
{
public:
    using LocalePointer = std::shared_ptr<const Locale>;

    // Without a locale it is the device's, asked anew. The one that is loaded already isn't read again.
    static void Load(const std::string& languagePath, LocalePointer locale = nullptr);
    static LocalePointer GetCurrentLocale() { return sCurrentLocale; }                     // none until something is loaded
    static LocalePointer GetSystemLocale() { return std::make_shared<const Locale>(Platform::GetSystemLocale()); }

    static std::string Get(const std::string& key) { return sLanguageItems.Get(key); }
    static std::string GetStringWithParams(const std::vector<std::string>& ckey) { return sLanguageItems.GetStringWithParams(ckey); }
    static std::string GetStringWithParams(const std::string& key, const std::map<std::string, std::string>& paramMap) { return sLanguageItems.GetStringWithParams(key, paramMap); }

private:
    inline static LanguageTable sLanguageItems;
    inline static LocalePointer sCurrentLocale;
};
}
