/*
 * Registers the kind's name both as a template field and as a saved one, and logs when no look
 * fits.
 */
#include "Scripts/Items/SaveableConsumable.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/Extensions.h"

const ComponentClass<SaveableConsumable> SaveableConsumable::registered = ComponentClass<SaveableConsumable>("SaveableConsumable")
    .Base<Consumable>()
    .Field("consumableTypeName", &SaveableConsumable::consumableTypeName)
    .SavedField("ConsumableTypeName", &SaveableConsumable::consumableTypeName);

// Returns null so that FindNewLook can report and give its result in one expression.
std::nullptr_t SaveableConsumable::ReportMissingLook() const
{
    Extensions::Log(*this, true, "Sprites missing for : {0}", consumeValue());
    return nullptr;
}
