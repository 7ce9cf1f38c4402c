/*
 * Runs the showers of a cloud, the watering below it and its puddles. AfterUpdate measures the
 * speed, moves the drops along with the cloud and, for the rain category, runs the timer that
 * switches between shower and pause. During a shower RainOnTargets shares out the rain once a
 * second and leaves the untaken part in mRainLeftFactor, which sets how fast UpdatePosition counts
 * down to the next puddle. StartRain and StopRain set and clear mRain, and everything else asks it
 * whether it rains.
 */
#include "Scripts/Clouds/RainController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Ticker.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/Rain.h"
#include "Scripts/Clouds/RainTarget.h"
#include "Scripts/Clouds/WetGround.h"
#include "Scripts/Consumable/PuddleWaterController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>

namespace Cloud
{
const ComponentClass<RainController> RainController::registered = ComponentClass<RainController>("Cloud.RainController")
    .Interface<IPoolable>()
    .Field("minTimeToRain", &RainController::minTimeToRain)
    .Field("maxTimeToRain", &RainController::maxTimeToRain)
    .Field("minTimeToAllowItemSpawnItemByItself", &RainController::minTimeToAllowItemSpawnItemByItself)
    .Field("maxTimeToAllowItemSpawnItemByItself", &RainController::maxTimeToAllowItemSpawnItemByItself)
    .Field("heightOffset", &RainController::heightOffset)
    .Field("rainPerSecond", &RainController::rainPerSecond)
    .Field("rainRadius", &RainController::rainRadius);

void RainController::Start()
{
    mCloudData = Get<CloudData>();
    mRainTimer = GetRainDuration();
    mAutomaticalSpawnTimer = Random::Float(minTimeToAllowItemSpawnItemByItself, maxTimeToAllowItemSpawnItemByItself);
    mLastposition = transform()->position();
}

int RainController::CountRainingClouds()
{
    return static_cast<int>(std::ranges::count_if(ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud), [](const SceneObject* cloud) {
        const auto* rain = cloud->Get<RainController>();
        return rain && rain->IsRaining();
    }));
}

float RainController::GetRainDuration() const { return Random::Float(minTimeToRain, maxTimeToRain); }

// ---------------------------------------------------------------- Showers

void RainController::StartRain(float rainDuration)
{
    mRainTimer = rainDuration;
    if (IsRaining())
        return;
    const Vector3 position = transform()->position();
    // The drops wait at y -50, because the first UpdatePosition only sets mUpdateRainPosition; the
    // second one moves them below the cloud.
    SceneObject* drops = ObjectPool::Spawn(ObjectPool::ObjectType::kCloudParticle, Vector3(position.x, -50, position.z));
    mRain = drops ? drops->Get<Rain>() : nullptr;
    if (!mRain)
        return;
    drops->SetParent(object()->parent());
    mUpdateRainPosition = false;
    mRain->StartRain();
    mRainAction = StartRoutine(RainOnTargets());
    // Comes after mRain is set, so that this cloud can be counted as well.
    AchievementManager::SetProgress(Achievements::RAIN_MAKER, CountRainingClouds());
}

void RainController::StopRain()
{
    if (!IsRaining())
        return;
    mRain->StopRain();
    // The Rain fades out and goes back to the pool by itself, so it must not be used from here on.
    mRain = {};
    // With 0.1 seconds left, the next shower would drop a puddle almost at once.
    mTimeToSpawnItem = std::max(mTimeToSpawnItem, 0.5f);
    StopRoutine(mRainAction);
    // From now on the same timer measures the pause.
    mRainTimer = GetRainDuration();
}

void RainController::AfterUpdate()
{
    MeasureSpeed();
    if (IsRaining())
        UpdatePosition();
    if (mCloudData->category == SizeCategory::kRain)
        UpdateRainTimer();
}

