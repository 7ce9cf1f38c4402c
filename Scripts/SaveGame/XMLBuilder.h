// XMLBuilder.h
// The growing text of a save file: one line for each tag or value.
#pragma once

#include <string>

class XMLBuilder
{
public:
    const std::string& text() const { return stringBuilder; }

private:
    friend class XMLBuilderNode;
    friend class XMLBuilderValue;
    std::string stringBuilder;
};
