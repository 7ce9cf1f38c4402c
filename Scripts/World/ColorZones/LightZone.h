// LightZone.h
// The light around a fire or a lamp.
#pragma once

#include "Engine/Maths/Color.h"
#include "Scripts/World/ColorZones/ColorZone.h"

class LightZone : public ColorZone
{
public:
    Color lightColor;

protected:
    void SetColor(ColorizableObject& obj, float value) override;
    bool TakesIn(const ColorizableObject& obj) const override;

private:
    static const ComponentClass<LightZone> registered;
};
