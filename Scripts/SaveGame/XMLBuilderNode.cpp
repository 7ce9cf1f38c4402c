#include "Scripts/SaveGame/XMLBuilderNode.h"

XMLBuilderNode::XMLBuilderNode(XMLBuilder& xb, const std::string& nodeName) : mXMLBuilder(xb), mNodeName(nodeName)
{
    mXMLBuilder.stringBuilder.append("<").append(mNodeName).append(">\r\n");
}

XMLBuilderNode::~XMLBuilderNode()
{
    mXMLBuilder.stringBuilder.append("</").append(mNodeName).append(">\r\n");
}
