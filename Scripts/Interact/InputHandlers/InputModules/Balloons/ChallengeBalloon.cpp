/*
 * Ties a balloon to a running challenge and pays its reward. InitData binds the challenge and
 * shows its state, and OnProgress refreshes the percentage from then on. After loading only the
 * name is known, so OnLoad registers the balloon under it and waits for InitData. DestroyBallon
 * pays first and then hands over to the base class.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/Player/Experience/XpBoostManager.h"

#include <cmath>

const ComponentClass<ChallengeBalloon> ChallengeBalloon::registered =
    ComponentClass<ChallengeBalloon>("ChallengeBalloon").Base<BalloonModule>().Field("checkMark", &ChallengeBalloon::checkMark);

void ChallengeBalloon::InitData(const std::shared_ptr<Challenge>& challenge)
{
    mChallenge = challenge;
    mIdentifier = challenge->ToString();
    mProgress = InChildren<TextBox>(Inactive::Include);
    OnProgress(challenge->GetProgress());
}

// Only the challenge's name is saved with it. The ChallengeController gives it the rest once everything is loaded.
void ChallengeBalloon::OnLoad(const AttributeKinds& kinds)
{
    ChallengeController* challenges = GlobalGameObjects::ChallengeController();
    if (!challenges || challenges->GetBalloonObject(mIdentifier))
        return BalloonModule::OnLoad(kinds);
    // A challenge left from earlier use would make HasChallenge true below, and the balloon would
    // pass for one that has been set up.
    mChallenge.reset();
    challenges->AddBalloon(mIdentifier, object());
    Helper::RunAfterLoading(*this, [this, kinds] {
        if (!HasChallenge())
            BalloonModule::OnLoad(kinds);
    });
}

void ChallengeBalloon::OnProgress(float absoluteProgress)
{
    const bool isSolved = absoluteProgress >= 1;
    if (checkMark)
        checkMark->setActive(isSolved);
    if (!mProgress)
        return;
    mProgress->object()->setActive(!isSolved);
    // Adding 0.5 before the floor rounds to the nearest whole: 0.126 gives 13 %. So 0.996 already
    // reads 100 % while the check mark is still off.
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
    // Asked before the base call, so that a further call while it pops doesn't pay twice.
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
