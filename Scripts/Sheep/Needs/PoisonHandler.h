// PoisonHandler.h
// Lets fumes rise from a poisoned sheep, while it does something that has room for them.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"

class AnimationData;
class FlockSheep;

class PoisonHandler : public Behaviour, public IPoolable
{
public:
    // Shows how another sheep is: this one takes its place. None: nothing is shown.
    void SetFlockSheep(FlockSheep* sheep);

    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

private:
    static const ComponentClass<PoisonHandler> registered;

    void Listen(bool listen);
    void OnAnimationChanged(const AnimationData* old, const AnimationData& next);
    void ShowEffect(bool show);

    Ref<FlockSheep> mFlockSheep;
    Ref<SceneObject> mPoisonEffect;
};
