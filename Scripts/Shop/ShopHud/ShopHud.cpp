#include "Scripts/Shop/ShopHud/ShopHud.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ShopHud> ShopHud::registered = ComponentClass<ShopHud>("ShopHud");
