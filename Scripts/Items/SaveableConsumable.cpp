#include "Scripts/Items/SaveableConsumable.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SaveableConsumable> SaveableConsumable::registered = ComponentClass<SaveableConsumable>("SaveableConsumable")
    .Base<Consumable>()
    .Field("consumableTypeName", &SaveableConsumable::consumableTypeName)
    .SavedField("ConsumableTypeName", &SaveableConsumable::consumableTypeName);
