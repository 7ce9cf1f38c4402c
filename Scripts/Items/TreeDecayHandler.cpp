/*
 * Wears a tree down by events: a spawned item costs an ordinary use, a lightning strike
 * durabilityLossPerLightning, and decay resets the spawner.
 */
#include "Scripts/Items/TreeDecayHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ThunderTargets/ThunderTarget.h"

const ComponentClass<TreeDecayHandler> TreeDecayHandler::registered = ComponentClass<TreeDecayHandler>("TreeDecayHandler")
    .Base<DecayHandler>()
    .Field("durabilityLossPerLightning", &TreeDecayHandler::durabilityLossPerLightning);

void TreeDecayHandler::Init()
{
    DecayHandler::Init();
    // Spawner and thunder target are both optional; a tree without one just doesn't wear that way.
    if (auto* spawner = Get<ItemSpawner>())
        spawner->OnItemSpawned.Add(this, [this] { OnObjectUse(); });
    if (auto* target = Get<ThunderTarget>())
        target->lightningHitCallback.Add(this, &TreeDecayHandler::OnHitByLightning);
}

void TreeDecayHandler::OnDecayed()
{
    if (auto* spawner = Get<ItemSpawner>())
        spawner->Reset();
}
