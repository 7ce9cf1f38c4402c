// ThingsTest.h
// A small pasture on which the pool puts plants, fruit and pickups as the game ships them.
#pragma once

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Tests/Scripts/World/PastureTest.h"

using enum ObjectPool::ObjectType;

// Sets up a running game for tests of things: managers, the loaded prefabs and a filled pool, on
// top of the plain pasture. Derived tests take objects from the pool with New and let time pass in
// steps.
class ThingsTest : public PastureTest
{
protected:
    ThingsTest()
    {
        Time::SetSource([] { return 0.0; });                // however long loading takes, it has time for all types
        Logging::SetQuiet(true);
        SceneObject* managers = SceneObject::Create("Managers");
        managers->Add<EnvironmentsManager>();
        managers->Add<Config>();
        managers->Add<StateHandler>()->SetState(StateHandler::State::Game);
        flock = managers->Add<FlockManager>();
        AssetBundleManager::instance()->Initialze();
        Steps(2);
        // The pool is built from these prefabs, so loading has to finish before it is initialized.
        // The load goes on while steps are run.
        const auto loading = AssetBundleManager::instance()->LoadBundle("prefabs");
        while (!loading->isDone())
            Steps(1);
        Pool().Initialize(true);
        Time::SetSource(nullptr);
    }
    ~ThingsTest() override
    {
        // The pool is shared through a static instance and would otherwise reach the next test
        // with this one's objects.
        ObjectPool::Reset();
        Logging::SetQuiet(false);
    }

    static ObjectPool& Pool() { return ObjectPool::GetInstance(); }
    static SceneObject* New(ObjectPool::ObjectType type, Vector3 position = {}, int variation = 0)
    {
        SceneObject* object = ObjectPool::Spawn(type, position, variation);
        // One short step lets the object start before a test looks at it.
        Steps(1, 0.01);
        return object;
    }
    template <class T> static T* New(ObjectPool::ObjectType type, Vector3 position = {}, int variation = 0)
    {
        return New(type, position, variation)->Get<T>();
    }
    void SetSheep(int count) const
    {
        // Sheep are only added: a count below the present one changes nothing.
        while (flock->GetSheepCount() < count)
            flock->RegisterSheepObject();
    }

    Ref<FlockManager> flock;
};
