/*
 * Turns the wheel for a moment after a tap. The handle in mGust holds off further taps until the
 * routine has ended, so this works without variations too.
 */
#include "Scripts/Items/InteractivePropWind.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/RotateByWind.h"

const ComponentClass<InteractivePropWind> InteractivePropWind::registered = ComponentClass<InteractivePropWind>("InteractivePropWind")
    .Base<InteractivePropBase>()
    .Field("factor", &InteractivePropWind::factor)
    .Field("duration", &InteractivePropWind::duration);

void InteractivePropWind::OnTapped()
{
    if (mGust)
        return;
    if (!variations.empty())
        Play(variations.front());
    mGust = StartRoutine(Gust());
}

Routine InteractivePropWind::Gust()
{
    const Ref<RotateByWind> wheel = InChildren<RotateByWind>();
    const Cloud::CloudMaster* sky = GlobalGameObjects::CloudMaster();
    // Without a CloudMaster it turns as for a wind that isn't negative.
    const float side = sky && sky->windForce < 0 ? 1.f : -1.f;
    for (float time = 0; time < duration && wheel; co_await NextFrame())
    {
        time = std::min(time + Time::DeltaTime(), duration);
        // The speed starts at half, is full after a third of the duration and falls to zero at its
        // end, as the sine runs from 0 over 1 to -1.
        wheel->Rotate(Time::DeltaTime() * factor * side * (0.5f + 0.5f * std::sin(time / duration * 1.5f * Maths::kPi)));
    }
}
