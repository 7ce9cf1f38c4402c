/*
 * Decides which state a sheep enters at this thing and how far from it the sheep stands.
 * GetDefaultAction tries the state set in the template first, then weighs the food and water of a
 * consumable. Whatever fits neither is investigated.
 */
#include "Scripts/Sheep/AI/PlanTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/States/StateDrinkFromWaterbucket.h"
#include "Scripts/Sheep/States/StateEating.h"
#include "Scripts/Sheep/States/StateInvestigateObject.h"
#include "Scripts/Sheep/States/StateWarmUp.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ColorZones/LightZone.h"

class TutorialHeart;

const ComponentClass<PlanTarget> PlanTarget::registered = ComponentClass<PlanTarget>("PlanTarget")
    .Field("defaultState", &PlanTarget::defaultState);

Vector2 PlanTarget::GetOffset(bool isBaby) const
{
    // A lamb stands half as far to the side, 0.475 instead of 0.95, but equally deep.
    return { isBaby ? 0.475f : 0.95f, 0.3f };
}

static bool IsWarm(const PlanTarget& fire)
{
    // A fire without a light zone counts as cold, just like one whose zone gives no heat.
    const auto* zone = fire.InChildren<LightZone>();
    return zone && zone->heat > 0;
}

ClassInfo PlanTarget::GetDefaultAction(bool isBaby) const
{
    if (defaultState == ClassInfo::Of<StateWarmUp>() && !IsWarm(*this))
        return ClassInfo::Of<StateInvestigateObject>();         // it has gone out
    // An unset type, or one that isn't a sheep state, falls through to the consumable.
    if (defaultState.Is<ISheepState>())
        return defaultState;
    const auto* consumable = As<Consumable>(this);
    if (!consumable || consumable->forceInvestigate)
        return ClassInfo::Of<StateInvestigateObject>();

    // Lambs don't fall in love before the player knows what comes of it.
    const bool mayEat = !isBaby || consumable->loveValue() <= 0 || TutorialSystem::IsTutorialFinished<TutorialHeart>();
    // Food must outweigh water: 30 against 20 is eaten, 20 against 20 is drunk. A lamb that may
    // not eat yet goes on to the water check, and only looks if there is no water.
    if (consumable->foodValue() > 0 && consumable->foodValue() > consumable->waterValue() && mayEat)
        return ClassInfo::Of<StateEating>();
    if (consumable->waterValue() <= 0)
        return ClassInfo::Of<StateInvestigateObject>();
    return consumable->poolType == ObjectPool::ObjectType::kDefaultWaterBucket ? ClassInfo::Of<StateDrinkFromWaterbucket>()
                                                                               : ClassInfo::Of<StateDrinking>();
}
