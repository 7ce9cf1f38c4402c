/*
 * Swells its object from startScale to 1.3 times the scale it had, lets it settle back there and
 * removes itself. Start hands over to the PopIn routine; Finish cuts that short and jumps to the
 * end.
 */
#include "Scripts/Items/Grow.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"

const ComponentClass<Grow> Grow::registered = ComponentClass<Grow>("Grow")
    .Interface<IPoolable>()
    .Field("startScale", &Grow::startScale)
    .Field("duration", &Grow::duration)
    .Field("factor", &Grow::factor)
    .Field("shrinkFactor", &Grow::shrinkFactor);

void Grow::Start()
{
    if (auto* bounce = Get<BounceOnTap>())
        bounce->StopBounce();                           // or it would be measured in the middle of a wobble
    StartRoutine(PopIn());
}

void Grow::Finish()
{
    // Zero means that PopIn hasn't measured the scale yet: the object still has its own, and keeps
    // it.
    if (targetScale != Vector3::zero())
        transform()->setLocalScale(targetScale);
    StopAllRoutines();
    Destroy(this);
}

Routine Grow::PopIn()
{
    targetScale = transform()->localScale();
    startScale.y *= 1 - shrinkFactor;
    const Vector3 overshoot = targetScale * 1.3f;
    // With the defaults it swells for 0.375 of the 0.5 seconds and settles in the other 0.125.
    // With factor 0 it begins at the overshoot and only settles.
    const float swelling = duration * factor;
    for (float time = 0; time < duration; time += Time::DeltaTime())
    {
        if (time < swelling)
        {
            const float part = Clamp01(std::sin(time / swelling * Maths::kPi / 2));
            transform()->setLocalScale(startScale + (overshoot - startScale) * part);
        }
        else
        {
            const float left = (1 + std::cos((time - swelling) / (duration - swelling) * Maths::kPi)) / 2;
            transform()->setLocalScale(Vector3::one() * (targetScale.x + left * (overshoot.x - targetScale.x)));
        }
        co_await NextFrame();
    }
    transform()->setLocalScale(targetScale);
    Destroy(this);
}
