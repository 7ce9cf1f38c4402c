// StateUserInputLook.h
// The player holds the sheep on the ground; it looks back at them.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateUserInputLook : public ISheepState
{
public:
    static constexpr float TOUCHED_DURATION = 0.85f;
    static constexpr float BLINKING_DURATION = 2;

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortForced; }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeFlashed() const override { return false; }
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateUserInputLook> registered;

    void Watch(bool atOnce);

    float mTimer = 0;                                           // until the next clip
    bool mBlinking = false;
};
