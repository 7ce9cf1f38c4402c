// StateSleeping.h
// The sheep lies down and sleeps until it is rested; at night it needs more rest.
#pragma once

#include "Scripts/Sheep/States/StateLying.h"

class StateSleeping : public StateLying
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateSleeping> registered;

    void PlaySleepingClip();
    void PlaySleepingSound();
    bool IsDisturbed() const;
    void FallAsleep();

    float mAsleepTimer = 0;
    float mSoundTimer = 0;                                      // until it snores again
};
