// PadSystem.h
// Where the pads, real and scripted, tell what is done with them. Each is known by a number of its own.
#pragma once

#include "Engine/Platform/Pads.h"

class PadSystem
{
public:
    static void Attach(int id, const std::string& name, bool recognised);
    static void Detach(int id);
    static void Set(int id, PadControl control, float value);
    static void Set(int id, PadStick stick, Vector2 value);
    static void SetRawAxis(int id, int axis, float value);
    static void SetRawButton(int id, int button, bool held);

    static float RawAxis(int place, int axis);          // by place in the list of devices
    static bool IsRawButtonHeld(int button);            // on any of them

    static void ReleaseAll();
    static void Reset();

private:
    friend class Pads;
    struct Change;
    struct State;
    static State& Get();
    static void Apply(const Change& change, std::vector<Change>& later);
    static void Apply(Pad& pad, const Change& change, std::vector<Change>& later);
    static void Leave(int id);
    static void Push(const Change& change);
};

// Opens the pads that are connected when the game sets them up; the others announce themselves.
void OpenConnectedPads();
