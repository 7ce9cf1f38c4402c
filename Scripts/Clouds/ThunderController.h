// ThunderController.h
// Lets a thunder cloud throw lightning every few seconds, and at once when the player taps it. The bolt strikes
// what stands below the cloud.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/IResetable.h"

namespace Cloud
{
class CloudData;
class CloudDeformationController;
class Thunder;

class ThunderController : public Behaviour, public IPoolable, public IResetable
{
public:
    static constexpr float MAX_CONTROL_TIME_TO_FLASH = 0.25f;           // seconds, like all times here: shorter is a tap
    static constexpr float THUNDER_HIT_RADIUS = 0.75f;
    static constexpr float MIN_IDLE_TIME = 3;
    static constexpr float MAX_IDLE_TIME = 10;
    static constexpr float DEFAULT_CHARGING_TIME = 1.5f;
    static constexpr float DEFAULT_PREPARE_TIME = 0.1f;
    static constexpr float DEFAULT_FLASHING_TIME = 0.225f;

    enum class ThunderState
    {
        kIdle = 0,
        kCharging = 1,                                                  // it trembles
        kPrepareFlash = 2,                                              // from now on nothing holds it up
        kFlashing = 3,
    };
    ThunderState GetState() const { return mState; }
    void SetState(ThunderState newState);
    bool IsFlashing() const { return mState == ThunderState::kPrepareFlash || mState == ThunderState::kFlashing; }

    void StartUserControlled();                                         // the player took the cloud
    void EndUserControlled(float durationControlled);                   // and held it so many seconds

    Vector3 thunderTarget;                                              // where the bolt goes

    void Reset() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override;
    void AfterUpdate() override;
    void Disabled() override { Reset(); }

private:
    static const ComponentClass<ThunderController> registered;

    void Wait();
    void Charge();
    void Prepare();
    void CreateThunder();
    void EndThunder();
    void RemoveBolt();
    bool StrikeTargets();                                               // whether one of them shows the strike itself
    void PlayGroundHitAnimation() const;

    Ref<SceneObject> thunderTemplate;                                   // set in the template, as the next one
    Ref<SceneObject> groundHitTemplate;
    ThunderState mState = ThunderState::kIdle;
    float mTimer = 0;                                                   // spent in this state
    float mIdleTime = 0;
    Ref<Thunder> mThunder;                                              // while it flashes
    Ref<CloudData> mData;
    Ref<CloudDeformationController> mDeformationController;
};
}
