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

    // ---- in the player's hand
    bool IsBaby() const { return false; }               // a lamb's ball: the smaller one
    void ClampTimer() {}                                // the sheep doesn't come out right now
    void SetNewRandomWobbleTime() {}
    void UnStack() {}                                   // a snowman falls apart
    void OnTapped() {}
    void SetChild(SnowballController*) {}               // becomes the top of the snowman that they make

    Ref<ActivateParticlesByValue> mRollParticle;        // the trail behind it
    float farRollTimer = 0;                             // seconds until it counts as a far roll
};
