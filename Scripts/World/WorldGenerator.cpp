/*
 * Builds the ground and its decoration, tells other code how high and how steep it is, and plants
 * consumables and puddles on it. The corners of the floor's chunks are first copied into one grid,
 * mVerts; then the chunks' meshes are merged into a few strips for drawing. From then on heights,
 * normals and fitted meshes come from the grid alone. That order matters, because merging removes
 * the mesh filters from which the grid is read. The planting methods check place and tutorial,
 * then take their objects from the pool.
 */
#include "Scripts/World/WorldGenerator.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Items/SaveableConsumable.h"
#include "Scripts/Items/Grow.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/HandleDekoGrass.h"
#include "Scripts/World/WorldConstraints.h"

#include <map>

// These three are used just as type arguments for the tutorial system.
class TutorialMushroom;
class TutorialPlantFlowers;
class TutorialPoison;

const ComponentClass<WorldGenerator> WorldGenerator::registered = ComponentClass<WorldGenerator>("WorldGenerator")
    .Field("maxHeight", &WorldGenerator::maxHeight)
    .Field("floorNoise", &WorldGenerator::floorNoise)
    .Field("floorSeed", &WorldGenerator::floorSeed)
    .Field("chunksX", &WorldGenerator::chunksX)
    .Field("chunksZ", &WorldGenerator::chunksZ)
    .Field("quadsX", &WorldGenerator::quadsX)
    .Field("quadsZ", &WorldGenerator::quadsZ)
    .Field("floorMaterial", &WorldGenerator::floorMaterial);

// ---------------------------------------------------------------- Start

void WorldGenerator::Created()
{
    // Before CombineGroundMesh, which destroys the chunks' mesh filters and puts strips beside the
    // chunks under the same root.
    GetVertexData();
    CombineGroundMesh();
    Helper::RunAfterLoading(*this, [this] { SpawnDekoGrass(); });
}

void WorldGenerator::Destroyed()
{
    // The strips' meshes were made with new in CombineGroundMesh and belong to the generator.
    for (const Ref<Mesh>& mesh : mMeshes)
        Destroy(mesh);
}

void WorldGenerator::Init()
{
    mConstraints = GlobalGameObjects::WorldConstraints();
    if (!mConstraints)
        return;
    const Vector2 size = mConstraints->groundMax - mConstraints->groundMin;
    mGroundOrigin = { mConstraints->groundMin.x, maxHeight / 2, mConstraints->groundMin.y };
    // Ground 30 wide, cut into 3 chunks of 10 quads, gives quads 1 wide. The counts of chunks and
    // quads mustn't be 0.
    mQuadSize = { size.x / static_cast<float>(chunksX * quadsX), size.y / static_cast<float>(chunksZ * quadsZ) };
}

SceneObject* WorldGenerator::GetRootFromObject(const std::string& name)
{
    // A reference into the map, so whatever is found or created below is remembered under its
    // name.
    Ref<SceneObject>& root = mRoot[name];
    if (!root)
        root = Scenes::Named(name);
    if (!root)
        root = SceneObject::Create(name);
    return root;
}

// Other components may ask for a height before this one has started.
void WorldGenerator::GetVertexData()
{
    // The grid is filled once; later calls end here.
    if (!mVerts.empty())
        return;
    Init();
    SceneObject* floor = GetRootFromObject(GROUND_ROOT_NAME);
    if (floor->childCount() == 0)
        GenerateFloorMesh();
    // Too few chunks leave the grid empty: heights are then 0, and the next call tries again.
    if (floor->childCount() < chunksX * chunksZ)
        return;
    mVerts.resize(static_cast<size_t>(columns() * rows()));
    for (int i = 0; i < chunksX * chunksZ; ++i)
    {
        const SceneObject* chunk = floor->Child(i);
        const Mesh* mesh = chunk->Get<MeshFilter>()->sharedMesh();
        for (int k = 0; k <= quadsZ; ++k)
            for (int l = 0; l <= quadsX; ++l)
            {
                // Chunks are numbered along x first. With 4 chunks of 10 quads in a row, chunk 5
                // is the second of the second row, and its corner l = 3 lands in column 13.
                // Neighbours share their border corners, which are simply written twice.
                const int column = i % chunksX * quadsX + l;
                const int row = i / chunksX * quadsZ + k;
                // The grid runs column by column, while a chunk's vertices run row by row. Just
                // the position is added, so chunks must be neither turned nor scaled.
                mVerts[static_cast<size_t>(column * rows() + row)] = mesh->vertices[static_cast<size_t>(k * (quadsX + 1) + l)] + chunk->transform()->position();
            }
    }
}

