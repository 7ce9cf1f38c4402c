// TweenDestroy.h
// Ends a scene object.
#pragma once

#include "Engine/Core/Ref.h"
#include "Scripts/Tween/Tween.h"

class SceneObject;

class TweenDestroy : public Tween
{
public:
    explicit TweenDestroy(SceneObject* target);

    // Skipping destroys nothing; that is left to Run().
    void Skip() override {}
    Routine Run() override;
    float GetProgress() const override { return mProgress; }

private:
    Ref<SceneObject> mTarget;
    // Jumps from 0 to 1 in Run(), or stays 0 if the target was already gone.
    float mProgress = 0;
};
