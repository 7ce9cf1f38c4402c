// Shader.h
#pragma once

#include "Engine/Maths/Matrix4.h"

#include <string>

struct Color;

class Shader
{
public:
    static const Shader* Find(const std::string& name);         // none when unknown
    static const Shader* Default() { return Find("Sprites/Default"); }
    static int Property(const std::string& name);               // a number for the name, the same each time

    // Values that shaders read besides their material's.
    static void SetGlobal(int property, float value);
    static float GetGlobal(int property);

    const std::string& name() const { return mName; }
    int renderQueue() const { return mRenderQueue; }

private:
    friend class ShaderTable;
    std::string mName;
    int mRenderQueue = 3000;
    int mNumber = 0;
};