// Every second corner of a chunk: the hills are so soft that nobody sees the difference, and it's a quarter of the triangles.
static Mesh* Thin(const Mesh& chunk, int quadsX, int quadsZ)
{
    // An odd number of quads is kept whole: in steps of two the last corner would be missed and a
    // gap would open to the next chunk. With 10 quads, corners 0, 2, 4, 6, 8 and 10 stay, six per
    // row.
    const int stepX = quadsX % 2 == 0 ? 2 : 1;
    const int stepZ = quadsZ % 2 == 0 ? 2 : 1;
    const int perRow = quadsX / stepX + 1;
    auto* thin = new Mesh("ThinFloorMesh");
    for (int k = 0; k <= quadsZ; k += stepZ)
        for (int l = 0; l <= quadsX; l += stepX)
        {
            const auto from = static_cast<size_t>(k * (quadsX + 1) + l);
            const int corner = static_cast<int>(thin->vertices.size());
            thin->vertices.push_back(chunk.vertices[from]);
            thin->uv.push_back(chunk.uv[from]);
            thin->uv2.push_back(chunk.uv2[from]);
            thin->colors.push_back(chunk.colors[from]);
            thin->normals.push_back(chunk.normals[from]);
            // The last row and column start no quad. The indices point ahead to corners that are
            // added later in the loops. The cut runs from the corner to the one diagonally across,
            // as in GetQuad.
            if (k < quadsZ && l < quadsX)
                thin->triangles.insert(thin->triangles.end(), { corner, corner + perRow, corner + perRow + 1, corner, corner + perRow + 1, corner + 1 });
        }
    return thin;
}

// A few strips are drawn faster than hundreds of chunks, and most of them lie beside the screen. The chunks keep their
// colliders.
void WorldGenerator::CombineGroundMesh()
{
    static constexpr float kStrip = 8;          // units wide
    SceneObject* floor = GetRootFromObject(GROUND_ROOT_NAME);
    std::map<int, std::vector<Mesh::Piece>> strips;
    for (MeshFilter* filter : floor->AllInChildren<MeshFilter>(Inactive::Include))
    {
        // Rounded down, not towards zero: a chunk at -3 goes to strip -1 and one at 3 to strip 0.
        // Otherwise the strip around 0 would be twice as wide.
        strips[FloorToInt(filter->transform()->position().x / kStrip)].push_back({ Thin(*filter->sharedMesh(), quadsX, quadsZ), filter->transform()->localToWorld() });
        Destroy(filter->Get<MeshRenderer>());
        Destroy(filter);
    }
    for (const auto& [number, pieces] : strips)
    {
        auto* mesh = new Mesh(GROUND_ROOT_NAME);
        mesh->Combine(pieces);
        // The thinned copies were just the input for Combine.
        for (const Mesh::Piece& piece : pieces)
            Destroy(piece.mesh);
        mMeshes.push_back(mesh);
        // Strips are made after the chunks have been gathered, so none of them is taken for a
        // chunk.
        SceneObject* strip = SceneObject::Create("Strip", floor);
        strip->Add<MeshFilter>()->setSharedMesh(mesh);
        mStrips.push_back(strip->Add<MeshRenderer>());
        mStrips.back()->setSharedMaterial(floorMaterial);
    }
    floor->setActive(true);
}

void WorldGenerator::SetGroundMaterial(Material* material)
{
    // Remembered as well, so that strips built later get it too.
    floorMaterial = material;
    for (const Ref<MeshRenderer>& strip : mStrips)
        strip->setSharedMaterial(material);
}

