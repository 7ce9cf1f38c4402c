/*
 * Plays the first mPlaying systems of the list and leaves the others stopped. SetValue moves that
 * boundary by the size of the value, and Play starts or stops just the systems in between.
 * StopAndDestroy brings it to 0 for good and leaves a routine to hand the object to the pool;
 * OnActivated makes it ready for another use.
 */
#include "Scripts/World/ActivateParticlesByValue.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/ObjectPool/ObjectPool.h"

#include <algorithm>
#include <cmath>

using ParticleSystemValue = ActivateParticlesByValue::ParticleSystemValue;

static const RecordClass<ParticleSystemValue> record = RecordClass<ParticleSystemValue>("ActivateParticlesByValue.ParticleSystemValue")
    .Field("value", &ParticleSystemValue::value)
    .Field("particleSystem", &ParticleSystemValue::particleSystem);

const ComponentClass<ActivateParticlesByValue> ActivateParticlesByValue::registered =
    ComponentClass<ActivateParticlesByValue>("ActivateParticlesByValue")
        .Interface<IPoolable>()
        .Field("particleSystemValue", &ActivateParticlesByValue::particleSystemValue);

void ActivateParticlesByValue::OnActivated()
{
    mEnds = false;
    // Claims that all are playing, so that Play(0) stops every system whatever state it was left
    // in.
    mPlaying = particleSystemValue.size();
    Play(0);
}

void ActivateParticlesByValue::Play(size_t systems)
{
    // The count moves on even where a system is missing, so it stays a valid index into the list.
    while (mPlaying > systems)
        if (ParticleSystem* system = particleSystemValue[--mPlaying].particleSystem)
            system->Stop();
    while (mPlaying < systems)
        if (ParticleSystem* system = particleSystemValue[mPlaying++].particleSystem)
            system->Play();
}

// At exactly its value a system stays as it is.
void ActivateParticlesByValue::SetValue(float value)
{
    if (value != 0)
        transform()->setLocalRotation(Quaternion::Euler({ 0, value > 0 ? 0.f : 180.f, 0 }));
    if (mEnds)
        return;
    const float amount = std::abs(value);
    size_t systems = mPlaying;
    // With values 1, 3 and 5 and two systems playing, an amount of 2 stops the second, while
    // exactly 3 changes nothing.
    while (systems > 0 && particleSystemValue[systems - 1].value > amount)
        --systems;
    while (systems < particleSystemValue.size() && particleSystemValue[systems].value < amount)
        ++systems;
    Play(systems);
}

void ActivateParticlesByValue::StopAndDestroy()
{
    // A second call must not start another routine, or the object would be handed to the pool
    // twice.
    if (std::exchange(mEnds, true))
        return;
    Play(0);
    StartRoutine(EndWhenGone());
}

Routine ActivateParticlesByValue::EndWhenGone()
{
    const auto isSeen = [](const ParticleSystemValue& tier) { return tier.particleSystem && !tier.particleSystem->stopped(); };
    do
        co_await Seconds(0.5f);
    while (std::ranges::any_of(particleSystemValue, isSeen));
    ObjectPool::GetInstance().TryToPoolObject(object(), true);
}
