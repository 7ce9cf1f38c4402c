/*
 * Translates SDL's events into the game's own terms and passes them on. HandleInputEvent sorts
 * them by type: fingers, mouse and keys go as DeviceEvents into DeviceQueue, pads straight to
 * PadSystem, and window changes to Window and WindowState. OpenConnectedPads starts the pad
 * support and opens what is already plugged in; later pads come and go by events. The only input
 * state kept here is gFingers, the numbers of the fingers now down.
 */
#include "Engine/Platform/InputEvents.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/DeviceQueue.h"
#include "Engine/Platform/PadSystem.h"
#include "Engine/Platform/Window.h"
#include "Engine/Platform/WindowState.h"

#include <SDL.h>

#include <algorithm>
#include <map>
#include <optional>
#include <utility>

using Kind = DeviceEvent::Kind;

// ---------------------------------------------------------------- Fingers

// The system's numbers are large and never used again; the game's are small: each finger takes the lowest free one.
static std::map<SDL_FingerID, int> gFingers;

// With 0, 1 and 2 in use, lifting finger 1 frees its number and the next new finger gets 1. A
// known finger keeps its number until TakeFinger erases it.
static int NumberOfFinger(SDL_FingerID id)
{
    if (const auto known = gFingers.find(id); known != gFingers.end())
        return known->second;
    int number = 0;
    while (std::any_of(gFingers.begin(), gFingers.end(), [&](const auto& finger) { return finger.second == number; }))
        ++number;
    return gFingers[id] = number;
}

static void TakeFinger(const SDL_TouchFingerEvent& finger)
{
    if (finger.touchId == SDL_MOUSE_TOUCHID)
        return;                                 // made of the mouse, which speaks for itself
    const Kind kind = finger.type == SDL_FINGERDOWN ? Kind::kFingerDown : finger.type == SDL_FINGERUP ? Kind::kFingerUp : Kind::kFingerMove;
    // SDL gives fingers as fractions of the window, but the mouse in window coordinates; hence the
    // two forms of ToPicture.
    const Vector2 position = Window::ToPicture(Vector2(finger.x, finger.y));
    const int number = NumberOfFinger(finger.fingerId);
    // Input ignores the position of an "up", so a move brings the finger to its last place first.
    // The number was fetched before the erase and stays good for the "up" below, while the next
    // finger may already take it.
    if (kind == Kind::kFingerUp)
    {
        DeviceQueue::Push({ Kind::kFingerMove, number, position });
        gFingers.erase(finger.fingerId);
    }
    DeviceQueue::Push({ kind, number, position });
}

// ---------------------------------------------------------------- Mouse

static void TakeMouseMove(const SDL_MouseMotionEvent& motion)
{
    // SDL also makes mouse events out of touches; those are dropped, as the finger has already
    // been reported.
    if (motion.which != SDL_TOUCH_MOUSEID)
        DeviceQueue::Push({ Kind::kMouseMove, 0, Window::ToPicture(static_cast<float>(motion.x), static_cast<float>(motion.y)) });
}

static void TakeMouseButton(const SDL_MouseButtonEvent& button)
{
    if (button.which == SDL_TOUCH_MOUSEID)
        return;
    // SDL counts the middle button before the right one, the game after it. Other buttons are
    // ignored.
    static const std::map<int, int> numbers = { { SDL_BUTTON_LEFT, 0 }, { SDL_BUTTON_RIGHT, 1 }, { SDL_BUTTON_MIDDLE, 2 } };
    const auto number = numbers.find(button.button);
    if (number == numbers.end())
        return;
    // A button event carries no position in our queue, so the pointer is moved to the place of the
    // click first. The order matters: the press holds back whatever the mouse does after it.
    DeviceQueue::Push({ Kind::kMouseMove, 0, Window::ToPicture(static_cast<float>(button.x), static_cast<float>(button.y)) });
    DeviceQueue::Push({ button.state == SDL_PRESSED ? Kind::kMouseDown : Kind::kMouseUp, number->second });
}

static void TakeWheel(const SDL_MouseWheelEvent& wheel)
{
    // With reversed scrolling SDL turns the sign around; this turns it back, so that up stays
    // positive. The precise value also knows parts of a notch.
    const float notches = wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -wheel.preciseY : wheel.preciseY;
    DeviceQueue::Push({ Kind::kWheel, 0, {}, notches });
}

