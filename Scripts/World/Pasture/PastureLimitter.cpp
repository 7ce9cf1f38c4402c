#include "Scripts/World/Pasture/PastureLimitter.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<PastureLimitter> PastureLimitter::registered = ComponentClass<PastureLimitter>("PastureLimitter");
