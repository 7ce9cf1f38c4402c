// StateShearWool.h
// Scissors take the sheep's wool off, in one cut or in two. The wool is left on the pasture.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class ItemEffectController;
class WoolSizeController;

class StateShearWool : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;             // never leaves it half shorn
    bool CanBeAborted(AbortType abortType) const override { return abortType == AbortType::kAbortByInput || abortType == AbortType::kAbortForced; }

    static void ReportCut(Vector3 position);                    // also by other means: a sheep lost some wool there

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateShearWool> registered;

    void TakeScissors();
    void ShearWool(bool forceShearAll);
    void DropWool() const;
    void ReportShorn() const;

    Ref<WoolSizeController> mWoolSizeController;
    Ref<ItemEffectController> mEffects;
    float mTimer = 0;                                           // since the scissors are there
    float mDuration = 0;                                        // of their clip; 0 until it plays
    float mNextStep = 0;                                        // when they cut
};
