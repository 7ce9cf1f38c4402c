// StateChangeEnvironment.h
// The flock moves to another environment: the sheep rises out of the picture, waits above it while the place is
// changed, and drops back.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class SheepMover;

class StateChangeEnvironment : public ISheepState
{
public:
    // Real seconds: one sheep after the other.
    float timeToMoveUp = 0;
    float timeUntilFalling = 0;                                 // from when the pasture is seen again

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType) const override { return false; }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeFlashed() const override { return false; }

protected:
    void UpdateState() override;

private:
    enum class State
    {
        kBegin = 0,
        kMoveUp = 1,
        kWait = 2,
        kInitiateFalling = 3,
    };
    static const ComponentClass<StateChangeEnvironment> registered;

    void MoveUp();
    void SetWaitingState();
    void SetFallingState() { mState = State::kInitiateFalling; }

    Ref<SheepMover> mSheepMover;
    State mState = State::kBegin;
    float mSpeed = 0;
};
