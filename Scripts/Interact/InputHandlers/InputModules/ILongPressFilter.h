// ILongPressFilter.h
// A component that says where on its object a long press may begin.
#pragma once

#include "Engine/Maths/Vector.h"

class ILongPressFilter
{
public:
    virtual ~ILongPressFilter() = default;

    virtual bool IsValidLongpressLocation(Vector2 screenPosition) = 0;
};
