#include "Scripts/Sheep/SheepNameDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Localization/Language.h"

const ComponentClass<SheepNameDisplay> SheepNameDisplay::registered = ComponentClass<SheepNameDisplay>("SheepNameDisplay");

void SheepNameDisplay::SetName(const std::string& name)
{
    _name = name;
    const std::string& present = object()->name();
    object()->setName(present.substr(0, present.find("---")) + "---" + kzutil::Language::Get(name));
}
