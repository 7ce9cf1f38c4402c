// Die.h
// Takes a thing off the pasture: it waits until the player lets go of it, swells a little, shrinks to nothing
// and goes back to the pool. Add it and it starts by itself.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <optional>

class ModularInputHandler;

class Die : public Behaviour, public IPoolable
{
public:
    // Whoever adds it may set these before the next frame.
    float duration = 0.25f;                             // seconds
    float delay = 0;                                    // until the thing goes, once it can't be seen

    static bool IsLeaving(const SceneObject& object);   // it has one

    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override;

private:
    static const ComponentClass<Die> registered;
    Routine ShrinkAndRemove();
    void Leave();

    std::optional<Vector3> mStartScale;                 // none before it has started
    Ref<ModularInputHandler> mHandler;
};
