// Asset.h
// Something that was made outside the program and is shared by all who use it: pictures, materials,
// sounds, tables. Changing one changes it for everybody. Whoever makes one by hand (a mesh, a copy of
// a material) ends it with Destroy; what is left is freed when the engine stops.
#pragma once

#include "Engine/Core/EngineObject.h"

#include <string>

class Texture;

class Asset : public EngineObject
{
public:
    const std::string& name() const { return mName; }
    void setName(const std::string& name) { mName = name; }

private:
    std::string mName;
};

// A table or a look that designers write as data; the game derives its own from it and registers
// them with AssetClass.
class DataAsset : public Asset
{
public:
    virtual void FieldsSet() {}                 // after it was read
    virtual Texture* picture() { return nullptr; }      // what it is when somebody asks for a texture of its name
};

class TextAsset final : public Asset
{
public:
    explicit TextAsset(std::string text) : mText(std::move(text)) {}
    const std::string& text() const { return mText; }

private:
    std::string mText;
};
