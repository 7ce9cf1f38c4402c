// StateClass.h
// Registers a sheep state. States run after the sheep's plans and before its mover, in each frame.
#pragma once

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Scripts/Sheep/States/ISheepState.h"

template <class T, class Base = ISheepState> ComponentClass<T> StateClass(const char* name)
{
    return ComponentClass<T>(name).template Base<Base>().Order(UpdateStep::kStates).AfterOrder(AfterUpdateStep::kStates);
}
