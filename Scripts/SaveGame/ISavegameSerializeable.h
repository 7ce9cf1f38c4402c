// ISavegameSerializeable.h
// A component whose registered saved properties go into the save files.
#pragma once

#include "Scripts/SaveGame/AttributeKinds.h"

class ISavegameSerializeable
{
public:
    virtual ~ISavegameSerializeable() = default;

    // The component's properties were read from one file: 'kinds' tells what was in it. A component with
    // properties in two files is called twice. In a new game it's called once, with all kinds.
    virtual void OnLoad(const AttributeKinds& kinds) = 0;
};
