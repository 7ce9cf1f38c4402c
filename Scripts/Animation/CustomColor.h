// CustomColor.h
// The tint that wool gets from each dye.
#pragma once

#include "Engine/Maths/Color.h"
#include "Scripts/Animation/SheepColor.h"

class CustomColor
{
public:
    static Color GetColor(SheepColor color);
};
