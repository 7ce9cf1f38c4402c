// ConsumableThunderTarget.h
// Lightning burns up what sheep eat and drink.
#pragma once

#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class ConsumableThunderTarget : public ThunderTarget
{
protected:
    void HitByThunder(int identifier) override;

    static const ComponentClass<ConsumableThunderTarget> registered;
};
