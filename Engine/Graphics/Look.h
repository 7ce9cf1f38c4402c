// Look.h
// A material as the shaders take it.
#pragma once

#include "Engine/Maths/Matrix4.h"

class Material;
class Texture;

struct Look
{
    explicit Look(const Material& material);
    bool Draws(const Look& other) const;        // the same way

    int shader;                                 // its number in the table
    unsigned second = 0;                        // the second texture on the graphics card
    // In the order in which the shaders' source names them.
    enum Slot { kColor, kMainColor, kOutlineColor, kPrimary, kSecondary, kBody, kOutline, kClip, kMore, kTiling, kSlots };
    Vector4 values[kSlots];
    Matrix4 matrix;
    Texture* mainTexture;
};
