// CloudDensityController.h
// Keeps the sky as full as the weather wants it: all clouds' sizes together approach a target. New clouds come in
// from outside the view. While a player is to learn something with clouds, the wind brings some into view.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class WorldConstraints;

namespace Cloud
{
class CloudMaster;

class CloudDensityController : public Behaviour, public ISavegameSerializeable
{
public:
    static constexpr int DEFAULT_CLOUD_AMOUNT = 65;         // of ordinary weather
    static constexpr int INITIAL_CLOUD_AMOUNT = 12;         // of a new game
    static constexpr float MIN_SPAWN_INTERVAL = 2.5f;       // seconds

    int cloudTargetAmount() const { return mCloudTargetAmount; }       // saved
    void setCloudTargetAmount(int amount) { mCloudTargetAmount = amount; }

    SceneObject* CreateCloudWithSize(Vector3 location, int size);      // none for a size below 1
    bool SpawnCloud(bool isLevelStart);
    int ChooseRandomCloudSize() const;
    Vector3 CalculateRandomStartLocation(bool isLevelStart, int cloudSize) const;
    void ChangeCloudSize(int sizeChange) { mAmountOfClouds += sizeChange; }
    int amountOfClouds() const { return mAmountOfClouds; }             // all sizes together

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Created() override;
    void Update() override;

private:
    static const ComponentClass<CloudDensityController> registered;

    void SpawnInitialClouds();
    void LoadTargetAmount(int amount);
    int CountInView() const;
    bool SpawnUpwind(int missing);

    int mCloudTargetAmount = INITIAL_CLOUD_AMOUNT;
    int mAmountOfClouds = 0;
    float spawnTimer = 999;                                 // seconds; none comes by itself before the first ones are there
    Ref<WorldConstraints> mConstraints;
    Ref<CloudMaster> mCloudMaster;
};
}
