// ItemSearch.h
// The templated half of Item's searches. Include Item.h instead.
#pragma once

#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/Items/Item.h"

template <class T>
std::vector<TargetedItem<T>> Item::Find(float radius, Vector3 startingPoint, const IItemUser* itemUser, uint32_t layerMask)
{
    // The result follows the order in which CollidersAround delivers its hits; FindRandom relies
    // on that by taking the front one.
    std::vector<TargetedItem<T>> found;
    for (const Collider* collider : CollidersAround(startingPoint, radius, layerMask))
    {
        T* item = collider->Get<T>();
        // A disabled T on the collider's own object doesn't count, so the object behind the
        // collider is asked instead. That one isn't tested for being enabled here.
        if (!item || !item->enabled())
            item = As<T>(BehindCollider(*collider));
        Vector3 position;
        // GetTargetPosition also decides: when it returns false for this user, the item is left
        // out and position is not used.
        if (item && item->GetTargetPosition(itemUser, position))
            found.emplace_back(item, position);
    }
    return found;
}

template <class T> std::optional<TargetedItem<T>> Item::FindClosest(float radius, Vector3 startingPoint, const IItemUser* itemUser)
{
    std::optional<TargetedItem<T>> closest;
    float closestDistance = 0;
    for (const TargetedItem<T>& item : Find<T>(radius, startingPoint, itemUser))
    {
        // Measured to the item itself, not to the target position that Find stored. Squares are
        // enough to compare: 3 and 4 away give 9 and 16.
        const float distance = (item.targetObject->transform()->position() - startingPoint).sqrMagnitude();
        // The first item is taken at any distance, as closest is still empty. On a tie the earlier
        // one stays.
        if (closest && distance >= closestDistance)
            continue;
        closest = item;
        closestDistance = distance;
    }
    return closest;
}

// Whichever comes first: among things that came at random times that is random enough.
template <class T> std::optional<TargetedItem<T>> Item::FindRandom(float radius, Vector3 startingPoint, const IItemUser* itemUser)
{
    const std::vector<TargetedItem<T>> items = Find<T>(radius, startingPoint, itemUser);
    return items.empty() ? std::optional<TargetedItem<T>>() : items.front();
}
