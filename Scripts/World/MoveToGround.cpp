/*
 * Sets its object to the ground's height whenever the position has changed. The corrected position
 * is remembered, so the component's own move isn't taken for a new one in the next frame.
 */
#include "Scripts/World/MoveToGround.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/WorldGenerator.h"

const ComponentClass<MoveToGround> MoveToGround::registered = ComponentClass<MoveToGround>("MoveToGround");

void MoveToGround::Update()
{
    Vector3 position = transform()->position();
    if (position == mLastPosition)
        return;
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
    {
        position.y = ground->GetGroundHeight(position);
        transform()->setPosition(position);
    }
    mLastPosition = position;
}
