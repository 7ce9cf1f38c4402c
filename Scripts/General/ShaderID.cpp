/*
 * Turns the names of shader properties into numbers once, while static objects are initialised, so
 * that later code can pass a number instead of a string. The order of initialisation between
 * source files isn't fixed: a static object elsewhere that reads one of these in its own
 * initialiser may still see 0. They are constant afterwards and can be read without any call.
 */
#include "Scripts/General/ShaderID.h"

// The string has to match the property's name in the shader exactly, underscore included; the
// compiler can't notice a difference between the two.
const int ShaderID::MainColor = Shader::Property("_MainColor");
const int ShaderID::OutlineColor = Shader::Property("_OutlineColor");
const int ShaderID::Color = Shader::Property("_Color");
const int ShaderID::PrimaryColor = Shader::Property("_PrimaryColor");
const int ShaderID::SecondaryColor = Shader::Property("_SecondaryColor");
const int ShaderID::DesaturateFromAlpha = Shader::Property("_DesaturateFromAlpha");
const int ShaderID::OutlineMin = Shader::Property("_OutlineMin");
const int ShaderID::OutlineMax = Shader::Property("_OutlineMax");
const int ShaderID::EdgeMin = Shader::Property("_EdgeMin");
const int ShaderID::EdgeMax = Shader::Property("_EdgeMax");
const int ShaderID::MainMin = Shader::Property("_MainMin");
const int ShaderID::MainMax = Shader::Property("_MainMax");
const int ShaderID::ClippingWidth = Shader::Property("_ClippingWidth");
const int ShaderID::ClippingHeight = Shader::Property("_ClippingHeight");
const int ShaderID::ClippingOffsetX = Shader::Property("_ClippingOffsetX");
const int ShaderID::ClippingOffsetY = Shader::Property("_ClippingOffsetY");
const int ShaderID::FadeModifier = Shader::Property("_FadeModifier");
const int ShaderID::Offset = Shader::Property("_Offset");
const int ShaderID::PixelSizeX = Shader::Property("_PixelSizeX");
const int ShaderID::Alpha = Shader::Property("_Alpha");
const int ShaderID::Saturation = Shader::Property("_Saturation");
const int ShaderID::RealTime = Shader::Property("_RealTime");
const int ShaderID::Matrix = Shader::Property("_Matrix");
const int ShaderID::LookupTex = Shader::Property("_LookupTex");
