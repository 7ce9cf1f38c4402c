// StateHandler.h
// What the game is doing as a whole. Only the main menu and the environment change set it; everybody
// may ask or listen.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/NamedEnum.h"

class StateHandler : public Behaviour
{
public:
    NAMED_ENUM(State,
        Loading = 0,
        Game = 1,
        Menu = 2,
        Pause = 3,
        Transition = 4,                 // the camera moves between menu and game
        EnvironmentChange = 5,
        CloudSaveReload = 6,
    );

    State GetState() const { return currentState; }
    State GetLastState() const { return lastState; }
    void SetState(State state);

    Event<State, State> OnStateChanged;     // the previous one, the new one

private:
    static const ComponentClass<StateHandler> registered;

    State currentState = State::Loading;
    State lastState = State::Loading;
};
