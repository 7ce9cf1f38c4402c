/*
 * Shades a particle effect in two steps: UpdateColor only notes the tinted colour, and AfterUpdate
 * writes it into the particles once the colour or their number has changed.
 */
#include "Scripts/World/ColorZones/ColorizableParticleSystem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Particles/ParticleSystem.h"

const ComponentClass<ColorizableParticleSystem> ColorizableParticleSystem::registered =
    ComponentClass<ColorizableParticleSystem>("ColorizableParticleSystem").Base<ColorizableObject>();

void ColorizableParticleSystem::UpdateColor(bool) { mTargetColor = Tint(); }

void ColorizableParticleSystem::AfterUpdate()
{
    if (!mParticleSystem)
        mParticleSystem = Get<ParticleSystem>();
    // The number counts too, since particles added after the last pass don't have the colour yet.
    if (!mParticleSystem || (mTargetColor == mLastTargetColor && mParticleSystem->count() == mLastAmount))
        return;
    for (Particle& particle : mParticleSystem->particles())
        particle.startColor = mTargetColor;
    mLastTargetColor = mTargetColor;
    mLastAmount = mParticleSystem->count();
}
