// IIconSupplier.h
// Something that the player gets and that messages show: an item, an environment.
#pragma once

class SceneObject;

class IIconSupplier
{
public:
    virtual ~IIconSupplier() = default;

    virtual SceneObject* SupplyIcon(int layer) const = 0;           // a new object that shows it
};
