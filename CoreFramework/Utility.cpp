/*
 * Looks a setting up by name and turns its text into the wanted type, with GetStringProperty as
 * the lookup beneath the other readers.
 */
#include "CoreFramework/Utility.h"

#include "Engine/Core/Numbers.h"

using namespace kzutil;

// A setting that is there but empty counts as found and gives the empty text, not the default.
std::string Utility::GetStringProperty(const std::string& propertyName, const Properties& data, const std::string& defaultValue)
{
    const auto found = data.find(propertyName);
    return found == data.end() ? defaultValue : found->second;
}

int32_t Utility::GetIntegerProperty(const std::string& propertyName, const Properties& data, int32_t defaultValue)
{
    const int64_t number = Numbers::ReadInt(GetStringProperty(propertyName, data, "")).value_or(defaultValue);
    // Numbers beyond 32 bits are refused, not cut: 3000000000 would become -1294967296, which
    // differs, so the default is returned.
    return number == static_cast<int32_t>(number) ? static_cast<int32_t>(number) : defaultValue;
}

float Utility::GetFloatProperty(const std::string& propertyName, const Properties& data, float defaultValue)
{
    return Numbers::ReadFloat(GetStringProperty(propertyName, data, "")).value_or(defaultValue);
}

bool Utility::GetBooleanProperty(const std::string& propertyName, const Properties& data, bool defaultValue)
{
    // Blanks around the word and its case don't matter, so " TRUE " is true. Other words, such as
    // "yes" or "1", give the default.
    const std::string text = Text::Trim(GetStringProperty(propertyName, data, ""));
    if (Text::EqualsIgnoringCase(text, "true"))
        return true;
    return Text::EqualsIgnoringCase(text, "false") ? false : defaultValue;
}
