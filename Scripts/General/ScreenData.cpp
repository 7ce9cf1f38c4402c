/*
 * Scales by pixel density and screen height; at 160 dpi and 640 pixels the raw 0.5 is raised to
 * 0.75.
 */
#include "Scripts/General/ScreenData.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Maths/Maths.h"

float ScreenData::dpi() { return Screen::Dpi() > 0 ? Screen::Dpi() : DEFAULT_DPI; }

float ScreenData::densityScale()
{
    const float scale = (dpi() / DEFAULT_DPI) * (DEFAULT_HEIGHT / static_cast<float>(Screen::Height()));
    return Clamp(scale, MIN_DENSITY_SCALE, MAX_DENSITY_SCALE);
}
