/*
 * Turns rain on a plant into time gained. Start finds the growing part and the resource part,
 * Update feeds both from the same rain amount and then lets that amount sink, and OnDrench reports
 * progress for flowers. Either part may be absent.
 */
#include "Scripts/Items/PlantRainTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Items/GrowingObject.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ResourceSystem/ResourceSpawner.h"

class ChallengeWaterFlowers;

const ComponentClass<PlantRainTarget> PlantRainTarget::registered = ComponentClass<PlantRainTarget>("PlantRainTarget")
    .Base<RainTarget>()
    .Field("growingObject", &PlantRainTarget::growingObject)
    .Field("resourceSpawner", &PlantRainTarget::resourceSpawner);

void PlantRainTarget::Start()
{
    mMaxRainAmount = 3;
    mRainLostPerSecond = 0.5f;
    // A reference from the template wins; the same object is searched only when there is none.
    if (!growingObject)
        growingObject = Get<GrowingObject>();
    if (!resourceSpawner)
        resourceSpawner = Get<ResourceSpawner>();
}

// A soaked plant has three seconds in one.
void PlantRainTarget::Update()
{
    if (rainAmount() <= 0)
        return;
    // Extra time on top of the plant's normal second: with 3 of 3 rain it is 2 seconds per second,
    // with 1.5 of 3 it is 1.
    const float gained = 2 * rainAmount() / maxRainAmount() * Time::DeltaTime();
    if (growingObject)
        growingObject->GrowBy(gained);
    // Once the resource is available there is no wait left to shorten.
    if (resourceSpawner && resourceSpawner->timeUntilAvailable() > 0)
        resourceSpawner->setTimeUntilAvailable(resourceSpawner->timeUntilAvailable() - gained);
    ReduceRainAmount(Time::DeltaTime());
}

void PlantRainTarget::OnDrench()
{
    // Judged by what the plant will grow into, so a seedling of a flower counts as well.
    if (growingObject && growingObject->GetGrownPoolType() == ObjectPool::ObjectType::kConsumableFlower)
        ChallengeController::OnChallengeProgress<ChallengeWaterFlowers>(transform()->position() + Checkmark::OFFSET_SHEEP);
}
