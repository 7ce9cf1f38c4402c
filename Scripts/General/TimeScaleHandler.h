// TimeScaleHandler.h
// Lets the game stand still. Whoever wants it to asks for a stop, and releases it later; the game
// runs again when the last one has.
#pragma once

class TimeScaleHandler
{
public:
    static void RequestStop();
    static void RequestStart();         // without a stop before it nothing happens
    static bool IsPaused();
    static void Reset();                // forgets all requests; the time scale stays as it is

private:
    static int requestedPauses;
};
