// LevelRequirement.h
// What the player gets only from a certain level on. Shop items have no such levels yet.
#pragma once

#include "Scripts/World/Environments/Environments.h"

#include <string>

class LevelRequirement
{
public:
    static const LevelRequirement* GetLevelRequirement(Environments environment);      // none: open to everybody

    int GetLevel() const { return mLevel; }
    bool IsFulfilled() const;
    std::string GetEnvironmentUnlockMessage() const;

private:
    explicit LevelRequirement(int level) : mLevel(level) {}

    int mLevel;
};
