// StateConsuming.h
// The sheep eats or drinks what it stands at: for as long as its clip lasts, until nothing is left, or until the player
// takes it away.
#pragma once

#include "Scripts/Sheep/States/TargetState.h"

class Consumable;
class SheepMover;
class SheepValue;

class StateConsuming : public TargetState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }
    bool SupportsSmoothFlip() const override { return true; }

protected:
    void UpdateState() override;

    virtual const AnimationData& GetAnimation() const = 0;
    virtual const SheepValue& GetNeed() const = 0;              // tells how fast it goes
    virtual void Finish();                                      // the sheep has had enough
    virtual void OnConsumed() const = 0;                        // some of it, at least
    virtual void OnMeal() const = 0;                            // all of it, or enough

    Vector3 GetCheckmarkPosition() const;
    Ref<Consumable> mConsumable;

private:
    static const ComponentClass<StateConsuming> registered;

    bool IsThere() const;
    bool ShouldTurn() const;

    Ref<SheepMover> mSheepMover;
    float mTimeLeft = 0;
    bool mTurning = false;
};
