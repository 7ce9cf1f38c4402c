// ScreenData.h
// How fine the screen is, and by how much dialogs and displays are scaled for it.
#pragma once

class ScreenData
{
public:
    static constexpr float DEFAULT_DPI = 160;
    static constexpr float DEFAULT_HEIGHT = 320;
    static constexpr float MIN_DENSITY_SCALE = 0.75f;
    static constexpr float MAX_DENSITY_SCALE = 1;

    static float dpi();
    static float densityScale();                // MIN_DENSITY_SCALE..MAX_DENSITY_SCALE
};
