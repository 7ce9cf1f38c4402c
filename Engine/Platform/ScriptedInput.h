// ScriptedInput.h
// Devices played by a program: tests and demonstrations. They feed the same lists as the real ones, so a call
// shows in the next frame, and a press and release in one go are spread over two.
#pragma once

#include "Engine/Platform/Input.h"
#include "Engine/Platform/Pads.h"

class ScriptedInput
{
public:
    // Forgets everything held, scripted or real, without any "ended".
    static void Reset();

    static void PressFinger(int finger, Vector2 position);
    static void MoveFinger(int finger, Vector2 position);
    static void LiftFinger(int finger);
    static void CancelFinger(int finger);
    static void LoseFinger(int finger);                 // vanishes without a word, as some devices do it

    static void MoveMouse(Vector2 position);
    static void PressMouse(int button = 0);
    static void ReleaseMouse(int button = 0);
    static void TurnWheel(float notches);               // up is positive

    static void PressKey(KeyCode key);
    static void ReleaseKey(KeyCode key);
    static void Tilt(Vector3 acceleration);

    static int AttachPad(const std::string& name, bool recognised = true);      // a number for the calls below
    static void DetachPad(int pad);
    static void SetPad(int pad, PadControl control, float value);
    static void SetPad(int pad, PadStick stick, Vector2 value);
    static void SetPadAxis(int pad, int axis, float value);             // raw
    static void SetPadButton(int pad, int button, bool held);           // raw

    // The window.
    static void SetFocus(bool focused);
    static void SetShown(bool shown);
};
