#include "Scripts/SaveGame/XMLBuilderValue.h"

#include "Engine/Files/Xml.h"

void XMLBuilderValue::Write(XMLBuilder& xb, const std::string& valueName, const std::string& valueValue)
{
    xb.stringBuilder.append("<").append(valueName).append(">").append(XmlEscape(valueValue));
    xb.stringBuilder.append("</").append(valueName).append(">\r\n");
}
