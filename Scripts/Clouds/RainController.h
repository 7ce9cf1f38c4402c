// RainController.h
// Lets a rain cloud rain now and then, and at once when the player grabs it. The rain waters what stands below;
// what nobody takes in leaves a puddle.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <optional>
#include <vector>

class RainTarget;
class WorldGenerator;

namespace Cloud
{
class CloudData;
class Rain;
class WetGround;

class RainController : public Behaviour, public IPoolable
{
public:
    static constexpr float TIME_BETWEEN_RAIN_ON_TARGETS = 1;        // seconds, like all below
    static constexpr float DEFAULT_TIME_TO_SPAWN_ITEM = 3;

    void StartRain(float rainDuration);                             // when it rains already, so much longer from now
    void StopRain();
    bool IsRaining() const { return static_cast<bool>(mRain); }
    float GetRainDuration() const;                                  // by chance; also of a pause

    void OnDeactivated() override { StopRain(); }
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override;
    void AfterUpdate() override;

private:
    static const ComponentClass<RainController> registered;

    void UpdatePosition();
    void MeasureSpeed();
    void UpdateRainTimer();
    void SoakGround();
    void SpawnItem();
    bool SpawnPuddle() const;
    std::optional<Vector3> FindRoomForPuddle(WorldGenerator& ground) const;
    Routine RainOnTargets();
    std::vector<RainTarget*> FindTargets() const;
    float Share(std::vector<RainTarget*> targets) const;            // what is left of it

    static int CountRainingClouds();                                // at this moment

    // Set in the template.
    float minTimeToRain = 5;
    float maxTimeToRain = 15;
    float minTimeToAllowItemSpawnItemByItself = 20;                 // while nobody holds it
    float maxTimeToAllowItemSpawnItemByItself = 60;
    float heightOffset = 0.3f;                                      // below the cloud's middle
    float rainPerSecond = 20;
    float rainRadius = 1.2f;

    Ref<Rain> mRain;                                                // while it rains
    float mRainTimer = 0;                                           // left of the shower or the pause
    float mTimeToSpawnItem = DEFAULT_TIME_TO_SPAWN_ITEM;
    float mAutomaticalSpawnTimer = 0;
    float mRainLeftFactor = 1;                                      // the part of the rain that nobody took in
    RoutineHandle mRainAction;
    bool mUpdateRainPosition = false;                               // from the second frame of a shower on
    Vector3 mLastposition;                                          // where its speed was measured last
    float mTimeSinceMeasured = 0;
    bool mMovesFast = false;
    Ref<CloudData> mCloudData;
    Ref<WetGround> mWetGround;                                      // where the next puddle comes
};
}
