// ZoneItem.h
// A warm or bright place on the ground: sheep go to its middle.
#pragma once

#include "Scripts/Items/Item.h"

class LightMeshGenerator;

class ZoneItem : public Item
{
public:
    bool GetTargetPosition(const IItemUser* itemUser, Vector3& targetPosition) const override;

private:
    static const ComponentClass<ZoneItem> registered;
    Ref<LightMeshGenerator> lightMeshGenerator;         // the pool of light; set in the template
};
