/*
 * Builds locales from codes or from one string, and keeps the device's after the first request.
 */
#include "Scripts/Localization/Locale.h"

#include "CoreFramework/Framework.h"

using namespace kzutil;

const Locale Locale::ENGLISH("en", "");
const Locale Locale::US("en", "US");

const Locale& Locale::Default()
{
    static const Locale device = Framework::GetCurrentLocale();
    return device;
}

Locale::Locale(std::string languageCode, std::string countryCode)
    : mLanguageCode(std::move(languageCode)), mCountryCode(std::move(countryCode))
{
}

// Cuts by position, whatever the separator: "pt_BR" gives "pt" and "BR", while "de" alone gets the
// country "US".
Locale::Locale(const std::string& localeString)
    : mLanguageCode(localeString.size() >= 2 ? localeString.substr(0, 2) : "en"),
      mCountryCode(localeString.size() > 4 ? localeString.substr(3, 2) : "US")
{
}
