// PauseButtonController.h
// The button in the upper left corner that opens the settings. There is none yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class PauseButtonController : public Behaviour
{
public:
    void DisablePauseButton() {}                // each is one request, and ends with its own Enable
    void EnablePauseButton() {}
};
