// ColorizableSheep.h
// Gives a sheep the colour of its wool and the light in which it stands. A sheep also feels the zones around it: clouds
// cool it, fires warm it.
#pragma once

#include "Scripts/World/ColorZones/ColorizableObject.h"

class FlockSheep;
class SheepSprite;

class ColorizableSheep : public ColorizableObject
{
public:
    void WoolColorChanged(Color color);
    void UpdateSprites();                                   // it got other parts
    void UpdateColor(bool forceUpdate) override;
    void UpdateHeat(float heatChange) override;

private:
    static const ComponentClass<ColorizableSheep> registered;

    Color mWoolColor;
    std::vector<Ref<SheepSprite>> mSheepSprites;
    Ref<FlockSheep> mFlockSheep;
    float mTimeOfLastFireContact = 0;                       // with any zone
    float mTimeInFire = 0;                                  // seconds without a break
};
