// Grow.h
// Lets a new thing pop in: it swells a little too far and settles. Add it and it starts by itself.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"

class Grow : public Behaviour, public IPoolable
{
public:
    // Whoever adds it may set these before the next frame.
    Vector3 startScale;
    float duration = 0.5f;                              // seconds
    float factor = 0.75f;                               // the part of it in which the thing swells
    float shrinkFactor = 0.4f;                          // by which it starts lower than 'startScale' says

    void Finish();                                      // now
    void OnDeactivated() override { Finish(); }

protected:
    void Start() override;

private:
    static const ComponentClass<Grow> registered;
    Routine PopIn();
    Vector3 targetScale;                                // zero before it has started
};
