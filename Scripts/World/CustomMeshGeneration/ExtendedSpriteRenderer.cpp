/*
 * Builds a mesh from the sprite's own vertices, triangles and uvs, and gives its vertices one
 * common colour and one common second uv pair. A setter stores its field and passes it on at once:
 * sprite, colour, material and data rebuild the mesh, while the sorting values go straight to the
 * renderer. Sorting therefore depends on a renderer being on the object, which a rebuild with a
 * sprite sees to.
 */
#include "Scripts/World/CustomMeshGeneration/ExtendedSpriteRenderer.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"

static const EnumNames<ExtendedSpriteRenderer::ModuleType> moduleTypes(ExtendedSpriteRenderer::ModuleTypeMembers);

const ComponentClass<ExtendedSpriteRenderer> ExtendedSpriteRenderer::registered = ComponentClass<ExtendedSpriteRenderer>("ExtendedSpriteRenderer")
    .Field("sprite", &ExtendedSpriteRenderer::sprite)
    .Field("color", &ExtendedSpriteRenderer::color)
    .Field("material", &ExtendedSpriteRenderer::material)
    .Field("sortingOrder", &ExtendedSpriteRenderer::sortingOrder)
    .Field("sortingLayer", &ExtendedSpriteRenderer::sortingLayer)
    .Field("referenceTransform", &ExtendedSpriteRenderer::referenceTransform)
    .Field("data", &ExtendedSpriteRenderer::data)
    .Field("moduleType", &ExtendedSpriteRenderer::moduleType);

void ExtendedSpriteRenderer::Created()
{
    // Has to come first: ShowOn in here provides the renderer that the next call looks up.
    UpdateMesh();
    UpdateMeshRendererData();
}

// Rebuilds whether the focus came or went.
void ExtendedSpriteRenderer::AppFocus(bool) { UpdateMesh(); }

void ExtendedSpriteRenderer::SetSprite(class Sprite* newSprite)
{
    sprite = newSprite;
    UpdateMesh();
}

void ExtendedSpriteRenderer::SetColor(::Color newColor)
{
    color = newColor;
    UpdateMesh();
}

void ExtendedSpriteRenderer::SetMaterial(class Material* newMaterial)
{
    material = newMaterial;
    UpdateMesh();
}

void ExtendedSpriteRenderer::SetData(Vector4 newData)
{
    data = newData;
    UpdateMesh();
}

void ExtendedSpriteRenderer::SetSortingOrder(int order)
{
    sortingOrder = order;
    UpdateMeshRendererData();
}

void ExtendedSpriteRenderer::SetSortingLayer(const std::string& layer)
{
    sortingLayer = layer;
    UpdateMeshRendererData();
}

void ExtendedSpriteRenderer::UpdateMesh()
{
    // With no sprite there is nothing to copy from, and the mesh stays as it was.
    if (!sprite)
        return;
    const auto count = sprite->vertices().size();
    mMesh.UpdateVertexAmount(static_cast<int>(count));
    mMesh.UpdateTriangleAmount(static_cast<int>(sprite->triangles().size()));
    mMesh.setVertices({ sprite->vertices().begin(), sprite->vertices().end() });
    mMesh.setUv(sprite->uv());
    // Only x and y of the data reach the mesh. The same pair on each vertex stays constant across
    // the triangles when it is interpolated.
    mMesh.setUv2(std::vector<Vector2>(count, { data.x, data.y }));
    mMesh.setColors(std::vector<::Color>(count, color));
    mMesh.setTriangles({ sprite->triangles().begin(), sprite->triangles().end() });
    mMesh.Changed();

    MeshRenderer* renderer = mMesh.ShowOn(*object());
    // Set again on each rebuild, as a new sprite may use another texture. If the material is null,
    // the renderer keeps the one it has.
    renderer->setTexture(sprite->texture());
    if (material)
        renderer->setSharedMaterial(material);
}

void ExtendedSpriteRenderer::UpdateMeshRendererData()
{
    // Before the first rebuild with a sprite the values just wait in their fields.
    auto* renderer = Get<MeshRenderer>();
    if (!renderer)
        return;
    renderer->setSortingLayer(sortingLayer);
    renderer->setSortingOrder(sortingOrder);
}

Transform* ExtendedSpriteRenderer::GetReferenceTransform() const { return referenceTransform ? referenceTransform.get() : transform(); }
