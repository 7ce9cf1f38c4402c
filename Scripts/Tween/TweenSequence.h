// TweenSequence.h
// Runs one list of tweens, then removes itself from its object.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Tween/Tween.h"

class TweenSequence : public Behaviour
{
public:
    Routine Run(Tweens tweens);                         // ends whatever ran on this component

private:
    Routine RunAll(Tweens tweens);
    static const ComponentClass<TweenSequence> registered;
};
