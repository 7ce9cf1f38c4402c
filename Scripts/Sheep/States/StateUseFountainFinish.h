// StateUseFountainFinish.h
// The first moment of a sheep that the fountain of youth has changed.
#pragma once

#include "Scripts/Sheep/States/StateNewBody.h"

class StateUseFountainFinish : public StateNewBody
{
protected:
    const AnimationData& GetClip() const override;

private:
    static const ComponentClass<StateUseFountainFinish> registered;
};
