// EnvironmentRequirement.h
// Items that belong to an environment, and need it to be bought.
#pragma once

#include "Scripts/Player/Requirement.h"
#include "Scripts/World/Environments/Environments.h"

class EnvironmentRequirement : public Requirement
{
public:
    explicit EnvironmentRequirement(Environments environment) : mEnvironment(environment) {}
    static std::unique_ptr<EnvironmentRequirement> GetRequirement(ItemEnum item);       // none: it is at home everywhere

    Environments GetEnvironment() const { return mEnvironment; }
    bool IsFulfilled() const override;
    std::string GetUnlockMessage() const override;

private:
    Environments mEnvironment;
};
