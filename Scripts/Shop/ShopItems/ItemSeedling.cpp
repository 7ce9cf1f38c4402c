/*
 * Plants seedlings from the pool, either one at the chosen spot or several at free spots around
 * it. Place is called by ItemPlaceable once the item is bought and picks the way by the amount;
 * both ways end in Plant. It returns how many were planted, and 0 keeps the success callback from
 * being called. The event and the random planting challenge are reported once for a purchase, not
 * for each plant.
 */
#include "Scripts/Shop/ShopItems/ItemSeedling.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Social/SocialQuestManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/FreeSpot.h"
#include "Scripts/World/WorldGenerator.h"

class ChallengePlantRandom;
class TutorialPlantFlowers;

const ComponentClass<ItemSeedling> ItemSeedling::registered = ComponentClass<ItemSeedling>("ItemSeedling")
    .Base<ItemPlaceable>()
    .Field("targetType", &ItemSeedling::targetType)
    .Field("amount", &ItemSeedling::amount);

int ItemSeedling::Place(InputHandler& target, Vector3 position)
{
    if (targetType == ObjectPool::ObjectType::kNone)
        return 0;
    // A single plant goes right to the chosen spot, without a search for room.
    const int planted = amount == 1 ? PlantOne(position) : PlantAround(target, position);
    if (planted == 0)
        return 0;
    SocialQuestManager::CallEvent(SocialQuestManager::PlantASeedlingEvent());
    ChallengeController::OnChallengeProgress<ChallengePlantRandom>(position + Checkmark::OFFSET_PLANT);
    return planted;
}

SceneObject* ItemSeedling::Plant(Vector3 spot) const
{
    spot.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(spot);
    return ObjectPool::GetInstance().GetObject(targetType, 0, true, true, spot);
}

int ItemSeedling::PlantOne(Vector3 position) const
{
    if (!Plant(position))
        return 0;
    if (targetType == ObjectPool::ObjectType::kPropConiferSeedling)
        AchievementManager::AddProgress(Achievements::CONIFERS, 1);
    return 1;
}

// What the bag covers goes once it is bought, so it isn't in the way of the seeds.
int ItemSeedling::PlantAround(const InputHandler& target, Vector3 position) const
{
    // Null if the target is another kind of handler; makesRoom then says no to every collider.
    const auto* bag = As<PlaceablePropInputHandler>(&target);
    const auto makesRoom = [&](const Collider& thing) { return bag && bag->MakesRoom(thing); };
    int planted = 0;
    // Failed tries count too, so the loop ends even where there is no room. With an amount of 3
    // and only 2 planted, all 25 tries are used up and 2 is returned.
    for (int tries = 0; tries < 25 && planted < amount; ++tries)
    {
        const std::optional<Vector3> spot = FreeSpot::Try(position, GetRange(target), makesRoom);
        SceneObject* plant = spot ? Plant(*spot) : nullptr;
        if (!plant)
            continue;
        ++planted;
        if (targetType == ObjectPool::ObjectType::kConsumableFlowerSeedling)
            TutorialSystem::FinishTutorial<TutorialPlantFlowers>(0, false, plant->transform()->position() + Checkmark::OFFSET_PLANT);
    }
    return planted;
}
