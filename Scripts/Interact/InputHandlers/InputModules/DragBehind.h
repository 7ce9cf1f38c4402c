// DragBehind.h
// A press on the interface that means what lies behind it on the pasture, as soon as it becomes a drag.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/Press.h"

class DragBehind
{
public:
    InputHandler* Begin(const Press& press, const InputHandler& display);       // what lies there; the display holds the press already
    bool Follow(const Press& press, InputHandler& display);                     // true: the display has lost it
    void HandOn(const Press& press, InputHandler& display);                     // now; without an end the display clicks nothing
    void End() { mBehind = nullptr; }
    bool IsWaiting() const { return static_cast<bool>(mBehind); }

private:
    Ref<InputHandler> mBehind;
    Vector2 mStart;
};
