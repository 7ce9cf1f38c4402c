/*
 * Hands the sheep's PlanController a new plan that begins with StateHappyStarGain; the item itself
 * changes no values, and the sheep must have that controller.
 */
#include "Scripts/Shop/ShopItems/ItemAddHappyStar.h"

#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/States/StateHappyStarGain.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

const ComponentClass<ItemAddHappyStar> ItemAddHappyStar::registered =
    ComponentClass<ItemAddHappyStar>("ItemAddHappyStar").Base<ShopItemSheep>();

void ItemAddHappyStar::UseItem(InputHandler& sheep)
{
    sheep.Get<PlanController>()->StartNewPlanWithState(ClassInfo::Of<StateHappyStarGain>());
}
