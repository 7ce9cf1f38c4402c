// ToyDecayHandler.h
// The wear of toys: each ride counts.
#pragma once

#include "Scripts/Items/DefaultDecayHandler.h"

class ToyDecayHandler : public DefaultDecayHandler
{
private:
    static const ComponentClass<ToyDecayHandler> registered;
};
