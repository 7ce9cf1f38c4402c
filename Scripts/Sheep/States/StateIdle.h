// StateIdle.h
// The sheep stands around: it looks about, yawns, shivers or bleats as it feels, and steps aside when another
// sheep pushes it. Every sheep falls back to this.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateIdle : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;

    void ResetAnimationTimer() { mAnimationTimer = 0; }         // the next clip comes in the next frame

protected:
    void UpdateState() override;
    void HandleCollisions(const std::vector<CollisionInformation>& collisions) override;

private:
    static const ComponentClass<StateIdle> registered;

    void GetNewIdleAnimation();
    void GetNewIdleAnimationBaby();
    void PlayFullAnimation(const AnimationData& animation);
    void PlayHeadAnimation(HeadClip head);
    Routine StepAside(Vector3 place);

    float mAnimationTimer = 0;                                  // until the next clip
    float mCollisionTimer = 0.25f;                              // a sheep that was just set down doesn't jump away
};
