// PastureSizeRightRequirement.h
// Items that come with a larger pasture: how many steps it must have grown to the right, in each environment.
#pragma once

#include "Scripts/Player/Requirement.h"
#include "Scripts/World/Environments/Environments.h"

#include <map>

class PastureSizeRightRequirement : public Requirement
{
public:
    using Sizes = std::map<Environments, int>;                  // 0: the first step. Where there is none the item stays locked
    explicit PastureSizeRightRequirement(Sizes sizes) : mSizes(std::move(sizes)) {}
    static std::unique_ptr<PastureSizeRightRequirement> GetRequirement(ItemEnum item);

    bool IsFulfilled() const override;
    std::string GetUnlockMessage() const override;

private:
    Sizes mSizes;
};
