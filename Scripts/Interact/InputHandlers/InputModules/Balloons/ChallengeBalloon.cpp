#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"

#include <cmath>

const ComponentClass<ChallengeBalloon> ChallengeBalloon::registered =
    ComponentClass<ChallengeBalloon>("ChallengeBalloon").Base<BalloonModule>().Field("checkMark", &ChallengeBalloon::checkMark);

void ChallengeBalloon::InitData(const std::shared_ptr<Challenge>& challenge)
{
    mChallenge = challenge;
    mIdentifier = challenge->ToString();
    mProgress = InChildren<TextBox>(Inactive::Include);
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;                                     // the ChallengeController makes it anew
    OnProgress(challenge->GetProgress());
}

void ChallengeBalloon::OnProgress(float absoluteProgress)
{
    const bool isSolved = absoluteProgress >= 1;
    if (checkMark)
        checkMark->setActive(isSolved);
    if (!mProgress)
        return;
    mProgress->object()->setActive(!isSolved);
    mProgress->setText(Format("{0} %", static_cast<int>(std::floor(absoluteProgress * 100 + 0.5f))));
}

void ChallengeBalloon::ShowPopup(Vector2)
{
    ChallengeController* challenges = GlobalGameObjects::ChallengeController();
    if (challenges && mChallenge && !mChallenge->IsSolved())
        challenges->ShowChallengePopup(mChallenge, nullptr, false);
}

void ChallengeBalloon::DestroyBallon(bool success)
{
    if (success && mChallenge && !IsPopping())
        PayReward(RewardPoint());
    HideRewards();
    BalloonModule::DestroyBallon(success);
}

void ChallengeBalloon::PayReward(Vector3 position)
{
    ExpBubbles::Spawn(XpBoostManager::GetBoostedExperience(mChallenge->experience), position);
    PayResource(GlobalGameObjects::ChallengeController()->GetRewardType(*mChallenge), mChallenge->rewardAmount, position);
}
