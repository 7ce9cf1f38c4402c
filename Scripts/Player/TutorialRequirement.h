// TutorialRequirement.h
// Items that a tutorial hands out when it has shown what they are for.
#pragma once

#include "Scripts/Player/Requirement.h"

class TutorialRequirement : public Requirement
{
public:
    static std::unique_ptr<TutorialRequirement> GetRequirement(ItemEnum item);

    bool IsFulfilled() const override;
    std::string GetUnlockMessage() const override;
};
