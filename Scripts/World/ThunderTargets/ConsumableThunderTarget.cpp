/*
 * A strike calls Remove() on the Consumable of the same object; without one, nothing happens to
 * the object here.
 */
#include "Scripts/World/ThunderTargets/ConsumableThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Consumable.h"

const ComponentClass<ConsumableThunderTarget> ConsumableThunderTarget::registered =
    ComponentClass<ConsumableThunderTarget>("ConsumableThunderTarget").Base<ThunderTarget>();

void ConsumableThunderTarget::HitByThunder(int)
{
    if (auto* consumable = Get<Consumable>())
        consumable->Remove();
}
