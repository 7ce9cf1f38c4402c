/*
 * Shows a board and, once it is confirmed, moves the tutorial on and leaves a reminder balloon.
 */
#include "Scripts/Tutorial/TutorialElementBoard.h"

#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"

TutorialElementBoard::TutorialElementBoard(Tutorial& tutorial, std::string description, std::string animationName, int xp)
    : TutorialElement(tutorial), mDescription(std::move(description)), mAnimationName(std::move(animationName)), mXp(xp)
{
}

void TutorialElementBoard::Show()
{
    // The dialog may outlast this element; confirming then does nothing.
    const auto confirm = [self = Ref<TutorialElementBoard>(this)] {
        if (self)
            self->OnConfirm();
    };
    if (TutorialDisplay* display = TutorialSystem::GetTutorialDisplay())
        display->ShowBoardAnimation(mDescription, mAnimationName, confirm);
}

// Going on ends this element.
void TutorialElementBoard::OnConfirm()
{
    // Taken before Proceed, after which the members may be gone.
    Tutorial& tutorial = mTutorial;
    const TutorialSystem::Reminder reminder = { mDescription, mAnimationName, mXp };
    Proceed();
    // A tutorial that left the active state while proceeding needs no reminder.
    if (tutorial.GetState() == Tutorial::TutorialState::kStateActive)
        TutorialSystem::CreateBalloon(tutorial, reminder);
}
