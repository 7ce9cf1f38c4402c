// ActivateParticlesByValue.h
// An effect that grows with a value: the snow behind a rolling sheep, a ball of snow or a sledge with its speed. The faster
// it is, the more of its particle systems play, and the snow flies away from where the thing goes.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <vector>

class ParticleSystem;

class ActivateParticlesByValue : public Behaviour, public IPoolable
{
public:
    struct ParticleSystemValue
    {
        float value = 0;                                // plays above it
        Ref<ParticleSystem> particleSystem;
    };

    void SetValue(float value);                         // each frame; below 0: to the left
    void StopAndDestroy();                              // it goes when its last particles are gone

    void OnActivated() override;
    int GetPoolPriority() const override { return 1; }

private:
    static const ComponentClass<ActivateParticlesByValue> registered;

    void Play(size_t systems);                          // that many, the lowest ones
    Routine EndWhenGone();

    std::vector<ParticleSystemValue> particleSystemValue;       // set in the template; the lowest value first
    size_t mPlaying = 0;
    bool mEnds = false;
};
