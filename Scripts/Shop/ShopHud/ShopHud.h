// ShopHud.h
// The shop's panel at the edge of the screen.
#pragma once

#include "Engine/Core/Behaviour.h"

class ShopHud : public Behaviour
{
public:
    void MoveShopIntoScreen(bool) {}            // there is no panel to move yet

private:
    static const ComponentClass<ShopHud> registered;
};
