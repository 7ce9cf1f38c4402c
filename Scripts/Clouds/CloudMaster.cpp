/*
 * Lets a wind wander at random, works out which stretch of the sky the camera sees, and puts
 * things on the clouds' drawing layer. Update moves windForce at a rate that ChangeWind draws anew
 * at intervals; drifting clouds read that force and the speed limit derived from it. RemoveCloud
 * compares a cloud with the view, which is measured at most once a frame, and pools it only when
 * it is outside.
 */
#include "Scripts/Clouds/CloudMaster.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/WorldConstraints.h"

#include <algorithm>

namespace Cloud
{
const ComponentClass<CloudMaster> CloudMaster::registered = ComponentClass<CloudMaster>("Cloud.CloudMaster")
    .Interface<ISavegameSerializeable>()
    .Field("windChangeInterval", &CloudMaster::windChangeInterval)
    .Field("windChangeMin", &CloudMaster::windChangeMin)
    .Field("windChangeMax", &CloudMaster::windChangeMax)
    .Field("cloudMaxSpeed", &CloudMaster::cloudMaxSpeed)
    .Field("cloudMinSpeed", &CloudMaster::cloudMinSpeed)
    .Field("cloudBrakeForce", &CloudMaster::cloudBrakeForce)
    .Field("maxWindForce", &CloudMaster::maxWindForce)
    // It once rose by itself, and was saved like that. A storm brings its own.
    .Saved("saveWindForce", [](const CloudMaster& self) { return self.windForce; },
        [](CloudMaster& self, float force) { self.windForce = Clamp(force, -2.f, 2.f); });

// ---------------------------------------------------------------- Sizes

SizeCategory CloudMaster::GetCloudCategory(int size)
{
    using enum SizeCategory;
    // A category's value is the smallest size that belongs to it, so the list must rise: the last
    // one reached wins. A size below them all stays kNone.
    SizeCategory found = kNone;
    for (const SizeCategory category : { kSmall, kMedium, kBig, kLarge, kRain, kThunder })
        if (size >= static_cast<int>(category))
            found = category;
    return found;
}

// By the picture's name: "sheep_body_small".
int CloudMaster::GetCloudSizeForDeadSheep(const Sprite& sprite)
{
    const std::vector<std::string> words = Text::Split(sprite.name(), "_");
    const std::string part = words.size() > 1 ? words[1] : "";
    // A body gives 2 and a small body 1, a nose or head 1. A name without an underscore has no
    // second word and gives 0.
    if (part == "body")
        return words.size() > 2 && words[2] == "small" ? 1 : 2;
    return part == "nose" || part == "head" ? 1 : 0;
}

// ---------------------------------------------------------------- What else is in the sky

static bool IsInSky(const SceneObject& thing)
{
    // Half a unit below the layer counts as sky already. The height is asked for at the thing's
    // own depth.
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const Vector3 position = thing.transform()->position();
    return world && position.y > world->GetCloudLayerHeight(position.z) - 0.5f;
}

bool CloudMaster::DrawInSkyOrBelow(const SceneObject& thing, bool wasInSky)
{
    // The renderers are touched only when the thing crosses the border, so the caller must pass in
    // the result of the last call.
    const bool isInSky = IsInSky(thing);
    if (isInSky != wasInSky)
        Draw(thing, isInSky, SORTING_LAYER_CLOUD_ORDER);
    return isInSky;
}

void CloudMaster::DrawInSky(const SceneObject& thing) { Draw(thing, true, SORTING_LAYER_CLOUD_ORDER); }

// Afterwards it may still be up there.
void CloudMaster::DrawBeforeClouds(const SceneObject& thing, bool before)
{
    // The bool counts as 0 or 1: order 16 puts it before the clouds, 15 among them. Below the sky,
    // Draw ignores the order and uses 0.
    Draw(thing, before || IsInSky(thing), SORTING_LAYER_CLOUD_ORDER + before);
}

void CloudMaster::Draw(const SceneObject& thing, bool isInSky, int order)
{
    for (Renderer* renderer : thing.AllInChildren<Renderer>(Inactive::Include))
    {
        renderer->setSortingLayer(isInSky ? SORTING_LAYER_CLOUD_NAME : "Default");
        renderer->setSortingOrder(isInSky ? order : 0);
    }
}

// ---------------------------------------------------------------- Wind

void CloudMaster::Created()
{
    mDensityController = Get<CloudDensityController>();
    mConstraints = GlobalGameObjects::WorldConstraints();
}

void CloudMaster::Start()
{
    // Drawn before the limit is raised: with a limit of 2 the first wind lies between -1 and 1,
    // afterwards it can grow to 5.
    windForce = 0.5f * Random::Float(-maxWindForce, maxWindForce);
    maxWindForce = 5;
    minWindForce = 0.25f;
}

void CloudMaster::Update()
{
    mWindTimer -= Time::DeltaTime();
    if (mWindTimer <= 0)
        ChangeWind();
    windForce = Clamp(windForce + mWindChange * Time::DeltaTime(), -maxWindForce, maxWindForce);
}

// The wind rises and falls at random. When it has died down it begins anew, perhaps from the other side.
void CloudMaster::ChangeWind()
{
    mWindTimer = windChangeInterval;
    mWindChange = Random::Float(windChangeMin, windChangeMax);
    // The rate is drawn positive, so only this turn makes it negative. A wind stronger than the
    // rate turns in half of the cases, a weaker one in 5 of 100.
    const bool turns = Random::Chance(0.5f) && (std::abs(windForce) > std::abs(mWindChange) || Random::Chance(0.1f));
    if (turns)
        mWindChange = -mWindChange;
    // A wind weaker than the minimum jumps to it on the side of the new rate: with a minimum of
    // 0.25, 0.2 becomes -0.25 if the rate is negative.
    if (std::abs(windForce) < minWindForce)
        windForce = Sign(mWindChange) * minWindForce;
}

float CloudMaster::GetCloudMaxSpeed() const
{
    // Up to half of the greatest wind the limit stays as it is, then it grows to double. With a
    // greatest wind of 5, a force of 3.75 gives 1.5 times cloudMaxSpeed.
    const float moderate = maxWindForce / 2;
    const float excess = std::abs(windForce) - moderate;
    return excess > 0 ? (1 + excess / moderate) * cloudMaxSpeed : cloudMaxSpeed;
}

// ---------------------------------------------------------------- The sky in view

const CloudMaster::Band& CloudMaster::Bounds()
{
    const Camera* camera = Camera::Game();
    // Without a camera or constraints the last band is returned, which is all zeros if none was
    // measured yet.
    if (mLastUpdated == Time::Frame() || !camera || !mConstraints)
        return mBand;
    mLastUpdated = Time::Frame();
    static constexpr float kMargin = 2;                     // half a large cloud
    const float pitch = camera->transform()->eulerAngles().x * Maths::kDegreesToRadians;
    const auto xAt = [&](int screenX, float z) {
        // The depth is measured along z, but ScreenToWorld wants the distance along the tilted
        // line of sight, which is longer by 1 / cos(pitch).
        const float distance = (z - camera->transform()->position().z) / std::cos(pitch);
        return camera->ScreenToWorld({ static_cast<float>(screenX), static_cast<float>(Screen::Height()) / 2, distance }).x;
    };
    const float back = mConstraints->worldMax.y;
    const float front = mConstraints->worldMin.y;
    mBand = { xAt(0, back) - kMargin, xAt(Screen::Width(), back) + kMargin, xAt(0, front) - kMargin, xAt(Screen::Width(), front) + kMargin };
    return mBand;
}

float CloudMaster::PartOfDepth(float z) const
{
    // The y of the world's limits is a depth along z here: 0 is the front edge, 1 the back.
    return mConstraints ? InverseLerp(mConstraints->worldMin.y, mConstraints->worldMax.y, z) : 0;
}

float CloudMaster::GetLeftBoundForDepth(float z) { return Lerp(leftBoundFront(), leftBoundBack(), PartOfDepth(z)); }
float CloudMaster::GetRightBoundForDepth(float z) { return Lerp(rightBoundFront(), rightBoundBack(), PartOfDepth(z)); }

// ---------------------------------------------------------------- Clouds for the player

SceneObject* CloudMaster::CreateCloud(Vector3 location, int size)
{
    SceneObject* cloud = mDensityController->CreateCloudWithSize(location, size);
    if (cloud)
        clouds.emplace_back(cloud);
    return cloud;
}

void CloudMaster::Forget(SceneObject* cloud) { std::erase(clouds, Ref(cloud)); }

void CloudMaster::RemoveCloud(SceneObject* cloud)
{
    // It leaves the list even if it is still in view. CloudDrifting calls again on later updates
    // while the cloud is outside the pasture, so it is pooled once the camera no longer sees it.
    Forget(cloud);
    const Vector3 position = cloud->transform()->position();
    if (position.x >= GetLeftBoundForDepth(position.z) && position.x <= GetRightBoundForDepth(position.z))
        return;
    TutorialSystem::OnObjectRemoved(cloud);
    ObjectPool::GetInstance().PoolObject(cloud, ObjectPool::ObjectType::kCloudCloud, 0, true);
}
}
