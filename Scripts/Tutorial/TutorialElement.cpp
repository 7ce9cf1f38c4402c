/*
 * Runs an element's callback when it is hidden, and moves its tutorial on.
 */
#include "Scripts/Tutorial/TutorialElement.h"

#include "Scripts/Tutorial/Tutorial.h"

#include <utility>

void TutorialElement::Hide()
{
    // Emptied before the call, so hiding again from inside can't repeat it.
    if (const Callback callback = std::exchange(mFinishCallback, nullptr))
        callback();
}

TutorialElement& TutorialElement::Then(Callback callback)
{
    mFinishCallback = std::move(callback);
    return *this;
}

void TutorialElement::Proceed()
{
    mTutorial.SetState(Tutorial::TutorialState::kStateActive);
    mTutorial.ShowNextElement();
}
