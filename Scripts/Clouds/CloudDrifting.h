// CloudDrifting.h
// Lets the wind carry a cloud while nobody holds it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Ticker.h"
#include "Scripts/ObjectPool/IResetable.h"

class ShadowMeshGenerator;
class WorldConstraints;

namespace Cloud
{
class CloudData;
class CloudMaster;

class CloudDrifting : public Behaviour, public IResetable
{
public:
    float GetVelocity() const { return mFloatingVelocity; }            // along x
    void SetVelocity(float velocity);
    void ForceStop() { mStopMovement = true; }              // for this frame
    void Reset() override;

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<CloudDrifting> registered;

    void ChangeVelocity(const CloudMaster& master);
    void Move(const CloudMaster& master);

    float mFloatingVelocity = 0;
    Ticker mTicker;                                         // of its changes
    bool mVelocityWasSet = false;
    bool mStopMovement = false;
    float mMinPosY = 0;                                     // a lower cloud climbs
    Ref<WorldConstraints> mConstraints;
    Ref<ShadowMeshGenerator> mShadow;
    Ref<CloudData> mData;
};
}
