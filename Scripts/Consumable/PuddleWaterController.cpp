#include "Scripts/Consumable/PuddleWaterController.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Consumable.h"

const ComponentClass<PuddleWaterController> PuddleWaterController::registered = ComponentClass<PuddleWaterController>("PuddleWaterController");

// Fast enough for a small flock.
Routine PuddleWaterController::FillUp()
{
    while (auto* water = Get<Consumable>())
    {
        co_await Seconds(1);
        water->setConsumeValue(water->consumeValue() + 0.5f);
    }
}
