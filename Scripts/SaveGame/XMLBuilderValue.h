// XMLBuilderValue.h
// An element that holds a text.
#pragma once

#include "Scripts/SaveGame/XMLBuilder.h"

class XMLBuilderValue
{
public:
    static void Write(XMLBuilder& xb, const std::string& valueName, const std::string& valueValue);
};
