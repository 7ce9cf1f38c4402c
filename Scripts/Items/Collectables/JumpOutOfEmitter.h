// JumpOutOfEmitter.h
// A new pickup jumps out of what gave it, in a short arc onto the ground beside.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"

class JumpOutOfEmitter : public Behaviour, public IPoolable
{
public:
    // x: to the side, y: the arc's height, z: to the front.
    void SetDeltas(Vector3 minDelta, Vector3 maxDelta);
    void OnActivated() override { StartRoutine(Jump()); }
    int GetPoolPriority() const override { return 1; }

private:
    static const ComponentClass<JumpOutOfEmitter> registered;
    Routine Jump();
    Vector3 ChooseLanding(Vector3 start) const;

    Vector3 mMinDelta{ -1, 0.5f, 0.5f };
    Vector3 mMaxDelta{ 1, 1, 1 };
};
