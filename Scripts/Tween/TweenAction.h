// TweenAction.h
// Calls somebody when its turn comes. No frame passes.
#pragma once

#include "Scripts/Tween/Tween.h"

class TweenAction : public Tween
{
public:
    using Action = std::function<void()>;
    explicit TweenAction(Action action) : RunAction(std::move(action)) {}

    void Skip() override;                           // calls it unless that has happened
    Routine Run() override;
    float GetProgress() const override { return mActionPerformed ? 1.f : 0.f; }

private:
    void Perform();

    Action RunAction;
    bool mActionPerformed = false;
};
