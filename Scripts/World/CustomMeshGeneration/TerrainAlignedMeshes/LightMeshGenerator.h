// LightMeshGenerator.h
// The pool of light that a fire or a lamp lays on the ground. It may flicker.
#pragma once

#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/MeshGenerator.h"

class LightMeshGenerator : public MeshGenerator, public IPoolable
{
public:
    using MeshGenerator::SetEnabled;                        // at once
    void SetEnabled(bool val, float duration);              // grows or shrinks for so many seconds
    void UpdatePosition();                                  // the thing was put down somewhere

    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 5; }

protected:
    void Init() override;
    void Enabled() override;
    void Disabled() override;
    void AfterUpdate() override;

private:
    static const ComponentClass<LightMeshGenerator> registered;
    void Flicker();

    // Set in the template.
    Color lightColor = Color::white();                      // an animation may change it
    bool flickering = false;
    bool alphaByAnimation = false;
    Vector2 flickerAlpha;                                   // lowest and highest
    float flickerIntensity = 1;                             // times a second, times a number drawn anew in each frame:
    Vector2 flickerRandomAmount;

    Color mColor = Color::white();
    float mTimer = 0;                                       // radians
    Vector3 mLastPosition;
    RoutineHandle mFading;
};
