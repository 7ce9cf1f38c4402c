// SheepWoolSprite.h
// Marks what lies over the body at one size of the wool.
#pragma once

#include "Scripts/Sheep/SheepSprite.h"
#include "Scripts/Sheep/WoolSizeController.h"

class SheepWoolSprite : public SheepSprite
{
public:
    WoolSizeController::WoolSize woolSize = WoolSizeController::WoolSize::kSizeNone;
    WoolSizeController::WoolLayout woolLayout = WoolSizeController::WoolLayout::kFront;

private:
    static const ComponentClass<SheepWoolSprite> registered;
};
