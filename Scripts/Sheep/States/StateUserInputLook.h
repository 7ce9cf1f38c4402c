// StateUserInputLook.h
// The player holds the sheep on the ground; it looks back at them.
#pragma once

#include "Scripts/Sheep/States/LookingState.h"

class StateUserInputLook : public LookingState
{
public:
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortForced; }
    bool CanBeCrashed() const override { return false; }
    bool ReactsToTap() const override { return true; }
    bool BounceOffTrampoline() const override { return false; }

private:
    static const ComponentClass<StateUserInputLook> registered;
};
