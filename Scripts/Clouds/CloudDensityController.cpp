/*
 * Keeps the sky filled up to a target amount, counted in cloud size rather than in clouds. Once
 * loading is done it fills the pasture at one go; after that, Update adds one cloud at a time with
 * a pause in between. When a tutorial needs clouds, those in view are counted instead, and new
 * ones enter at the edge the wind comes from. Both ways choose a random size, limit it to what is
 * missing and to what the player has learned, and end in CreateCloudWithSize.
 */
#include "Scripts/Clouds/CloudDensityController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDrifting.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/WorldConstraints.h"

#include <cmath>

// Only named as template arguments, so a declaration is enough. They stand outside the namespace,
// as inside it they would be different types.
class TutorialMergeClouds;
class TutorialThunderCloud;

namespace Cloud
{
const ComponentClass<CloudDensityController> CloudDensityController::registered =
    ComponentClass<CloudDensityController>("Cloud.CloudDensityController")
        .Interface<ISavegameSerializeable>()
        .Saved("cloudTargetAmount", &CloudDensityController::cloudTargetAmount, &CloudDensityController::LoadTargetAmount);

void CloudDensityController::Created()
{
    mConstraints = GlobalGameObjects::WorldConstraints();
    mCloudMaster = Get<CloudMaster>();
    // Waits for loading, so that the first clouds are made for the target from the save.
    Helper::RunAfterLoading(*this, [this] { SpawnInitialClouds(); });
}

// No weather asks for more than a few times the ordinary amount; a damaged save may.
void CloudDensityController::LoadTargetAmount(int amount) { mCloudTargetAmount = Clamp(amount, 0, 10 * DEFAULT_CLOUD_AMOUNT); }

void CloudDensityController::SpawnInitialClouds()
{
    // Ends at the first failed spawn, too; otherwise it could run forever.
    while (mAmountOfClouds < mCloudTargetAmount && SpawnCloud(true))
    {
    }
    spawnTimer = 0;
}

// The pause between spawns only runs down during the game itself.
void CloudDensityController::Update()
{
    const StateHandler* state = GlobalGameObjects::StateHandler();
    if (!state || state->GetState() != StateHandler::State::Game)
        return;
    if (spawnTimer > 0)
        spawnTimer -= Time::DeltaTime();
    if (spawnTimer > 0)
        return;
    const int needed = TutorialSystem::GetCloudsNeeded();
    const int missing = needed > 0 ? needed - CountInView() : 0;
    // Clouds for a tutorial go first and ignore the target. The pause starts only after a success,
    // so a failed spawn is tried again in the next update.
    if (missing > 0 ? SpawnUpwind(missing) : mAmountOfClouds < mCloudTargetAmount && SpawnCloud(false))
        spawnTimer = MIN_SPAWN_INTERVAL;
}

// ---------------------------------------------------------------- Clouds to learn with

// Those that have just come in count, those that are about to leave don't.
int CloudDensityController::CountInView() const
{
    static constexpr float kLeaving = 4;
    int amount = 0;
    for (const SceneObject* cloud : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud))
    {
        const Vector3 place = cloud->transform()->position();
        // With edges at -10 and 10 and wind to the right, clouds from -10.1 to 6 count; with wind
        // to the left, those from -6 to 10.1. The extra 0.1 takes in a cloud that SpawnUpwind has
        // just put on the edge, which would otherwise be ordered again.
        const bool goesRight = mCloudMaster->windForce > 0;
        const float left = mCloudMaster->GetLeftBoundForDepth(place.z) + (goesRight ? -0.1f : kLeaving);
        const float right = mCloudMaster->GetRightBoundForDepth(place.z) + (goesRight ? -kLeaving : 0.1f);
        if (place.x > left && place.x < right)
            amount += cloud->Get<CloudData>()->size;
    }
    return amount;
}

