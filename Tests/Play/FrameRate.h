// FrameRate.h
// How many frames a second the machine of the tests' player shows.
#pragma once

class FrameRate
{
public:
    explicit FrameRate(int framesPerSecond);    // until it goes; then 60 again
    ~FrameRate();
};
