/*
 * Lets an object sparkle from its own shape: a copy of the particle template gets a mesh made from
 * the object, and a routine sets its emission rate in each frame. The copy is made once with the
 * rate at zero, then AddGlitterEffect starts the routine and RemoveGlitterEffect stops it and sets
 * the rate back to zero. The mesh is owned here and is destroyed together with the component.
 */
#include "Scripts/Adventures/GlitterEffect.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"

const ComponentClass<GlitterEffect> GlitterEffect::registered =
    ComponentClass<GlitterEffect>("GlitterEffect").Field("particleSystemGameObject", &GlitterEffect::particleSystemGameObject);

void GlitterEffect::Start()
{
    // Runs a second time when AddGlitterEffect came before the first frame; the test for the
    // instance prevents a second copy and mesh.
    if (!particleSystemGameObject || mParticleInstance)
        return;
    mParticleMesh = Extensions::FrontOf(*object());
    SceneObject* sparks = Copy(particleSystemGameObject, object());
    sparks->setName("GlitterParticle");
    mParticleInstance = sparks->Get<ParticleSystem>();
    Extensions::SetMesh(*mParticleInstance, mParticleMesh);
    Extensions::SetEmissionRate(*mParticleInstance, 0);
}

void GlitterEffect::Destroyed() { Destroy(mParticleMesh.get()); }

void GlitterEffect::AddGlitterEffect()
{
    // Starting again would set the timer back and bring the full sparkle once more.
    if (mGlitterAction)
        return;
    Start();                                            // it may be wanted before its first frame
    mGlitterAction = StartRoutine(HandleGlitterEffect());
}

void GlitterEffect::RemoveGlitterEffect()
{
    StopRoutine(mGlitterAction);
    if (mParticleInstance)
        Extensions::SetEmissionRate(*mParticleInstance, 0);
}

Routine GlitterEffect::HandleGlitterEffect()
{
    constexpr float maxParticlesPerUnit = 20;
    constexpr float minParticlesPerUnit = 3.5f;
    constexpr float timeToMinParticles = 10;            // seconds
    constexpr float timeBetweenBounces = 5;
    const Ref<BounceOnTap> bounce = InParents<BounceOnTap>();
    float timeToNextBounce = timeBetweenBounces;
    for (float timer = Time::DeltaTime();; timer += Time::DeltaTime())
    {
        if (mParticleInstance && mParticleMesh)
        {
            const Vector3 area = mParticleMesh->bounds().size();
            // For an area of 2 by 3 the rate is 20 * 6 = 120 at first, 11.75 * 6 = 70.5 after 5
            // seconds and 3.5 * 6 = 21 from 10 seconds on.
            const float rate = Lerp(maxParticlesPerUnit, minParticlesPerUnit, Clamp01(timer / timeToMinParticles)) * area.x * area.y;
            Extensions::SetEmissionRate(*mParticleInstance, 0.8f * rate, rate);
            Extensions::SetEmissionEnabled(*mParticleInstance, true);
        }
        if (timer > timeToNextBounce)
        {
            // Counted from the last due time and not from now, so late frames don't add up.
            timeToNextBounce += timeBetweenBounces;
            if (bounce)
                bounce->TriggerBounce(false, 0.5f, 1.05f);
        }
        co_await EndOfFrame();
    }
}
