/*
 * Gives the lessons their common tools: they set clouds and wind, scroll the camera, and find or
 * spawn things to point at. The searches start from the pool's objects in the pasture, drop what
 * is of no use at the moment and pick from the rest. Except for the flower search, which spawns a
 * new one, they return null when nothing fits, so callers have to expect that.
 */
#include "Scripts/Tutorial/Tutorials/Lesson.h"

#include "Engine/Graphics/Camera.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"

#include <algorithm>

static constexpr int kSectors = 6;                          // of the pasture's depth

// Null can mean that there is no target or that it is no sheep. Who needs to tell these apart has
// to look at mTarget too.
FlockSheep* Lesson::TargetSheep() const { return mTarget ? mTarget->Get<FlockSheep>() : nullptr; }

void Lesson::KeepClouds(int amount)
{
    if (Cloud::CloudDensityController* clouds = GlobalGameObjects::CloudDensityController())
        clouds->setCloudTargetAmount(amount);
}

void Lesson::SetWind(float minSpeed, float maxSpeed)
{
    if (Cloud::CloudMaster* master = GlobalGameObjects::CloudMaster())
    {
        master->cloudMinSpeed = minSpeed;
        master->cloudMaxSpeed = maxSpeed;
    }
}

void Lesson::ScrollAside(Vector3 place)
{
    CameraController* controller = GlobalGameObjects::CameraController();
    const Camera* camera = Camera::Game();
    if (!controller || !camera)
        return;
    Vector3 onScreen = camera->WorldToScreen(place);
    // On a screen 1000 pixels wide, x = 3 goes to pixel 800 and x = -3 to 200, and 0 counts as
    // left. The other coordinates stay as WorldToScreen gave them.
    onScreen.x = static_cast<float>(camera->pixelWidth()) * (place.x > 0 ? 0.8f : 0.2f);
    controller->ScrollToPoint(place, onScreen, 1);
}

SceneObject* Lesson::Spawn(const ConsumableSpawnData& plant)
{
    return GlobalGameObjects::ConsumablesSpawnManager()->SpawnAtRandomPosition(plant, kSectors, nullptr, true);
}

// Most flowers are full: of those it's the one that the player sees.
SceneObject* Lesson::FindFullFlower()
{
    std::vector<SceneObject*> flowers = ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kConsumableFlower);
    // Half full isn't enough: with a maximum of 10, a flower at 5 is dropped and one at 6 stays.
    // This has to come first, as the comparison below uses Consumable without a check.
    std::erase_if(flowers, [](const SceneObject* object) {
        const auto* flower = object->Get<Consumable>();
        return !flower || flower->consumeValue() <= 0.5f * flower->maxConsumeValue;
    });
    // Pairs compare by their first member, and the minus makes the fullest flower the smallest.
    // Distance decides between equals: two flowers at 8 with distances 3 and 1 give (-8, 3) and
    // (-8, 1), so the second wins.
    const auto fullest = std::ranges::min_element(flowers, {}, [](const SceneObject* object) {
        return std::pair(-object->Get<Consumable>()->consumeValue(), DistanceToMiddle(*object));
    });
    return fullest == flowers.end() ? Spawn(GlobalGameObjects::ConsumablesSpawnManager()->flowers) : *fullest;
}

SceneObject* Lesson::FindGlittering(ObjectPool::ObjectType type)
{
    std::vector<SceneObject*> found = ObjectPool::GetInstance().GetObjectsInPasture(type);
    std::erase_if(found, [](const SceneObject* object) {
        const auto* gifts = object->Get<ItemSpawner>();
        return !gifts || !gifts->canBeHarvested();
    });
    const auto nearest = std::ranges::min_element(found, {}, [](const SceneObject* object) { return DistanceToMiddle(*object); });
    return nearest == found.end() ? nullptr : *nearest;
}

SceneObject* Lesson::FindFloatingStar()
{
    // The first star not yet collected will do, wherever it is.
    for (SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kDefaultResourceStarFlying))
        if (const auto* star = object->Get<ResourceInputHandler>(); star && !star->isCollected())
            return object;
    return nullptr;
}

void Lesson::Unlock(ItemEnum item)
{
    if (ShopItem* unlocked = GlobalGameObjects::ShopItemHolder()->GetItem(item))
        unlocked->Unlock(true);
}
