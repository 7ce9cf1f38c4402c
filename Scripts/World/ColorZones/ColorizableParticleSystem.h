// ColorizableParticleSystem.h
// Shades the particles of an effect.
#pragma once

#include "Scripts/World/ColorZones/ColorizableObject.h"

class ParticleSystem;

class ColorizableParticleSystem : public ColorizableObject
{
public:
    // Not seen until UpdateColor has tinted it and AfterUpdate has passed it on.
    void SetDefaultcolor(Color color) { mDefaultColor = color; }
    void UpdateColor(bool forceUpdate) override;

protected:
    void AfterUpdate() override;

private:
    static const ComponentClass<ColorizableParticleSystem> registered;

    Ref<ParticleSystem> mParticleSystem;
    Color mTargetColor;
    // What the particles were last given, with mLastAmount their number then; AfterUpdate compares
    // both to skip needless passes.
    Color mLastTargetColor;
    int mLastAmount = 0;
};
