/*
 * Sets a sheep's energy to a fixed value and starts its plan to sleep.
 */
#include "Scripts/Shop/ShopItems/ItemSleepingPill.h"

#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/AI/PlanSleep.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Sheep/States/StateWakeUp.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

const ComponentClass<ItemSleepingPill> ItemSleepingPill::registered = ComponentClass<ItemSleepingPill>("ItemSleepingPill")
    .Base<ShopItemSheep>()
    .Field("sleepValue", &ItemSleepingPill::sleepValue);

bool ItemSleepingPill::CanBeUsedOn(const InputHandler& target) const
{
    const auto* machine = target.Get<SheepStateMachine>();
    // The base check lets a sheep without a state machine pass, so the pointer is tested before it
    // is used. One that sleeps or is just waking is refused.
    return ShopItemSheep::CanBeUsedOn(target) && machine && !machine->Is<StateSleeping>() && !machine->Is<StateWakeUp>();
}

void ItemSleepingPill::UseItem(InputHandler& sheep)
{
    // Set and not added, so the result doesn't depend on how rested the sheep was.
    sheep.Get<FlockSheep>()->energy.setValue(sleepValue);
    sheep.Get<PlanController>()->StartNewPlan<PlanSleep>();
}
