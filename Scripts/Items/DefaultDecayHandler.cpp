#include "Scripts/Items/DefaultDecayHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"

const ComponentClass<DefaultDecayHandler> DefaultDecayHandler::registered =
    ComponentClass<DefaultDecayHandler>("DefaultDecayHandler").Base<DecayHandler>();

void DefaultDecayHandler::OnDecayed()
{
    Sound::Play("ObjectDestroy", { .position = transform()->position() });
    if (auto* spawner = Get<ItemSpawner>())
        spawner->Reset();
}
