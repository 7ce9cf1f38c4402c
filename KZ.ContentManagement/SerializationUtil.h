// SerializationUtil.h
// Data as YAML, for tools outside the game.
#pragma once

#include "Engine/Files/Data.h"

namespace KZ::ContentManagement
{
class SerializationUtil
{
public:
    static std::string Serialize(const Data& data);
    static std::string SerializeWithInheritance(const Data& data);      // a record's "class" stands before it as its type: "!Cloud"
    // Reads whatever YAML says. Throws DataError with the line.
    static Data Deserialize(const std::string& yaml);
};
}
