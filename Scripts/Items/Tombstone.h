// Tombstone.h
// Stands where a sheep died, and keeps its name.
#pragma once

#include "Engine/Core/Behaviour.h"

class Tombstone : public Behaviour
{
public:
    std::string sheepName;
};
