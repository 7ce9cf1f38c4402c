// BitmapManager.h
// Gives texts the look that fits the language. There is one look for all languages so far.
#pragma once

class Material;
class TextBox;

class BitmapManager
{
public:
    static void SetupMaterial(TextBox* text, Material* material, bool createInstance);      // with a material of its own, or the common one
};