void WorldGenerator::SpawnDekoGrass()
{
    static constexpr int kTufts = 100;
    static constexpr int kTemplates = 6;
    if (!mConstraints)
        return;
    // Goes under the ground's root after the grid was read, so it isn't counted among the chunks.
    SceneObject* root = SceneObject::Create("Deko-Grass", GetRootFromObject(GROUND_ROOT_NAME));
    for (int i = 0; i < kTufts; ++i)
    {
        const std::string name = "prefGras_deko_0" + std::to_string(Random::Int(1, kTemplates + 1));
        const float x = Random::Float(mConstraints->groundMin.x, mConstraints->groundMax.x);
        // Tufts are strewn over the full width of the ground, but in depth just over the pasture.
        const float z = Random::Float(mConstraints->worldMin.y, mConstraints->worldMax.y);
        // A template that isn't found costs one tuft, nothing more.
        if (auto* tuft = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", name))
            Copy(tuft, { x, GetGroundHeight(x, z), z }, tuft->transform()->localRotation(), root);
    }
    // After the tufts are placed, and for those found in the scenes, not just the new ones.
    for (HandleDekoGrass* thing : Scenes::All<HandleDekoGrass>())
        thing->LookBelow();
}

// ---------------------------------------------------------------- The ground under a point

bool WorldGenerator::IsInBounds(Vector3 position) const
{
    // A point that clamping leaves unchanged is inside, so the border counts, unlike in
    // IsInWorldBounds. Without constraints, every place will do.
    return !mConstraints || mConstraints->ClampToBounds(position) == position;
}

// The quad is cut along the diagonal from v00 to v11. The corner beyond it is put into the plane of the other three.
WorldGenerator::Quad WorldGenerator::GetQuad(int column, int row, float x, float z) const
{
    Quad quad = { Vertex(column, row), Vertex(column + 1, row), Vertex(column + 1, row + 1), Vertex(column, row + 1), false };
    // Scaling by the quad's proportions makes the cut a 45 degree line. In a quad of 1 by 1, the
    // point (0.7, 0.3) lies right of it, on v00, v10 and v11; a point on the cut counts as right.
    quad.right = (x - quad.v00.x) * (mQuadSize.y / mQuadSize.x) >= z - quad.v00.z;
    // With heights 0, 1 and 3 at v00, v10 and v11, v01 becomes 2. All four then lie in one plane,
    // so plain interpolation between them gives the height on the triangle.
    if (quad.right)
        quad.v01 = quad.v00 + quad.v11 - quad.v10;
    else
        quad.v10 = quad.v00 + quad.v11 - quad.v01;
    return quad;
}

float WorldGenerator::GetGroundHeight(float x, float z)
{
    // Makes this usable before Created has run; it's also why the method can't be const.
    GetVertexData();
    if (mVerts.empty())
        return 0;
    const int column = FloorToInt(Clamp((x - mGroundOrigin.x) / mQuadSize.x, 0.f, static_cast<float>(columns() - 1)));
    const int row = FloorToInt(Clamp((z - mGroundOrigin.z) / mQuadSize.y, 0.f, static_cast<float>(rows() - 1)));
    // On or beyond the far sides there is no further corner to interpolate with, and the height is
    // 0.
    if (column + 1 >= columns() || row + 1 >= rows())
        return 0;
    const Quad quad = GetQuad(column, row, x, z);
    const float alongX = (x - quad.v00.x) / (quad.v10.x - quad.v00.x);
    const float alongZ = (z - quad.v00.z) / (quad.v11.z - quad.v00.z);
    // Carrying on the numbers from GetQuad: at (0.7, 0.3) near is 0.7, far is 2.7, and the height
    // is 1.3.
    const float near = LerpUnclamped(quad.v00.y, quad.v10.y, alongX);
    const float far = LerpUnclamped(quad.v01.y, quad.v11.y, alongX);
    return LerpUnclamped(near, far, alongZ);
}

Vector3 WorldGenerator::GetNormal(Vector2 point) const
{
    // Unlike GetGroundHeight, this doesn't fill the grid; until that has happened, the ground
    // counts as flat.
    if (mVerts.empty())
        return Vector3::up();
    // Stops at the last whole quad, so points outside get the normal of the nearest one at the
    // edge.
    const int column = Clamp(FloorToInt((point.x - mGroundOrigin.x) / mQuadSize.x), 0, columns() - 2);
    const int row = Clamp(FloorToInt((point.y - mGroundOrigin.z) / mQuadSize.y), 0, rows() - 2);
    const Quad quad = GetQuad(column, row, point.x, point.y);
    // In this order the normal points up; swapped, it would point into the ground.
    return Normalize(Cross(quad.v01 - quad.v00, quad.v10 - quad.v00));
}

// ---------------------------------------------------------------- Meshes that lie on the ground

WorldGenerator::VertexData WorldGenerator::GetVertexDataInRect(Rect rect) const
{
    const auto column = [&](float x) { return (x - mGroundOrigin.x) / mQuadSize.x; };
    const auto row = [&](float z) { return (z - mGroundOrigin.z) / mQuadSize.y; };
    // Start rounds down and end rounds up, so the corners enclose the rectangle. With the origin
    // at -15 and quads of 1, a rectangle from -2.5 to 0.5 takes columns 12 to 16, both included.
    // The first row is at most the last but one, which leaves a row behind it to interpolate with.
    return { std::max(0, FloorToInt(column(rect.x))), std::min(columns() - 1, CeilToInt(column(rect.xMax()))),
        Clamp(FloorToInt(row(rect.y)), 0, rows() - 2), std::min(rows() - 1, CeilToInt(row(rect.yMax()))) };
}

float WorldGenerator::HeightBetweenLastRows(int column, float z) const
{
    const Vector3 near = Vertex(column, rows() - 2);
    const Vector3 far = Vertex(column, rows() - 1);
    return LerpUnclamped(near.y, far.y, (z - near.z) / (far.z - near.z));
}

// The vertices come out column by column, relative to the anchor: (0.5, 0.5) is the rectangle's
// middle. Heights stay as they are in the world. The vector must already be large enough: columns
// 12 to 16 and rows 3 to 5 need 15 places. If the range begins at the last row but one, that row
// is moved to the rectangle's front edge.
void WorldGenerator::GetVerticesInRect(Rect rect, Vector2 anchor, const VertexData& data, std::vector<Vector3>& vertices) const
{
    const Vector3 center(rect.x + rect.width * anchor.x, 0, rect.y + rect.height * anchor.y);
    size_t next = 0;
    for (int column = data.quadXStart; column <= data.quadXEnd; ++column)
        for (int row = data.quadYStart; row <= data.quadYEnd; ++row)
        {
            Vector3 vertex = Vertex(column, row);
            // The last row lies far behind the pasture: cut the ground off where the rectangle does.
            if (row == rows() - 1)
                vertex = { vertex.x, HeightBetweenLastRows(column, rect.yMax()), rect.yMax() };
            else if (row == rows() - 2 && row == data.quadYStart)
                vertex = { vertex.x, HeightBetweenLastRows(column, rect.y), rect.y };
            vertices[next++] = vertex - center;
        }
    // Places that aren't needed are set to zero, so nothing is left in them from a larger
    // rectangle.
    std::fill(vertices.begin() + static_cast<std::ptrdiff_t>(next), vertices.end(), Vector3());
}

size_t std::hash<WorldGenerator::VertexData>::operator()(const WorldGenerator::VertexData& data) const
{
    // Unsigned, because the sum may overflow and then has to wrap round. Multiplying at each step
    // makes the order of the four numbers count.
    uint32_t hash = 17;
    for (const int value : { data.quadXStart, data.quadXEnd, data.quadYStart, data.quadYEnd })
        hash = hash * 23 + static_cast<uint32_t>(value);
    return hash;
}

// ---------------------------------------------------------------- Planting

SceneObject* WorldGenerator::SpawnConsumable(ObjectPool::ObjectType type, Vector3 position, bool allowed, float amount)
{
    // The callers have already put place and tutorial into this one flag. Refused or not to be had
    // from the pool, the result is null in both cases.
    if (!allowed)
        return nullptr;
    SceneObject* plant = ObjectPool::GetInstance().GetObject(type, 0, true, true, position, Quaternion());
    if (!plant)
        return nullptr;
    plant->setName("prefConsumable");
    if (auto* consumable = plant->Get<Consumable>())
        consumable->setConsumeValue(amount * consumable->maxConsumeValue);
    plant->Add<Grow>();
    return plant;
}

// Some come up larger than others.
static float RandomAmount() { return Helper::Choose(0.5f, 0.75f, 1.f); }

SceneObject* WorldGenerator::SpawnGrass(Vector3 position, bool forcePlacement)
{
    // forcePlacement skips the check of the bounds, and in the methods below that of the tutorial
    // as well.
    return SpawnConsumable(ObjectPool::ObjectType::kConsumableGrass, position, forcePlacement || IsInBounds(position), RandomAmount());
}

SceneObject* WorldGenerator::SpawnMushroom(Vector3 position, bool forcePlacement)
{
    // Held back just while the tutorial is in this one state, so mushrooms may come up in its
    // other states, not only once it's finished.
    const bool ready = TutorialSystem::GetTutorialState<TutorialMushroom>() != Tutorial::TutorialState::kStateAvailable;
    return SpawnConsumable(ObjectPool::ObjectType::kConsumableMushroom, position, forcePlacement || (IsInBounds(position) && ready), RandomAmount());
}

SceneObject* WorldGenerator::SpawnHerb(Vector3 position, bool forcePlacement)
{
    // The poison tutorial opens herbs while it's running, even if the one about mushrooms isn't
    // finished.
    const bool ready = TutorialSystem::IsTutorialFinished<TutorialMushroom>() || TutorialSystem::IsTutorialActive<TutorialPoison>();
    return SpawnConsumable(ObjectPool::ObjectType::kConsumableHerb, position, forcePlacement || (IsInBounds(position) && ready));
}

SceneObject* WorldGenerator::SpawnClover(Vector3 position, bool forcePlacement)
{
    const bool ready = TutorialSystem::IsTutorialFinished<TutorialMushroom>();
    return SpawnConsumable(ObjectPool::ObjectType::kConsumableClover, position, forcePlacement || (IsInBounds(position) && ready), RandomAmount());
}

SceneObject* WorldGenerator::SpawnFlower(Vector3 position, bool forcePlacement)
{
    const bool ready = TutorialSystem::IsTutorialFinished<TutorialPlantFlowers>();
    return SpawnConsumable(ObjectPool::ObjectType::kConsumableFlower, position, forcePlacement || (IsInBounds(position) && ready));
}

// Sets up a consumable from given values: neither bounds nor tutorial are checked, and no Grow is
// added. An unknown type is logged and gives null.
SceneObject* WorldGenerator::SpawnConsumableWithFactors(Vector3 position, const std::string& consumableType, float consumeValue, float foodFactor,
    float waterFactor, float loveFactor, float poisonFactor)
{
    auto type = ObjectPool::ObjectType::kNone;
    int variation = 0;
    Consumable::GetObjectTypeAndVariationFromConsumableType(consumableType, type, variation);
    if (type == ObjectPool::ObjectType::kNone)
    {
        Extensions::Log(*this, true, "something went wrong loading a consumable");
        return nullptr;
    }
    // A negative variation counts as 0.
    SceneObject* plant = ObjectPool::Spawn(type, position, std::max(variation, 0));
    if (!plant)
        return nullptr;
    plant->setName(consumableType);
    // A plant without this component is still returned, just without the values.
    if (auto* consumable = plant->Get<SaveableConsumable>())
    {
        consumable->SetConsumableTypeName(consumableType);
        consumable->setConsumeValue(consumeValue);
        consumable->foodFactor = foodFactor;
        consumable->waterFactor = waterFactor;
        consumable->loveFactor = loveFactor;
        consumable->poisonFactor = poisonFactor;
    }
    return plant;
}

SceneObject* WorldGenerator::SpawnPuddle(Vector3 position)
{
    static constexpr float kAboveGround = 0.01f;
    if (!IsInBounds(position))
        return nullptr;
    // The height passed in is dropped: puddles lie at 0.01, whatever the ground does there.
    return ObjectPool::GetInstance().GetObject(ObjectPool::ObjectType::kPuddlePuddle, 0, true, true, Vector3(position.x, kAboveGround, position.z));
}
