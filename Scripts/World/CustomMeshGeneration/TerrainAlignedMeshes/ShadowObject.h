// ShadowObject.h
// Leads from the ball around a shadow, which others can touch, to who casts it.
#pragma once

#include "Engine/Core/Component.h"

class ShadowMeshGenerator;

class ShadowObject : public Component
{
public:
    Ref<ShadowMeshGenerator> shadowCaster;

private:
    static const ComponentClass<ShadowObject> registered;
};
