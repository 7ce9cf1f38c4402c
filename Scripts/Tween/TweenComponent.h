// TweenComponent.h
// Runs tweens one after the other on its object. Whoever keeps it for more than one run clears destroyOnFinish.
//
// To turn an animation round midway: read GetProgress(), call Skip(), and run the way back with that
// part of the full time.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Tween/Tween.h"

class TweenComponent : public Behaviour
{
public:
    bool repeatForever = false;
    bool destroyOnFinish = true;                        // the component, not its object

    void RunInternally(Tweens tweens);
    Routine Run(Tweens tweens);                         // for a caller that starts it on a component of its own
    void Skip();                                        // all that are left jump to their ends; then the run is over
    float GetProgress() const;                          // of the present one; 1 when there is none
    bool IsRunning() const { return mIndex >= 0; }      // also after Skip, until the next run

private:
    bool isAtTween() const { return mIndex >= 0 && mIndex < static_cast<int>(mTweens.size()); }
    static const ComponentClass<TweenComponent> registered;

    RoutineHandle mainCoroutine;
    RoutineHandle currentCoroutine;
    Tweens mTweens;
    int mIndex = -1;
    int mRun = 0;                                       // a new run, and Skip, end the one before
};
