// Requirement.h
// What the player must reach before an item of the shop can be bought. An item may have several, and needs all of them.
#pragma once

#include "Scripts/Shop/NoItem.h"


#include <memory>
#include <string>
#include <vector>

class Requirement
{
public:
    virtual ~Requirement() = default;

    // Of the item; empty: it's there from the start.
    static std::vector<std::unique_ptr<Requirement>> GetRequirements(ItemEnum item);

    virtual bool IsFulfilled() const { return false; }          // never by itself, when something else unlocks the item
    virtual std::string GetUnlockMessage() const { return {}; } // tells the player how to get there

    ItemEnum mItemIdentifier = NO_ITEM;                         // none: it's an environment's
};
