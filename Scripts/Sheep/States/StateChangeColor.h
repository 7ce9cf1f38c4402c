// StateChangeColor.h
// A brush gives the sheep another colour.
#pragma once

#include "Scripts/Animation/SheepColor.h"
#include "Scripts/Sheep/States/ISheepState.h"

class StateChangeColor : public ISheepState
{
public:
    SheepColor targetColor = SheepColor::kWhite;

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;             // never leaves it half painted
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortByInput || abortType == AbortType::kAbortForced; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateChangeColor> registered;

    void WaitForBrush();

    SheepColor mStartColor = SheepColor::kWhite;
    float mTimer = 0;                                           // since the brush is there
    float mDuration = 0;                                        // of its clip; 0 until whoever paints plays it
    float mWaited = 0;                                          // for it
};
