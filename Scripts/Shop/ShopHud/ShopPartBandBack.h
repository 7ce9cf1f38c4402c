// ShopPartBandBack.h
// Marks the band that the chest pulls out; the open shop's contents hang at it.
#pragma once

#include "Engine/Core/Behaviour.h"

class ShopPartBandBack : public Behaviour
{
private:
    static const ComponentClass<ShopPartBandBack> registered;
};
