// ParticleSystemHandler.h
// An effect that plays when the pool hands it out and, if it is to, goes away by itself when nothing of it
// is left to see.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/ObjectPool.h"

class ParticleSystem;

class ParticleSystemHandler : public Behaviour, public IPoolable
{
public:
    void GetParticleSystemComponent();

    void OnActivated() override;
    void OnCreated() override { GetParticleSystemComponent(); }
    int GetPoolPriority() const override { return 1; }

    bool destroyOnFinish = false;
    ObjectPool::ObjectType type{};                      // kNone: it doesn't come from the pool
    int variant = 0;

protected:
    void Start() override { GetParticleSystemComponent(); }
    void Update() override;

private:
    static const ComponentClass<ParticleSystemHandler> registered;
    std::vector<Ref<ParticleSystem>> mParticleSystems;
};
