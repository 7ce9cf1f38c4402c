/*
 * Moves a heart through its life: Update lets it rise to the height of the clouds, then counts
 * down to its end, and pulls the nearest cloud closer while the player holds the heart. A cloud
 * can meet it in two ways, by touching its collider or by overlapping it on the screen, and both
 * end in MeetCloud, which starts a birth or refuses it. Birth and timeout share Dissolve, which
 * shrinks the heart and gives it back to the pool. From then on mIsLeaving keeps the other paths
 * from acting on it, until OnActivated resets the state for the next use.
 */
#include "Scripts/Sheep/LoveHeartController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDrifting.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldConstraints.h"

#include <algorithm>
#include <limits>

class TutorialHeart;

static constexpr float kAtTheTop = 0.01f;                   // so near its height it has arrived

const ComponentClass<LoveHeartController> LoveHeartController::registered = ComponentClass<LoveHeartController>("LoveHeartController")
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .Field("ascendingVelocity", &LoveHeartController::ascendingVelocity)
    .Field("timeToDissolve", &LoveHeartController::timeToDissolve)
    .Field("timeBetweenTwoCheckForCloud", &LoveHeartController::timeBetweenTwoCheckForCloud)
    .Saved("position", &LoveHeartController::Position, &LoveHeartController::SetPosition)
    .Saved("destinationHeight", [](const LoveHeartController& heart) { return heart.mDestinationHeight; }, &LoveHeartController::SetDestinationHeight)
    .Saved("timeToRemove", [](const LoveHeartController& heart) { return heart.mTimeToDissolve; }, &LoveHeartController::SetTimeToRemove)
    .SavedField("shouldAutoRemove", &LoveHeartController::autoRemove);

// Without a world the height is 0, so that a heart above the ground counts as arrived and starts
// its countdown.
static float HeightOfClouds(float z)
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    return world ? world->GetCloudLayerHeight(z) : 0;
}

// ---------------------------------------------------------------- Coming and going

void LoveHeartController::Created()
{
    mShadow = Get<ShadowMeshGenerator>();
    mInputHandler = Get<InputHandler>();
}

// Pooled hearts are used again, so what the last life left behind is reset here, including the
// scale that Dissolve shrank. Saved values have to be applied after this, as it overwrites the
// height, the time left and autoRemove.
void LoveHeartController::OnActivated()
{
    transform()->setLocalScale(Vector3::one());
    mDestinationHeight = HeightOfClouds(transform()->position().z);
    mTimeToDissolve = timeToDissolve;
    // At 0 the first call of PullCloud searches at once instead of waiting for the interval.
    mTimeToCheckForClosestCloud = 0;
    autoRemove = true;
    mIsLeaving = false;
    mClosestCloud = nullptr;
    mRefusedClouds.clear();
}

void LoveHeartController::RemoveAnimated()
{
    // A second call would drop petals again and pool the same heart twice.
    if (mIsLeaving)
        return;
    DropPetals();
    StartRoutine(Dissolve());
}

void LoveHeartController::DropPetals() const
{
    for (int i = 0; i < PETALS_ON_DISSOLVE; ++i)
    {
        // A small random shift for each petal, so that they don't all start from one point.
        const Vector3 offset(Random::Float(-0.1f, 0.1f), Random::Float(-0.1f, 0.1f), 0);
        ResourceManager::SpawnResources(Resource::Petal, 1, transform()->position() + offset, 5);
    }
}

Routine LoveHeartController::Dissolve()
{
    static constexpr float kSeconds = 0.2f;
    mIsLeaving = true;
    // A heart that is on its way out must not get into a saved game, or it would come back on
    // loading.
    Get<SaveGameObjectPool>()->save = false;
    for (float time = 0; time < kSeconds; time += Time::DeltaTime())
    {
        // Shrinks evenly with time: after 0.05 of the 0.2 seconds the scale is 0.75.
        transform()->setLocalScale(Vector3::one() * (1 - time / kSeconds));
        co_await NextFrame();
    }
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kSheepHeart, 0, true);
}

// ---------------------------------------------------------------- Each frame

bool LoveHeartController::IsTouched() const { return mInputHandler && mInputHandler->HasUserInput(); }

