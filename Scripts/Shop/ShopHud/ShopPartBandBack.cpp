/*
 * Makes a plain component known by name; it adds no behaviour.
 */
#include "Scripts/Shop/ShopHud/ShopPartBandBack.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ShopPartBandBack> ShopPartBandBack::registered = ComponentClass<ShopPartBandBack>("ShopPartBandBack");
