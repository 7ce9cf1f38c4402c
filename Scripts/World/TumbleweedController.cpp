/*
 * Keeps eight slots of tumbleweed and turns the wind into a push, a top speed and a time between
 * launches. The slots are filled once, from saved objects or the pool; after that a launch just
 * moves a switched-off one to the windward side and switches it on. The tumbleweeds read push and
 * speed from here in their own updates and switch themselves off when they have left. OnChanged
 * gives them back and stops the launches.
 */
#include "Scripts/World/TumbleweedController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/Tumbleweed.h"
#include "Scripts/World/WorldConstraints.h"

#include <cmath>
#include <limits>

const ComponentClass<TumbleweedController> TumbleweedController::registered =
    ComponentClass<TumbleweedController>("TumbleweedController").Base<EnvironmentSpecificObject>();

static constexpr auto kType = ObjectPool::ObjectType::kPropTumbleweed;
static constexpr float kOutOfView = 7;                      // beyond the pasture's sides
static constexpr Vector3 kParkingPlace{ 1000, 1000, 1000 };

void TumbleweedController::Initialze(bool isGameStart)
{
    mConstraints = GlobalGameObjects::WorldConstraints();
    mMaster = GlobalGameObjects::CloudMaster();
    spawnTimer = 5;
    // At game start the slots are filled after loading, or the saved tumbleweeds wouldn't be there
    // to be found.
    if (isGameStart)
        Helper::RunAfterLoading(*this, [this] { CreateTumbleweeds(); });
    else
        CreateTumbleweeds();
}

// Tumbleweed that was saved is taken before new ones come from the pool.
void TumbleweedController::CreateTumbleweeds()
{
    ObjectPool& pool = ObjectPool::GetInstance();
    const std::vector<SceneObject*> present = pool.GetObjectsInPasture(kType);
    for (size_t i = 0; i < tumbleweeds.size(); ++i)
    {
        // With three in the pasture, slots 0 to 2 take those as they are, and 3 to 7 get new ones,
        // parked far away and switched off.
        const bool isPresent = i < present.size();
        SceneObject* weed = isPresent ? present[i] : ObjectPool::Spawn(kType, kParkingPlace);
        if (!weed)
            continue;
        tumbleweeds[i] = weed;
        if (auto* rolling = weed->Get<Tumbleweed>())
            rolling->mController = this;
        if (!isPresent)
            weed->setActive(false);
    }
}

void TumbleweedController::OnChanged()
{
    // A time that won't run out: no launch until Initialze sets the timer again.
    spawnTimer = std::numeric_limits<float>::max();
    for (Ref<SceneObject>& weed : tumbleweeds)
    {
        const auto* mark = weed ? weed->Get<SaveGameObjectPool>() : nullptr;
        if (mark && mark->type != ObjectPool::ObjectType::kNone)
            ObjectPool::GetInstance().PoolObject(weed, mark->type, 0, object()->activeInTree());
        weed = {};
    }
}

void TumbleweedController::Update()
{
    if (!mMaster || !mConstraints)
        return;
    const float wind = mMaster->windForce;
    const float strength = std::min(std::abs(wind), maxSpeedFactor);
    // A wind of -2.5 is cut to 1.75 and gives a push of -5.25 and a top speed of 1.75. A wind of
    // 0.5 pushes with 1.5, but the top speed doesn't fall below 1.25.
    mMovementFactor = 3 * (wind < 0 ? -strength : strength);
    mMaxSpeed = Lerp(minSpeedFactor, maxSpeedFactor, Clamp01((strength - minSpeedFactor) / (maxSpeedFactor - minSpeedFactor)));

    spawnTimer -= Time::DeltaTime();
    if (spawnTimer > 0)
        return;
    // A wind of 3.2 counts as 4, so the wait is 3.75 to 18.75 seconds. Up to 1 it stays at 15 to
    // 75.
    spawnTimer = Random::Float(15, 75) / std::ceil(Clamp(std::abs(wind), 1.f, 5.f));
    Spawn(wind);
}

void TumbleweedController::Spawn(float wind)
{
    for (size_t i = 0; i < tumbleweeds.size(); ++i)
    {
        const Ref<SceneObject>& weed = tumbleweeds[i];
        if (!weed)
            Extensions::Log(*this, false, "Tumbleweed {0} is null.", i);
        // The first one that waits is taken. If none does, this launch is dropped, as the timer
        // has already been drawn anew.
        if (!weed || weed->active())
            continue;
        const float x = wind > 0 ? mConstraints->worldMin.x - kOutOfView : mConstraints->worldMax.x + kOutOfView;
        weed->transform()->setPosition({ x, 0, Random::Float(mConstraints->worldMin.y, mConstraints->worldMax.y) });
        if (auto* body = weed->Get<PhysicObject>())
            body->Reset();                              // the wind may have turned since it left
        return weed->setActive(true);
    }
}
