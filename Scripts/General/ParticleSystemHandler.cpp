/*
 * Plays the particle systems of an object and its children each time the object is activated, and
 * clears the object away once they have all stopped. OnCreated and Start collect the systems, and
 * OnActivated plays only what has been collected by then. Update then destroys the object or hands
 * it back to the pool under its type and variant.
 */
#include "Scripts/General/ParticleSystemHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/ObjectPool/ObjectTypes.h"

#include <algorithm>

const ComponentClass<ParticleSystemHandler> ParticleSystemHandler::registered = ComponentClass<ParticleSystemHandler>("ParticleSystemHandler")
    .Interface<IPoolable>()
    .Field("destroyOnFinish", &ParticleSystemHandler::destroyOnFinish)
    .Field("type", &ParticleSystemHandler::type)
    .Field("variant", &ParticleSystemHandler::variant);

void ParticleSystemHandler::GetParticleSystemComponent()
{
    const std::vector<ParticleSystem*> systems = object()->AllInChildren<ParticleSystem>();
    mParticleSystems.assign(systems.begin(), systems.end());
}

void ParticleSystemHandler::OnActivated()
{
    for (const Ref<ParticleSystem>& system : mParticleSystems)
        if (system)
        {
            system->Simulate(0.0001f);
            system->Play();
        }
}

void ParticleSystemHandler::Update()
{
    // A system that no longer exists counts as stopped. With an empty list all_of is true as well,
    // so with destroyOnFinish an object without systems goes at its first Update.
    const auto isStopped = [](const Ref<ParticleSystem>& system) { return !system || system->stopped(); };
    if (!destroyOnFinish || !std::all_of(mParticleSystems.begin(), mParticleSystems.end(), isStopped))
        return;
    if (type == ObjectPool::ObjectType::kNone)
        Destroy(object());
    else
        ObjectPool::GetInstance().PoolObject(object(), type, variant, true);
}
