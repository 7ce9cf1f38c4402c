/*
 * Keeps the current and the previous state, and brings both and the window up to date before the
 * listeners hear of a change.
 */
#include "Scripts/General/StateHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Platform/Window.h"

const ComponentClass<StateHandler> StateHandler::registered = ComponentClass<StateHandler>("StateHandler");

static const EnumNames<StateHandler::State> names(StateHandler::StateMembers);

void StateHandler::SetState(State state)
{
    // Setting the same state again tells nobody and leaves lastState alone.
    if (state == currentState)
        return;
    lastState = currentState;
    currentState = state;
    Window::SetCalm(state == State::Menu);
    OnStateChanged(lastState, state);
}
