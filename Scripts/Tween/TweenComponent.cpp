/*
 * Run goes through the list and waits for each tween's routine before it starts the next. The
 * number in mRun tells a run whether it's still the current one: a new run and Skip both raise it,
 * and the older run ends when it next looks.
 */
#include "Scripts/Tween/TweenComponent.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"

const ComponentClass<TweenComponent> TweenComponent::registered = ComponentClass<TweenComponent>("TweenComponent")
    .Field("repeatForever", &TweenComponent::repeatForever)
    .Field("destroyOnFinish", &TweenComponent::destroyOnFinish);

// A tween may start another run, skip or end the component, even before these calls return: a handle that
// has ended by then must not replace the newer one.
void TweenComponent::RunInternally(Tweens tweens)
{
    if (const RoutineHandle started = StartRoutine(Run(std::move(tweens))))
        mainCoroutine = started;
}

Routine TweenComponent::Run(Tweens tweens)
{
    const Ref<TweenComponent> self(this);
    const int run = ++mRun;
    mTweens = std::move(tweens);
    do
    {
        // A list of nothing but TweenActions takes no frame. Repeated without a wait, it would
        // never give control back.
        const int frame = Time::Frame();
        for (mIndex = 0; isAtTween(); ++mIndex)
        {
            const RoutineHandle tween = StartRoutine(mTweens[static_cast<size_t>(mIndex)]->Run());
            if (tween)
                currentCoroutine = tween;
            co_await tween;
            // self comes first: if the tween has destroyed the component, mRun can't be read any
            // more.
            if (!self || run != mRun)
                co_return;
        }
        if (repeatForever && frame == Time::Frame())
            co_await NextFrame();
    } while (self && run == mRun && repeatForever);
    if (!self || run != mRun)
        co_return;
    mIndex = -1;
    if (destroyOnFinish)
        Destroy(this);
}

void TweenComponent::Skip()
{
    if (!isAtTween())
        return;
    // Raised before any tween is skipped, so that the old run can't go on. The handles and the
    // remaining tweens are copied because a skipped action may start a new run, which replaces the
    // members and must not be stopped below.
    ++mRun;
    const RoutineHandle main = mainCoroutine;
    const RoutineHandle current = currentCoroutine;
    const Tweens left(mTweens.begin() + mIndex, mTweens.end());
    for (const std::shared_ptr<Tween>& tween : left)
        tween->Skip();
    StopRoutine(main);
    StopRoutine(current);
}

float TweenComponent::GetProgress() const { return isAtTween() ? mTweens[static_cast<size_t>(mIndex)]->GetProgress() : 1; }
