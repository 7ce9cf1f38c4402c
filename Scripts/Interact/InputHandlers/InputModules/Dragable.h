// Dragable.h
// Lets the player move a prop that stands on the pasture, or throw it away: a long press hands it to placement.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class Dragable : public IInputModule
{
public:
    Event<> startedDraggingCallback;
    Event<> draggingSuccessfulCallback;                 // it has a new place
    Event<> draggingCanceledCallback;                   // it's back at its old one
    Event<> objectRemovedCallback;

    bool requiresLongpress = true;                      // else any press moves it

private:
    static const ComponentClass<Dragable> registered;
};
