// PuddleWaterController.h
// The water of a puddle: rain fills it, sheep drink it, the sun dries it up, but not under the nose of a sheep that
// drinks.
#pragma once

#include "Scripts/Clouds/RainTarget.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <algorithm>

class Consumable;

class PuddleWaterController : public RainTarget, public IPoolable, public ISavegameSerializeable
{
public:
    // Each sheep on its way to it calls one after the other.
    void DisablePuddleRemoval() { ++mDrinkers; }
    void EnablePuddleRemoval() { mDrinkers = std::max(mDrinkers - 1, 0); }
    bool CanRemovePuddle() const { return mDrinkers == 0; }
    void SetLoss(float perMinute) { consumeValueLossPerMinute = perMinute; }     // 0: it doesn't dry out
    float HitByRain(float amount) override;

    // Of the shipped saves: how much a puddle begins with is left to chance.
    float startRainAmount() const;
    void setStartRainAmount(float amount) { setRainAmount(amount); }

    void OnCreated() override;
    void OnActivated() override;
    int GetPoolPriority() const override { return 1; }
    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Disabled() override { StopAllRoutines(); }
    void OnMaxRainAmountReached() override {}
    void OnDrench() override {}

private:
    static const ComponentClass<PuddleWaterController> registered;

    void ShowRain();                                            // as the water that sheep find
    Routine ShowRainAtEndOfFrame();
    Routine Evaporate();
    Routine InterpolateConsumeValue(float difference, float duration);

    float consumeValueLossPerMinute = 1;                        // saved; below 0 it is a spring
    float minStartWater = 30;                                   // set in the template, as the next one
    float maxStartWater = 120;
    int mDrinkers = 0;
    Ref<Consumable> mConsumable;
};
