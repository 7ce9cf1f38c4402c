// DeviceQueue.h
// What fingers, mouse and keys did since the last frame, in their order. The real devices and the scripted
// ones both speak through here; Input shows the outcome.
#pragma once

#include "Engine/Platform/Input.h"

struct DeviceEvent
{
    enum class Kind
    {
        kFingerDown,
        kFingerMove,
        kFingerUp,
        kFingerCancel,
        kFingerLost,
        kMouseMove,
        kMouseDown,
        kMouseUp,
        kWheel,
        kKeyDown,
        kKeyUp,
    };

    Kind kind;
    int number = 0;                     // of the finger, button or key
    Vector2 position;
    float notches = 0;
};

class InputTaker;

class DeviceQueue
{
public:
    static void Push(const DeviceEvent& event);
    static void SetAcceleration(Vector3 acceleration);
    static void ReleaseAll();           // fingers are cancelled, buttons and keys go up
    static void Reset();
    static void ShowFrame();            // the frame calls this

private:
    static void Give(const DeviceEvent& event, InputTaker& taker);
};
