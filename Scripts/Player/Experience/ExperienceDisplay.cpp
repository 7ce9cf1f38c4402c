#include "Scripts/Player/Experience/ExperienceDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/ScreenHelper.h"

const ComponentClass<ExperienceDisplay> ExperienceDisplay::registered = ComponentClass<ExperienceDisplay>("ExperienceDisplay");

Vector3 ExperienceDisplay::GetTargetPosition(bool isOutOfScreen) const
{
    constexpr float kHalfHeight = 0.1f;
    constexpr float kMargin = 0.0875f;
    const float x = (ScreenHelper::GetScreenLowerLeftCorner(true).x + ScreenHelper::GetScreenUpperRightCorner(true, true).x) / 2;
    if (isOutOfScreen)
        return { x, ScreenHelper::GetScreenUpperRightCornerWithoutAds(true).y + kHalfHeight + kMargin, -0.75f };
    return { x, ScreenHelper::GetScreenUpperRightCorner(true, true).y - kHalfHeight - kMargin, -0.75f };
}
