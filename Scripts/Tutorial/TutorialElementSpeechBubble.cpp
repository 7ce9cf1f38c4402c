/*
 * Lets the tutorial's target say a text and goes on once the bubble is confirmed. Show finds where
 * the bubble hangs and hands the display a callback. That leads to OnConfirm, which unblocks the
 * target's input and calls Proceed. Without an anchor or a display, Show reports the target as
 * removed instead.
 */
#include "Scripts/Tutorial/TutorialElementSpeechBubble.h"

#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Tutorial/SpeechBubbleAnchor.h"
#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"

TutorialElementSpeechBubble::TutorialElementSpeechBubble(Tutorial& tutorial, std::string description, bool useSmileAnimation)
    : TutorialElement(tutorial), mDescription(std::move(description)), mUseSmileAnimation(useSmileAnimation)
{
}

SceneObject* TutorialElementSpeechBubble::GetAnchor() const
{
    SceneObject* target = mTutorial.GetTarget();
    const auto* anchor = target ? target->Get<SpeechBubbleAnchor>() : nullptr;
    // A component whose anchor isn't set falls back to the target itself, so the result is null
    // only when there is no target.
    return anchor && anchor->anchor ? anchor->anchor.get() : target;
}

void TutorialElementSpeechBubble::Show()
{
    SceneObject* anchor = GetAnchor();
    TutorialDisplay* display = TutorialSystem::GetTutorialDisplay();
    if (!anchor || !display)
        return mTutorial.OnTargetRemoved(nullptr);
    // The tutorial may have ended when the player closes the bubble.
    const auto confirm = [self = Ref<TutorialElementSpeechBubble>(this)] {
        if (self)
            self->OnConfirm();
    };
    if (anchor->tag() == "Sheep")
        display->LetSheepTalk(*anchor, mDescription, mUseSmileAnimation, confirm);
    else
        display->ShowSpeechBubble(anchor, mDescription, true, confirm, confirm);
}

bool TutorialElementSpeechBubble::IsFollowedByBubble() const
{
    const TutorialElement* next = mTutorial.GetNextElement();
    // typeid compares the exact type, so a bubble of the book or the shop doesn't count, and
    // neither does a missing next element.
    return next && typeid(*next) == typeid(TutorialElementSpeechBubble);
}

// A sheep that has more to say goes on talking. One that stops may end its lesson, and with it this element.
void TutorialElementSpeechBubble::OnConfirm()
{
    // Taken before the state is forced, so that the check at the end can tell whether this element
    // still exists before Proceed uses it.
    const Ref<TutorialElementSpeechBubble> self(this);
    const SceneObject* target = mTutorial.GetTarget();
    if (auto* states = target && target->tag() == "Sheep" && !IsFollowedByBubble() ? target->Get<SheepStateMachine>() : nullptr)
        states->Force<StateIdle>();
    if (auto* handler = target ? target->Get<ModularInputHandler>() : nullptr)
        handler->BlockInput(false);
    if (self)
        Proceed();
}
