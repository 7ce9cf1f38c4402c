/*
 * Passes what the hand does with a snowball on to its SnowballController and decides at the
 * release whether two balls become a snowman. A grab stops the physics through the base class, and
 * a drag takes the ball off its stack. A release makes it the child of the highlighted ball or,
 * without one, lets it fall.
 */
#include "Scripts/Interact/InputHandlers/InputModules/SnowballInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/Player/AchievementManager.h"

class ChallengeSnowman;

const ComponentClass<SnowballInputModule> SnowballInputModule::registered = ComponentClass<SnowballInputModule>("SnowballInputModule").Base<TossableItem>();

void SnowballInputModule::Start()
{
    TossableItem::Start();
    mSnowballController = Get<SnowballController>();
}

void SnowballInputModule::OnObjectGrabbed()
{
    TossableItem::OnObjectGrabbed();
    if (!mSnowballController)
        return;
    mSnowballController->ClampTimer();
    mSnowballController->SetNewRandomWobbleTime();
}

void SnowballInputModule::OnObjectDragged()
{
    if (mSnowballController)
        mSnowballController->UnStack();
}

// Grabbing it has stopped its fall, so it falls on even when it was only tapped.
void SnowballInputModule::OnObjectTapped()
{
    Fall();
    if (mSnowballController)
        mSnowballController->OnTapped();
}

void SnowballInputModule::OnObjectReleased()
{
    const InputHandler* target = HighlightedTarget();
    // A highlighted object without a SnowballController is no place to build on, so the ball falls
    // there.
    auto* below = target ? target->Get<SnowballController>() : nullptr;
    if (below && mSnowballController)
        BuildSnowman(*below);
    else
        Fall();
}

void SnowballInputModule::BuildSnowman(SnowballController& below)
{
    below.SetChild(mSnowballController);
    ChallengeController::OnChallengeProgress<ChallengeSnowman>(transform()->position() + Checkmark::OFFSET_SHEEP);
    AchievementManager::AddProgress(Achievements::SNOWMAN_SQUAD, 1);
    // Two babies count for both achievements, a baby on a ball that isn't one for the first alone.
    if (mSnowballController->IsBaby() && below.IsBaby())
        AchievementManager::AddProgress(Achievements::MINI_SNOWMAN, 1);
}
