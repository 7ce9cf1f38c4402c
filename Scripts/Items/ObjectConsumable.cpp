/*
 * Shows one child object out of several, depending on how much of the consumable is left. Created
 * hides the looks from the template, Start shows the first one, and UpdateVisual swaps
 * mCurrentObject whenever FindNewLook offers another. Created has to come first, or looks left
 * active in the scene would be visible beside the chosen one.
 */
#include "Scripts/Items/ObjectConsumable.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"

static const RecordClass<ObjectConsumable::ObjectRange> rangeRecord = RecordClass<ObjectConsumable::ObjectRange>("ObjectRange")
    .Field("availiableObjects", &ObjectConsumable::ObjectRange::availiableObjects)
    .Field("minValue", &ObjectConsumable::ObjectRange::minValue)
    .Field("maxValue", &ObjectConsumable::ObjectRange::maxValue);

const ComponentClass<ObjectConsumable> ObjectConsumable::registered = ComponentClass<ObjectConsumable>("ObjectConsumable")
    .Base<SaveableConsumable>()
    .Field("offsetAdult", &ObjectConsumable::offsetAdult)
    .Field("offsetBaby", &ObjectConsumable::offsetBaby)
    .Field("range", &ObjectConsumable::range);

void ObjectConsumable::Created()
{
    // Kept from the untouched object, so that OnDeactivated can undo scaling done during use.
    mDefaultScale = transform()->localScale();
    for (const ObjectRange& looks : range)
        for (const Ref<SceneObject>& look : looks.availiableObjects)
            look->setActive(false);
}

void ObjectConsumable::Start()
{
    mBounceOnTap = Get<BounceOnTap>();
    UpdateVisual();
}

void ObjectConsumable::OnDeactivated()
{
    SaveableConsumable::OnDeactivated();
    transform()->setLocalScale(mDefaultScale);
    UpdateVisual();
}

void ObjectConsumable::UpdateVisual()
{
    if (range.empty())
        return Extensions::Log(*this, true, "Can not update Objects for \"{0}\"", ConsumableTypeName());

    const Ref<SceneObject> next = FindNewLook(range, &ObjectRange::availiableObjects, mCurrentObject);
    // Null has two meanings: the current look still fits, or no range fits and that was logged. In
    // both cases what is shown stays.
    if (!next)
        return;
    // Noted before mCurrentObject is replaced: the very first look appears without a bounce, later
    // changes come with one.
    const bool isNew = !mCurrentObject;
    if (mCurrentObject)
        mCurrentObject->setActive(false);
    mCurrentObject = next;
    mCurrentObject->setActive(true);
    if (mBounceOnTap && !isNew)
        mBounceOnTap->TriggerBounce(false);
}