void LoveHeartController::Update()
{
    if (mIsLeaving)
        return;
    if (IsTouched())                                        // the clouds are higher in the back, where it may be carried
        mDestinationHeight = HeightOfClouds(transform()->position().z);
    // Only a heart at the top pulls clouds and counts down. One that is already above its height
    // stays there, as nothing here lowers it.
    if (transform()->position().y < mDestinationHeight - kAtTheTop)
        Rise();
    else
    {
        if (IsTouched())
            PullCloud();
        CountDown();
    }
    // The last answer goes back in as the current state, and this comes after Rise so that it
    // judges the new height.
    mIsInSky = Cloud::CloudMaster::DrawInSkyOrBelow(*object(), mIsInSky);
    // Runs at any height, so a cloud dragged onto a heart that still rises counts too.
    FindCloudInHand();
}

void LoveHeartController::Rise()
{
    Vector3 position = transform()->position();
    // The minimum keeps a long frame from carrying it past its height.
    position.y = std::min(position.y + ascendingVelocity * Time::DeltaTime(), mDestinationHeight);
    transform()->setPosition(position);
    // The shadow has to be told of each move.
    if (mShadow)
        mShadow->SetDirty();
}

void LoveHeartController::CountDown()
{
    // With autoRemove off, the time left stands still rather than running out unseen.
    if (!autoRemove)
        return;
    mTimeToDissolve -= Time::DeltaTime();
    if (mTimeToDissolve < 0)
        RemoveAnimated();
}

// ---------------------------------------------------------------- Clouds

void LoveHeartController::PullCloud()
{
    // The cloud found stays the target until it is out of range or gone, so the physics query
    // isn't made each frame.
    if (!mClosestCloud)
    {
        mTimeToCheckForClosestCloud -= Time::DeltaTime();
        if (mTimeToCheckForClosestCloud > 0)
            return;
        mClosestCloud = FindClosestCloud();
        if (!mClosestCloud)
        {
            // Added rather than set, so the time by which the last check came late is taken off
            // the next wait.
            mTimeToCheckForClosestCloud += timeBetweenTwoCheckForCloud;
            return;
        }
    }
    const Vector3 way = transform()->position() - mClosestCloud->transform()->position();
    // The pull fades with the square of the distance: 1 - 4/16 = 0.75 units per second at a
    // distance of 2, and 0 at 4. Beyond that it is negative and would push the cloud away, so the
    // cloud is let go.
    const float pull = 1 - way.sqrMagnitude() / (MAX_ATTRACTION_DISTANCE * MAX_ATTRACTION_DISTANCE);
    if (pull < 0)
    {
        // The timer is still at or below 0 from the search that found this cloud, so the next call
        // searches again at once.
        mClosestCloud = nullptr;
        return;
    }
    mClosestCloud->transform()->Translate(way.normalized() * (pull * Time::DeltaTime() * ATTRACTION_FACTOR));
    // Can be used without a check because FindClosestCloud passes over colliders that have no
    // CloudDrifting.
    mClosestCloud->Get<Cloud::CloudDrifting>()->ForceStop();
    if (auto* shadow = mClosestCloud->Get<ShadowMeshGenerator>())
        shadow->SetDirty();
}

SceneObject* LoveHeartController::FindClosestCloud() const
{
    static const uint32_t clouds = Layers::Mask({ "Clouds" });
    const Vector3 position = transform()->position();
    SceneObject* closest = nullptr;
    float closestDistance = std::numeric_limits<float>::max();
    for (const Collider* collider : Physics::Sphere(position, MAX_ATTRACTION_DISTANCE, clouds))
    {
        // Squared distances give the same order and save the root. The query goes by the
        // collider's shape, so a centre may lie beyond the radius; PullCloud then lets that cloud
        // go.
        const float distance = (collider->transform()->position() - position).sqrMagnitude();
        if (distance <= 0 || distance >= closestDistance || !collider->Get<Cloud::CloudDrifting>())
            continue;
        closest = collider->object();
        closestDistance = distance;
    }
    return closest;
}

void LoveHeartController::ContactStays(Collider& other)
{
    const auto* cloud = other.Get<Cloud::CloudData>();
    // One of the two must be in the player's hand; a cloud that merely drifts into the heart does
    // nothing.
    if (!cloud || !(cloud->userControlled || IsTouched()))
        return;
    // Large colliders can touch while their centres are far apart, so the centres must also be
    // less than 4 units from each other.
    if ((other.transform()->position() - transform()->position()).sqrMagnitude() < MAX_ATTRACTION_DISTANCE * MAX_ATTRACTION_DISTANCE)
        MeetCloud(*cloud);
}

