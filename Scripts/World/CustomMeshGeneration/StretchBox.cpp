/*
 * Draws a sprite as a grid of 4 by 4 vertices whose outer rows and columns keep their size while
 * the middle ones stretch. Create stores the fields and calls FieldsSet, which connects mesh,
 * texture and material and builds the grid. Later changes of size go through RecalculateMesh,
 * whereas a new colour only rewrites the vertex colours. Position, collider and icon are added by
 * the caller as needed.
 */
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"

#include <algorithm>

const ComponentClass<StretchBox> StretchBox::registered = ComponentClass<StretchBox>("StretchBox")
    .Field("width", &StretchBox::mWidth)
    .Field("height", &StretchBox::mHeight)
    .Field("borderSize", &StretchBox::mBorderSize)
    .Field("color", &StretchBox::mColor)
    .Field("sprite", &StretchBox::mStretchBoxSprite)
    .Field("newMaterialInstance", &StretchBox::mNewMaterialInstance);

StretchBox* StretchBox::Create(float width, float height, float borderSize, Sprite* stretchBoxSprite, Material* material,
    bool createNewMaterialInstance)
{
    auto* box = SceneObject::Create("StretchBox")->Add<StretchBox>();
    // Shown with the given material before FieldsSet, which may take the box's own instance from
    // the renderer.
    box->mMesh.ShowOn(*box->object(), material);
    box->mWidth = width;
    box->mHeight = height;
    box->mBorderSize = borderSize;
    box->mStretchBoxSprite = stretchBoxSprite;
    box->mNewMaterialInstance = createNewMaterialInstance;
    // Needs the fields above, so it comes after them.
    box->FieldsSet();
    return box;
}

// The box owns just the instance it took in FieldsSet. A shared material is never stored there and
// so outlives the box.
StretchBox::~StretchBox() { Destroy(mOwnMaterial); }

StretchBox* StretchBox::PlaceOn(SceneObject* parent, Vector3 localPosition)
{
    // The parent goes first, since the position set below is meant relative to it.
    object()->SetParent(parent, Keep::Local);
    object()->setLayer(parent->layer());
    transform()->setLocalPosition(localPosition);
    return this;
}

// Takes the size at the time of the call; SetSize later changes the mesh, not the collider. The
// centre is half the size because the origin is a corner.
void StretchBox::AddCollider()
{
    auto* collider = object()->Add<BoxCollider>();
    collider->setSize({ mWidth, mHeight });
    collider->setCenter({ mWidth / 2, mHeight / 2 });
}

SpriteRenderer* StretchBox::AddIcon(Sprite* icon, Vector3 localPosition, float size)
{
    SceneObject* picture = SceneObject::Create("Icon", object());
    picture->setLayer(object()->layer());
    picture->transform()->setLocalPosition(localPosition);
    auto* renderer = picture->Add<SpriteRenderer>();
    renderer->setSprite(icon);
    // One factor for both axes keeps the proportions: an icon of 0.5 by 0.25 with size 1 is scaled
    // by 2 to 1 by 0.5. A null icon still gives a renderer, to be filled later.
    if (icon)
        picture->transform()->setLocalScale(Vector3::one() * (size / std::max(icon->size().x, icon->size().y)));
    return renderer;
}

// Called for copies too, so that each has a mesh and a material of its own.
void StretchBox::FieldsSet()
{
    // A box without a sprite stays without a mesh, as there is no picture to cut.
    if (!mStretchBoxSprite)
        return;
    MeshRenderer* renderer = mMesh.ShowOn(*object());
    if (mNewMaterialInstance)
        mOwnMaterial = renderer->material();
    renderer->setTexture(mStretchBoxSprite->texture());
    RecalculateMesh();
}

void StretchBox::SetSize(float width, float height)
{
    mWidth = width;
    mHeight = height;
    RecalculateMesh();
}

void StretchBox::SetColor(Color color)
{
    // Kept as well as written to the mesh, because RecalculateMesh fills the colours from it
    // again.
    mColor = color;
    std::ranges::fill(mMesh.colors(), color);
    mMesh.Changed();
}

void StretchBox::RecalculateMesh()
{
    if (!mStretchBoxSprite)
        return;
    const Rect rect = mStretchBoxSprite->rect();
    const Vector2 texture = mStretchBoxSprite->textureSize();
    // A corner keeps the picture's proportions. In a small box it is smaller, or two of them would cross.
    const Vector2 full(mBorderSize / 3 * rect.width / rect.height, mBorderSize / 3);
    // One factor for both sides keeps the shape. Border 0.3 and a square picture give corners of
    // 0.1; in a box 0.1 wide and 1 high the factor is 0.5, the corners are 0.05 and the middle
    // column has no width.
    const Vector2 corner = full * std::min({ 1.f, mWidth / 2 / full.x, mHeight / 2 / full.y });
    const float columns[] = { 0, corner.x, mWidth - corner.x, mWidth };
    const float rows[] = { 0, corner.y, mHeight - corner.y, mHeight };
    static constexpr float kThird = 0.3333f;                    // a hair inside the picture's far edges

    // Sixteen corners, and nine cells of two triangles: 9 * 6 = 54 indices. The arrays must have
    // these sizes before the loop writes by index.
    mMesh.UpdateVertexAmount(16);
    mMesh.UpdateTriangleAmount(54);
    int index = 0;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
        {
            const int vertex = row * 4 + column;
            const auto at = static_cast<size_t>(vertex);
            mMesh.vertices()[at] = { columns[column], rows[row] };
            // The picture is cut at its thirds whatever the box's size, so the stretching comes
            // from the positions alone.
            mMesh.uv()[at] = { (rect.x + rect.width * kThird * static_cast<float>(column)) / texture.x,
                (rect.y + rect.height * kThird * static_cast<float>(row)) / texture.y };
            // The last row and column only close cells and start none. From vertex 0 the steps
            // give the triangles 0, 4, 5 and 0, 5, 1, both clockwise.
            if (row < 3 && column < 3)
                for (const int step : { 0, 4, 5, 0, 5, 1 })
                    mMesh.triangles()[static_cast<size_t>(index++)] = vertex + step;
        }
    std::ranges::fill(mMesh.colors(), mColor);
    mMesh.Changed();
}
