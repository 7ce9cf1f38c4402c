// Pads.h
// Game pads. The game sets them up and calls Update once a frame; values change only there.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Maths/Vector.h"

#include <array>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

enum class PadControl
{
    kAction1,               // the lower one of the four
    kAction2,               // right
    kAction3,               // left
    kAction4,               // upper
    kLeftBumper,
    kRightBumper,
    kLeftStickButton,
    kRightStickButton,
    kLeftTrigger,           // 0..1
    kRightTrigger,
    kCount,
};

enum class PadStick
{
    kLeft,
    kRight,
    kDPad,
    kCount,
};

class Pad
{
public:
    const std::string& name() const { return mName; }
    bool isRecognised() const { return mRecognised; }           // its buttons are known by their places
    bool isAttached() const { return mAttached; }

    float Value(PadControl control) const { return mValues[static_cast<size_t>(control)]; }     // buttons: 0 or 1
    bool Changed(PadControl control) const { return mChanged[static_cast<size_t>(control)]; }   // in the last Update
    Vector2 Stick(PadStick stick) const { return mSticks[static_cast<size_t>(stick)]; }         // -1..1, y up

private:
    friend class Pads;
    friend class PadSystem;

    int mId = 0;
    std::string mName;
    bool mRecognised = false;
    bool mAttached = true;
    std::array<float, static_cast<size_t>(PadControl::kCount)> mValues{};
    std::array<bool, static_cast<size_t>(PadControl::kCount)> mChanged{};
    std::array<Vector2, static_cast<size_t>(PadStick::kCount)> mSticks{};
    std::map<int, float> mRawAxes;
    std::set<int> mRawButtons;                                  // held
};

class Pads
{
public:
    static void SetUp();                        // finds what is connected already; again is harmless
    static void Update();
    static const std::vector<std::shared_ptr<Pad>>& Devices();      // in the order in which they came

    static Event<std::shared_ptr<Pad>>& OnAttached();           // both are raised by Update
    static Event<std::shared_ptr<Pad>>& OnDetached();
};
