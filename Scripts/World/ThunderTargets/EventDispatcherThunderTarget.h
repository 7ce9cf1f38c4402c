// EventDispatcherThunderTarget.h
// Tells others that lightning struck.
#pragma once

#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class EventDispatcherThunderTarget : public ThunderTarget
{
public:
    // Raised from HitByThunder(), so only for a strike that was accepted, and before the base
    // raises lightningHitCallback.
    Event<> OnEvent;

protected:
    void HitByThunder(int) override { OnEvent(); }

private:
    static const ComponentClass<EventDispatcherThunderTarget> registered;
};
