// Item.h
// Anything on the pasture that a sheep walks to and uses: food, water, props, toys, warm places.
#pragma once

#include "Scripts/Items/IItemUser.h"
#include "Scripts/Items/TargetedItem.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Sheep/AI/PlanTarget.h"

#include <optional>
#include <vector>

class Collider;

class Item : public PlanTarget
{
public:
    ObjectPool::ObjectType poolType{};                  // set in the template, like the next two
    float minDistance = 0;                              // how near to its place a user must come, and
    float maxDistance = 0.1f;                           // how far from it that may be

    // Where the user stands to use it. False, and the position stays as it was, when nobody can stand there.
    virtual bool GetTargetPosition(const IItemUser* itemUser, Vector3& targetPosition) const;

    // All items of that kind around a point that the user can reach, the oldest first. An item with two
    // colliders there is listed twice.
    template <class T>
    static std::vector<TargetedItem<T>> Find(float radius, Vector3 startingPoint, const IItemUser* itemUser, uint32_t layerMask = DefaultLayers());
    template <class T> static std::optional<TargetedItem<T>> FindClosest(float radius, Vector3 startingPoint, const IItemUser* itemUser);
    template <class T> static std::optional<TargetedItem<T>> FindRandom(float radius, Vector3 startingPoint, const IItemUser* itemUser);

private:
    static const ComponentClass<Item> registered;
    static uint32_t DefaultLayers();
    static std::vector<Collider*> CollidersAround(Vector3 startingPoint, float radius, uint32_t layerMask);
    static Item* BehindCollider(const Collider& collider);              // on another object; none when it is switched off
};

#include "Scripts/Items/ItemSearch.h"
