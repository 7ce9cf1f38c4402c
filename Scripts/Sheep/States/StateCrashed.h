// StateCrashed.h
// Another sheep has knocked this one over.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateCrashed : public ISheepState
{
public:
    // By a sheep that falls or rolls into it. False: that was no sheep, or one that can't be knocked over.
    static bool KnockOver(const SceneObject* other);

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    float GetEnergyFactor() const override { return 2; }
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState || mTimer <= 1.5f; }
    bool CanBeCrashed() const override { return false; }

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateCrashed> registered;

    float mTimer = 0;                                           // what is left of the clip
};
