/*
 * Turns the strength of a shadow zone into a colour and an intensity for the object in it,
 * weakened as the day value falls.
 */
#include "Scripts/World/ColorZones/ShadowZone.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"
#include "Scripts/World/DayController.h"

const ComponentClass<ShadowZone> ShadowZone::registered =
    ComponentClass<ShadowZone>("ShadowZone").Base<ColorZone>().Field("shadowColor", &ShadowZone::shadowColor);

bool ShadowZone::TakesIn(const ColorizableObject& obj) const { return obj.receiveShadows; }

void ShadowZone::SetColor(ColorizableObject& obj, float value)
{
    const Color missing = (Color::white() - shadowColor).WithAlpha(0);
    // With a day value of 0, a channel of 0.5 becomes 0.5 + 0.5 * 0.8 = 0.9; with 1 it stays 0.5.
    const Color shade = shadowColor + missing * ((1 - DayController::dayTimeValue()) * 0.8f);
    obj.SetShadow(object(), Lerp(Color::white(), shade, value), 1 - value);
}
