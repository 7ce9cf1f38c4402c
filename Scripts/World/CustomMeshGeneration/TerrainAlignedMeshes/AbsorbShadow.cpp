/*
 * Weakens the shadows that touch this object's collider by handing a modifier to their casters.
 * Contacts add and remove entries in mShadows, and Update turns the distance of each entry into a
 * value from 0 to 1. Leaving or disabling puts the modifier back to 1, so a caster doesn't keep
 * the last value it got here.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/AbsorbShadow.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowObject.h"

#include <algorithm>

const ComponentClass<AbsorbShadow> AbsorbShadow::registered = ComponentClass<AbsorbShadow>("AbsorbShadow");
int AbsorbShadow::sCount = 0;

static void SetModifier(const ShadowObject* shadow, float value)
{
    // Covers a shadow that is gone as well as one without a caster; both are passed over.
    if (ShadowMeshGenerator* caster = shadow ? shadow->shadowCaster.get() : nullptr)
        caster->SetAbsorbModifier(value);
}

void AbsorbShadow::Enabled()
{
    ++sCount;
    // Looks for shadows that already lie here. One that is also reported as a contact isn't listed
    // twice, because ContactBegan checks for it.
    const Vector3 extents = Get<Collider>()->bounds().extents;
    for (Collider* collider : Physics::Sphere(transform()->position(), std::max(extents.x, extents.z)))
        ContactBegan(*collider);
}

void AbsorbShadow::Disabled()
{
    --sCount;
    for (const Ref<ShadowObject>& shadow : mShadows)
        SetModifier(shadow, 1);
    mShadows.clear();
}

// Takes in the shadows that fall on it, except its own and those of props, which stand on the same ground.
void AbsorbShadow::ContactBegan(Collider& other)
{
    auto* shadow = other.Get<ShadowObject>();
    const SceneObject* caster = shadow && shadow->shadowCaster ? shadow->shadowCaster->object() : nullptr;
    if (caster && caster != object() && caster->layer() != LayerID::CollisionObject3D && std::find(mShadows.begin(), mShadows.end(), shadow) == mShadows.end())
        mShadows.emplace_back(shadow);
}

void AbsorbShadow::ContactEnded(Collider& other)
{
    const auto found = std::find(mShadows.begin(), mShadows.end(), other.Get<ShadowObject>());
    if (found == mShadows.end())
        return;
    SetModifier(*found, 1);
    mShadows.erase(found);
}

void AbsorbShadow::Update()
{
    // Must come first, since the loop below reads the transform of each shadow.
    std::erase_if(mShadows, [](const Ref<ShadowObject>& shadow) { return !shadow; });
    const Bounds bounds = Get<Collider>()->bounds();
    // The shorter side sets the reach. With a radius of 2, a shadow 1 away from the center gets 1
    // / 4 = 0.25, and from 2 on it gets the full 1.
    const float radius = std::min(bounds.extents.x, bounds.extents.z);
    for (const Ref<ShadowObject>& shadow : mShadows)
        if (radius > 0)
            SetModifier(shadow, Clamp01((shadow->transform()->position() - bounds.center).sqrMagnitude() / (radius * radius)));
}
