// CalmSky.h
// A pasture without wind, and with only those clouds that a test makes.
#pragma once

#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/WorldConstraints.h"
#include "Tests/Play/LivingPasture.h"

// Clears the sky in the constructor, before the body of any test runs: no clouds are wanted any
// more, those present go back to the pool, and CloudMaster is switched off. Tests then make their
// own with NewCloud, and Move leads a finger frame by frame.
class CalmSkyTest : public LivingPastureTest
{
protected:
    CalmSkyTest()
    {
        GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Game);
        // Comes before the pooling, so that the removed clouds aren't to be replaced.
        GlobalGameObjects::CloudDensityController()->setCloudTargetAmount(0);
        for (SceneObject* cloud : Pool().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud))
            Pool().TryToPoolObject(cloud, true);
        GlobalGameObjects::CloudMaster()->setEnabled(false);
        GlobalGameObjects::CloudMaster()->windForce = 0;
        player.Frames(2);
    }
    static ObjectPool& Pool() { return ObjectPool::GetInstance(); }
    SceneObject* NewCloud(float x, int size)
    {
        const float height = GlobalGameObjects::WorldConstraints()->GetCloudLayerHeight(5);
        SceneObject* cloud = GlobalGameObjects::CloudMaster()->CreateCloud({ x, height, 5 }, size);
        player.Wait(1.5f);                                      // it was torn off long ago
        return cloud;
    }
    void Move(Vector2& finger, Vector2 step, int frames)
    {
        for (int i = 0; i < frames; ++i)
        {
            // The caller's finger moves along: ten frames with a step of 5 leave it 50 further,
            // and the next Move goes on from there.
            ScriptedInput::MoveFinger(0, finger += step);
            player.Frames(1);
        }
    }
};
