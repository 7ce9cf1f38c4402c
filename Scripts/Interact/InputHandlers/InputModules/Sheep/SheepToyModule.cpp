/*
 * Splits a touch on a riding sheep into a tap for its toy and a drag that takes the sheep off.
 * Activate must come first; InputBegin then sets the input mode and clears time and way,
 * InputUpdate adds them up, and InputEnd hands a short touch to the toy's state. Once the way
 * exceeds kPullsOff, the module switches itself off and leaves the press to kModeSheepMove.
 * Presses of a pad are passed over.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepToyModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"

const ComponentClass<SheepToyModule> SheepToyModule::registered = ComponentClass<SheepToyModule>("SheepToyModule").Base<IInputModule>();

using InputMode = ModularInputHandler::InputMode;

static constexpr float kPullsOff = 1.25f;               // units of the finger's way

void SheepToyModule::Init()
{
    setPriority(kPriorityToyModule);
    mInputHandler = Get<ModularInputHandler>();
}

void SheepToyModule::Activate(StateUseToy* toyState)
{
    mToyState = toyState;
    mActive = true;
}

void SheepToyModule::Deactivate(bool)
{
    mToyState = nullptr;
    mActive = false;
}

Vector3 SheepToyModule::GetWorldPosition(Vector2 screenPosition) { return Helper::ProjectScreenToWorldPositionWithFixedZ(screenPosition, 0); }

void SheepToyModule::InputBegin(Vector2 screenPosition)
{
    if (mActive && mInputHandler)
        mInputHandler->inputMode = InputMode::kModeSheepToy;
    mInputTime = 0;
    mDelta = {};
    mLastInputPosition = GetWorldPosition(screenPosition);
}

void SheepToyModule::InputUpdate(Vector2 screenPosition)
{
    if (!mActive)
        return;
    mInputTime += Time::DeltaTime();
    const Vector3 position = GetWorldPosition(screenPosition);
    // The steps add up to the net way, not to its length: 1 unit to the right and 1 back give 0
    // and don't pull the sheep off.
    mDelta += position - mLastInputPosition;
    mLastInputPosition = position;
    if (mDelta.magnitude() <= kPullsOff)
        return;
    // From the next frame on the hand carries it, which ends the ride.
    if (mInputHandler)
        mInputHandler->inputMode = InputMode::kModeSheepMove;
    Deactivate(true);
}

bool SheepToyModule::InputEnd(Vector2 screenPosition, ActivatedByInputMethod inputMethod)
{
    // A press that has pulled the sheep off taps nothing when it ends, since Deactivate has
    // cleared both the flag and the state.
    if (!mActive || !mToyState || mInputTime >= Config::TapDuration())
        return false;
    mToyState->Tapped(screenPosition, inputMethod);
    return true;
}

// ---------------------------------------------------------------- A press

bool SheepToyModule::PressBegin(const Press& press)
{
    if (!press.IsPad())
        InputBegin(press.position);
    return false;
}

bool SheepToyModule::PressUpdate(const Press& press)
{
    if (press.IsPad())
        return false;
    InputUpdate(press.position);
    // False already in the update that pulls the sheep off, because InputUpdate has cleared
    // mActive by then.
    return mActive;
}

bool SheepToyModule::PressEnded(const Press& press, bool) { return !press.IsPad() && InputEnd(press.position, press.device); }
