/*
 * Passes one use of something on to the controller, once for each challenge type listed.
 */
#include "Scripts/Challenge/ChallengeNames.h"

#include "Scripts/Challenge/ChallengeController.h"

void ReportChallenges(const ChallengeNames& names, int amount, ItemEnum item, std::optional<Vector3> checkmark)
{
    for (const ClassInfo type : names)
        ChallengeController::OnChallengeProgress(type, amount, true, item, checkmark);
}
