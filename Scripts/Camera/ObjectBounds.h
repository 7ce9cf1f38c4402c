// ObjectBounds.h
// A rectangle seen from above.
#pragma once

struct ObjectBounds
{
    float minX = 0;
    float maxX = 0;
    float minZ = 0;
    float maxZ = 0;
};
