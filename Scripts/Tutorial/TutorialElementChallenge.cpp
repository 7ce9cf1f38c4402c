#include "Scripts/Tutorial/TutorialElementChallenge.h"

#include "Engine/Core/Log.h"
#include "Scripts/Tutorial/Tutorial.h"

TutorialElementChallenge::TutorialElementChallenge(Tutorial& tutorial, ClassInfo challengeType) : TutorialElement(tutorial), mChallengeType(challengeType) {}

void TutorialElementChallenge::Show()
{
    LogWarning("Tutorial challenge already started: " + mChallengeType.name() + " (tutorial: " + mTutorial.name() + ")");
}

void TutorialElementChallenge::OnConfirm() { Proceed(); }
