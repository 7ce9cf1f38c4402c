/*
 * Shrinks an object away and takes it out of play. Start settles growth and bouncing, stores the
 * scale and starts a routine that waits for the player's input to end, blocks more of it, plays
 * the swell and shrink, and then pools or destroys the object. OnDeactivated puts back the scale
 * and the input, so what the animation changed doesn't stay on a pooled object.
 */
#include "Scripts/Items/Die.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/Grow.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"

const ComponentClass<Die> Die::registered = ComponentClass<Die>("Die")
    .Interface<IPoolable>()
    .Field("duration", &Die::duration)
    .Field("delay", &Die::delay);

bool Die::IsLeaving(const SceneObject& object) { return !object.GetAll<Die>().empty(); }

void Die::Start()
{
    if (Get<Die>() != this)                             // eaten up and struck by lightning: once is enough
        return Destroy(this);
    if (auto* grow = Get<Grow>())
        grow->Finish();
    if (auto* bounce = Get<BounceOnTap>())
        bounce->StopBounce();
    // Read after Finish and StopBounce, because the animation starts from this scale and
    // OnDeactivated restores it.
    mStartScale = transform()->localScale();
    StartRoutine(ShrinkAndRemove());
}

Routine Die::ShrinkAndRemove()
{
    mHandler = InChildren<ModularInputHandler>();
    while (mHandler && mHandler->HasUserInput())
        co_await NextFrame();
    if (mHandler)
        mHandler->BlockInput(true);

    const float size = mStartScale->x;
    const float peak = 1.1f * size;
    for (float time = 0; time < duration;)
    {
        time += Time::DeltaTime();
        const float part = Clamp01(time / duration);
        // With size 1 the peak is 1.1: part 0.25 gives 1.05, 0.5 gives 1.1, 0.75 about 0.78 and 1
        // gives 0. Both halves meet at the peak, so there's no jump.
        const float now = part < 0.5f ? size + (1 - std::cos(2 * Maths::kPi * part)) * (peak - size) * 0.5f
                                      : std::cos((part - 0.5f) * Maths::kPi) * peak;
        transform()->setLocalScale(Vector3::one() * now);
        co_await EndOfFrame();
    }
    // Needed for a duration of 0 as well, when the loop doesn't run at all.
    transform()->setLocalScale(Vector3::zero());
    if (delay > 0)
        co_await Seconds(delay);
    Leave();
}

void Die::Leave()
{
    const auto* mark = Get<SaveGameObjectPool>();
    // Only an object that knows its pool type can go back there; one without a mark, or with
    // kNone, is destroyed.
    if (mark && mark->type != ObjectPool::ObjectType::kNone)
        ObjectPool::GetInstance().PoolObject(object(), mark->type, mark->variation, true);
    else
        Destroy(object());
}

// A thing that went back to the pool while it died is as before when it's used again.
void Die::OnDeactivated()
{
    StopAllRoutines();
    if (mStartScale)
        transform()->setLocalScale(*mStartScale);
    if (mHandler)
        mHandler->BlockInput(false);
    // Removes this component, not the object, or the next use would still count as leaving.
    Destroy(this);
}
