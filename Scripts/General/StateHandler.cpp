#include "Scripts/General/StateHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<StateHandler> StateHandler::registered = ComponentClass<StateHandler>("StateHandler");

static const EnumNames<StateHandler::State> names = {
    { StateHandler::State::Loading, "Loading" },
    { StateHandler::State::Game, "Game" },
    { StateHandler::State::Menu, "Menu" },
    { StateHandler::State::Pause, "Pause" },
    { StateHandler::State::Transition, "Transition" },
    { StateHandler::State::EnvironmentChange, "EnvironmentChange" },
    { StateHandler::State::CloudSaveReload, "CloudSaveReload" },
};

void StateHandler::SetState(State state)
{
    if (state == currentState)
        return;
    lastState = currentState;
    currentState = state;
    OnStateChanged(lastState, state);
}
