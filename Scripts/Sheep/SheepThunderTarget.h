// SheepThunderTarget.h
// Lightning stuns a sheep, burns off some of its wool and hurts it, but also warms, dries and wakes it up.
#pragma once

#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class SheepThunderTarget : public ThunderTarget
{
public:
    bool HasAnimation() const override { return true; }
    static void ReportInterruption(const SceneObject& sheep);   // of its sleep, or of what it does with another one

protected:
    void HitByThunder(int identifier) override;

private:
    static const ComponentClass<SheepThunderTarget> registered;

    void BurnWool() const;
    void InvokeDamage() const;
};
