/*
 * GetRequirement answers null for every item, so Requirement::GetRequirements adds none of this
 * kind.
 */
#include "Scripts/Player/RewardRequirement.h"

#include "Scripts/Localization/Language.h"

std::unique_ptr<RewardRequirement> RewardRequirement::GetRequirement(ItemEnum) { return nullptr; }

std::string RewardRequirement::GetUnlockMessage() const { return kzutil::Language::Get("T_ITEM_UNLOCK_BY_REWARD"); }
