/*
 * Sizes a puddle's mesh by its share of water: 30 of at most 120 gives 0.25.
 */
#include "Scripts/Items/WaterConsumable.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

const ComponentClass<WaterConsumable> WaterConsumable::registered = ComponentClass<WaterConsumable>("WaterConsumable").Base<Consumable>();

void WaterConsumable::Start()
{
    mPmg = Get<PuddleMeshGenerator>();
    UpdateVisual();
}

// The next puddle begins small.
void WaterConsumable::OnDeactivated()
{
    Consumable::OnDeactivated();
    setConsumeValue(maxConsumeValue * 0.1f);
}

void WaterConsumable::UpdateVisual()
{
    // Does nothing until Start has found the generator, which is why Start calls it again.
    if (mPmg)
        mPmg->SetSize(consumeValue() / maxConsumeValue);
}
