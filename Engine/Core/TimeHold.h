// TimeHold.h
// As long as one exists the game's time stands still, whatever scale is set meanwhile.
#pragma once

class TimeHold
{
public:
    TimeHold() { ++sCount; }
    ~TimeHold() { --sCount; }
    TimeHold(const TimeHold&) = delete;
    TimeHold& operator=(const TimeHold&) = delete;

    static bool IsHeld() { return sCount > 0; }

private:
    inline static int sCount = 0;
};
