// PlayerStats.h
// How far the player has come. Experience doesn't count yet: the level stays where it was set.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <functional>

class PlayerStats : public Behaviour, public ISavegameSerializeable
{
public:
    int Level() const { return mLevel; }                // from 1
    void SetLevel(int level) { mLevel = level < 1 ? 1 : level; }
    // Offers an environment that the level has unlocked; false when there is none. None is offered yet.
    bool CheckEnvironmentUnlocks(const std::function<void()>&, const std::function<void()>&) { return false; }

    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<PlayerStats> registered;
    int mLevel = 1;
};
