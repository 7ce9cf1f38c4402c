// StateRevive.h
// A sheep comes back from the clouds: it waits above the picture until its tombstone lets it drop.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class SheepMover;

class StateRevive : public ISheepState
{
public:
    Vector3 groundPosition;                                     // of the tombstone

    void StopState();                                           // now it drops

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType) const override { return false; }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeFlashed() const override { return false; }
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateRevive> registered;

    Ref<SheepMover> mSheepMover;
    float mTimer = 0;
};
