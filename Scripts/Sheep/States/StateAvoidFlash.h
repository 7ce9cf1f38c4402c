// StateAvoidFlash.h
// A lamb jumps away from the lightning.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class SheepMover;

class StateAvoidFlash : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    // Another state can't cut the jump short, but other kinds of abort can. EndState then reports
    // failure, because mTimer is still above 0.
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }

protected:
    void AfterUpdateState() override;

private:
    static const ComponentClass<StateAvoidFlash> registered;

    Ref<SheepMover> mMover;
    float mTimer = 0;                                           // seconds left
};
