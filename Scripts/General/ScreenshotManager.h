// ScreenshotManager.h
// Takes photos of the pasture. There is no camera roll yet, so it takes none.
#pragma once

#include "Engine/Core/Behaviour.h"

class Camera;

class ScreenshotManager : public Behaviour
{
public:
    void TakeScreenshot(int, int, Camera&) {}           // width and height in pixels, through which camera

private:
    static const ComponentClass<ScreenshotManager> registered;
};
