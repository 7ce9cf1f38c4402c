/*
 * Points an arrow at a target and, if the look asks for it, waits for a tap there. Show registers
 * for taps, places the highlight and raises the target's input priority; Hide takes all of this
 * back. A successful tap asks the tutorial for its next element.
 */
#include "Scripts/Tutorial/TutorialElementArrow.h"

#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"

TutorialElementArrow::TutorialElementArrow(Tutorial& tutorial, std::string description, Look look)
    : TutorialElement(tutorial), mDescription(std::move(description)), mLook(std::move(look))
{
}

// An arrow may be destroyed without Hide; the tap handler must not keep a pointer to it.
TutorialElementArrow::~TutorialElementArrow() { ListenToTaps(false); }

static void Bind(const SceneObject& sheep, bool bound)
{
    if (auto* mark = sheep.Get<SheepChallengeHandler>())
        mark->setHasTutorial(bound);
}

void TutorialElementArrow::Show()
{
    mTarget = mLook.target ? mLook.target.get() : mTutorial.GetTarget();
    // Without a target nothing has been registered or raised yet, so the tutorial can simply be
    // told.
    if (!mTarget)
        return mTutorial.OnTargetRemoved(nullptr);
    ListenToTaps(true);
    SceneObject* shown = mTarget;
    if (mTarget->tag() == "Sheep")
    {
        Bind(*mTarget, true);
        // Only the picture moves to the head; taps and priority stay with the sheep itself.
        if (const auto* head = mTarget->Only<SheepPartHead>())
            shown = head->object();
        if (auto* sleep = mTarget->Get<StateSleeping>())
            sleep->WakeUpWhenReady();
    }
    if (TutorialDisplay* display = TutorialSystem::GetTutorialDisplay())
        mDisplayHighlightIndex = display->ShowHighlight(shown, mDescription, mLook.direction, mLook.height, mLook.hideIfOutOfScreen, mLook.offset);
    LiftPriority(true);
    // An arrow that waits for a tap means highlight; one that only points means the player should
    // already act.
    mTutorial.SetState(mLook.tapToProceed ? Tutorial::TutorialState::kStateHighlight : Tutorial::TutorialState::kStateActive);
}

void TutorialElementArrow::Hide()
{
    LiftPriority(false);
    ListenToTaps(false);
    if (mTarget && mTarget->tag() == "Sheep")
        Bind(*mTarget, false);
    TutorialElement::Hide();
    if (TutorialDisplay* display = TutorialSystem::GetTutorialDisplay(); display && mDisplayHighlightIndex >= 0)
        display->HideHighlight(mDisplayHighlightIndex);
    // The number may soon belong to another arrow, so a second Hide must not use it.
    mDisplayHighlightIndex = -1;
}

void TutorialElementArrow::ListenToTaps(bool listen)
{
    auto* taps = mTarget && mLook.tapToProceed ? mTarget->Get<ActivateOnTap>() : nullptr;
    if (taps)
        listen ? taps->RegisterActivatable(this) : taps->UnregisterActivatable(this);
}

// The target takes taps before whatever stands in front of it; a handler that already has a higher priority keeps it.
void TutorialElementArrow::LiftPriority(bool lift)
{
    if (lift)
    {
        mLifted = mTarget->Get<InputHandler>();
        mPriorityBefore = mLifted ? mLifted->GetPriority() : 0;
        // A handler above the highlight priority is left alone here, and Hide then finds a
        // different value and leaves it alone too.
        if (mLifted && mPriorityBefore < InputHandler::PRIORITY_INGAME_HIGHLIGHT)
            mLifted->SetPriority(InputHandler::PRIORITY_INGAME_HIGHLIGHT);
    }
    else if (mLifted && mLifted->GetPriority() == InputHandler::PRIORITY_INGAME_HIGHLIGHT)      // else it has got another one since
        mLifted->SetPriority(mPriorityBefore);
}

int TutorialElementArrow::GetPriority() const { return IInputModule::kPriorityTutorialElement; }

bool TutorialElementArrow::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod)
{
    // Copied first, because the next element may end this one's life and mLook with it.
    const bool claims = mLook.claimTap;
    if (!justCleanUp)
        mTutorial.ShowNextElement();                    // ends this one
    return claims;
}
