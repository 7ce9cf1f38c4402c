/*
 * Spawns a watering can from the pool and leaves the watering to it, passing on the amount, the
 * spot and the range.
 */
#include "Scripts/Shop/ShopItems/ItemWateringCan.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Items/WateringCan.h"
#include "Scripts/ObjectPool/ObjectTypes.h"

const ComponentClass<ItemWateringCan> ItemWateringCan::registered = ComponentClass<ItemWateringCan>("ItemWateringCan")
    .Base<ItemPlaceable>()
    .Field("amount", &ItemWateringCan::amount);

int ItemWateringCan::Place(InputHandler& target, Vector3 position)
{
    SceneObject* can = ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableWateringCan, position);
    if (!can)
        return 0;
    can->Get<WateringCan>()->PlayAnimation(amount, position, GetRange(target));
    // Counts puddles, not cans; ItemPlaceable takes 0 for a failure.
    return amount;
}
