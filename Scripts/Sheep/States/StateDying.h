// StateDying.h
// The end of a sheep: it leaves the flock, falls over and turns into a little cloud that rises to the sky. Its
// tombstone stays.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateDying : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortForced; }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeCrashed() const override { return false; }

protected:
    void AfterUpdateState() override;

private:
    Routine Dying();
    static const ComponentClass<StateDying> registered;
};
