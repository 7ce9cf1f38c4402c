// Arguments.h
// What the program is told when it's started: for developers, and for machines without a display.
#pragma once

#include "Engine/Core/Engine.h"

#include <string>

struct Arguments
{
    static const char* const kUsage;

    std::string Read(int count, const char* const* given);      // what is wrong with them; empty: nothing

    Engine::Options engine = { .width = 0, .height = 0 };
    std::string scene;                  // empty: the game
    int frames = 0;                     // 0: until the player quits
    std::string picture;
    bool help = false;                  // only the usage is asked for

private:
    std::string Take(const std::string& option, const std::string& value);
};
