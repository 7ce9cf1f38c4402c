// StateExtensionRollWinter.h
// A sheep that rolls through snow gathers it, and after a while is a snowball.
#pragma once

#include "Engine/Core/Ref.h"
#include "Scripts/Sheep/States/Extensions/StateExtension.h"

class ActivateParticlesByValue;
class SheepMover;
class StateRoll;

class StateExtensionRollWinter : public StateExtension<StateRoll>
{
public:
    void BeginState() override;
    void EndState() override;
    bool Update() override;

private:
    Ref<ActivateParticlesByValue> mRollParticle;                // the trail in the snow
    Ref<SheepMover> mMover;
    bool mShouldCreateSnowball = false;
    float mMovedDistanceGrounded = 0;
    float mLastFrameX = 0;
};
