// StateTutorialTalk.h
// The sheep says something to the player: it faces them while its speech bubble is shown. Nobody can take it away
// meanwhile; whoever shows the bubble ends the state.
#pragma once

#include "Scripts/Sheep/States/LookingState.h"

class StateTutorialTalk : public LookingState
{
public:
    bool useSmileAnimation = true;

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType) const override { return false; }

protected:
    bool Smiles() const override;

private:
    static const ComponentClass<StateTutorialTalk> registered;

    void AllowLongPress(bool allow) const;
};
