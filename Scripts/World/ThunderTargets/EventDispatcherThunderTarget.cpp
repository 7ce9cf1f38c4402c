/*
 * Registers the component under its name, with ThunderTarget as the base it builds on.
 */
#include "Scripts/World/ThunderTargets/EventDispatcherThunderTarget.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<EventDispatcherThunderTarget> EventDispatcherThunderTarget::registered =
    ComponentClass<EventDispatcherThunderTarget>("EventDispatcherThunderTarget").Base<ThunderTarget>();
