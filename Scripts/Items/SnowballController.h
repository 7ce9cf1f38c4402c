// SnowballController.h
// A ball of snow with a sheep inside. No template has one yet: sheep roll through snow and stay what they are.
#pragma once

#include "Engine/Core/Behaviour.h"

class ActivateParticlesByValue;
struct SheepSaveData;

class SnowballController : public Behaviour
{
public:
    void InitWithSheep(SceneObject*) {}                 // keeps what makes up that sheep
    const SheepSaveData* sheepData() const { return nullptr; }

    Ref<ActivateParticlesByValue> mRollParticle;        // the trail behind it
    float farRollTimer = 0;                             // seconds until it counts as a far roll
};
