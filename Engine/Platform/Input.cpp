/*
 * Collects device events in a queue and turns them, once a frame, into the state that the game
 * asks for. Push adds an event, or hands it to the current InputTaker instead; ShowFrame clears
 * the marks of the last frame and applies what is queued. An event that must be seen for a whole
 * frame holds back the later ones of its source until the next. Queue and state live together in
 * gDevices, which the Input methods only read.
 */
#include "Engine/Platform/Input.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Time.h"
#include "Engine/Platform/DeviceQueue.h"
#include "Engine/Platform/InputTaker.h"
#include "Engine/Platform/PadSystem.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <utility>

static const EnumNames<KeyCode> keyNames(KeyCodeMembers);

static const FrameHook start(Engine::Part::kStart, 0, &DeviceQueue::Reset);
static const FrameHook devices(Engine::Part::kDevices, 100, &DeviceQueue::ShowFrame);      // after the window's events

namespace
{
using Kind = DeviceEvent::Kind;

// A button or key: held lasts, while down and up mark the change and stay until NextFrame.
struct Switch
{
    bool held = false;
    bool down = false;
    bool up = false;

    void NextFrame() { down = up = false; }
    // Whether anything changed: then the change must be seen for a frame.
    bool Set(bool hold)
    {
        // A repeated press or release changes nothing and so costs no frame.
        if (held == hold)
            return false;
        held = hold;
        (hold ? down : up) = true;
        return true;
    }
};

constexpr int kButtons = 3;
constexpr int kMouse = 1000;            // the mouse as a whole is one source, each finger and key another
constexpr int kFirstKey = 2000;

struct Devices
{
    std::vector<DeviceEvent> queue;
    // -1 until the first ShowFrame after a Reset.
    int shownFrame = -1;

    std::vector<Touch> touches;
    // Set by the first mouse event and kept until Reset.
    bool mousePresent = false;
    // Shared by mouse and fingers: whichever moved last has set it.
    Vector2 pointer;
    std::array<Switch, kButtons> buttons;
    // The sum of this frame's wheel events, which ShowFrame sets back to 0.
    float wheel = 0;
    std::array<Switch, KEY_COUNT> keys;
    Vector3 acceleration;
};
Devices gDevices;

bool HasEnded(const Touch& touch) { return touch.phase == TouchPhase::kEnded || touch.phase == TouchPhase::kCanceled; }

// Finger numbers must stay below kMouse, or Apply would take them for the mouse or a key. Key 5 is
// source 2005, finger 5 is source 5.
int SourceOf(const DeviceEvent& event)
{
    switch (event.kind)
    {
    case Kind::kMouseMove:
    case Kind::kMouseDown:
    case Kind::kMouseUp:
    case Kind::kWheel:
        return kMouse;
    case Kind::kKeyDown:
    case Kind::kKeyUp:
        return kFirstKey + event.number;
    default:
        return event.number;
    }
}

bool ApplyFinger(const DeviceEvent& event)
{
    std::vector<Touch>& touches = gDevices.touches;
    const auto touch = std::find_if(touches.begin(), touches.end(), [&](const Touch& t) { return t.fingerId == event.number; });
    if (touch == touches.end())
    {
        // Moves and ends of a finger that isn't listed are dropped, such as a cancel from
        // ReleaseAll that arrives after the finger has ended.
        if (event.kind != Kind::kFingerDown)
            return false;
        touches.push_back({ event.number, event.position, TouchPhase::kBegan });
        gDevices.pointer = event.position;
        return true;
    }
    switch (event.kind)
    {
    // The event's position isn't looked at here; a last move has to be pushed before it.
    case Kind::kFingerUp:
        touch->phase = TouchPhase::kEnded;
        return true;
    case Kind::kFingerCancel:
        touch->phase = TouchPhase::kCanceled;
        return true;
    case Kind::kFingerLost:
        touches.erase(touch);
        return true;
    // Moves don't hold anything back, so several in one frame leave just the last position. A
    // second "down" of a listed finger counts as a move too.
    default:
        touch->position = event.position;
        touch->phase = TouchPhase::kMoved;
        gDevices.pointer = event.position;
        return false;
    }
}

bool ApplyMouse(const DeviceEvent& event)
{
    gDevices.mousePresent = true;
    // Guards the index into buttons; a button outside the range is ignored.
    const bool known = event.number >= 0 && event.number < kButtons;
    switch (event.kind)
    {
    case Kind::kMouseMove:
        gDevices.pointer = event.position;
        return false;
    case Kind::kWheel:
        gDevices.wheel += 0.1f * event.notches;
        return false;
    default:
        // A press holds back the whole mouse. Of move, down, move, up, the first two show in one
        // frame with the pointer at the place of the press, the other two in the next.
        return known && gDevices.buttons[static_cast<size_t>(event.number)].Set(event.kind == Kind::kMouseDown);
    }
}

// Answers whether the source's later events have to wait for the next frame: this one would be overwritten, or
// seen at a place that the pointer reached only afterwards.
bool Apply(const DeviceEvent& event)
{
    const int source = SourceOf(event);
    if (source == kMouse)
        return ApplyMouse(event);
    if (source >= kFirstKey)
        return gDevices.keys[static_cast<size_t>(event.number)].Set(event.kind == Kind::kKeyDown);
    return ApplyFinger(event);
}
}

void DeviceQueue::Push(const DeviceEvent& event)
{
    // While there is a taker, events go to it alone and the game's queue gets nothing.
    if (InputTaker* taker = InputTaker::Current())
        Give(event, *taker);
    else
        gDevices.queue.push_back(event);
}

