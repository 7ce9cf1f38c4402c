// GlobalOffsetMaster.h
// The shift that all objects with a GlobalOffset get.
#pragma once

#include "Engine/Core/Behaviour.h"

class GlobalOffsetMaster : public Behaviour
{
public:
    static GlobalOffsetMaster* GetInstance();           // none in a scene without one

    float GlobalOffsetX = 0;                            // world units
    float GlobalOffsetY = 0;

private:
    static const ComponentClass<GlobalOffsetMaster> registered;
    static Ref<GlobalOffsetMaster> instance;
};
