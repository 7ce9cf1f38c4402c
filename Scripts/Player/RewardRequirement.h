// RewardRequirement.h
// Items that are the reward of a special task. There is none at present.
#pragma once

#include "Scripts/Player/Requirement.h"

class RewardRequirement : public Requirement
{
public:
    static std::unique_ptr<RewardRequirement> GetRequirement(ItemEnum item);

    std::string GetUnlockMessage() const override;
};
