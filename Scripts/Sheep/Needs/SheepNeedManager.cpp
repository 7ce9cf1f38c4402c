#include "Scripts/Sheep/Needs/SheepNeedManager.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SheepNeedManager> SheepNeedManager::registered = ComponentClass<SheepNeedManager>("SheepNeedManager");
