// WateringCan.h
// Floats above the pasture, soaks whatever is near, and pours one puddle after the other. It goes on after loading.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class Animator;
class ParticleSystem;

class WateringCan : public Behaviour, public IPoolable, public ISavegameSerializeable
{
public:
    void PlayAnimation(int amountOfPuddles, Vector3 position, float range);

    void OnLoad(const AttributeKinds&) override;
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

private:
    static const ComponentClass<WateringCan> registered;

    Routine Water();
    Routine SoakTargets();
    Routine Pour();

    int mAmountOfPuddles = 0;                               // still to be poured
    float mRange = 0;
    Vector3 mPosition;                                      // the middle of what it waters
    Ref<Animator> mAnimator;
    Ref<ParticleSystem> mParticleSystem;
};
