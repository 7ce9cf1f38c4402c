#include "Scripts/General/StateHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<StateHandler> StateHandler::registered = ComponentClass<StateHandler>("StateHandler");

static const EnumNames<StateHandler::State> names(StateHandler::StateMembers);

void StateHandler::SetState(State state)
{
    if (state == currentState)
        return;
    lastState = currentState;
    currentState = state;
    OnStateChanged(lastState, state);
}
