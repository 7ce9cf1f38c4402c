// StateEating.h
// The sheep eats what it stands at, until it is full or the food is gone.
#pragma once

#include "Scripts/Sheep/States/TargetState.h"

class Consumable;
class DragAndTossable;
class SheepMover;

class StateEating : public TargetState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }
    bool SupportsSmoothFlip() const override { return true; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateEating> registered;

    bool CanEat() const;
    bool ShouldTurn() const;
    void FinishEating();
    void FinishTutorials() const;
    void ReportMeal() const;

    Ref<SheepMover> mSheepMover;
    Ref<Consumable> mConsumable;
    Ref<DragAndTossable> mTossableConsumable;                   // food that can be thrown
    float mTimeToEat = 0;
    bool mTurning = false;
    bool mInLove = false;                                       // before it began
};
