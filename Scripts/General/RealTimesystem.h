// RealTimesystem.h
// The clock of the interface: it runs on while the game is paused.
#pragma once

#include "Engine/Core/Behaviour.h"

class RealTimesystem : public Behaviour
{
public:
    static float RealDeltaTime();       // real seconds of the last frame, at most the engine's longest step
    static bool IsPaused();
    static void Spawn();

protected:
    void Update() override;

private:
    static const ComponentClass<RealTimesystem> registered;
    static Ref<RealTimesystem> mRealTimesystem;
    static float mRealDeltaTime;
    static double mLastRealTime;        // exact: menus must move smoothly on the second day, too
};
