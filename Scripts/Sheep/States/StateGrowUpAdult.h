// StateGrowUpAdult.h
// The first moment of a sheep that was a lamb.
#pragma once

#include "Scripts/Sheep/States/StateNewBody.h"

class StateGrowUpAdult : public StateNewBody
{
protected:
    const AnimationData& GetClip() const override;

private:
    static const ComponentClass<StateGrowUpAdult> registered;
};
