// ShaderTable.h
// The shaders that exist, and how each treats what it is given.
#pragma once

#include "Engine/Graphics/Shader.h"

#include <vector>

struct ShaderKind
{
    const char* name;
    int renderQueue;
    const char* defines;                        // picks its parts of the common source; with equal ones it's the same program
    enum Depth { kTest, kWrite, kTestInFront } depth = kTest;       // in cameras that use depth
    // What the second coordinates are turned into before drawing, in double.
    // Whether daylight falls on it is told there, too: things and what hovers around them are drawn in one go.
    enum Second { kAsGiven, kClipping, kBand, kLit, kUnlit } second = kAsGiven;
};

class ShaderTable
{
public:
    static const std::vector<ShaderKind>& Kinds();
    static int NumberOf(const Shader& shader) { return shader.mNumber; }
    static const std::vector<Shader>& Shaders();
};
