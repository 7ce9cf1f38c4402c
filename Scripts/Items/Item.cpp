/*
 * Works out where a user stands to use an item, and helps searches get from colliders to items.
 * GetTargetPosition prefers the side the user comes from, takes the other if that is blocked, and
 * gives up if both are. CollidersAround gathers what is near a point, and BehindCollider follows
 * an ItemCollider to its item.
 */
#include "Scripts/Items/Item.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputModules/TossableItem.h"
#include "Scripts/Items/ItemCollider.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

const ComponentClass<Item> Item::registered = ComponentClass<Item>("Item")
    .Base<PlanTarget>()
    .Field("poolType", &Item::poolType)
    .Field("minDistance", &Item::minDistance)
    .Field("maxDistance", &Item::maxDistance);

namespace
{
// From above the item's middle, at the height of the highest hill: only what is solid up there blocks a side.
bool IsBlocked(Vector3 item, float direction, float length)
{
    const WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    const Vector3 start(item.x, ground ? ground->maxHeight : item.y, item.z);
    Hit hit;
    return Physics::Ray({ start, Vector3::right() * Sign(direction) }, length, Layers::MaskOf(LayerID::CollisionObject3D), hit);
}
}

bool Item::GetTargetPosition(const IItemUser* itemUser, Vector3& targetPosition) const
{
    if (!itemUser)
        return false;
    const Vector3 offset = itemUser->GetOffset(*this);
    const Vector3 position = transform()->position();
    const Vector3 user = itemUser->GetPosition();

    // For an item at x = 5, a user at 3 with offset 1 and width 2 gets x = -1 and would stand at
    // 4; the ray is 2 long, which covers its whole body.
    float x = user.x < position.x ? -offset.x : offset.x;
    const float length = std::abs(offset.x) + std::abs(0.5f * itemUser->GetSize().x);
    if (IsBlocked(position, x, length))
    {
        // Returns before targetPosition is written, so the caller's value survives.
        if (IsBlocked(position, -x, length))
            return false;
        x = -x;
    }
    // A user with the smaller z stays on that side, except at a TossableItem, where offset.z is
    // taken as it is.
    const bool isBehind = user.z < position.z && !Get<TossableItem>();
    targetPosition = position + Vector3(x, offset.y, isBehind ? -offset.z : offset.z);
    // What has rolled out of the pasture a little is used from its edge.
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        targetPosition.z = Clamp(targetPosition.z, world->worldMin.y, world->worldMax.y);
    return true;
}

uint32_t Item::DefaultLayers()
{
    // The mask is built from the names once, at the first call.
    static const uint32_t layers = Layers::Mask({ "Items", "CollideWithSheep", "CollisionObject3D" });
    return layers;
}

std::vector<Collider*> Item::CollidersAround(Vector3 startingPoint, float radius, uint32_t layerMask)
{
    return Physics::Sphere(startingPoint, radius, layerMask);
}

Item* Item::BehindCollider(const Collider& collider)
{
    const auto* link = collider.Get<ItemCollider>();
    // Null as well for a collider without a link, or with one that points to nothing.
    return link && link->item && link->item->enabled() ? link->item.get() : nullptr;
}
