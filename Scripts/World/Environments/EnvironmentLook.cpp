/*
 * Exchanges the pictures of a sprite renderer or a particle system to suit the current
 * environment. Created keeps the original pictures and subscribes to changes, Choose runs on each
 * change and whenever the component is enabled, and Destroyed ends the subscription.
 */
#include "Scripts/World/Environments/EnvironmentLook.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

const ComponentClass<EnvironmentLook> EnvironmentLook::registered = ComponentClass<EnvironmentLook>("EnvironmentLook")
    .Field("pirate", &EnvironmentLook::pirate)
    .Field("wildWest", &EnvironmentLook::wildWest)
    .Field("winter", &EnvironmentLook::winter);

void EnvironmentLook::Created()
{
    // Has to be read before the first Choose, which overwrites the pictures on the component.
    if (const auto* renderer = Get<SpriteRenderer>())
        mUsual = { renderer->sprite() };
    else if (const auto* particles = Get<ParticleSystem>())
        mUsual = particles->sprites();
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
        environments->OnEnvironmentChanged.Add(this, [this](bool) { Choose(); });
}

void EnvironmentLook::Enabled() { Choose(); }

void EnvironmentLook::Destroyed()
{
    // The subscribed function holds a pointer to this object, so it must not outlive it.
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
        environments->OnEnvironmentChanged.RemoveAll(this);
}

void EnvironmentLook::Choose()
{
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    if (!environments || mUsual.empty())
        return;
    // The return type is spelled out to get a reference; with a copy, the address comparison below
    // would never match.
    const auto& pictures = [&]() -> const std::vector<Ref<Sprite>>& {
        switch (environments->CurrentEnvironment())
        {
        case Environments::kPirate: return pirate;
        case Environments::kWildWest: return wildWest;
        case Environments::kWinter: return winter;
        default: return mUsual;
        }
    }();
    const auto& shown = pictures.empty() ? mUsual : pictures;
    if (auto* particles = Get<ParticleSystem>())
        particles->setSprites(shown);
    // The usual picture is fixed, while an environment's own is drawn anew at each call, so it may
    // differ after the object is enabled again.
    if (auto* renderer = Get<SpriteRenderer>())
        renderer->setSprite(&shown == &mUsual ? shown.front() : Random::Pick(shown));
}
