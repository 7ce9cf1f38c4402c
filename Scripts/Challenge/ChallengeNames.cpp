#include "Scripts/Challenge/ChallengeNames.h"

#include "Engine/Assets/Asset.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"

void ReportChallenges(const ChallengeNames& names, int amount, ItemEnum item, std::optional<Vector3> checkmark)
{
    for (const Ref<TextAsset>& name : names)
        if (const ClassInfo type = name ? ClassInfo::Find<Challenge>(name->name()) : ClassInfo())
            ChallengeController::OnChallengeProgress(type, amount, true, item, checkmark);
}
