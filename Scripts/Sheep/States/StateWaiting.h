// StateWaiting.h
// The sheep waits until whoever made it wait has had enough.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateWaiting : public ISheepState
{
public:
    const AnimationData* waitAnimation = nullptr;               // none: it stands and looks around
    bool isHeadAnimation = false;
    bool acceptInputs = true;                                   // else nobody can touch it meanwhile

    void SetSuccessful() { mSucceeded = true; }

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }
    bool AllowThoughtBubble() const override { return false; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateWaiting> registered;

    bool mSucceeded = false;
};
