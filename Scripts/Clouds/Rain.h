// Rain.h
// The drops of one shower and their sound. When it ends, the last drops still fall.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/ObjectPool/IPoolable.h"

class ParticleSystem;

namespace Cloud
{
class Rain : public Behaviour, public IPoolable
{
public:
    void StartRain();
    void StopRain();
    void FallFrom(float height);                        // so fast that drops reach the ground in their lifetime

    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Destroyed() override;

private:
    static const ComponentClass<Rain> registered;
    Routine UpdateVolume(float fadeTime);

    Ref<ParticleSystem> mParticleSystem;
    Vector2 mDefaultEmissionRate;
    Ref<ParticleSystem> mSplashes;                      // on the ground; snow has none
    SoundHandle mSoundResult;
    RoutineHandle mSoundUpdate;
    bool mStopSoundUpdate = false;                      // it fades out
};
}
