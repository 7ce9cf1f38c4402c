/*
 * Works out where a user of the item heads: its position, shifted against the shadow's anchor if
 * there's a light mesh.
 */
#include "Scripts/Items/ZoneItem.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"

const ComponentClass<ZoneItem> ZoneItem::registered = ComponentClass<ZoneItem>("ZoneItem")
    .Base<Item>()
    .Field("lightMeshGenerator", &ZoneItem::lightMeshGenerator);

bool ZoneItem::GetTargetPosition(const IItemUser* itemUser, Vector3& targetPosition) const
{
    if (!itemUser)
        return false;
    targetPosition = transform()->position();
    if (lightMeshGenerator)
    {
        // A shadow of 4.5 by 4.5 anchored at 1, 0 moves the target by -2 along x.
        const Vector2 way = (lightMeshGenerator->shadowSize - Vector2(0.5f, 0.5f)) * lightMeshGenerator->shadowAnchor * 0.5f;
        targetPosition -= Vector3(way.x, 0, way.y);
    }
    return true;
}
