/*
 * Keeps the picture's size and density for the whole program, 1280 by 720 with unknown density
 * until SetSize replaces all three.
 */
#include "Engine/Graphics/Screen.h"

static int gWidth = 1280;
static int gHeight = 720;
static float gDpi = 0;

int Screen::Width() { return gWidth; }
int Screen::Height() { return gHeight; }
float Screen::Dpi() { return gDpi; }

void Screen::SetSize(int width, int height, float dpi)
{
    gWidth = width;
    gHeight = height;
    gDpi = dpi;
}