bool CloudDensityController::SpawnUpwind(int missing)
{
    // The category's number serves as a size here: one less is the largest cloud that doesn't
    // thunder yet.
    static constexpr int kLargestRain = static_cast<int>(SizeCategory::kThunder) - 1;
    if (!mConstraints)
        return false;
    const int largest = TutorialSystem::IsTutorialFinished<TutorialThunderCloud>() ? missing : std::min(missing, kLargestRain);
    // The world's limits are flat: their y is the depth, which is z in the scene.
    const float z = Random::Float(mConstraints->worldMin.y, mConstraints->worldMax.y);
    const float x = mCloudMaster->windForce > 0 ? mCloudMaster->GetLeftBoundForDepth(z) : mCloudMaster->GetRightBoundForDepth(z);
    const SceneObject* cloud = CreateCloudWithSize({ x, mConstraints->GetCloudLayerHeight(z), z }, std::min(ChooseRandomCloudSize(), largest));
    if (cloud)
        cloud->Get<CloudDrifting>()->SetVelocity(std::copysign(mCloudMaster->cloudMaxSpeed, mCloudMaster->windForce));      // somebody waits for it
    return cloud != nullptr;
}

// ---------------------------------------------------------------- New clouds

SceneObject* CloudDensityController::CreateCloudWithSize(Vector3 location, int size)
{
    // Callers pass what is missing, which may be nothing.
    if (size <= 0)
        return nullptr;
    SceneObject* cloud = ObjectPool::Spawn(ObjectPool::ObjectType::kCloudCloud, location);
    if (!cloud)
        return nullptr;
    cloud->Get<CloudSizeController>()->SetSize(size);
    // A fresh number, so this cloud isn't taken for a part of another one.
    cloud->Get<CloudData>()->cloudId = mCloudMaster->CreateCloudId();
    return cloud;
}

bool CloudDensityController::SpawnCloud(bool isLevelStart)
{
    static constexpr int kLargestForBeginners = 15;         // no rain yet
    // With a target of 40 and 35 there, the new cloud gets a size of 5 at most, so the target
    // isn't overshot.
    const int missing = mCloudTargetAmount - mAmountOfClouds;
    const bool mayRain = TutorialSystem::IsTutorialFinished<TutorialMergeClouds>();
    const int size = std::min(ChooseRandomCloudSize(), mayRain ? missing : std::min(missing, kLargestForBeginners));
    return CreateCloudWithSize(CalculateRandomStartLocation(isLevelStart, size), size) != nullptr;
}

int CloudDensityController::ChooseRandomCloudSize() const
{
    // Each row holds the upper end of its share of the draw and its range of sizes. A draw of 0.4
    // passes 0.15 and 0.3 and stops at 0.5, the row from 4 to 8.
    static constexpr struct
    {
        float upTo;
        int from;
        int end;
    } kSizes[] = { { 0.15f, 1, 2 }, { 0.3f, 2, 4 }, { 0.5f, 4, 8 }, { 0.75f, 8, 16 }, { 0.9f, 16, 32 }, { 1, 32, 33 } };

    const bool mayRain = TutorialSystem::IsTutorialFinished<TutorialMergeClouds>();
    // Below 0.7 the search stops at the row up to 0.75 at the latest, so beginners get no size
    // from the two largest rows. The draw never reaches 1, so the search can't run past the table.
    const float choice = Random::HalfOpen(0, mayRain ? 1 : 0.7f);
    const auto* sizes = std::begin(kSizes);
    while (choice >= sizes->upTo)
        ++sizes;
    return Random::Int(sizes->from, sizes->end);
}

Vector3 CloudDensityController::CalculateRandomStartLocation(bool isLevelStart, int cloudSize) const
{
    if (!mConstraints)
        return {};
    static constexpr float kOutside = 5;
    const float left = mConstraints->worldMin.x;
    const float right = mConstraints->worldMax.x;
    const float z = Random::Float(mConstraints->worldMin.y, mConstraints->worldMax.y);
    const float y = mConstraints->GetCloudLayerHeight(z);
    // At the start clouds may lie anywhere across the world, even in view.
    if (isLevelStart)
        return { Random::Float(left, right), y, z };

    // Large ones come with the wind. None appears in view.
    float x = mCloudMaster->windForce > 0 ? left - kOutside : right + kOutside;
    // Small clouds may turn up on either side, even against the wind.
    if (cloudSize < CloudSizeController::MIN_SIZE_TO_TINT_OBJECTS)
        x = Random::Float(left - kOutside, right + kOutside);
    const float leftEdge = mCloudMaster->GetLeftBoundForDepth(z);
    const float rightEdge = mCloudMaster->GetRightBoundForDepth(z);
    // A place in view is moved to the nearer edge: with edges at -10 and 10, -3 becomes -10 and 4
    // becomes 10.
    if (x > leftEdge && x < rightEdge)
        x = x < (leftEdge + rightEdge) / 2 ? leftEdge : rightEdge;
    return { x, y, z };
}
}
