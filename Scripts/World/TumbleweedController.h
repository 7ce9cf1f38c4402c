// TumbleweedController.h
// Sends tumbleweed across the Wild West's pasture, more of it the harder the wind blows.
#pragma once

#include "Scripts/World/Environments/EnvironmentSpecificObject.h"

#include <array>

class WorldConstraints;
namespace Cloud
{
class CloudMaster;
}

class TumbleweedController : public EnvironmentSpecificObject
{
public:
    static constexpr size_t MAX_AMOUNT_TUMBLEWEEDS = 8;

    float maxSpeed() const { return mMaxSpeed; }            // faster ones aren't pushed any more
    float movementFactor() const { return mMovementFactor; }        // the push, with the wind

    void Initialze(bool isGameStart) override;
    void OnChanged() override;

protected:
    void Update() override;

private:
    static const ComponentClass<TumbleweedController> registered;

    void CreateTumbleweeds();
    void Spawn(float wind);

    Ref<WorldConstraints> mConstraints;
    Ref<Cloud::CloudMaster> mMaster;
    std::array<Ref<SceneObject>, MAX_AMOUNT_TUMBLEWEEDS> tumbleweeds;       // those that wait are switched off
    float spawnTimer = 0;                                   // seconds until the next one
    float mMaxSpeed = 0;
    float minSpeedFactor = 1.25f;
    float maxSpeedFactor = 1.75f;
    float mMovementFactor = 0;
};