// ---------------------------------------------------------------- Keys

static std::optional<KeyCode> KeyOf(SDL_Keycode key)
{
    // Maps a run of SDL codes to a run of KeyCodes by distance: SDLK_c is 2 after SDLK_a, so it
    // becomes kA + 2, which is kC. This needs the letters, digits and function keys in KeyCode to
    // stay consecutive and in this order.
    const auto in = [key](SDL_Keycode first, SDL_Keycode last, KeyCode start) {
        return key >= first && key <= last ? std::optional(static_cast<KeyCode>(static_cast<int>(start) + key - first)) : std::nullopt;
    };
    for (const auto& found : { in(SDLK_a, SDLK_z, KeyCode::kA), in(SDLK_0, SDLK_9, KeyCode::k0), in(SDLK_F1, SDLK_F12, KeyCode::kF1) })
        if (found)
            return found;
    // Several keys may share one KeyCode: Escape and the back key of a phone both arrive as
    // kEscape.
    static const std::map<SDL_Keycode, KeyCode> others = {
        { SDLK_ESCAPE, KeyCode::kEscape },      { SDLK_AC_BACK, KeyCode::kEscape },    { SDLK_MENU, KeyCode::kMenu },
        { SDLK_APPLICATION, KeyCode::kMenu },   { SDLK_SPACE, KeyCode::kSpace },       { SDLK_RETURN, KeyCode::kReturn },
        { SDLK_BACKSPACE, KeyCode::kBackspace }, { SDLK_TAB, KeyCode::kTab },          { SDLK_DELETE, KeyCode::kDelete },
        { SDLK_LEFT, KeyCode::kLeft },          { SDLK_RIGHT, KeyCode::kRight },       { SDLK_UP, KeyCode::kUp },
        { SDLK_DOWN, KeyCode::kDown },          { SDLK_LSHIFT, KeyCode::kLeftShift },  { SDLK_RSHIFT, KeyCode::kRightShift },
        { SDLK_LCTRL, KeyCode::kLeftControl },  { SDLK_RCTRL, KeyCode::kRightControl }, { SDLK_LALT, KeyCode::kLeftAlt },
        { SDLK_RALT, KeyCode::kRightAlt },
    };
    // Keys without a counterpart give an empty optional, and TakeKey drops them.
    const auto other = others.find(key);
    return other == others.end() ? std::nullopt : std::optional(other->second);
}

static void TakeKey(const SDL_KeyboardEvent& event)
{
    const bool isAltEnter = event.keysym.sym == SDLK_RETURN && (event.keysym.mod & KMOD_ALT) != 0;
    // These keys switch the full screen and don't reach the game, so KeyCode::kF11 isn't reported
    // from here.
    if (event.keysym.sym == SDLK_F11 || isAltEnter)
    {
        // A key that is kept down repeats its press; without this check the window would flip back
        // and forth.
        if (event.state == SDL_PRESSED && !event.repeat)
            Window::SwitchFullScreen();
        return;
    }
    const std::optional<KeyCode> key = KeyOf(event.keysym.sym);
    // Repeats are left out: the game learns of a held key from its state, not from more presses.
    if (key && !event.repeat)
        DeviceQueue::Push({ event.state == SDL_PRESSED ? Kind::kKeyDown : Kind::kKeyUp, static_cast<int>(*key) });
}

// ---------------------------------------------------------------- Pads

static constexpr float kAxisEnd = 32767;

// Sticks never rest exactly in their middle.
static Vector2 WithoutDrift(Vector2 stick)
{
    constexpr float kDrift = 0.2f;
    const float length = stick.magnitude();
    // Rescales what lies beyond the drift, so that the stick starts at 0 and doesn't jump: a
    // length of 0.6 becomes (0.6 - 0.2) / 0.8 = 0.5, in the same direction. Corners that reach
    // past 1 are cut to 1. A length of 0 returns early and is never divided by.
    return length <= kDrift ? Vector2() : stick * (std::min(1.f, (length - kDrift) / (1 - kDrift)) / length);
}

// An event tells of one axis only, but the drift is judged by the length of both, so both are read
// from the pad.
static void TakeStick(SDL_GameController* pad, int id, PadStick stick, SDL_GameControllerAxis x, SDL_GameControllerAxis y)
{
    // SDL's y grows downwards, the game's upwards.
    const Vector2 tilt(SDL_GameControllerGetAxis(pad, x) / kAxisEnd, -SDL_GameControllerGetAxis(pad, y) / kAxisEnd);
    PadSystem::Set(id, stick, WithoutDrift(tilt));
}

