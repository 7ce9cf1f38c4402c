// StateGrowWool.h
// The sheep strains until its wool is one size larger.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class SheepSoundController;
class WoolSizeController;

class StateGrowWool : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    float GetEnergyFactor() const override { return 2; }
    // An abort by another state is refused; other kinds may cut the straining short before the
    // wool has grown.
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }

protected:
    void UpdateState() override;

private:
    void GrowWool();
    void StrainAudibly();
    static const ComponentClass<StateGrowWool> registered;

    Ref<WoolSizeController> mWoolSizeController;
    Ref<SheepSoundController> mSound;
    float mTimer = 0;                                           // since it began
    float mDuration = 0;
    // Starts at zero, so the first strain sound is due in the first update.
    float mSoundTimer = 0;
    // Once true, the rest of the clip is just waited out.
    bool mChangedWoolSize = false;
};
