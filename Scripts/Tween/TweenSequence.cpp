/*
 * Awaits each tween's routine before it starts the next, then destroys the component. The list is
 * a by-value parameter, so the coroutine owns it across the waits.
 */
#include "Scripts/Tween/TweenSequence.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"

const ComponentClass<TweenSequence> TweenSequence::registered = ComponentClass<TweenSequence>("TweenSequence");

Routine TweenSequence::Run(Tweens tweens)
{
    StopAllRoutines();                  // now: the new routine may run on this component too
    return RunAll(std::move(tweens));
}

Routine TweenSequence::RunAll(Tweens tweens)
{
    for (const std::shared_ptr<Tween>& tween : tweens)
        co_await StartRoutine(tween->Run());
    Destroy(this);
    co_await NextFrame();
}
