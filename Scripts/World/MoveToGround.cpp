#include "Scripts/World/MoveToGround.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/WorldGenerator.h"

const ComponentClass<MoveToGround> MoveToGround::registered = ComponentClass<MoveToGround>("MoveToGround");

void MoveToGround::Update()
{
    const Vector3 position = transform()->position();
    if (position == mLastPosition)
        return;
    mLastPosition = position;
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        transform()->setPosition({ position.x, ground->GetGroundHeight(position), position.z });
}
