/*
 * Moves a star in a straight line, fades it together with its trail, and then destroys its object.
 * Start() picks the direction once; Update() drives the rest from a single timer.
 */
#include "Scripts/World/ShootingStar.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/General/Extensions.h"

const ComponentClass<ShootingStar> ShootingStar::registered = ComponentClass<ShootingStar>("ShootingStar")
    .Field("power", &ShootingStar::power)
    .Field("duration", &ShootingStar::duration);

// The picture shows a star that flies to the left.
void ShootingStar::Start()
{
    mRenderer = object()->InChildren<SpriteRenderer>();
    mParticles = object()->InChildren<ParticleSystem>();
    const float side = Random::Chance(0.5f) ? 1.f : -1.f;
    // Normalized, so the random slant doesn't alter the speed, which is power alone.
    mDirection = Vector3(side * Random::Float(0.8f, 1), -0.05f).normalized();
    const Vector3 scale = transform()->localScale();
    // Flying right (side 1) mirrors the picture; flying left keeps it as drawn.
    transform()->setLocalScale({ -side * scale.x, scale.y, scale.z });
}

void ShootingStar::Update()
{
    mTimer += Time::DeltaTime();
    transform()->Translate(mDirection * (power * Time::DeltaTime()));
    // With duration 0.5, a timer of 0.6 gives an alpha of 0.6.
    if (mTimer > duration)
        Fade(1 - 4 * (mTimer - duration));
    // The trail's start lifetime is added: duration 0.5 and a lifetime of 1 make 1.625 seconds.
    if (mTimer > 1.25f * duration + (mParticles ? mParticles->startLifetime().y : 0))
        Destroy(object());
}

void ShootingStar::Fade(float alpha) const
{
    if (mRenderer)
        mRenderer->setColor(mRenderer->color().WithAlpha(Clamp01(alpha)));
    if (!mParticles)
        return;
    mParticles->setStartColor(mParticles->startColor().WithAlpha(Clamp01(alpha)));
    if (alpha <= 0)
        Extensions::SetEmissionRate(*mParticles, 0);
}
