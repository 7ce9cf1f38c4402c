// TutorialElement.h
// One thing that a tutorial shows: an arrow, a speech bubble, a board, a challenge. The tutorial shows one after the
// other; an element that is done asks for the next.
#pragma once

#include "Engine/Core/EngineObject.h"

#include <functional>

class Tutorial;

class TutorialElement : public EngineObject
{
public:
    using Callback = std::function<void()>;

    virtual void Show() = 0;
    virtual void Hide();                                // base: what comes after it

    TutorialElement& Then(Callback callback);           // runs when the element is hidden; not for those that a loaded game passes over
    void ForgetCallback() { mFinishCallback = nullptr; }

protected:
    explicit TutorialElement(Tutorial& tutorial) : mTutorial(tutorial) {}

    void Proceed();                                     // the player has confirmed it: now the tutorial waits for what it teaches

    Tutorial& mTutorial;

private:
    Callback mFinishCallback;
};
