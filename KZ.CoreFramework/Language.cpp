/*
 * Fills the shared text table for one locale, comparing locales by pointer, not by content.
 */
#include "KZ.CoreFramework/Language.h"

void KZ::Language::Load(const std::string& languagePath, LocalePointer locale)
{
    if (!locale)
        locale = GetSystemLocale();
    if (locale == sCurrentLocale)
        return;
    sCurrentLocale = locale;
    sLanguageItems.Load(languagePath, *locale);
}
