// LookupTextureData.h
// Where the pictures of a sheet lie on it, as a texture for shaders: they keep a picture that is laid over a mesh
// inside its own rectangle.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Maths/Vector.h"

#include <vector>

class LookupTextureData : public DataAsset
{
public:
    ~LookupTextureData() override;

    struct NameToUv
    {
        std::string name;
        Vector2 uv;

        bool IsName(const std::string& other) const { return name == other; }
    };
    std::string sheet;                                      // "shadows"
    Ref<Texture> texture;                                   // made for it
    Vector2 pixelSize;                                      // of one of its cells
    std::vector<NameToUv> data;

    bool IsName(const std::string& name) const { return sheet == name; }
    Vector2 GetUvForSprite(const std::string& spriteName) const;       // zero and a warning for an unknown one

private:
    void FieldsSet() override;
    static const AssetClass<LookupTextureData> registered;
};
