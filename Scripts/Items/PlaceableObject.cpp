/*
 * Keeps an object's place for the save. Between StoreCurrentPosition and ReleaseStoredPosition,
 * Position reports the stored spot, otherwise the live one; SetPosition moves the object and
 * leaves a stored spot alone.
 */
#include "Scripts/Items/PlaceableObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"

const ComponentClass<PlaceableObject> PlaceableObject::registered = ComponentClass<PlaceableObject>("PlaceableObject")
    .Interface<ISavegameSerializeable>()
    .Saved("Position", &PlaceableObject::Position, &PlaceableObject::SetPosition);

Vector3 PlaceableObject::Position() const { return mStoredPosition.value_or(transform()->position()); }
void PlaceableObject::SetPosition(Vector3 position) { transform()->setPosition(position); }
void PlaceableObject::StoreCurrentPosition() { mStoredPosition = transform()->position(); }