void DeviceQueue::Give(const DeviceEvent& event, InputTaker& taker)
{
    const bool isMouse = SourceOf(event) == kMouse;
    if (event.kind == Kind::kMouseMove)
        taker.mPointer = event.position;
    // A mouse press carries no position of its own, so it takes the one of the last move given to
    // this taker. A finger brings its own.
    if (event.kind == Kind::kMouseDown || event.kind == Kind::kFingerDown)
        taker.presses.push_back(isMouse ? taker.mPointer : event.position);
    // Once set it stays set here, also when other events follow.
    taker.isBackPressed |= event.kind == Kind::kKeyDown && event.number == static_cast<int>(KeyCode::kEscape);
}

void DeviceQueue::SetAcceleration(Vector3 acceleration) { gDevices.acceleration = acceleration; }
// Forgets everything at once, without showing releases; ReleaseAll is the way that lets the game
// see them.
void DeviceQueue::Reset() { gDevices = {}; }

void DeviceQueue::ReleaseAll()
{
    // Goes through a copy, because Push may append to the queue and make its iterators invalid.
    // The releases land behind the presses, so the game still sees both in order.
    for (const DeviceEvent& event : std::vector(gDevices.queue))            // what the game hasn't seen yet
        if (event.kind == Kind::kFingerDown)
            Push({ Kind::kFingerCancel, event.number });
        else if (event.kind == Kind::kMouseDown || event.kind == Kind::kKeyDown)
            Push({ event.kind == Kind::kMouseDown ? Kind::kMouseUp : Kind::kKeyUp, event.number });
    // Push leaves touches and switches alone, so these loops can run on the real lists. A release
    // too many does no harm, since Set and ApplyFinger ignore it.
    for (const Touch& touch : gDevices.touches)
        Push({ Kind::kFingerCancel, touch.fingerId });
    for (int button = 0; button < kButtons; ++button)
        if (gDevices.buttons[static_cast<size_t>(button)].held)
            Push({ Kind::kMouseUp, button });
    for (int key = 0; key < KEY_COUNT; ++key)
        if (gDevices.keys[static_cast<size_t>(key)].held)
            Push({ Kind::kKeyUp, key });
}

void DeviceQueue::ShowFrame()
{
    // In the background the devices are listened to without a frame: nothing may be shown that nobody sees.
    if (std::exchange(gDevices.shownFrame, Time::Frame()) == Time::Frame())
        return;
    // Last frame's marks go before new events are applied, else they would wipe out the new ones.
    // Ended fingers were visible for their frame and leave the list now.
    std::erase_if(gDevices.touches, HasEnded);
    for (Touch& touch : gDevices.touches)
        touch.phase = TouchPhase::kStationary;
    for (Switch& button : gDevices.buttons)
        button.NextFrame();
    for (Switch& key : gDevices.keys)
        key.NextFrame();
    gDevices.wheel = 0;

    std::vector<int> waiting;
    std::vector<DeviceEvent> later;
    // Takes the queue out and leaves it empty. A finger's down, move and up arriving together show
    // "began" now; move and up wait, and the next frame shows "ended" at the last position.
    for (const DeviceEvent& event : std::exchange(gDevices.queue, {}))
    {
        const int source = SourceOf(event);
        if (std::find(waiting.begin(), waiting.end(), source) != waiting.end())
            later.push_back(event);
        else if (Apply(event))
            waiting.push_back(source);
    }
    // What was held back stands first next time, ahead of anything pushed until then.
    gDevices.queue = std::move(later);
}

// ---------------------------------------------------------------- What the game asks

static Switch ButtonState(int button)
{
    // An unknown button reads as one that was never touched.
    return button >= 0 && button < kButtons ? gDevices.buttons[static_cast<size_t>(button)] : Switch();
}
static const Switch& KeyState(KeyCode key) { return gDevices.keys[static_cast<size_t>(key)]; }

const std::vector<Touch>& Input::Touches() { return gDevices.touches; }
bool Input::MousePresent() { return gDevices.mousePresent; }
Vector2 Input::MousePosition() { return gDevices.pointer; }
bool Input::Button(int button) { return ButtonState(button).held; }
bool Input::ButtonDown(int button) { return ButtonState(button).down; }
bool Input::ButtonUp(int button) { return ButtonState(button).up; }
bool Input::Key(KeyCode key) { return KeyState(key).held; }
bool Input::KeyDown(KeyCode key) { return KeyState(key).down; }
bool Input::KeyUp(KeyCode key) { return KeyState(key).up; }
Vector3 Input::Acceleration() { return gDevices.acceleration; }

float Input::Axis(const std::string& name)
{
    if (name == "Mouse ScrollWheel")
        return gDevices.wheel;
    int pad = 0;
    int axis = 0;
    // Names count pads from 1, PadSystem from 0: "joystick 2 analog 3" asks for axis 3 of pad 1. A
    // name that doesn't fit gives 0.
    return std::sscanf(name.c_str(), "joystick %d analog %d", &pad, &axis) == 2 ? PadSystem::RawAxis(pad - 1, axis) : 0;
}

bool Input::Button(const std::string& name)
{
    int button = 0;
    // The number is used as it is, so "Joystick Button 7" asks for 7.
    return std::sscanf(name.c_str(), "Joystick Button %d", &button) == 1 && PadSystem::IsRawButtonHeld(button);
}
