// StateTumble.h
// The sheep sways with weakness.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateTumble : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateTumble> registered;

    float mAnimationTimer = 0;                                  // until it has swayed once
};
