// What lives behind the main menu: sheep, grass and clouds of the menu's own.

#include "Scripts/Menu/MainMenuController.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/MainMenuBackground/MainMenuCloud.h"
#include "Scripts/Menu/MainMenuBackground/MainMenuGrass.h"
#include "Scripts/Menu/MainMenuBackground/MainMenuSheep.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

using Type = ObjectPool::ObjectType;

// None when the pool has no such thing here.
template <class T> T* MainMenuController::Spawn(Type type, Vector3 position)
{
    // The pool may return nothing, and then the list of background objects stays as it is; callers
    // here ignore the result, so a missing prop only leaves a gap.
    SceneObject* object = ObjectPool::Spawn(type, position);
    if (!object)
        return nullptr;
    object->Get<SaveGameObjectPool>()->save = false;
    object->SetParent(mBackgroundObjectContainer);
    // An object from the pool may still carry the component of an earlier use, so a new one is
    // added only if there is none.
    T* component = object->GetOrAdd<T>();
    mBackgroundObjects.emplace_back(component);
    return component;
}

// The caller picks the part of the width, the depth is random, and the height is read from the
// ground at that very spot.
static Vector3 OnGround(const ObjectBounds& box, float partOfWidth)
{
    const float x = LerpUnclamped(box.minX, box.maxX, partOfWidth);
    const float z = LerpUnclamped(box.minZ, box.maxZ, Random::Value());
    return { x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(x, z), z };
}

// Safe to call again: the old objects go back to the pool before the list is cleared and filled
// anew. Clouds have their bounds before any object is told that it was created.
void MainMenuController::SpawnBackgroundObjects()
{
    for (IMenuBackgroundObject* old : mBackgroundObjects)
        if (old)
            ObjectPool::GetInstance().TryToPoolObject(old->GetGameObject(), true);
    mBackgroundObjects.clear();
    if (!mBackgroundObjectContainer)
        mBackgroundObjectContainer = SceneObject::Create("MainMenuBackground");

    for (int i = 0; i < menuSheepAmount; ++i)
        Spawn<MainMenuSheep>(Type::kPropMenuSheep, OnGround(bounds, Random::Value()));
    // Grass keeps to between 33 and 99 per cent of the width, so the left third stays bare.
    for (int i = 0; i < menuGrassAmount; ++i)
        Spawn<MainMenuGrass>(Type::kPropMenuGrass, OnGround(bounds, 0.33f + 0.66f * Random::Value()));
    for (int i = 0; i < menuCloudAmount; ++i)
        SpawnMenuCloud(i);
    BoundClouds();
    for (IMenuBackgroundObject* created : mBackgroundObjects)
    {
        created->CreatedBackgroundObject();
        created->ActivateBackgroundObject();
    }
}

// In turn into three columns; the first ones fly low.
void MainMenuController::SpawnMenuCloud(int number)
{
    constexpr float kBeside = 5;                                // so far beyond the box, at each side
    // For a box from 0 to 20 the strip is 30 wide and a column 10. Cloud 4 falls into column 1 and
    // gets an x between 5 and 15.
    const float column = (bounds.maxX - bounds.minX + 2 * kBeside) / 3;
    const float x = bounds.minX - kBeside + column * (static_cast<float>(number % 3) + Random::Value());
    const float z = LerpUnclamped(bounds.minZ, bounds.maxZ, Random::Value());
    // Of 8 clouds the numbers below 4.8 are low, so 0 to 4 fly up to 3 above the cloud layer and 5
    // to 7 between 3 and 6 above it.
    const bool isLow = static_cast<float>(number) < 0.6f * static_cast<float>(menuCloudAmount);
    const float y = GlobalGameObjects::WorldConstraints()->GetCloudLayerHeight(z) + (isLow ? Random::Float(0, 3) : Random::Float(3, 6));
    Spawn<MainMenuCloud>(Type::kPropMenuCloud, { x, y, z });
}

// Must run again whenever mMainMenuCameraBounds changes or clouds are made. The bounds of each
// cloud are blended by its depth: one halfway between minZ and maxZ gets the middle of the front
// and back values. The cast drops whatever isn't a cloud, and null entries too.
void MainMenuController::BoundClouds()
{
    const CameraBounds& view = mMainMenuCameraBounds;
    for (IMenuBackgroundObject* object : mBackgroundObjects)
        if (auto* cloud = dynamic_cast<MainMenuCloud*>(object))
        {
            const float partOfDepth = InverseLerp(bounds.minZ, bounds.maxZ, cloud->transform()->position().z);
            cloud->SetBounds(Lerp(view.boundLeftFront, view.boundLeftBack, partOfDepth), Lerp(view.boundRightFront, view.boundRightBack, partOfDepth));
        }
}

// Objects at rest stay in the list and out of the pool, so the same ones can be woken later.
void MainMenuController::ActivateBackgroundObjects(bool active)
{
    for (IMenuBackgroundObject* object : mBackgroundObjects)
        if (object)
            active ? object->ActivateBackgroundObject() : object->DeactivateBackgroundObject();
}

// After a change of environment the menu gets things of the new one; they rest while the game is played.
void MainMenuController::OnStateChanged(StateHandler::State previous, StateHandler::State current)
{
    if (previous != StateHandler::State::EnvironmentChange)
        return;
    SpawnBackgroundObjects();
    // SpawnBackgroundObjects has just activated all of them, so in the game they have to be put to
    // rest again.
    if (current == StateHandler::State::Game)
        ActivateBackgroundObjects(false);
}
