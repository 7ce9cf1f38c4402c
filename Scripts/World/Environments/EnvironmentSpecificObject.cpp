/*
 * Registers the abstract base of environment-bound components by name; it has no fields.
 */
#include "Scripts/World/Environments/EnvironmentSpecificObject.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<EnvironmentSpecificObject> EnvironmentSpecificObject::registered =
    ComponentClass<EnvironmentSpecificObject>("EnvironmentSpecificObject");
