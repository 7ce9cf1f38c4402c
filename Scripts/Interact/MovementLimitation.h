// MovementLimitation.h
// How far something may be dragged from where it was.
#pragma once

struct MovementLimitation
{
    float minXOffset = 0;
    float maxXOffset = 0;
    float minYOffset = 0;
    float maxYOffset = 0;
};
