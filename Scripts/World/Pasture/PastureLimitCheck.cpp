/*
 * Switches the items of an object on or off, depending on whether its x lies strictly between the
 * world's limits. The check runs on activation and again whenever PastureLimitter reports new
 * limits; OnDeactivated ends the listening and switches the items back on, so a pooled object
 * doesn't keep the outside state.
 */
#include "Scripts/World/Pasture/PastureLimitCheck.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Items/Item.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/WorldConstraints.h"

#include <algorithm>

const ComponentClass<PastureLimitCheck> PastureLimitCheck::registered = ComponentClass<PastureLimitCheck>("PastureLimitCheck")
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .SavedField("isOutsidePasture", &PastureLimitCheck::isOutsidePasture);

bool PastureLimitCheck::IsInsideLimits() const
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const float x = transform()->position().x;
    return !world || (x > world->worldMin.x && x < world->worldMax.x);
}

void PastureLimitCheck::OnActivated()
{
    SetOutside(!IsInsideLimits());
    if (PastureLimitter* pasture = GlobalGameObjects::PastureLimitter())
        pasture->OnLimitsChanged.Add(this, [this] {
            // Equal values mean the stored state is out of date: marked outside but now inside, or
            // the reverse. Otherwise nothing is done.
            if (isOutsidePasture == IsInsideLimits())
                CheckInsideLimits();
        });
}

void PastureLimitCheck::OnDeactivated()
{
    SetOutside(false);
    if (PastureLimitter* pasture = GlobalGameObjects::PastureLimitter())
        pasture->OnLimitsChanged.RemoveAll(this);
}

void PastureLimitCheck::SetOutside(bool outside)
{
    isOutsidePasture = outside;
    for (Item* item : object()->GetAll<Item>())
        item->setEnabled(!outside);
}

void PastureLimitCheck::CheckInsideLimits()
{
    const bool wasOutside = isOutsidePasture;
    SetOutside(!IsInsideLimits());
    if (isOutsidePasture)
        return;
    if (const auto* mark = Get<SaveGameObjectPool>())
    {
        // Looked up first, so that an object already listed in the pasture isn't added twice.
        const std::vector<SceneObject*> known = ObjectPool::GetInstance().GetObjectsInPasture(mark->type);
        if (std::find(known.begin(), known.end(), object()) == known.end())
            ObjectPool::GetInstance().AddObjectToObjectsInPasture(object(), mark->type);
    }
    // Fires only on the way in from outside, after the items are enabled and the object is listed.
    if (wasOutside)
        OnUnlock();
}
