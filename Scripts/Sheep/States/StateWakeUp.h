// StateWakeUp.h
// The sheep gets up. Items that were used on it while it slept take effect when it stands.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"
#include "Scripts/Sheep/States/LyingWool.h"

class InputHandler;

class StateWakeUp : public ISheepState
{
public:
    using WokeUp = std::function<void(InputHandler*)>;          // of the sheep

    Event<InputHandler*> OnWokeUp;
    const AnimationData* wakeUpAnimation = nullptr;             // none: it gets up from its sleep

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    float GetEnergyFactor() const override { return 0; }
    // Not while an item waits for it to stand.
    bool CanBeAborted(AbortType abortType) const override;

protected:
    void AfterUpdateState() override;

private:
    static const ComponentClass<StateWakeUp> registered;

    void EnableSheepParts();

    LyingWool mWool;
    float mTimer = 0;
};