static void TakePadAxis(const SDL_ControllerAxisEvent& event)
{
    SDL_GameController* pad = SDL_GameControllerFromInstanceID(event.which);
    switch (event.axis)
    {
    case SDL_CONTROLLER_AXIS_LEFTX:
    case SDL_CONTROLLER_AXIS_LEFTY:
        return TakeStick(pad, event.which, PadStick::kLeft, SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_LEFTY);
    case SDL_CONTROLLER_AXIS_RIGHTX:
    case SDL_CONTROLLER_AXIS_RIGHTY:
        return TakeStick(pad, event.which, PadStick::kRight, SDL_CONTROLLER_AXIS_RIGHTX, SDL_CONTROLLER_AXIS_RIGHTY);
    case SDL_CONTROLLER_AXIS_TRIGGERLEFT:
        // Triggers rest at 0 and go one way, so their value is passed on without the treatment for
        // drift.
        return PadSystem::Set(event.which, PadControl::kLeftTrigger, event.value / kAxisEnd);
    case SDL_CONTROLLER_AXIS_TRIGGERRIGHT:
        return PadSystem::Set(event.which, PadControl::kRightTrigger, event.value / kAxisEnd);
    }
}

static void TakePadButton(const SDL_ControllerButtonEvent& event)
{
    static const std::map<int, PadControl> controls = {
        { SDL_CONTROLLER_BUTTON_A, PadControl::kAction1 },
        { SDL_CONTROLLER_BUTTON_B, PadControl::kAction2 },
        { SDL_CONTROLLER_BUTTON_X, PadControl::kAction3 },
        { SDL_CONTROLLER_BUTTON_Y, PadControl::kAction4 },
        { SDL_CONTROLLER_BUTTON_LEFTSHOULDER, PadControl::kLeftBumper },
        { SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, PadControl::kRightBumper },
        { SDL_CONTROLLER_BUTTON_LEFTSTICK, PadControl::kLeftStickButton },
        { SDL_CONTROLLER_BUTTON_RIGHTSTICK, PadControl::kRightStickButton },
    };
    // Buttons have a strength like triggers: 1 when pressed, 0 when released.
    if (const auto control = controls.find(event.button); control != controls.end())
        return PadSystem::Set(event.which, control->second, event.state == SDL_PRESSED ? 1 : 0);

    SDL_GameController* pad = SDL_GameControllerFromInstanceID(event.which);
    // What isn't in the table ends here, and the four directions are read anew from the pad. Any
    // other button just sets the same direction again.
    const auto held = [pad](SDL_GameControllerButton button) { return static_cast<float>(SDL_GameControllerGetButton(pad, button)); };
    // Opposite directions cancel out: right alone gives x = 1, right and left together give 0.
    PadSystem::Set(event.which, PadStick::kDPad, { held(SDL_CONTROLLER_BUTTON_DPAD_RIGHT) - held(SDL_CONTROLLER_BUTTON_DPAD_LEFT),
                                                   held(SDL_CONTROLLER_BUTTON_DPAD_UP) - held(SDL_CONTROLLER_BUTTON_DPAD_DOWN) });
}

// The system often names only the model. Whoever shows pictures of the buttons wants to know the make.
static std::string NameOf(int place, bool recognised)
{
    const char* given = recognised ? SDL_GameControllerNameForIndex(place) : SDL_JoystickNameForIndex(place);
    // SDL may know no name and return null, from which a string must not be made.
    const std::string name = given ? given : "";
    switch (recognised ? SDL_GameControllerTypeForIndex(place) : SDL_CONTROLLER_TYPE_UNKNOWN)
    {
    case SDL_CONTROLLER_TYPE_XBOX360:
    case SDL_CONTROLLER_TYPE_XBOXONE:
        return "Xbox: " + name;
    case SDL_CONTROLLER_TYPE_PS3:
    case SDL_CONTROLLER_TYPE_PS4:
    case SDL_CONTROLLER_TYPE_PS5:
        return "PlayStation: " + name;
    default:
        return name;
    }
}

