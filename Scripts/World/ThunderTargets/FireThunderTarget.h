// FireThunderTarget.h
// Lightning lights a fire that has gone out.
#pragma once

#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class FireThunderTarget : public ThunderTarget
{
protected:
    void HitByThunder(int identifier) override;

private:
    static const ComponentClass<FireThunderTarget> registered;
};
