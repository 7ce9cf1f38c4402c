/*
 * Turns each call into the report a real device would make. Fingers, mouse and keys become events
 * in DeviceQueue, pads go to PadSystem, and focus and visibility to WindowState. The second field
 * of an event is the finger, the mouse button or the key code, depending on its kind. Apart from
 * the counter for pad numbers nothing is kept here.
 */
#include "Engine/Platform/ScriptedInput.h"

#include "Engine/Platform/DeviceQueue.h"
#include "Engine/Platform/PadSystem.h"
#include "Engine/Platform/WindowState.h"

using Kind = DeviceEvent::Kind;

// The listeners for pads coming and going are forgotten too, so a test has to subscribe after
// this.
void ScriptedInput::Reset()
{
    DeviceQueue::Reset();
    PadSystem::Reset();
}

void ScriptedInput::PressFinger(int finger, Vector2 position) { DeviceQueue::Push({ Kind::kFingerDown, finger, position }); }
void ScriptedInput::MoveFinger(int finger, Vector2 position) { DeviceQueue::Push({ Kind::kFingerMove, finger, position }); }
void ScriptedInput::LiftFinger(int finger) { DeviceQueue::Push({ Kind::kFingerUp, finger }); }
void ScriptedInput::CancelFinger(int finger) { DeviceQueue::Push({ Kind::kFingerCancel, finger }); }
void ScriptedInput::LoseFinger(int finger) { DeviceQueue::Push({ Kind::kFingerLost, finger }); }

void ScriptedInput::MoveMouse(Vector2 position) { DeviceQueue::Push({ Kind::kMouseMove, 0, position }); }
void ScriptedInput::PressMouse(int button) { DeviceQueue::Push({ Kind::kMouseDown, button }); }
void ScriptedInput::ReleaseMouse(int button) { DeviceQueue::Push({ Kind::kMouseUp, button }); }
void ScriptedInput::TurnWheel(float notches) { DeviceQueue::Push({ Kind::kWheel, 0, {}, notches }); }

void ScriptedInput::PressKey(KeyCode key) { DeviceQueue::Push({ Kind::kKeyDown, static_cast<int>(key) }); }
void ScriptedInput::ReleaseKey(KeyCode key) { DeviceQueue::Push({ Kind::kKeyUp, static_cast<int>(key) }); }
// Sets a state instead of queueing an event, unlike the calls above.
void ScriptedInput::Tilt(Vector3 acceleration) { DeviceQueue::SetAcceleration(acceleration); }

int ScriptedInput::AttachPad(const std::string& name, bool recognised)
{
    // The first pad gets 1'000'001. Reset doesn't set the counter back, so an old number never
    // means a new pad.
    static int next = 1'000'000;                // far from the system's numbers
    PadSystem::Attach(++next, name, recognised);
    return next;
}

void ScriptedInput::DetachPad(int pad) { PadSystem::Detach(pad); }
// May follow AttachPad at once: the queue keeps the order, so the pad exists by the time its value
// is applied.
void ScriptedInput::SetPad(int pad, PadControl control, float value) { PadSystem::Set(pad, control, value); }
void ScriptedInput::SetPad(int pad, PadStick stick, Vector2 value) { PadSystem::Set(pad, stick, value); }
void ScriptedInput::SetPadAxis(int pad, int axis, float value) { PadSystem::SetRawAxis(pad, axis, value); }
void ScriptedInput::SetPadButton(int pad, int button, bool held) { PadSystem::SetRawButton(pad, button, held); }

void ScriptedInput::SetFocus(bool focused) { WindowState::SetFocus(focused); }
void ScriptedInput::SetShown(bool shown) { WindowState::SetShown(shown); }
