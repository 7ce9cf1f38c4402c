// IItemUser.h
// Who looks for items to use: a sheep, by its plans.
#pragma once

#include "Engine/Maths/Vector.h"

class Item;

class IItemUser
{
public:
    virtual ~IItemUser() = default;

    virtual Vector3 GetPosition() const = 0;
    virtual Vector3 GetOffset(const Item& item) const = 0;      // where it stands beside the item
    virtual Vector3 GetSize() const = 0;                        // of what can be touched of it
};
