// ItemSeedling.h
// A bag of seeds: a few young plants around the chosen spot, or a single tree right there.
#pragma once

#include "Scripts/Shop/ShopItems/ItemPlaceable.h"

class ItemSeedling : public ItemPlaceable
{
protected:
    int Place(InputHandler& target, Vector3 position) override;

private:
    static const ComponentClass<ItemSeedling> registered;

    int PlantOne(Vector3 position) const;
    int PlantAround(const InputHandler& target, Vector3 position) const;
    SceneObject* Plant(Vector3 spot) const;

    ObjectPool::ObjectType targetType{};               // what is planted; set in the template
    int amount = 2;
};
