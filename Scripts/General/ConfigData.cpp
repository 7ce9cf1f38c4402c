/*
 * Turns the server's XML into a ConfigData, and a ConfigData into text for logs. One table pairs
 * each name with a pointer to its member, and both directions run over it, so a new member needs a
 * row here to be read or printed. Parsing starts from the defaults and overwrites what the XML
 * supplies.
 */
#include "Scripts/General/ConfigData.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Xml.h"

#include <limits>

namespace
{
struct ConfigField
{
    const char* name;
    int ConfigData::*value;
};

// The member's own name becomes the name looked for in the XML, so renaming a member changes the
// format that is read.
#define FIELD(name) { #name, &ConfigData::name }
const ConfigField kFields[] = {
    FIELD(interstitialRequestInterval),
    FIELD(interstitialWeightAdColony),
    FIELD(interstitialWeightAdMob),
    FIELD(interstitialWeightChartboost),
    FIELD(rewardedInterstitialRequestInterval),
    FIELD(facebookTimeout0),
    FIELD(facebookTimeout1),
    FIELD(facebookTimeout2),
    FIELD(rateMeTimeout0),
    FIELD(rateMeTimeout1),
    FIELD(rateMeTimeout2),
    FIELD(rateMeTimeout3),
    FIELD(offerWallWeightSponsorPay),
    FIELD(offerWallWeightSuperSonic),
    FIELD(interstitialRequestIntervalOnAppStart),
};
#undef FIELD

int ReadValue(const std::string& name, const std::string& text)
{
    // Read as 64 bits so that 3000000000 fails the range check instead of being bent into some
    // other int by the cast.
    const std::optional<int64_t> value = Numbers::ReadInt(text);
    if (!value || *value > std::numeric_limits<int>::max() || *value < std::numeric_limits<int>::min())
        throw XmlError(name + " is no whole number: " + text);
    return static_cast<int>(*value);
}
}

ConfigData ConfigData::Parse(const std::vector<uint8_t>& xml)
{
    ConfigData data;
    // Unknown names are passed over with their text unread. A negative number is dropped: -5 for
    // facebookTimeout0 leaves 1800. Text that is no number throws, and the caller gets nothing.
    for (const auto& [name, text] : ReadXmlRecord(xml, "ConfigData"))
        for (const ConfigField& field : kFields)
            if (name == field.name)
                if (const int value = ReadValue(name, text); value >= 0)
                    data.*field.value = value;
    return data;
}

std::string ConfigData::ToString() const
{
    std::string lines;
    for (const ConfigField& field : kFields)
    {
        const bool isFirst = field.value == &ConfigData::interstitialRequestInterval;
        lines += std::string(isFirst ? "interstitialInterval" : field.name) + ": " + std::to_string(this->*field.value) + "\n";
    }
    return lines;
}
