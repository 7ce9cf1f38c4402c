// SaveGameObject.h
// Marks a scene object that is saved: its components' properties are written, and this tells how
// the object is found or made again when they are read.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/NamedEnum.h"

#include <cstdint>
#include <string>

class SaveGameObject : public Component
{
public:
    // The members' names are the groups of a save file.
    NAMED_ENUM(SaveType,
        kPoolObject = 0,
        kManagerObject = 1,
        kItemObject = 2,
        kOther = 3,
    );

    int64_t uniqueId = -1;              // by which other saved objects refer to this one; -1: nobody does
    bool hasUniqueId() const { return uniqueId >= 0; }

    virtual SaveType GetObjectType() const = 0;
    virtual std::string GetObjectIdentifier() const { return name(); }
    virtual bool SafeObject() const { return true; }            // whether the next save writes it

private:
    static const ComponentClass<SaveGameObject> registered;
};
