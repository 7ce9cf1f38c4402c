// Train.h
// Moves a train along its clip. It goes on behind the main menu, while the pasture stands still.
#pragma once

#include "Scripts/General/StateHandler.h"

#include <string>

class Train : public Behaviour
{
protected:
    void Start() override;
    void Destroyed() override;

private:
    static const ComponentClass<Train> registered;
    void OnStateChanged(StateHandler::State previous, StateHandler::State current);

    std::string animationName;                          // a state of the animator; set in the template
    float normalizedTime = 0;                           // where in it the train starts
};