static Rect OnScreen(const Collider& thing, const Camera& camera, float size)
{
    const Bounds bounds = thing.bounds();
    // Without a z part both corners lie at the depth of the centre, and the thickness of the thing
    // doesn't change its rectangle.
    const Vector3 half = Vector3(bounds.extents.x, bounds.extents.y, 0) * size;
    const Vector2 low = camera.WorldToScreen(bounds.center - half);
    const Vector2 high = camera.WorldToScreen(bounds.center + half);
    return { low.x, low.y, high.x - low.x, high.y - low.y };
}

// How far behind one another they are can't be seen: a cloud is dragged onto the heart when they meet on the screen.
bool LoveHeartController::Covers(const SceneObject& cloud, float size) const
{
    const Camera* camera = Camera::Game();
    const auto* heart = Get<Collider>();
    const auto* shape = cloud.Get<Collider>();
    if (!camera || !heart || !shape)
        return false;
    // Only the heart is scaled by size; the cloud keeps its own.
    const Rect own = OnScreen(*heart, *camera, size);
    const Rect other = OnScreen(*shape, *camera, 1);
    // Two rectangles overlap when they do so on both axes. Edges that just touch don't count.
    return own.x < other.xMax() && other.x < own.xMax() && own.y < other.yMax() && other.y < own.yMax();
}

void LoveHeartController::FindCloudInHand()
{
    constexpr float kLeft = 1.5f;                           // so much larger a heart it must leave
    // Clouds are forgotten later than they are met, so a hand that trembles at the edge doesn't
    // bring the popup again. If the heart reaches 10 pixels from its centre and the cloud 20, they
    // meet at less than 30 and part at 35.
    std::erase_if(mRefusedClouds, [&](const Ref<SceneObject>& cloud) { return !cloud || !Covers(*cloud, kLeft); });
    // Looks only at clouds in the player's hand. A heart that is carried to a resting cloud is
    // left to ContactStays.
    for (const SceneObject* cloud : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud))
        if (const auto* data = cloud->Get<Cloud::CloudData>(); data && data->userControlled && Covers(*cloud, 1))
            return MeetCloud(*data);
}

void LoveHeartController::MeetCloud(const Cloud::CloudData& cloud)
{
    // Both paths can report the same cloud, even for several frames; one birth for each heart and
    // cloud is enough.
    if (mIsLeaving || cloud.givingBirth)
        return;
    FlockManager* flock = GlobalGameObjects::FlockManager();
    // A full flock refuses the lamb, but not before the tutorial of the heart is finished, so that
    // it can be completed in any case.
    if (flock && !flock->IsNewSheepAllowed() && TutorialSystem::IsTutorialFinished<TutorialHeart>())
    {
        // Once is enough, also for who picks it up again to carry it away.
        if (std::find(mRefusedClouds.begin(), mRefusedClouds.end(), cloud.object()) != mRefusedClouds.end())
            return;
        mRefusedClouds.emplace_back(cloud.object());
        return flock->ShowTooManySheepPopup();
    }
    // Starts Dissolve directly and not through RemoveAnimated, as a heart that becomes a lamb
    // drops no petals.
    StartRoutine(Dissolve());
    cloud.Get<Cloud::CloudSizeController>()->OnBirth(0.4f);
    const Vector3 position = transform()->position();
    TutorialSystem::FinishTutorial<TutorialHeart>(0, false, position + Checkmark::OFFSET_SHEEP);
    Sound::Play("BirthBabyAppears", { .position = position });
}

// ---------------------------------------------------------------- Saved games

Vector3 LoveHeartController::Position() const { return transform()->position(); }
void LoveHeartController::SetPosition(Vector3 position) { transform()->setPosition(position); }

// A damaged save may name a height that it never reaches, and a day that it waits there.
void LoveHeartController::SetDestinationHeight(float height)
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    // worldMax.y is passed as the z, so the limit is the cloud layer at that edge of the world.
    // Without a world the height is taken as it is.
    mDestinationHeight = world ? Clamp(height, 0.f, world->GetCloudLayerHeight(world->worldMax.y)) : height;
}

// With a timeToDissolve of 3, a saved 10 becomes 3 and a saved -2 becomes 0, which runs out on the
// first countdown at the top.
void LoveHeartController::SetTimeToRemove(float seconds) { mTimeToDissolve = Clamp(seconds, 0.f, timeToDissolve); }
