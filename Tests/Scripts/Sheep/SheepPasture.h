// SheepPasture.h
// Shipped sheep on ground that falls off to the back, at noon. They do what the test tells them, and then stand around.
#pragma once

#include "Engine/Core/Random.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"
#include "Tests/Scripts/Sheep/ShippedSheep.h"
#include "Tests/TestSeed.h"

class SheepPasture : public ShippedSheep
{
protected:
    static void SetUpTestSuite()
    {
        ShippedSheep::SetUpTestSuite();
        SceneObject* world = SceneObject::Create("World");
        world->Add<WorldConstraints>();
        world->Add<WorldGenerator>();
        world->Add<FlockManager>();
        world->Add<InputMaster>();
        world->Add<DayController>();
        GlobalGameObjects::ResetAllGameObjects();
        Steps(1);
    }
    SheepPasture()
    {
        Random::Seed(TestSeed());
        GlobalGameObjects::DayController()->setTimeValue(0.5f);
    }

    // On the ground, facing left.
    SheepStateMachine& Sheep(float x = 0, float z = 3, const char* name = "prefab_sheep_man")
    {
        BaseAnimationController& sheep = NewSheep<BaseAnimationController>(name);
        Put(sheep, x, z);
        auto* machine = sheep.Get<SheepStateMachine>();
        machine->Force<StateIdle>();
        Steps(1);
        return *machine;
    }
    SheepStateMachine& Lamb(float x = 0, float z = 3) { return Sheep(x, z, "prefab_sheep_baby"); }

    static void Put(const Component& sheep, float x, float z)
    {
        sheep.transform()->setPosition({ x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(x, z), z });
    }
    static Vector3 PlaceOf(const Component& sheep) { return sheep.transform()->position(); }
    static float HeightOf(const Component& sheep)
    {
        return PlaceOf(sheep).y - GlobalGameObjects::WorldGenerator()->GetGroundHeight(PlaceOf(sheep));
    }
    static const std::string& Clip(const Component& sheep) { return sheep.Get<BaseAnimationController>()->currentAnim()->normal().name; }
    // In fixed steps, until the condition holds. Answers how long that took; more than 'atMost' when it never did.
    template <class Condition> static float Until(const Condition& condition, float atMost = 30, float step = 0.02f)
    {
        float seconds = 0;
        for (; !condition() && seconds <= atMost; seconds += step)
            Steps(1, step);
        return seconds;
    }
};
