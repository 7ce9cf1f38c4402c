// ShootingStar.h
// Crosses a piece of the night sky once, then it is gone.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class ParticleSystem;
class SpriteRenderer;

class ShootingStar : public Behaviour
{
protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<ShootingStar> registered;
    void Fade(float alpha) const;

    float power = 8;                                    // units per second
    float duration = 0.5f;                              // seconds until it fades
    Vector3 mDirection;
    float mTimer = 0;
    Ref<SpriteRenderer> mRenderer;
    Ref<ParticleSystem> mParticles;                     // its trail, if it has one
};
