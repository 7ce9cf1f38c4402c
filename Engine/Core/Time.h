// Time.h
// The clocks of the engine. Scaled time (DeltaTime, Now) stands still while the game is
// paused; real time never does. Within one frame the scaled clocks don't move.
#pragma once

class Time
{
public:
    static float DeltaTime();           // min(measured, maximum step) x time scale
    static float UnscaledDelta();       // min(measured, maximum step)
    static float Now();                 // the sum of DeltaTime since the program's start; exactly 0 before the first frame
    static float SinceSceneLoad();      // the same since the last load that replaced the scenes
    static float RealNow();             // real seconds since the program's start; runs on inside a frame
    static double RealNowExact();
    static int Frame();

    static float Scale();               // 0..15
    static void SetScale(float scale);
    static float MaximumStep();         // 1/3 s
    static float FixedStep();           // 0.02 s, a number that some rules use
    static int TargetFrameRate();       // -1: as fast as it goes
    static void SetTargetFrameRate(int framesPerSecond);

    // Tests put their own real clock here: a function that answers seconds. None: the monotonic clock.
    using Source = double (*)();
    static void SetSource(Source source);

    // For the frame: takes the clocks. 'seconds' below 0 measures.
    static void Advance(double seconds);
    static void MarkSceneLoad();
    static void Reset();
};
