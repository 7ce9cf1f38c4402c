// PlayerStats.h
// How far the player has come. Experience doesn't count yet: the level stays where it was set.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class PlayerStats : public Behaviour, public ISavegameSerializeable
{
public:
    int Level() const { return mLevel; }                // from 1
    void SetLevel(int level) { mLevel = level < 1 ? 1 : level; }

    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<PlayerStats> registered;
    int mLevel = 1;
};
