// ChallengeGemBalloon.h
// The balloon of a gem quest: the gems that it pays are in it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"

class ChallengeGemBalloon : public ChallengeBalloon
{
public:
    void InitData(const std::shared_ptr<Challenge>& challenge) override;

private:
    static const ComponentClass<ChallengeGemBalloon> registered;

    Ref<Sprite> gemSprite;                                      // set in the template
};
