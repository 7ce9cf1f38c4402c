// GamePadInputLogger.h
// Writes down which raw axes and buttons of the pads are used, to find out how a new kind of pad counts them.
#pragma once

#include "Engine/Core/Behaviour.h"

class GamePadInputLogger : public Behaviour
{
protected:
    void Update() override;

private:
    static const ComponentClass<GamePadInputLogger> registered;
};
