/*
 * Registers the state; its behaviour comes from LookingState and the header's overrides.
 */
#include "Scripts/Sheep/States/StateUserInputLook.h"

#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateUserInputLook> StateUserInputLook::registered = StateClass<StateUserInputLook, LookingState>("StateUserInputLook");
