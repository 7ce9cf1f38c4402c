#include "Scripts/Shop/ShopHud/ItemNotUsed.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"

const ComponentClass<ItemNotUsed> ItemNotUsed::registered = ComponentClass<ItemNotUsed>("ItemNotUsed");

void ItemNotUsed::Start() { Destroy(object()); }
