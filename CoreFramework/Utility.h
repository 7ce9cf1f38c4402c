// Utility.h
// Reads the settings of a module, which are all texts. What is missing or doesn't fit has the given default.
#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace kzutil
{
class Utility
{
public:
    using Properties = std::map<std::string, std::string>;

    static std::string GetStringProperty(const std::string& propertyName, const Properties& data, const std::string& defaultValue);
    static int32_t GetIntegerProperty(const std::string& propertyName, const Properties& data, int32_t defaultValue);
    static float GetFloatProperty(const std::string& propertyName, const Properties& data, float defaultValue);
    static bool GetBooleanProperty(const std::string& propertyName, const Properties& data, bool defaultValue);       // "True", "false"
};
}
