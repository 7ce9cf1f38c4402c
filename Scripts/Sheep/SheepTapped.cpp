/*
 * Turns a tap into a delayed reaction: the sheep turns around a quarter of a second later, then
 * walks a short way. A new press stops a waiting reaction and a successful tap starts another,
 * both through the one handle mDelayCoroutine. Whether the state allows it is asked at the tap and
 * again after the wait, since the state may have changed in between.
 */
#include "Scripts/Sheep/SheepTapped.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/StateTurnAround.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"
#include "Scripts/Sheep/States/StateUserInputRoll.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengeTurnSheep;
class ChallengeTurnSheepSingle;
class TutorialTurnSheep;

const ComponentClass<SheepTapped> SheepTapped::registered = ComponentClass<SheepTapped>("SheepTapped").Base<IInputModule>();

void SheepTapped::Init()
{
    mStateMachine = Get<SheepStateMachine>();
    mMover = Get<SheepMover>();
    mHead = InChildren<SheepPartHead>();
    if (ActivateOnTap* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
}

void SheepTapped::Destroyed()
{
    // Takes back what Init registered, so that ActivateOnTap isn't left with a destroyed
    // component.
    if (ActivateOnTap* taps = Get<ActivateOnTap>())
        taps->UnregisterActivatable(this);
}

// ---------------------------------------------------------------- Presses

bool SheepTapped::OnTapBegan(Vector2, ActivatedByInputMethod)
{
    CancelReaction();
    return false;
}

bool SheepTapped::OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod)
{
    return !justCleanUp && OnSheepTapped(screenPosition);
}

bool SheepTapped::PressBegin(const Press&)
{
    CancelReaction();
    return false;
}

// ---------------------------------------------------------------- The reaction

bool SheepTapped::IsBlockedByState() const
{
    const ISheepState* state = mStateMachine->GetCurrentState();
    return state && !state->ReactsToTap();
}

bool SheepTapped::OnSheepTapped(Vector2)
{
    // A rolling sheep is put into StateUserInputLook even if it's too high to react: at a height
    // of 0.5 it stops rolling, yet the answer is false. IsBlockedByState then asks the new state,
    // not the roll.
    const float height = mMover->groundDistance();
    if (mStateMachine->Is<StateUserInputRoll>())
        mStateMachine->Force<StateUserInputLook>();
    if (height >= 0.01f || IsBlockedByState())
        return false;
    CancelReaction();
    mDelayCoroutine = StartRoutine(ReactLater());
    return true;
}

void SheepTapped::CancelReaction() { StopRoutine(mDelayCoroutine); }

Routine SheepTapped::ReactLater()
{
    co_await Seconds(0.25f);
    if (IsBlockedByState())
        co_return;
    // WalkOn hangs on the success event of the turn, so a turn that ends without raising it is
    // followed by no walk.
    mStateMachine->Force<StateTurnAround>([this](StateTurnAround& turn) { turn.OnStateSucceded.Add(this, &SheepTapped::WalkOn); });

    const Vector3 place = mHead ? mHead->transform()->position() : transform()->position();
    ChallengeController::OnChallengeProgress<ChallengeTurnSheep>(place);
    ChallengeController::OnChallengeProgress<ChallengeTurnSheepSingle>(place);
    TutorialSystem::FinishTutorial<TutorialTurnSheep>(0, true, place);
}

void SheepTapped::WalkOn()
{
    // A scale of 0 or more walks towards negative x. With a scale of 1 and two draws of 0.25 the
    // step is (-0.5, 0, -0.5).
    const float ahead = transform()->localScale().x >= 0 ? -1.f : 1.f;
    const Vector3 step(2 * Random::Value() * ahead, 0, 2 * Random::Value() - 1);
    mStateMachine->Force<StateMove>([&](StateMove& move) { move.target = transform()->position() + step; });
}
