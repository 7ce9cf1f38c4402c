// ShadowZone.h
// Darkens what stands in it, less so at night.
#pragma once

#include "Engine/Maths/Color.h"
#include "Scripts/World/ColorZones/ColorZone.h"

class ShadowZone : public ColorZone
{
public:
    Color shadowColor;

protected:
    void SetColor(ColorizableObject& obj, float value) override;
    bool TakesIn(const ColorizableObject& obj) const override;

private:
    static const ComponentClass<ShadowZone> registered;
};
