// PuddleWaterController.h
// The water of a puddle: rain fills it, sheep drink it, the sun dries it up, but not under the nose of a sheep that
// drinks.
#pragma once

#include "Scripts/Clouds/RainTarget.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class Consumable;

class PuddleWaterController : public RainTarget, public IPoolable, public ISavegameSerializeable
{
public:
    void DisablePuddleRemoval() { mCanRemovePuddle = false; }
    void EnablePuddleRemoval() { mCanRemovePuddle = true; }
    bool CanRemovePuddle() const { return mCanRemovePuddle; }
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

    void SetLoss(float perMinute);
    void ShowRain();                                            // as the water that sheep find
    Routine ShowRainAtEndOfFrame();
    Routine Evaporate();
    Routine InterpolateConsumeValue(float difference, float duration);

    float consumeValueLossPerMinute = 1;                        // saved; below 0 it is a spring
    float minStartWater = 30;                                   // set in the template, as the next one
    float maxStartWater = 120;
    bool mCanRemovePuddle = true;
    Ref<Consumable> mConsumable;
};
