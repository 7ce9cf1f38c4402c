// StateCuddling.h
// Two sheep in love cuddle. The female leaves a heart, which may become a lamb.
#pragma once

#include "Scripts/Sheep/States/TimedState.h"

class StateCuddling : public TimedState
{
public:
    Vector3 heartSpawnPosition;                                 // between the two

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    float GetEnergyFactor() const override { return 4; }
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }
    bool AllowThoughtBubble() const override { return false; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateCuddling> registered;

    void SpawnHeart();

    bool mSpawnedHeart = false;
};
