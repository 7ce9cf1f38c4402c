/*
 * Keeps a list of the objects in contact with the sphere and turns their distance from its centre
 * into a strength between 0 and 1. Derived classes choose with TakesIn which objects count and
 * with SetColor what the strength does to them. Contacts fill and empty the list; Update passes
 * heat to its members and recolours those that moved, or all of them when the zone itself has
 * changed.
 */
#include "Scripts/World/ColorZones/ColorZone.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Physics/SphereCollider.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"

#include <algorithm>

const ComponentClass<ColorZone> ColorZone::registered = ComponentClass<ColorZone>("ColorZone")
    .Field("heat", &ColorZone::heat)
    .Field("forceDefault", &ColorZone::forceDefault);

void ColorZone::SetEnabled(bool val)
{
    mIsEnabled = val;
    // Objects at rest would otherwise not be looked at again, and would keep their old colour.
    mForceUpdate = true;
}

void ColorZone::SetObjectColor(ColorizableObject& obj, float value)
{
    SetColor(obj, value);
    obj.UpdateColor(true);
    obj.SetRequiresUpdate();
}

// ---------------------------------------------------------------- Who is in it

void ColorZone::Enabled()
{
    if (!mSphere)
        mSphere = Get<SphereCollider>();
    // Looks for what is already inside, without waiting for a contact to begin.
    if (mSphere && mIsEnabled)
        for (Collider* collider : Physics::Sphere(transform()->position(), mSphere->radius()))
            ContactBegan(*collider);
}

void ColorZone::Disabled()
{
    // Takes back the zone's influence before the objects are forgotten; after that nothing here
    // could reach them.
    for (const Ref<ColorizableObject>& obj : mObjects)
        if (obj && obj->object()->activeInTree())
            SetObjectColor(*obj, 0);
    mObjects.clear();
}

void ColorZone::ContactBegan(Collider& other)
{
    auto* obj = other.Get<ColorizableObject>();
    // The search in Enabled and a contact may both bring the same object, which must be listed
    // once.
    if (!obj || !TakesIn(*obj) || std::find(mObjects.begin(), mObjects.end(), obj) != mObjects.end())
        return;
    mObjects.emplace_back(obj);
    obj->SetRequiresUpdate();
}

void ColorZone::ContactEnded(Collider& other)
{
    const auto found = std::find(mObjects.begin(), mObjects.end(), other.Get<ColorizableObject>());
    if (found == mObjects.end())
        return;
    if (*found)
        SetObjectColor(**found, 0);
    mObjects.erase(found);
}

// ---------------------------------------------------------------- Each frame

float ColorZone::ValueAt(const ColorizableObject& obj, float radius) const
{
    if (!mIsEnabled || forceDefault)
        return 0;
    const float distance = (obj.transform()->position() - mSphere->bounds().center).sqrMagnitude();
    // The distance is squared: at half the radius the strength is 1 - 1.5 * 0.25 = 0.625, and it
    // reaches 0 at about 0.82 of the radius.
    return Clamp01(1 - 1.5f * std::min(distance / (radius * radius), 1.f));
}

void ColorZone::Update()
{
    if (!mSphere)
        return;
    const Vector3 position = transform()->position();
    const float radius = mSphere->radius() * transform()->localScale().x;
    // A zone that moves, grows or shrinks changes the strength even for objects that stand still.
    const bool isForced = mForceUpdate || radius != mLastRadius || !(position == mLastPosition);
    std::erase_if(mObjects, [](const Ref<ColorizableObject>& obj) { return !obj; });
    // Warmth may fulfil a wish, and whatever follows may take things out of the zone.
    const std::vector<Ref<ColorizableObject>> objects = mObjects;
    for (const Ref<ColorizableObject>& obj : objects)
    {
        // Checked again, since an object may be destroyed by what an earlier one set off in this
        // loop.
        if (!obj)
            continue;
        obj->UpdateHeat(heat);
        // Heat has been passed on by now, so it does not depend on movement. A radius of 0 would
        // make ValueAt divide by zero.
        if (radius == 0 || !(isForced || obj->RequiresUpdate()))
            continue;
        SetColor(*obj, ValueAt(*obj, radius));
        obj->UpdateColor(isForced);
    }
    mLastPosition = position;
    mLastRadius = radius;
    mForceUpdate = false;
}
