// LevelRequirement.h
// What the player gets only from a certain level on: items of the shop, environments.
#pragma once

#include "Scripts/Player/Requirement.h"
#include "Scripts/World/Environments/Environments.h"

class LevelRequirement : public Requirement
{
public:
    explicit LevelRequirement(int level) : mLevel(level) {}

    // None: open to everybody.
    static std::unique_ptr<LevelRequirement> GetRequirement(ItemEnum item);
    static std::unique_ptr<LevelRequirement> GetLevelRequirement(Environments environment);

    int GetLevel() const { return mLevel; }
    bool IsFulfilled() const override;
    std::string GetUnlockMessage() const override;
    std::string GetEnvironmentUnlockMessage() const;

private:
    int mLevel;
};
