// MeshRenderer.h
// Draws the mesh of the MeshFilter beside it.
#pragma once

#include "Engine/Graphics/Renderer.h"

class Mesh;
class MeshFilter;

class MeshRenderer final : public Renderer
{
public:
    // An own texture, which wins over the material's: many boxes and bars share one material.
    Texture* texture() const;
    void setTexture(Texture* texture);
    Bounds localBounds() const override;

private:
    Mesh* mesh() const;
    void Draw(DrawList& list, const Camera& camera) override;
    static const ComponentClass<MeshRenderer> registered;

    Ref<Texture> mTexture;
    mutable Ref<MeshFilter> mFilter;
};
