#include "Scripts/World/ThunderTargets/ConsumableThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Consumable.h"

const ComponentClass<ConsumableThunderTarget> ConsumableThunderTarget::registered =
    ComponentClass<ConsumableThunderTarget>("ConsumableThunderTarget").Base<ThunderTarget>();

void ConsumableThunderTarget::HitByThunder(int)
{
    auto* consumable = Get<Consumable>();
    if (!consumable)
        return;
    if (consumable->remainingValue > 0)
        consumable->setConsumeValue(0);                 // a spring flows on
    else
        consumable->Remove();
}
