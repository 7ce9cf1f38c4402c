// ChallengeNames.h
// The challenges that a use of something counts for, as designers list them: by the names of their classes.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Shop/NoItem.h"

#include <optional>
#include <vector>

using ChallengeNames = std::vector<ClassInfo>;

void ReportChallenges(const ChallengeNames& names, int amount, ItemEnum item, std::optional<Vector3> checkmark);
