// ScreenshotDisplay.h
// The button that takes photos. There is none yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class ScreenshotDisplay : public Behaviour
{
public:
    void DisableButton() {}                     // each is one request, and ends with its own Enable
    void EnableButton() {}
};