// Over about a tick: a fast display shows several frames between two places of a finger.
void RainController::MeasureSpeed()
{
    static constexpr float kMovesFast = 0.0025f;
    static constexpr float kShortest = 0.7f * Ticker::kTick;
    mTimeSinceMeasured += Time::DeltaTime();
    if (mTimeSinceMeasured < kShortest)
        return;
    const Vector3 position = transform()->position();
    // Converted to the way of one tick: what was covered in 0.8 ticks is divided by 0.8, so the
    // limit means the same at any frame rate.
    const Vector3 step = (position - mLastposition) * (Ticker::kTick / mTimeSinceMeasured);
    mMovesFast = Ticker::kTick * step.sqrMagnitude() > kMovesFast;
    mLastposition = position;
    mTimeSinceMeasured = 0;
}

void RainController::UpdatePosition()
{
    const Vector3 position = transform()->position();
    const float height = position.y - heightOffset;
    if (std::exchange(mUpdateRainPosition, true))
        mRain->transform()->setPosition({ position.x, height, position.z });
    mRain->FallFrom(height);

    const bool isHeld = mCloudData->userControlled;
    // A puddle needs a calm hand: each fast movement starts the countdown again at 3 seconds.
    if (isHeld && mMovesFast)
        mTimeToSpawnItem = DEFAULT_TIME_TO_SPAWN_ITEM;
    // When nobody takes in rain, the factor is 1 and the puddle comes after 3 seconds; at the
    // lowest factor, 0.25, it takes 12.
    mTimeToSpawnItem -= Time::DeltaTime() * mRainLeftFactor;
    if (mTimeToSpawnItem <= 0 && (isHeld || mAutomaticalSpawnTimer <= 0))
        SpawnItem();
    if (isHeld)
        SoakGround();
}

// Whoever sees nothing for seconds lets go too early.
void RainController::SoakGround()
{
    // With 3 seconds left it is 0, with 1.5 it is 0.5, and at the end 1. The place comes from the
    // same search as the puddle's, so the wet spot shows where it will be.
    const float part = 1 - mTimeToSpawnItem / DEFAULT_TIME_TO_SPAWN_ITEM;
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    const std::optional<Vector3> place = part > 0 && ground ? FindRoomForPuddle(*ground) : std::nullopt;
    if (!place)
        mWetGround = {};                                            // it dries
    else if (mWetGround || (mWetGround = WetGround::Create()))
        mWetGround->Soak(*place, part);
}

// While the player holds it, the shower lasts. One that grew in the hand needs no second touch.
void RainController::UpdateRainTimer()
{
    const bool isHeld = mCloudData->userControlled;
    // Holding the cloud stops the timer. A shower that begins in the hand gets 1 to 3 seconds,
    // which run only after it is let go.
    if (!isHeld)
        mRainTimer -= Time::DeltaTime();
    else if (!IsRaining())
        StartRain(Random::Float(1, 3));
    // A pause gives the countdown back, second for second, up to about its full length.
    if (!IsRaining() && mTimeToSpawnItem < DEFAULT_TIME_TO_SPAWN_ITEM)
        mTimeToSpawnItem += Time::DeltaTime();
    if (IsRaining() && !isHeld)
        mAutomaticalSpawnTimer -= Time::DeltaTime();
    if (mRainTimer > 0)
        return;
    if (IsRaining())
        return StopRain();
    // The pause is over. Outside the world's bounds no shower begins, and the duration becomes
    // another pause.
    const float duration = GetRainDuration();
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (world && world->IsInWorldBounds(transform()->localPosition()))
        StartRain(duration);
    else
        mRainTimer = duration;
}

// ---------------------------------------------------------------- Puddles

void RainController::SpawnItem()
{
    // Drawn again even if no place is found, so a free cloud waits for the new time before its
    // next try. A held one tries again in the next frame, as mTimeToSpawnItem stays at or below
    // zero.
    if (!mCloudData->userControlled)
        mAutomaticalSpawnTimer = Random::Float(minTimeToAllowItemSpawnItemByItself, maxTimeToAllowItemSpawnItemByItself);
    if (SpawnPuddle())
        mTimeToSpawnItem = DEFAULT_TIME_TO_SPAWN_ITEM;
}

