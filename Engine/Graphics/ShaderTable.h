// ShaderTable.h
// The shaders that exist, and how each treats what it is given.
#pragma once

#include "Engine/Graphics/Shader.h"

#include <vector>

struct ShaderKind
{
    const char* name;
    int renderQueue;
    const char* defines;                        // picks its parts of the common source
    enum Depth { kTest, kWrite, kTestInFront } depth = kTest;       // in cameras that use depth
    // What the second coordinates are turned into before drawing, in double.
    enum Second { kAsGiven, kClipping, kBand } second = kAsGiven;
};

class ShaderTable
{
public:
    static const std::vector<ShaderKind>& Kinds();
    static int NumberOf(const Shader& shader) { return shader.mNumber; }
    static const std::vector<Shader>& Shaders();
};
