// Input.h
// Fingers, mouse, keys and the tilt of the device, as they stand in this frame. Positions are pixels from
// the lower left of the window.
//
// "Began", "ended" and "cancelled", a press and a release are each visible for exactly one frame. A tap that
// begins and ends between two frames is spread over two.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Maths/Vector.h"

#include <string>
#include <vector>

enum class TouchPhase
{
    kBegan,
    kMoved,
    kStationary,
    kEnded,
    kCanceled,
};

struct Touch
{
    int fingerId = 0;
    Vector2 position;
    TouchPhase phase = TouchPhase::kBegan;
};

NAMED_ENUM(KeyCode,
    kNone,                  // never pressed
    kEscape,                // the back key
    kMenu,
    kF1, kF2, kF3, kF4, kF5, kF6, kF7, kF8, kF9, kF10, kF11, kF12,
    kSpace, kReturn, kBackspace, kTab, kDelete,
    kLeft, kRight, kUp, kDown,
    kLeftShift, kRightShift, kLeftControl, kRightControl, kLeftAlt, kRightAlt,
    k0, k1, k2, k3, k4, k5, k6, k7, k8, k9,
    kA, kB, kC, kD, kE, kF, kG, kH, kI, kJ, kK, kL, kM, kN, kO, kP, kQ, kR, kS, kT, kU, kV, kW, kX, kY, kZ,
);
constexpr int KEY_COUNT = static_cast<int>(KeyCode::kZ) + 1;

class Input
{
public:
    // All fingers on the screen, also those that don't move; the longest-held first. One may vanish without "ended".
    static const std::vector<Touch>& Touches();

    static bool MousePresent();
    static Vector2 MousePosition();             // of the last pointer that moved, fingers included
    static bool Button(int button);             // 0 left, 1 right, 2 middle
    static bool ButtonDown(int button);         // went down in this frame
    static bool ButtonUp(int button);

    static bool Key(KeyCode key);
    static bool KeyDown(KeyCode key);
    static bool KeyUp(KeyCode key);

    // "Mouse ScrollWheel": 0.1 a notch, up is positive. "joystick 1 analog 0": the raw axes of the pads, -1..1.
    static float Axis(const std::string& name);
    static bool Button(const std::string& name);        // "Joystick Button 0": held on any pad

    static Vector3 Acceleration();              // in g; zero without a sensor
};
