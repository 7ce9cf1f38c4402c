#include "Engine/Physics/Body.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<Body> Body::registered = ComponentClass<Body>("Body");
