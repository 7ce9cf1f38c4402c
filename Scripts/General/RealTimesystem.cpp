/*
 * Measures the real time between frames and offers it through static functions, so callers need no
 * instance. The component behind them is created on first use, and its Update takes the
 * measurement and passes the real time on to the shaders.
 */
#include "Scripts/General/RealTimesystem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/General/TimeScaleHandler.h"

const ComponentClass<RealTimesystem> RealTimesystem::registered = ComponentClass<RealTimesystem>("RealTimesystem").Order(UpdateStep::kClock);

Ref<RealTimesystem> RealTimesystem::mRealTimesystem;
float RealTimesystem::mRealDeltaTime = 0;
double RealTimesystem::mLastRealTime = 0;

float RealTimesystem::RealDeltaTime()
{
    if (!mRealTimesystem)
        Spawn();
    return std::min(mRealDeltaTime, Time::MaximumStep());
}

bool RealTimesystem::IsPaused() { return TimeScaleHandler::IsPaused(); }

void RealTimesystem::Spawn()
{
    mRealTimesystem = SceneObject::Create("_RealTimesystem")->Add<RealTimesystem>();
    // Starts the measurement now; otherwise the first Update would count from 0 or from a former
    // instance's last frame.
    mLastRealTime = Time::RealNowExact();
}

void RealTimesystem::Update()
{
    const double now = Time::RealNowExact();
    mRealDeltaTime = static_cast<float>(now - mLastRealTime);
    mLastRealTime = now;
    Shader::SetGlobal(ShaderID::RealTime, Time::RealNow());
}
