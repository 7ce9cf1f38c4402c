/*
 * Registers the component on top of Consumable, without fields of its own.
 */
#include "Scripts/Items/GrowingConsumable.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<GrowingConsumable> GrowingConsumable::registered = ComponentClass<GrowingConsumable>("GrowingConsumable").Base<Consumable>();
