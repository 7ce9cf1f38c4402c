/*
 * Registers the toy handler as a component based on DefaultDecayHandler, adding no fields.
 */
#include "Scripts/Items/ToyDecayHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ToyDecayHandler> ToyDecayHandler::registered =
    ComponentClass<ToyDecayHandler>("ToyDecayHandler").Base<DefaultDecayHandler>();
