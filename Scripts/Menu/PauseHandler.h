// PauseHandler.h
// Whether the game stands still. Only dialogs stop it yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/General/TimeScaleHandler.h"

class PauseHandler : public Behaviour
{
public:
    bool IsPaused() const { return TimeScaleHandler::IsPaused(); }
    void Pause() {}
    void UnPause() {}

    Event<> OnGamePaused;
};
