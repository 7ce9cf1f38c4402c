// StateInvestigateObject.h
// The sheep sniffs at something.
#pragma once

#include "Scripts/Sheep/States/TargetState.h"

class SheepMover;

class StateInvestigateObject : public TargetState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool SupportsSmoothFlip() const override { return true; }

protected:
    void UpdateState() override;

private:
    // Also sets mTimer to the clip's length, so call it just for a clip that is going to be
    // played.
    const AnimationData& ChooseRandomSniffAnimation();
    static const ComponentClass<StateInvestigateObject> registered;

    Ref<SheepMover> mSheepMover;
    float mTimer = 0;                                           // what is left of the clip
    // Decided in BeginState; the first update uses it up, so the turn starts once.
    bool mShouldFlip = false;
};
