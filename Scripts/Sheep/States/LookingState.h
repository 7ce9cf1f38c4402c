// LookingState.h
// The sheep looks at the player, and blinks now and then, until somebody wants something else of it.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class LookingState : public ISheepState
{
public:
    static constexpr float TOUCHED_DURATION = 0.85f;
    static constexpr float BLINKING_DURATION = 2;

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState*) override { OnStateSucceded(); }
    bool AllowThoughtBubble() const override { return false; }
    bool CanBeFlashed() const override { return false; }

protected:
    void UpdateState() override;
    virtual bool Smiles() const { return false; }

private:
    static const ComponentClass<LookingState> registered;

    void Watch(bool atOnce);

    float mTimer = 0;                                           // until the next clip
    bool mBlinking = false;
};
