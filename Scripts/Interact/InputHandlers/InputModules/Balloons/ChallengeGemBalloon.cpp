/*
 * Extends the challenge balloon's set-up: once the challenge is bound, the tutorial countdown is
 * switched off and the gem picture appears with the reward's amount; paying is left to
 * ChallengeBalloon.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeGemBalloon.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Challenge/Challenge.h"

const ComponentClass<ChallengeGemBalloon> ChallengeGemBalloon::registered =
    ComponentClass<ChallengeGemBalloon>("ChallengeGemBalloon").Base<ChallengeBalloon>().Field("gemSprite", &ChallengeGemBalloon::gemSprite);

void ChallengeGemBalloon::InitData(const std::shared_ptr<Challenge>& challenge)
{
    ChallengeBalloon::InitData(challenge);
    NeedsNoTutorial();
    ShowRewards(gemSprite, challenge->rewardAmount, 0.675f);
}
