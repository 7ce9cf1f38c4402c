// StateIdleForSeconds.h
// The sheep stands still for a while.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateIdleForSeconds : public ISheepState
{
public:
    float duration = 0;
    bool abortableByOtherState = true;                          // by its own will and by items

    void BeginState(ISheepState* previousState) override;
    bool CanBeAborted(AbortType abortType) const override;

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateIdleForSeconds> registered;

    float mTimer = 0;
};