// Opened once and closed when it is pulled out. Unknown makes serve with their raw axes and buttons only.
static void OpenPad(int place)
{
    const SDL_JoystickID id = SDL_JoystickGetDeviceInstanceID(place);
    // A pad that is there at the start can turn up twice, from OpenConnectedPads and as an "added"
    // event. The one already open is left alone, so it is attached once.
    if (id < 0 || SDL_JoystickFromInstanceID(id))
        return;
    const bool recognised = SDL_IsGameController(place);
    // SDL opens a pad with known buttons as a controller, and any other as a plain joystick.
    // ClosePad has to tell the two apart again.
    if (recognised ? !SDL_GameControllerOpen(place) : !SDL_JoystickOpen(place))
        return LogWarning(std::string("A pad can't be used: ") + SDL_GetError());
    if (!recognised)
    {
        // 32 hexadecimal digits and the closing zero.
        char number[33] = "";                           // by which a description of its buttons names it
        SDL_JoystickGetGUIDString(SDL_JoystickGetDeviceGUID(place), number, sizeof number);
        LogWarning("Nobody knows the buttons of this pad, so it can't be used: " + NameOf(place, recognised) + ", " + number);
    }
    // Reached by unknown pads as well, after the warning; the flag tells PadSystem which sort it
    // is.
    PadSystem::Attach(id, NameOf(place, recognised), recognised);
}

static void ClosePad(SDL_JoystickID id)
{
    PadSystem::Detach(id);
    // A controller is closed as such, which also lets go of the joystick below it. An id that SDL
    // doesn't know any more closes nothing.
    if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(id))
        SDL_GameControllerClose(pad);
    else if (SDL_Joystick* joystick = SDL_JoystickFromInstanceID(id))
        SDL_JoystickClose(joystick);
}

void OpenConnectedPads()
{
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0");        // the lower button is the lower one on every make
    // A failure costs only the pads; the game goes on without them.
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        return LogWarning(std::string("No pads: ") + SDL_GetError());
    for (int place = 0; place < SDL_NumJoysticks(); ++place)
        OpenPad(place);
}

// ---------------------------------------------------------------- Window

static void TakeWindow(const SDL_WindowEvent& event)
{
    // Done for each window event, before the cases below, also for those that none of them
    // handles.
    Window::NoteLook();
    switch (event.event)
    {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
        return WindowState::SetShown(false);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
        return WindowState::SetShown(true);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        return WindowState::SetFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
        // When the game's window is the only thing shown, losing the focus counts as being hidden;
        // otherwise it stays shown and just loses the focus.
        return Window::IsOnlyThingShown() ? WindowState::SetShown(false) : WindowState::SetFocus(false);
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        return Window::FollowSize();
    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
        // The size is brought up to date before the display is followed.
        Window::FollowSize();
        return Window::FollowDisplay();
    }
}

void HandleInputEvent(const void* sdlEvent)
{
    const SDL_Event& event = *static_cast<const SDL_Event*>(sdlEvent);
    // Only what is seen is pressed. Without a window manager nobody else tells that the game is back.
    if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN)
        WindowState::SetShown(true);
    switch (event.type)
    {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        return TakeFinger(event.tfinger);
    case SDL_MOUSEMOTION:
        return TakeMouseMove(event.motion);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        return TakeMouseButton(event.button);
    case SDL_MOUSEWHEEL:
        return TakeWheel(event.wheel);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        return TakeKey(event.key);
    case SDL_CONTROLLERAXISMOTION:
        return TakePadAxis(event.caxis);
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        return TakePadButton(event.cbutton);
    // SDL sends these for recognised pads too, beside the controller events, so their raw axes and
    // buttons are filled as well.
    case SDL_JOYAXISMOTION:
        return PadSystem::SetRawAxis(event.jaxis.which, event.jaxis.axis, event.jaxis.value / kAxisEnd);
    case SDL_JOYBUTTONDOWN:
    case SDL_JOYBUTTONUP:
        return PadSystem::SetRawButton(event.jbutton.which, event.jbutton.button, event.jbutton.state == SDL_PRESSED);
    // The field "which" changes its meaning: for an added pad it is the place in the list, for a
    // removed one the lasting id. So OpenPad and ClosePad take different numbers.
    case SDL_JOYDEVICEADDED:
        return OpenPad(event.jdevice.which);
    case SDL_JOYDEVICEREMOVED:
        return ClosePad(event.jdevice.which);
    case SDL_WINDOWEVENT:
        return TakeWindow(event.window);
    case SDL_QUIT:
        return Engine::Quit();
    }
}
