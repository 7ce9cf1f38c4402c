// StateNewBody.h
// The first moment of a sheep that stands in another's place: lambs that grow up and whoever the fountain of youth has
// changed. Nothing interrupts it.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class AnimationData;

class StateNewBody : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType) const override { return false; }
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    virtual const AnimationData& GetClip() const = 0;
    void UpdateState() override;

private:
    static const ComponentClass<StateNewBody> registered;

    float mTimer = 0;                                           // what is left of the clip
};