bool RainController::SpawnPuddle() const
{
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    const std::optional<Vector3> place = ground ? FindRoomForPuddle(*ground) : std::nullopt;
    if (place)
        ground->SpawnPuddle(*place);
    return place.has_value();
}

// Right below the cloud. Whoever holds it over a house, a tree or a soaked flower gets the puddle at its foot, as far as
// the rain reaches.
std::optional<Vector3> RainController::FindRoomForPuddle(WorldGenerator& ground) const
{
    static const uint32_t things = Layers::Mask({ "CollideWithSheep", "Items", "CollisionObject3D" });
    constexpr float kRoom = 0.25f;
    const auto below = [&](Vector3 away) {
        const Vector3 place = transform()->position() + away;
        return Vector3(place.x, ground.GetGroundHeight(place) + 0.01f, place.z);
    };
    const std::vector<Collider*> taken = Physics::Sphere(below({}), kRoom, things);
    if (taken.empty())
        return below({});
    // Something that isn't drenched yet, or is a puddle already, should get the rain itself, so no
    // new puddle is put beside it.
    const auto drinks = [](const Collider* one) {
        const auto* target = one->InParents<RainTarget>();
        return target && (!target->isDrenched() || target->Get<PuddleWaterController>());
    };
    if (!mCloudData->userControlled || std::ranges::any_of(taken, drinks))
        return {};
    static constexpr Vector3 kWays[] = { { 0, 0, -1 }, { 0.7f, 0, -0.7f }, { -0.7f, 0, -0.7f }, { 1, 0, 0 }, { -1, 0, 0 } };      // where it's seen
    // With a radius of 1.2 the rings are at 0.5, 0.75 and 1, nearest first, with five places each.
    for (float distance = 2 * kRoom; distance <= rainRadius; distance += kRoom)
        for (const Vector3 way : kWays)
            if (const Vector3 place = below(way * distance); ground.IsInBounds(place) && !Physics::AnyInSphere(place, kRoom, things))
                return place;
    return {};
}

// ---------------------------------------------------------------- Watering

Routine RainController::RainOnTargets()
{
    while (true)
    {
        co_await Seconds(TIME_BETWEEN_RAIN_ON_TARGETS);
        // If the only target has room for 5 of 20, 15 are left and the factor is 0.75. The lower
        // limit lets a puddle come even when everything is taken in.
        mRainLeftFactor = IsRaining() && rainPerSecond > 0 ? std::max(Share(FindTargets()) / rainPerSecond, 0.25f) : 1;
    }
}

std::vector<RainTarget*> RainController::FindTargets() const
{
    static const uint32_t things = Layers::Mask({ "CollideWithSheep", "Items" });
    Vector3 place = mRain->transform()->position();
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        place.y = ground->GetGroundHeight(place);
    std::vector<RainTarget*> targets;
    // Several colliders can lead to the same target, which would otherwise get several shares.
    for (const Collider* collider : Physics::Sphere(place, rainRadius, things))
        if (auto* target = collider->Get<RainTarget>(); target && std::ranges::find(targets, target) == targets.end())
            targets.push_back(target);
    return targets;
}

// A plant that still has room takes in more while others are full.
float RainController::Share(std::vector<RainTarget*> targets) const
{
    static constexpr float kNothing = 0.001f;
    float left = rainPerSecond;
    bool wasFull = true;
    while (!targets.empty() && (left > kNothing || wasFull))
    {
        const float part = rainPerSecond / static_cast<float>(targets.size());
        const size_t before = targets.size();
        // Backwards, so that erasing a full target doesn't skip the one after it.
        for (size_t i = targets.size(); i-- > 0;)
        {
            left -= targets[i]->HitByRain(part);
            if (targets[i]->rainAmount() >= targets[i]->maxRainAmount())
                targets.erase(targets.begin() + static_cast<std::ptrdiff_t>(i));
        }
        wasFull = targets.size() < before;
    }
    return left;
}
}
