// Screen.h
// The picture's size. Points on the screen are pixels from the lower left.
#pragma once

class Screen
{
public:
    static int Width();
    static int Height();
    static float Dpi();                         // 0 when unknown
    static void SetSize(int width, int height, float dpi = 0);      // the window tells; tests set their own
};
