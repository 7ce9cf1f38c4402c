// Animations.h
// The clips of the sheep by name.
#pragma once

class Animations
{
public:
    static void Init() {}
};
