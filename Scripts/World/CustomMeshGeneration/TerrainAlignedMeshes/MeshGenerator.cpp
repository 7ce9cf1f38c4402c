/*
 * Cuts a piece of the ground as a mesh and moves a picture across it through the UVs. Created
 * leads to Init, which derived classes extend, and GenerateAlignedMesh then asks the world
 * generator for the corners below a rectangle. The mesh stays where it was cut, at mAnchorOffset,
 * and PlaceInRect makes up for the way the object has gone since. Fading works through shadowSize
 * and mDirty, so a derived class has to redraw when it finds that mark.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/MeshGenerator.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LookupTextureManager.h"

#include <algorithm>

const ComponentClass<MeshGenerator> MeshGenerator::registered = ComponentClass<MeshGenerator>("MeshGenerator")
    .Field("shadowSize", &MeshGenerator::shadowSize)
    .Field("shadowAnchor", &MeshGenerator::shadowAnchor)
    .Field("shadowMaterial", &MeshGenerator::shadowMaterial)
    .Field("heightOffset", &MeshGenerator::heightOffset);

void MeshGenerator::Created()
{
    // Has to be taken before Init, because a derived class may set shadowSize to zero there.
    mDefaultSize = shadowSize;
    InitializeObject();
}

// The mesh lies apart from its object, so it doesn't end with it by itself.
void MeshGenerator::Destroyed() { Destroy(mShadow); }

void MeshGenerator::InitializeObject()
{
    if (mIsInitialized)
        return;
    // Set before Init runs, so that a call that comes back here from within Init doesn't start it
    // a second time.
    mIsInitialized = true;
    Init();
}

void MeshGenerator::Init()
{
    mWorldGen = GlobalGameObjects::WorldGenerator();
    // With nothing remembered, the next piece of ground that has corners counts as a new one.
    mPreviousVertexData = {};
    if (!mCachedMesh)
        mCachedMesh = std::make_unique<CachedMesh>(name() + "_(" + std::to_string(object()->id()) + ")");
}

MeshRenderer* MeshGenerator::CreateMeshObject(const std::string& ending, Material* material)
{
    // Needs the cached mesh from Init. mShadow has to be set before PlaceMeshObject, which uses it
    // unchecked.
    mShadow = SceneObject::Create(name() + ending);
    MeshRenderer* renderer = mCachedMesh->ShowOn(*mShadow, material);
    PlaceMeshObject();
    // Shared by all generators and looked up again once the referenced object is gone.
    static Ref<SceneObject> root;
    if (!root)
        root = Scenes::Tagged("ShadowRoot");
    if (root)
        mShadow->SetParent(root);
    return renderer;
}

void MeshGenerator::PrepareMaterial(const std::string& sheet, int renderQueue) const
{
    if (!shadowMaterial)
        return;
    if (LookupTextureManager* lookup = LookupTextureManager::GetInstance())
        lookup->InitializeMaterial(shadowMaterial, sheet);
    // A texture that the material already has is kept.
    if (!shadowMaterial->mainTexture())
        AssetBundleManager::instance()->SetupMaterialReference(shadowMaterial, "spritesheets", sheet);
    if (shadowMaterial->renderQueue() != renderQueue)
        shadowMaterial->setRenderQueue(renderQueue);
}

void MeshGenerator::PlaceMeshObject()
{
    const Vector3 position = transform()->position();
    // The object's own height is left out: the mesh of something up in the air still lies at
    // heightOffset.
    mAnchorOffset = { position.x, heightOffset, position.z };
    mShadow->transform()->setPosition(mAnchorOffset);
}

void MeshGenerator::SetEnabled(bool val)
{
    if (mShadow)
        mShadow->setActive(val);
}

void MeshGenerator::SetFlipped(bool flip)
{
    mDirty |= flip != mFlipped;
    mFlipped = flip;
}

// ---------------------------------------------------------------- The mesh

bool MeshGenerator::GenerateAlignedMesh(Vector3 position, Vector2 meshSize, bool generateUvs, Color vertexColor)
{
    InitializeObject();
    if (!mWorldGen)
        return false;
    // With a position of 10, a width of 4 and an anchor of 0.5, the rectangle begins at 10 - 4 *
    // 0.5 = 8.
    const Rect rect{ position.x - meshSize.x * shadowAnchor.x, position.z - meshSize.y * shadowAnchor.y, meshSize.x, meshSize.y };
    const WorldGenerator::VertexData data = mWorldGen->GetVertexDataInRect(rect);
    // Where no corners are found, the old mesh remains and the result is false.
    const bool isOther = data != mPreviousVertexData && data.vertsPerRow() > 0 && data.vertsPerColumn() > 0;
    if (isOther)
    {
        // Remembered even if the cut fails, so the same corners aren't tried again in the next
        // frame.
        mPreviousVertexData = data;
        if (!CutMesh(rect, data))
            return false;
    }
    // Needed without a new cut too, because the object may have moved within the same quads.
    if (generateUvs)
        UpdateUVs(position, meshSize, vertexColor);
    return isOther;
}

// Two triangles for each quad of the ground. A single row of corners has none: the mesh stays as it was.
bool MeshGenerator::CutMesh(Rect rect, const WorldGenerator::VertexData& data)
{
    const int rows = data.vertsPerRow();
    const int columns = data.vertsPerColumn();
    if (rows < 2 || columns < 2)
        return false;
    mCachedMesh->UpdateVertexAmount(data.numVertices());
    mWorldGen->GetVerticesInRect(rect, shadowAnchor, data, mCachedMesh->vertices());

    // Six indices for each quad: 3 by 4 corners make 2 * 3 quads and 36 indices.
    mCachedMesh->UpdateTriangleAmount((rows - 1) * (columns - 1) * 6);
    std::vector<int>& triangles = mCachedMesh->triangles();
    auto next = triangles.begin();
    for (int x = 0; x < rows - 1; ++x)
        for (int z = 0; z < columns - 1; ++z)
        {
            // Corners lie one after another along z, so a step in x skips a whole column count.
            // With 4 columns, x = 1 and z = 2 give corner 6 and the triangles 6, 7, 11 and 6, 11,
            // 10.
            const int corner = x * columns + z;
            for (const int step : { 0, 1, columns + 1, 0, columns + 1, columns })
                *next++ = corner + step;
        }
    // Whatever the list holds beyond the new triangles would still point to old corners. Three
    // equal indices make a triangle without area, which draws nothing.
    std::fill(next, triangles.end(), 0);
    mCachedMesh->Changed();
    return true;
}

Vector2 MeshGenerator::PlaceInRect(Vector3 vertex, Vector3 position, Vector2 meshSize) const
{
    // Vertices count from where the mesh was cut. If the object has moved 0.5 since then, with a
    // size of 2 and an anchor of 0.5, the vertex at 0.5 gives (1 - 0.5 + 0.5) / 2 = 0.5, the
    // middle of the picture.
    return { (shadowSize.x * shadowAnchor.x - (position.x - mAnchorOffset.x) + vertex.x) / meshSize.x,
        (shadowSize.y * shadowAnchor.y - (position.z - mAnchorOffset.z) + vertex.z) / meshSize.y };
}

void MeshGenerator::UpdateUVs(Vector3 position, Vector2 meshSize, Color vertexColor)
{
    // Guards the division in PlaceInRect, as a fade brings the size down to zero. The UVs then
    // stay as they were.
    if (meshSize.x < SMALLEST_SIZE || meshSize.y < SMALLEST_SIZE)
        return;
    const std::vector<Vector3>& vertices = mCachedMesh->vertices();
    for (size_t i = 0; i < vertices.size(); ++i)
        mCachedMesh->uv()[i] = PlaceInRect(vertices[i], position, meshSize);
    std::ranges::fill(mCachedMesh->colors(), vertexColor);
}

// ---------------------------------------------------------------- Fading

Routine MeshGenerator::FadeShadow(FadingInfo info)
{
    // Shown before it grows, but hidden only after it has shrunk, or there would be nothing to see
    // of the fade.
    if (info.fadeIn)
        SetEnabled(true);
    float elapsed = 0;
    // The body runs at least once, so a duration of zero goes to the final size after one frame.
    // Otherwise it goes on until the time has passed, and the last round reaches a part of exactly
    // 1.
    do
    {
        co_await EndOfFrame();
        elapsed += Time::DeltaTime();
        const float part = info.duration > 0 ? Clamp01(elapsed / info.duration) : 1;
        mFade = info.fadeIn ? part : 1 - part;
        // Always reckoned from the default size, so a size set from outside is overwritten while
        // it fades.
        shadowSize = mDefaultSize * mFade;
        mDirty = true;
    } while (elapsed <= info.duration);
    if (mShadow)
        mShadow->transform()->setLocalScale(Vector3::one());
    if (!info.fadeIn)
        SetEnabled(false);
}
