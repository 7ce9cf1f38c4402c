// BabyThunderTarget.h
// A lamb jumps away from lightning. It only gets warm.
#pragma once

#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class BabyThunderTarget : public ThunderTarget
{
protected:
    void HitByThunder(int identifier) override;

private:
    static const ComponentClass<BabyThunderTarget> registered;
};
