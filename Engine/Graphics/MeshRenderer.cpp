/*
 * Draws the mesh of the filter on the same object: its vertices are moved into the world and
 * written, with their colours, straight into room that the draw list hands out.
 */
#include "Engine/Graphics/MeshRenderer.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/Texture.h"

const ComponentClass<MeshRenderer> MeshRenderer::registered =
    ComponentClass<MeshRenderer>("MeshRenderer").Base<Renderer>().Field("texture", &MeshRenderer::mTexture);

Texture* MeshRenderer::texture() const { return mTexture; }
void MeshRenderer::setTexture(Texture* texture) { mTexture = texture; }

Mesh* MeshRenderer::mesh() const
{
    // Remembered once found; while there is none, each call looks again.
    if (!mFilter)
        mFilter = object()->Get<MeshFilter>();
    // The shared mesh, so that drawing doesn't make a copy for the filter.
    return mFilter ? mFilter->sharedMesh() : nullptr;
}

Bounds MeshRenderer::localBounds() const
{
    const Mesh* shape = mesh();
    return shape ? shape->bounds() : Bounds();
}

void MeshRenderer::Draw(DrawList& list, const Camera&)
{
    const Mesh* shape = mesh();
    // Asks for no room when there is nothing to draw.
    if (!shape || shape->triangles.empty())
        return;
    const size_t count = shape->vertices.size();
    const DrawList::Piece piece = list.Add(*sharedMaterial(), mTexture, static_cast<int>(count), static_cast<int>(shape->triangles.size()));
    // With positions already in the world, neighbours with different transforms can share one
    // call.
    const Matrix4& toWorld = transform()->localToWorld();
    Color color = Color::white();
    // Must match 'color' from the start, as packing is skipped while the colour stays the same.
    uint32_t packed = PackColor(color);
    for (size_t i = 0; i < count; ++i)
    {
        // Shorter lists are filled up: white for colours, zero for uv.
        const Color own = i < shape->colors.size() ? shape->colors[i] : Color::white();
        if (own != color)                       // most neighbours have the same
            packed = PackColor(color = own);
        piece.vertices[i] = { toWorld.Point(shape->vertices[i]), i < shape->uv.size() ? shape->uv[i] : Vector2(),
            i < shape->uv2.size() ? shape->uv2[i] : Vector2(), packed };
    }
    for (size_t i = 0; i < shape->triangles.size(); ++i)
        piece.indices[i] = static_cast<uint32_t>(shape->triangles[i]);
}
