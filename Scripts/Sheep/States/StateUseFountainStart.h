// StateUseFountainStart.h
// The sheep drinks from the fountain of youth, and is a lamb; a lamb has grown up.
#pragma once

#include "Scripts/Sheep/States/TargetState.h"

class StateUseFountainStart : public TargetState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    // By the player, as long as the sheep is still the old one.
    bool CanBeAborted(AbortType type) const override;
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateUseFountainStart> registered;
    void StandAtFountain();
    void CreateNewSheep();

    float mTimer = 0;                                           // what is left of the clip
    float mSoundTimer = 0;                                      // seconds until the change is heard
    float consumedValue = 0;                                    // how much it drank
    bool mStartedSpawning = false;
};
