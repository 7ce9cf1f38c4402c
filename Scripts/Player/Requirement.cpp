/*
 * Collects the conditions of a shop item by asking each kind of requirement in turn whether it
 * applies; the caller owns the resulting list.
 */
#include "Scripts/Player/Requirement.h"

#include "Scripts/Player/AdventureRequirement.h"
#include "Scripts/Player/EnvironmentRequirement.h"
#include "Scripts/Player/LevelRequirement.h"
#include "Scripts/Player/PastureSizeRightRequirement.h"
#include "Scripts/Player/RewardRequirement.h"
#include "Scripts/Player/TutorialRequirement.h"

template <class T> static void AddRequirement(std::vector<std::unique_ptr<Requirement>>& requirements, ItemEnum item)
{
    // Null means that this kind doesn't concern the item. If that holds for all kinds, the list
    // stays empty.
    std::unique_ptr<T> requirement = T::GetRequirement(item);
    if (!requirement)
        return;
    // Set here for every kind, so the GetRequirement methods needn't do it; it must happen before
    // the pointer is moved away.
    requirement->mItemIdentifier = item;
    requirements.push_back(std::move(requirement));
}

// In the order in which the player reads them.
std::vector<std::unique_ptr<Requirement>> Requirement::GetRequirements(ItemEnum item)
{
    std::vector<std::unique_ptr<Requirement>> requirements;
    AddRequirement<RewardRequirement>(requirements, item);
    AddRequirement<AdventureRequirement>(requirements, item);
    AddRequirement<TutorialRequirement>(requirements, item);
    AddRequirement<LevelRequirement>(requirements, item);
    AddRequirement<EnvironmentRequirement>(requirements, item);
    AddRequirement<PastureSizeRightRequirement>(requirements, item);
    return requirements;
}
