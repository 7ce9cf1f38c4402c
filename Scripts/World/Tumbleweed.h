// Tumbleweed.h
// Rolls across the pasture before the wind. Once it has left, it waits for its next turn.
#pragma once

#include "Engine/Core/Behaviour.h"

class PhysicObject;
class ShadowMeshGenerator;
class TumbleweedController;
class WorldConstraints;

class Tumbleweed : public Behaviour
{
public:
    Ref<TumbleweedController> mController;

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<Tumbleweed> registered;

    void WaitForGust(float x);                              // caught between things, it's lifted over them

    Ref<WorldConstraints> mConstraints;
    Ref<ShadowMeshGenerator> mShadowMeshGen;
    Ref<PhysicObject> mPhysicObject;
    float mCaughtAt = 0;
    float mCaughtFor = 0;                                   // seconds
};
