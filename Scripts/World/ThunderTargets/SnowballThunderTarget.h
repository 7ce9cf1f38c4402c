// SnowballThunderTarget.h
// Lightning breaks a snowball open.
#pragma once

#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class SnowballController;

class SnowballThunderTarget : public ThunderTarget, public IPoolable
{
public:
    // Neither of these two resets anything, so the identifier of the last flash stays with the
    // snowball while it is pooled.
    void OnActivated() override {}
    void OnDeactivated() override {}
    void OnCreated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void HitByThunder(int identifier) override;

private:
    static const ComponentClass<SnowballThunderTarget> registered;
    // Set in OnCreated(); HitByThunder() tests it first.
    Ref<SnowballController> mSnowballController;
};
