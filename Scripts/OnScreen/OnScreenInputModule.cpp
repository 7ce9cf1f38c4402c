/*
 * Turns the pad's input into commands for the window manager. When enabled it makes the current
 * holders release the pads and activates itself; when disabled it lets go of its inputs. In each
 * update the left stick moves the focus, three buttons click, highlight or hide, and the right
 * stick drags. A lock for each direction turns a held stick into a single step.
 */
#include "Scripts/OnScreen/OnScreenInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"

const ComponentClass<OnScreenInputModule> OnScreenInputModule::registered =
    ComponentClass<OnScreenInputModule>("OnScreenInputModule").Base<GamepadUIBaseInputHandler>().AfterOrder(AfterUpdateStep::kGroundMeshes);

// The manager switches it off at its own start, which may come first: then this one comes when it is needed.
void OnScreenInputModule::Start()
{
    GamepadUIBaseInputHandler::Start();
    mStarted = true;
    if (const OnScreenWindowManager* windows = OnScreenWindowManager::instance(); windows && windows->GamePadInput())
        TakePads();
}

void OnScreenInputModule::Enabled()
{
    // Before Start() has run, taking the pads is left to it.
    if (mStarted)
        TakePads();
}

void OnScreenInputModule::Disabled() { ReleaseInputs(); }

// Also from a sheep that hangs in the air: it's let go.
void OnScreenInputModule::TakePads()
{
    // Goes over a copy, so the loop doesn't depend on the list staying the same while holders let
    // go.
    for (const GamePadDevice* pad : std::vector(GamePadController::GetActiveGamePads()))
        if (InputHandler* holder = pad->GetClaimee())
            holder->ReleaseAllInputs(true);
    SetPriority(PRIORITY_PAUSE);
    Activate();
}

void OnScreenInputModule::GamePadUpdate(GamePadDevice& pad, Vector2)
{
    OnScreenWindowManager* windows = OnScreenWindowManager::instance();
    // What is pressed at the moment the pad is got isn't passed on.
    if (!windows || HasJustGotThePad())
        return;
    MoveFocus(pad);
    if (pad.GetButtonDown(GamePadButton::kButtonA))
        windows->GamepadInputClick();
    if (pad.GetButtonDown(GamePadButton::kButtonX))
        windows->GamepadInputHighlightMainWindow();
    if (pad.GetButtonDown(GamePadButton::kButtonB))
        windows->GamepadInputHide();

    const auto along = [&](GamePadAxis axis) {
        const float tilt = pad.GetAxis(axis);
        // Only the direction counts, not how far the stick is pushed: 0.3 gives 1, -0.8 gives -1,
        // 0.05 gives 0.
        return tilt > DEADZONE ? 1.f : tilt < -DEADZONE ? -1.f : 0.f;
    };
    const Vector2 drag(along(GamePadAxis::kAxisRightAnalogX), -along(GamePadAxis::kAxisRightAnalogY));
    if (drag != Vector2())
        windows->GamepadInputDrag(drag);
}

void OnScreenInputModule::MoveFocus(GamePadDevice& pad)
{
    const float x = pad.GetAxis(GamePadAxis::kAxisLeftAnalogX);
    const float y = pad.GetAxis(GamePadAxis::kAxisLeftAnalogY);
    const struct
    {
        Direction direction;
        float tilt;
        void (OnScreenWindowManager::*command)();
    } steps[] = {
        { Direction::RIGHT, x, &OnScreenWindowManager::GamepadInputRight },
        { Direction::LEFT, -x, &OnScreenWindowManager::GamepadInputLeft },
        { Direction::UP, y, &OnScreenWindowManager::GamepadInputUp },
        { Direction::DOWN, -y, &OnScreenWindowManager::GamepadInputDown },
    };
    for (const auto& step : steps)
    {
        bool& locked = mDirectionLocks[static_cast<size_t>(step.direction)];
        if (step.tilt > DEADZONE && !locked)
            (OnScreenWindowManager::instance()->*step.command)();
        // A tilt of 0.5 moves once and locks, 0.8 after it does nothing, 0.05 unlocks. At exactly
        // DEADZONE the lock stays as it was.
        locked = step.tilt > DEADZONE || (locked && step.tilt == DEADZONE);
    }
}
