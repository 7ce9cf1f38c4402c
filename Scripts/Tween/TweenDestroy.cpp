/*
 * Destroys the target when run, reports full progress and ends a frame later; a lost target is
 * passed over.
 */
#include "Scripts/Tween/TweenDestroy.h"

#include "Engine/Core/SceneObject.h"

TweenDestroy::TweenDestroy(SceneObject* target) : mTarget(target) {}

Routine TweenDestroy::Run()
{
    const std::shared_ptr<Tween> self = weak_from_this().lock();
    if (mTarget)
    {
        Destroy(mTarget);
        mProgress = 1;
    }
    co_await NextFrame();
}
