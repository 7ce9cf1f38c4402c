/*
 * Takes a strike, lets the subclass react, and may hand the same identifier on to neighbours after
 * a delay. Targets are found from colliders, either directly or through a ThunderTargetCollider.
 */
#include "Scripts/World/ThunderTargets/ThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/World/ThunderTargets/ThunderTargetCollider.h"

const ComponentClass<ThunderTarget> ThunderTarget::registered =
    ComponentClass<ThunderTarget>("ThunderTarget").Field("startChainLightning", &ThunderTarget::startChainLightning);

void ThunderTarget::OnHitByThunder(int identifier)
{
    if (!IsValidTargetForThunder(identifier))
        return;
    // Noted before anything else happens: when a neighbour passes the flash back, it is refused
    // here. Otherwise two chained targets would strike each other without end.
    mLastLightningIdentifier = identifier;
    HitByThunder(identifier);
    // The routine waits first, so lightningHitCallback is raised before the neighbours are struck.
    if (startChainLightning)
        StartRoutine(PassOn(identifier));
    lightningHitCallback();
}

Routine ThunderTarget::PassOn(int identifier)
{
    static const uint32_t layers = Layers::Mask({ "CollideWithSheep", "Default" });
    co_await Seconds(CHAIN_LIGHTNING_DELAY);
    for (const Collider* collider : Physics::Sphere(transform()->position(), CHAIN_LIGHTNING_RADIUS, layers))
        if (ThunderTarget* target = FindTarget(*collider); target && target != this)
            target->OnHitByThunder(identifier);
}

ThunderTarget* ThunderTarget::GetThunderTargetFromCollider(const Collider& collider)
{
    const auto* link = collider.Get<ThunderTargetCollider>();
    return link && link->target && link->target->enabled() ? link->target.get() : nullptr;
}

ThunderTarget* ThunderTarget::FindTarget(const Collider& collider)
{
    auto* own = collider.Get<ThunderTarget>();
    // The link is followed only if the collider has no target of its own.
    return own ? own : GetThunderTargetFromCollider(collider);
}
