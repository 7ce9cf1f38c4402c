// SheepRainTarget.h
// A sheep in the rain: soaked through, it drips and gets cold until it is dry again.
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/Clouds/RainTarget.h"
#include "Scripts/ObjectPool/IPoolable.h"

class FlockSheep;
class ParticleSystem;

class SheepRainTarget : public RainTarget, public IPoolable
{
public:
    void OnDeactivated() override { DestroyDrops(); }
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override;
    void Update() override;
    void Destroyed() override { DestroyDrops(); }
    void OnMaxRainAmountReached() override {}
    void OnDrench() override;

private:
    static const ComponentClass<SheepRainTarget> registered;

    void CreateDrops();
    void DestroyDrops();
    Vector3 PlaceOfDrops() const;

    Vector3 particleScale = Vector3::one();                     // set in the template, as the next one
    float amountFactor = 1;                                     // drops a second for each unit of rain
    Ref<FlockSheep> mFlockSheep;
    Ref<SceneObject> mRainObject;
    Ref<ParticleSystem> mParticleSystem;
};
