// StateUseSledge.h
// A sheep on a sledge, until that throws it off.
#pragma once

#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"

class SledgeController;

class StateUseSledge : public StateUseToy
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;

    // ---- what the sledge calls
    void SetAnimationBlending(float progress) { BlendToy(progress); }           // 0 standing, 1 fast
    void StopState(Vector3 force);

private:
    static const ComponentClass<StateUseSledge> registered;

    Ref<SledgeController> mSledge;
};
