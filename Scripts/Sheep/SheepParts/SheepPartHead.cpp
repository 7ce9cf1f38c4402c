/*
 * Tells whether a world point lies in the bounding box of the head's collider; without a collider
 * no point does.
 */
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"

const ComponentClass<SheepPartHead> SheepPartHead::registered = ComponentClass<SheepPartHead>("SheepPartHead");

bool SheepPartHead::GetTouchAreaHit(Vector3 worldPos) const
{
    const Collider* collider = Get<Collider>();
    return collider && collider->bounds().Contains(worldPos);
}
