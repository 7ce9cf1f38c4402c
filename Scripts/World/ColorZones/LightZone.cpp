#include "Scripts/World/ColorZones/LightZone.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"

const ComponentClass<LightZone> LightZone::registered =
    ComponentClass<LightZone>("LightZone").Base<ColorZone>().Field("lightColor", &LightZone::lightColor);

bool LightZone::TakesIn(const ColorizableObject& obj) const { return obj.receiveLight; }

// Mostly it takes away the grey of the night; it adds little colour.
void LightZone::SetColor(ColorizableObject& obj, float value)
{
    obj.SetLight(object(), Lerp(Color::black(), lightColor, 0.1f * value), 1 - value);
}
