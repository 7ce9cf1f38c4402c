// GlitterEffect.h
// Draws the player's eye to a thing of the landscape: it sparkles, much at first and then less, and hops now and then.
#pragma once

#include "Engine/Core/Behaviour.h"

class Mesh;
class ParticleSystem;

class GlitterEffect : public Behaviour
{
public:
    void AddGlitterEffect();
    void RemoveGlitterEffect();

protected:
    void Start() override;
    void Destroyed() override;

private:
    static const ComponentClass<GlitterEffect> registered;

    Routine HandleGlitterEffect();

    Ref<SceneObject> particleSystemGameObject;          // set in the template: the sparks
    Ref<Mesh> mParticleMesh;                            // where they are born: on its pictures
    Ref<ParticleSystem> mParticleInstance;
    RoutineHandle mGlitterAction;
};
