// TutorialElementChallenge.h
// A challenge that the tutorial's target sets the player. Solving it solves the tutorial.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Scripts/Tutorial/TutorialElement.h"

class TutorialElementChallenge : public TutorialElement
{
public:
    TutorialElementChallenge(Tutorial& tutorial, ClassInfo challengeType);

    void Show() override;
    void OnConfirm();                                   // the player has accepted it

private:
    ClassInfo mChallengeType;
};
