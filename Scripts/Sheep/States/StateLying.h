// StateLying.h
// The sheep lies: what sleeping and warming have in common. It gets up through StateWakeUp; items that are used on it
// meanwhile take effect when it stands.
#pragma once

#include "Scripts/Sheep/States/LyingWool.h"
#include "Scripts/Sheep/States/StateWakeUp.h"

class StateLying : public ISheepState
{
public:
    // The callback comes when it stands.
    void WakeUpWhenReady(StateWakeUp::WokeUp callback = {});

    void EndState(ISheepState* nextState) override;
    float GetEnergyFactor() const override { return 0; }
    bool CanBeAborted(AbortType abortType) const override;
    bool AllowThoughtBubble() const override { return false; }

protected:
    void LieDown(const AnimationData& withWool, const AnimationData& naked);
    bool IsClipOver();                                          // or its wool has changed: another one is due
    void PlayClip(const AnimationData& animation);
    void GetUp(const AnimationData& animation);
    void AfterUpdateState() override;

    LyingWool mWool;
    bool mIsLying = false;                                      // for good
    bool mShouldWakeUp = false;

private:
    static const ComponentClass<StateLying> registered;

    float timer = 1;                                            // what is left of the clip
    float mDuration = 0;                                        // of lying down
    Ref<SceneObject> mLeg;                                      // out of sight when the sheep lies
    std::vector<StateWakeUp::WokeUp> mWakeUpCallbacks;
};
