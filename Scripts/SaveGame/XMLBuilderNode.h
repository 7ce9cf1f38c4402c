// XMLBuilderNode.h
// An element that holds others: it begins where this is made and ends with its scope.
#pragma once

#include "Scripts/SaveGame/XMLBuilder.h"

class XMLBuilderNode
{
public:
    XMLBuilderNode(XMLBuilder& xb, const std::string& nodeName);
    ~XMLBuilderNode();
    XMLBuilderNode(const XMLBuilderNode&) = delete;
    XMLBuilderNode& operator=(const XMLBuilderNode&) = delete;

private:
    XMLBuilder& mXMLBuilder;
    std::string mNodeName;
};
