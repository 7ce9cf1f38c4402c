// ShippedSheep.h
// Sheep as the game ships them, without a will of their own. The bundles are loaded once for all tests of a suite.
#pragma once

#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Animation/BabyAnimationController.h"
#include "Scripts/Animation/SheepAnimationController.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"

#include <gtest/gtest.h>

// Fixture that runs the engine without window or sound and makes animals from the shipped prefabs.
// The engine starts and stops once per suite, while the sheep belong to a single test: NewSheep()
// notes each copy in mSheep, and the destructor destroys them. Time moves only when a test calls
// Steps(), so nothing happens between two calls unless the calls do it themselves.
class ShippedSheep : public testing::Test
{
protected:
    static void SetUpTestSuite()
    {
        Engine::Start({ .window = false, .sound = false });
        GlobalGameObjects::ResetAllGameObjects();
        Logging::SetQuiet(true);
        AssetBundleManager::instance()->Initialze();
        Engine::Step(0.1);
        const auto loading = AssetBundleManager::instance()->LoadBundle("prefabs");
        // Loading is finished over several frames, so the engine has to be stepped while waiting.
        while (!loading->isDone())
            Engine::Step(0.1);
    }
    static void TearDownTestSuite()
    {
        Logging::SetQuiet(false);
        Engine::Stop();
    }
    ~ShippedSheep() override
    {
        for (const Ref<SceneObject>& sheep : mSheep)
            DestroyNow(sheep);
    }

    // With the parts and pictures of the template, and what moves them.
    template <class Animation = SheepAnimationController> Animation& NewSheep(const char* name = "prefab_sheep_man")
    {
        SceneObject* sheep = Copy(AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", name));
        mSheep.emplace_back(sheep);
        // Both are switched off before the callbacks below run, so neither acts on its own from
        // the first frame on. A test that needs a state forces it.
        sheep->Get<SheepStateMachine>()->setEnabled(false);
        sheep->Get<PlanController>()->setEnabled(false);
        // Two passes: every component has had OnCreated() before the first OnActivated(), so
        // activation can rely on its neighbours being set up.
        for (IPoolable* component : sheep->GetAll<IPoolable>())
            component->OnCreated();
        for (IPoolable* component : sheep->GetAll<IPoolable>())
            component->OnActivated();
        return *sheep->Get<Animation>();
    }
    BabyAnimationController& NewLamb() { return NewSheep<BabyAnimationController>("prefab_sheep_baby"); }

    static void Steps(int frames, double seconds = 0.1)
    {
        for (int i = 0; i < frames; ++i)
            Engine::Step(seconds);
    }

private:
    std::vector<Ref<SceneObject>> mSheep;
};
