#include "Scripts/Clouds/CloudDensityController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/WorldConstraints.h"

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
    Helper::RunAfterLoading(*this, [this] { SpawnInitialClouds(); });
}

// No weather asks for more than a few times the ordinary amount; a damaged save may.
void CloudDensityController::LoadTargetAmount(int amount) { mCloudTargetAmount = Clamp(amount, 0, 10 * DEFAULT_CLOUD_AMOUNT); }

void CloudDensityController::SpawnInitialClouds()
{
    while (mAmountOfClouds < mCloudTargetAmount && SpawnCloud(true))
    {
    }
    spawnTimer = 0;
}

void CloudDensityController::Update()
{
    const StateHandler* state = GlobalGameObjects::StateHandler();
    if (!state || state->GetState() != StateHandler::State::Game)
        return;
    if (spawnTimer > 0)
        spawnTimer -= Time::DeltaTime();
    if (mAmountOfClouds < mCloudTargetAmount && spawnTimer <= 0 && SpawnCloud(false))
        spawnTimer = MIN_SPAWN_INTERVAL;
}

// ---------------------------------------------------------------- New clouds

SceneObject* CloudDensityController::CreateCloudWithSize(Vector3 location, int size)
{
    if (size <= 0)
        return nullptr;
    SceneObject* cloud = ObjectPool::GetInstance().GetObject(ObjectPool::ObjectType::kCloudCloud, 0, false, true, location);
    if (!cloud)
        return nullptr;
    cloud->Get<CloudSizeController>()->SetSize(size);
    cloud->Get<CloudData>()->cloudId = mCloudMaster->CreateCloudId();
    return cloud;
}

bool CloudDensityController::SpawnCloud(bool isLevelStart)
{
    static constexpr int kLargestForBeginners = 15;         // no rain yet
    const int missing = mCloudTargetAmount - mAmountOfClouds;
    const bool mayRain = TutorialSystem::IsTutorialFinished<TutorialMergeClouds>();
    const int size = std::min(ChooseRandomCloudSize(), mayRain ? missing : std::min(missing, kLargestForBeginners));
    return CreateCloudWithSize(CalculateRandomStartLocation(isLevelStart, size), size) != nullptr;
}

int CloudDensityController::ChooseRandomCloudSize() const
{
    static constexpr struct
    {
        float upTo;
        int from;
        int end;
    } kSizes[] = { { 0.15f, 1, 2 }, { 0.3f, 2, 4 }, { 0.5f, 4, 8 }, { 0.75f, 8, 16 }, { 0.9f, 16, 32 }, { 1, 32, 33 } };

    const bool mayRain = TutorialSystem::IsTutorialFinished<TutorialMergeClouds>();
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
    if (isLevelStart)
        return { Random::Float(left, right), y, z };

    // Large ones come with the wind. None appears in view.
    float x = mCloudMaster->windForce > 0 ? left - kOutside : right + kOutside;
    if (cloudSize < CloudSizeController::MIN_SIZE_TO_TINT_OBJECTS)
        x = Random::Float(left - kOutside, right + kOutside);
    const float leftEdge = mCloudMaster->GetLeftBoundForDepth(z);
    const float rightEdge = mCloudMaster->GetRightBoundForDepth(z);
    if (x > leftEdge && x < rightEdge)
        x = x < (leftEdge + rightEdge) / 2 ? leftEdge : rightEdge;
    return { x, y, z };
}
}
