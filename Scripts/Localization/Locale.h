// Locale.h
// A language, and the country that it is spoken in: "de" and "AT".
#pragma once

#include <string>

namespace kzutil
{
class Locale
{
public:
    static const Locale ENGLISH;                // of no country
    static const Locale US;
    static const Locale& Default();             // the device's; asked once

    Locale(std::string languageCode, std::string countryCode);
    explicit Locale(const std::string& localeString);           // "pt_BR"; what is missing is taken from en_US

    const std::string& LanguageCode() const { return mLanguageCode; }
    const std::string& CountryCode() const { return mCountryCode; }

private:
    std::string mLanguageCode;
    std::string mCountryCode;
};
}
