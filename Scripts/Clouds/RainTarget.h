// RainTarget.h
// Whatever rain can soak: sheep, plants, puddles, fires.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IResetable.h"

class RainTarget : public Behaviour, public IResetable
{
public:
    void Reset() override { setRainAmount(0); }         // the next one from the pool starts dry
    virtual float HitByRain(float amount);              // how much of it was taken in
    virtual void ReduceRainAmount(float seconds);       // it dries; who dries calls it every frame

    float rainAmount() const { return mRainAmount; }
    void setRainAmount(float amount);
    float maxRainAmount() const { return mMaxRainAmount; }
    bool isDrenched() const { return mIsDrenched; }     // soaked through, until it is nearly dry

protected:
    virtual void OnMaxRainAmountReached() = 0;
    virtual void OnDrench() = 0;

    static const ComponentClass<RainTarget> registered;

    float mMaxRainAmount = 100;
    float mRainLostPerSecond = 20;

private:
    float mRainAmount = 0;
    bool mIsDrenched = false;
};
