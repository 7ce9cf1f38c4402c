// StateTurnAround.h
// The sheep turns to the other side.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

// Turns the sheep through its mover and remembers whether the turn was completed.
class StateTurnAround : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool SupportsSmoothFlip() const override { return true; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateTurnAround> registered;

    // Stays false if the state is left in mid-turn, which then counts as failed.
    bool mFinishedTurn = false;
};
