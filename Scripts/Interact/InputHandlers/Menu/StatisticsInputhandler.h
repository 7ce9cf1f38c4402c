// StatisticsInputhandler.h
// For a dialog that is nothing but a long list: the stick scrolls it, A closes it.
#pragma once

#include "Scripts/Interact/InputHandlers/Menu/InfoInputHandler.h"

class StatisticsInputhandler : public InfoInputHandler
{
protected:
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

private:
    static const ComponentClass<StatisticsInputhandler> registered;
};
