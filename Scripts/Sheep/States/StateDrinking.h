// StateDrinking.h
// The sheep drinks from the water that it stands at.
#pragma once

#include "Scripts/Sheep/States/TargetState.h"

class Consumable;
class SheepMover;

class StateDrinking : public TargetState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }
    bool SupportsSmoothFlip() const override { return true; }

protected:
    void UpdateState() override;
    virtual const AnimationData& GetAnimation() const;

private:
    static const ComponentClass<StateDrinking> registered;

    bool CanDrink() const;
    bool ShouldTurn() const;

    Ref<SheepMover> mSheepMover;
    Ref<Consumable> mConsumable;
    float mTimeToDrink = 0;
    bool mTurning = false;
};
