// AdventureRequirement.h
// Items that the player finds in the adventure.
#pragma once

#include "Scripts/Player/Requirement.h"

class AdventureRequirement : public Requirement
{
public:
    static std::unique_ptr<AdventureRequirement> GetRequirement(ItemEnum item);

    std::string GetUnlockMessage() const override;
};
