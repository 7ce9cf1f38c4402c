// ShaderID.h
// Shaders, and the numbers of their properties, looked up once.
#pragma once

#include "Engine/Graphics/Shader.h"

// Everything here is static, so no object of it is needed. The shaders are functions that search
// by name at each call, whereas the properties are plain numbers.
struct ShaderID
{
    static const Shader* Diffuse() { return Shader::Find("Diffuse"); }
    static const Shader* Unlit() { return Shader::Find("Custom/Unlit"); }
    static const Shader* ClippingMatrixSprite() { return Shader::Find("Custom/ClippingMatrixSprite"); }
    // The shader's own name ends in "Shader", unlike those of its neighbours, so it can't be
    // derived from the function's name.
    static const Shader* ClippingMatrixText() { return Shader::Find("Custom/ClippingMatrixTextShader"); }
    static const Shader* Desaturate() { return Shader::Find("Custom/Desaturate"); }
    static const Shader* SpritesDefault() { return Shader::Find("Sprites/Default"); }

    // Each number declared from here on gets its value in ShaderID.cpp; a new one needs a line in
    // both places.
    static const int MainColor;
    static const int OutlineColor;
    // Within this struct the name means the number and hides any type called Color.
    static const int Color;
    static const int PrimaryColor;
    static const int SecondaryColor;
    static const int DesaturateFromAlpha;
    static const int OutlineMin;
    static const int OutlineMax;
    static const int EdgeMin;
    static const int EdgeMax;
    static const int MainMin;
    static const int MainMax;
    static const int ClippingWidth;
    static const int ClippingHeight;
    static const int ClippingOffsetX;
    static const int ClippingOffsetY;
    static const int FadeModifier;
    static const int Offset;
    static const int PixelSizeX;
    static const int Alpha;
    static const int Saturation;
    static const int RealTime;
    static const int Matrix;
    static const int LookupTex;
};
