/*
 * Keeps two counters for each flash id: the strikes still in effect and the strikes in total. A
 * strike raises both and passes the total on to the challenge and the statistics. An end lowers
 * only the first, and the last end drops the entry.
 */
#include "Scripts/Sheep/LightningController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Shop/NoItem.h"

class ChallengeChainLightning;

const ComponentClass<LightningController> LightningController::registered = ComponentClass<LightningController>("LightningController");

void LightningController::InformSheepStrike(int flashId)
{
    // The first strike of a flash creates its entry, with both counts at 0.
    LightningCounter& counter = mLightningCount[flashId];
    ++counter.currentStrikes;
    ++counter.totalStrikes;
    ChallengeController::OnChallengeProgress<ChallengeChainLightning>(counter.totalStrikes, false, NO_ITEM,
        transform()->position() + Vector3(0, 1, 0));
    if (StatisticsManager* statistics = GlobalGameObjects::StatisticsManager())
        statistics->UpdateStatisticsToken(StatisticsManager::StatisticsTokenIdentifier::LongestChainLightning,
            static_cast<float>(counter.totalStrikes), false);
}

void LightningController::InformSheepStrikeEnd(int flashId)
{
    // Unlike [], find adds no entry for an unknown id. After three strikes and two ends the entry
    // stays, with a total of 3.
    const auto flash = mLightningCount.find(flashId);
    if (flash != mLightningCount.end() && --flash->second.currentStrikes <= 0)
        mLightningCount.erase(flash);
}
