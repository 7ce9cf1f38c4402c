/*
 * Registers the link that Item::BehindCollider follows from a collider to its item.
 */
#include "Scripts/Items/ItemCollider.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Item.h"

const ComponentClass<ItemCollider> ItemCollider::registered = ComponentClass<ItemCollider>("ItemCollider").Field("item", &ItemCollider::item);
