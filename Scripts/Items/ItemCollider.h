// ItemCollider.h
// Lets the colliders of this object find an item on another one.
#pragma once

#include "Engine/Core/Behaviour.h"

class Item;

class ItemCollider : public Behaviour
{
public:
    Ref<Item> item;                                     // set in the template

private:
    static const ComponentClass<ItemCollider> registered;
};
