/*
 * Turns its object about the forward axis at a speed that builds up towards the wind force, with
 * the sign reversed. Without a CloudMaster the object stands still and mRotation keeps its value.
 */
#include "Scripts/World/RotateByWind.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Transform.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"

#include <algorithm>

const ComponentClass<RotateByWind> RotateByWind::registered = ComponentClass<RotateByWind>("RotateByWind")
    .Field("acceleration", &RotateByWind::acceleration)
    .Field("maxSpeedFactor", &RotateByWind::maxSpeedFactor)
    .Field("updateOnPause", &RotateByWind::updateOnPause);

void RotateByWind::Rotate(float angle) { transform()->Rotate(Vector3::forward(), angle); }

void RotateByWind::Update()
{
    const Cloud::CloudMaster* master = GlobalGameObjects::CloudMaster();
    if (!master)
        return;
    const float seconds = updateOnPause ? RealTimesystem::RealDeltaTime() : Time::DeltaTime();
    const float wanted = -master->windForce;
    // The clamp keeps the build-up from overshooting: with acceleration 1 and wind 2, mRotation
    // goes from 0 to -0.5 after half a second and stops at -2.
    mRotation = wanted < 0 ? std::max(mRotation - acceleration * seconds, wanted) : std::min(mRotation + acceleration * seconds, wanted);
    Rotate(seconds * mRotation * maxSpeedFactor);
}
