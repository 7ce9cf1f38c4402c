#include "Scripts/Shop/ShopItems/ItemSeedling.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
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
    const int planted = amount == 1 ? PlantOne(position) : PlantAround(position, GetRange(target));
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

int ItemSeedling::PlantAround(Vector3 position, float radius) const
{
    int planted = 0;
    for (int tries = 0; tries < 25 && planted < amount; ++tries)
    {
        const std::optional<Vector3> spot = FreeSpot::Try(position, radius);
        SceneObject* plant = spot ? Plant(*spot) : nullptr;
        if (!plant)
            continue;
        ++planted;
        if (targetType == ObjectPool::ObjectType::kConsumableFlowerSeedling)
            TutorialSystem::FinishTutorial<TutorialPlantFlowers>(0, false, plant->transform()->position() + Checkmark::OFFSET_PLANT);
    }
    return planted;
}
