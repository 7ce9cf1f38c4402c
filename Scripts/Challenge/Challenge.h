// Challenge.h
// A small task that the game sets the player. There are none yet.
#pragma once

class Challenge
{
public:
    virtual ~Challenge() = default;
};
