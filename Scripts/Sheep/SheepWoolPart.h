// SheepWoolPart.h
// Marks a part of the body that shows at some sizes of the wool.
#pragma once

#include "Scripts/Sheep/SheepSprite.h"
#include "Scripts/Sheep/WoolSizeController.h"

class SheepWoolPart : public SheepSprite
{
public:
    WoolSizeController::WoolPart woolPart = WoolSizeController::WoolPart::kPartNeck;

private:
    static const ComponentClass<SheepWoolPart> registered;
};
