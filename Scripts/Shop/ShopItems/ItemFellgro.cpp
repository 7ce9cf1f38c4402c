/*
 * Lets a grown sheep grow wool by starting a plan with StateGrowWool. The test of the target also
 * explains a refusal to the player.
 */
#include "Scripts/Shop/ShopItems/ItemFellgro.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/TextOnlyMessage.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/States/StateGrowWool.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

const ComponentClass<ItemFellgro> ItemFellgro::registered = ComponentClass<ItemFellgro>("ItemFellgro").Base<ShopItemSheep>();

bool ItemFellgro::CanBeUsedOn(const InputHandler& target) const
{
    if (IsGrownSheep(target))
        return ShopItemSheep::CanBeUsedOn(target);
    // Testing has a side effect: a sheep that isn't grown brings up a message, while a target that
    // is no sheep is refused silently.
    if (target.Get<FlockSheep>())
        GlobalGameObjects::MessageSystem()->ShowMessage<TextOnlyMessage>("increase wool");
    return false;
}

void ItemFellgro::UseItem(InputHandler& sheep) { sheep.Get<PlanController>()->StartNewPlanWithState(ClassInfo::Of<StateGrowWool>()); }
