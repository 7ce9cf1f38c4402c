/*
 * Starts a challenge of the given type for the tutorial's target and goes on with the tutorial
 * when the challenge calls back.
 */
#include "Scripts/Tutorial/TutorialElementChallenge.h"

#include "Engine/Core/Log.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Tutorial/Tutorial.h"

TutorialElementChallenge::TutorialElementChallenge(Tutorial& tutorial, ClassInfo challengeType) : TutorialElement(tutorial), mChallengeType(challengeType) {}

void TutorialElementChallenge::Show()
{
    ChallengeController* challenges = GlobalGameObjects::ChallengeController();
    // The callback holds a Ref, which is empty once this element is gone, so a late call does
    // nothing. Without a controller the result is null as well.
    const auto challenge = challenges ? challenges->StartChallenge(mChallengeType, mTutorial.GetTarget(), [self = Ref(this)] {
        if (self)
            self->OnConfirm();
    }) : nullptr;
    if (challenge)
        challenge->tutorialType = mTutorial.classInfo();
    else
        LogWarning("Tutorial challenge already started: " + mChallengeType.name() + " (tutorial: " + mTutorial.name() + ")");
}

void TutorialElementChallenge::OnConfirm() { Proceed(); }
