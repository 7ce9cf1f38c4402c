// ThunderTarget.h
// Whatever lightning can strike. Each kind says what a strike does to it; some pass it on to their neighbours.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"

class ThunderTarget : public Behaviour
{
public:
    static constexpr float CHAIN_LIGHTNING_RADIUS = 1.5f;
    static constexpr float CHAIN_LIGHTNING_DELAY = 0.2f;        // seconds from one to the next

    // The identifier tells one flash from another: each strikes a target once, however it reaches it.
    virtual void OnHitByThunder(int identifier);
    bool IsValidTargetForThunder(int identifier) const { return identifier != mLastLightningIdentifier; }
    virtual bool HasAnimation() const { return false; }         // it shows the strike itself: the ground doesn't

    Event<> lightningHitCallback;

    static ThunderTarget* GetThunderTargetFromCollider(const Collider& collider);      // which its ThunderTargetCollider names
    static ThunderTarget* FindTarget(const Collider& collider);                        // that, or the one beside it

protected:
    virtual void HitByThunder(int identifier) = 0;

    static const ComponentClass<ThunderTarget> registered;

    int mLastLightningIdentifier = -1;

private:
    Routine PassOn(int identifier);

    bool startChainLightning = false;                           // set in the template
};
