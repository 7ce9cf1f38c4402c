// InputTaker.h
// Takes all input for as long as it exists: for the game everything is let go, and then nothing is pressed any more.
// What is still held when it ends stays unheard of until it's pressed anew.
#pragma once

#include "Engine/Maths/Vector.h"

#include <vector>

class InputTaker
{
public:
    InputTaker();
    ~InputTaker();
    InputTaker(const InputTaker&) = delete;
    InputTaker& operator=(const InputTaker&) = delete;
    static InputTaker* Current();                       // the last one that came

    std::vector<Vector2> presses;                       // of fingers and the mouse, since it began
    bool isBackPressed = false;                         // the back key, or the pad's right button

private:
    friend class DeviceQueue;
    Vector2 mPointer;
};
