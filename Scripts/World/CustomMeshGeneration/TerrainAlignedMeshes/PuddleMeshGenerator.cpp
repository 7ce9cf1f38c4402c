/*
 * Runs a puddle made of two pictures, a rim and the water inside it, which lie on the same piece
 * of ground. SetSize takes the amount of water and may start Grow or BecomeBig; Shrink lets the
 * puddle dry up and gives it back to the pool. These routines only change sizes and set mDirty.
 * AfterUpdate then cuts the mesh, derives the size of both layers, writes their UVs and fits the
 * colliders. The flags tell the routines apart, and Reset clears them for the next use.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Consumable/PuddleController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LookupTextureManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

class ChallengePuddles;
class TutorialPuddlesLarge;

static constexpr const char* kSheet = "puddles";
static constexpr int kRenderQueue = 2010;                   // below shadows
// Splits the lists of sprites: winter draws from this index on, other environments from those
// before it.
static constexpr int kFirstInSnow = 4;
static constexpr float kAboveGround = 0.01f;
// Lifts the water off the rim, as two meshes in the same plane would flicker through each other.
static constexpr float kAboveRim = 0.001f;
static constexpr float kBounceDuration = 0.25f;

// Both saved values come back through their setters, which also look up the sprites and mark the
// puddle as loaded.
const ComponentClass<PuddleMeshGenerator> PuddleMeshGenerator::registered = ComponentClass<PuddleMeshGenerator>("PuddleMeshGenerator")
    .Base<MeshGenerator>()
    .Interface<ISavegameSerializeable>()
    .Interface<IResetable>()
    .Field("sizeChangeDuration", &PuddleMeshGenerator::sizeChangeDuration)
    .Field("normalPuddleSprites", &PuddleMeshGenerator::normalPuddleSprites)
    .Field("transparentPuddleSprites", &PuddleMeshGenerator::transparentPuddleSprites)
    .Field("grassSprites", &PuddleMeshGenerator::grassSprites)
    .Field("minSeedlings", &PuddleMeshGenerator::minSeedlings)
    .Field("maxSeedlings", &PuddleMeshGenerator::maxSeedlings)
    .Field("seedlingMaterial", &PuddleMeshGenerator::seedlingMaterial)
    .Saved("spriteIndex", &PuddleMeshGenerator::spriteIndex, &PuddleMeshGenerator::setSpriteIndex)
    .Saved("saveSize", &PuddleMeshGenerator::saveSize, &PuddleMeshGenerator::setSaveSize)
    .AfterOrder(AfterUpdateStep::kGroundMeshes);

// ---------------------------------------------------------------- Setting up

void PuddleMeshGenerator::Init()
{
    // Makes mCachedMesh, which is shown below on the puddle's own object. No separate mesh object
    // is created here, unlike in the base's CreateMeshObject.
    MeshGenerator::Init();
    mNormalMesh = std::make_unique<CachedMesh>("TransparentPuddleMesh");
    PrepareMaterial(kSheet, kRenderQueue);
    SceneObject* water = SceneObject::Create("normal", object());
    water->setLayer(object()->layer());
    water->transform()->setLocalPosition({ 0, kAboveRim, 0 });
    mTransparent.renderer = mCachedMesh->ShowOn(*object(), shadowMaterial);
    mNormal.renderer = mNormalMesh->ShowOn(*water, shadowMaterial);

    CreateInputCollider();
    SetRandomSpriteIndex();
    SpawnSeedlings();
    // A size of zero also tells SetSize that the puddle is new and has to grow. The default size
    // was stored before Init, so it isn't lost.
    shadowSize = {};                                        // until it's told how much water there is
}

void PuddleMeshGenerator::CreateInputCollider()
{
    mWorldCollider = Get<BoxCollider>();
    if (mWorldCollider)
        mWorldCollider->setTrigger(true);
    // A box of its own on a child, because the layer applies to a whole object. Touches go on to
    // the puddle's InputHandler.
    SceneObject* input = SceneObject::Create("InputObject", object());
    input->setLayer(LayerID::RaycastOnly);
    mInputCollider = input->Add<BoxCollider>();
    mInputCollider->setTrigger(true);
    input->Add<InputCollider>()->handler = Get<InputHandler>();
}

void PuddleMeshGenerator::SetRandomSpriteIndex()
{
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    const bool inSnow = environments && environments->CurrentEnvironment() == Environments::kWinter;
    setSpriteIndex(inSnow ? Random::Int(kFirstInSnow, static_cast<int>(normalPuddleSprites.size())) : Random::Int(0, kFirstInSnow));
}

void PuddleMeshGenerator::setSpriteIndex(int index)
{
    // An index has to be valid in both lists. With 8 and 6 sprites, an index of 7 becomes 5; with
    // an empty list nothing changes.
    const size_t count = std::min(normalPuddleSprites.size(), transparentPuddleSprites.size());
    if (count == 0)
        return;
    mSpriteIndex = Clamp(index, 0, static_cast<int>(count) - 1);
    mNormal.sprite = normalPuddleSprites[static_cast<size_t>(mSpriteIndex)];
    mTransparent.sprite = transparentPuddleSprites[static_cast<size_t>(mSpriteIndex)];
    if (const LookupTextureManager* lookup = LookupTextureManager::GetInstance())
        for (Layer* layer : { &mNormal, &mTransparent })
            if (layer->sprite)
                layer->lookup = lookup->GetUv(kSheet, layer->sprite->name());
    SetDirty();
}

void PuddleMeshGenerator::OnLoad(const AttributeKinds&)
{
    // Keeps SetSize from playing the growth for a puddle that was already there.
    mIsLoadedFromSavegame = true;
    ShowSeedlings();
}

// The pool hands it out again.
void PuddleMeshGenerator::Reset()
{
    // Has to come before the flags are cleared, or a routine still running could change sizes and
    // flags afterwards.
    StopAllRoutines();
    mIsGrowing = mIsBeingRemoved = mIsLoadedFromSavegame = mIsBigPuddle = mRemovingSeedlings = false;
    mTransparent.isAnimated = mNormal.isAnimated = false;
    mSpawnSeedlingsAtStart = true;
    shadowSize = {};
    SetRandomSpriteIndex();
    SpawnSeedlings();
}

// ---------------------------------------------------------------- How large it is

void PuddleMeshGenerator::SetSize(float size)
{
    // A puddle that is drying up takes no more water; ShrinkAway alone decides its size.
    if (mIsBeingRemoved)
        return;
    const Vector2 before = shadowSize;
    const Vector2 wanted = mDefaultSize * size;
    // Grow multiplies toGrow anew in each frame, so a change on the way only moves its goal and
    // causes no jump.
    if (mIsGrowing)
        toGrow = wanted;
    else
    {
        shadowSize = wanted;
        // Only a puddle that had no size before grows in. Grow takes its goal from shadowSize, so
        // that has to be set already.
        if (before == Vector2() && size > 0 && !mIsLoadedFromSavegame)
            StartRoutine(Grow(sizeChangeDuration));
    }
    if (!(shadowSize == before) || mIsLoadedFromSavegame)
        SetDirty();
    // The flag lets this happen once until Reset, even if the water falls below half and rises
    // again.
    if (size > 0.5f && !mIsBigPuddle)
        BecomeBig();
}

void PuddleMeshGenerator::setSaveSize(Vector2 size)
{
    // The average of both directions: a saved 1 by 3 with a default of 2 by 4 gives (0.5 + 0.75) /
    // 2 = 0.625. That is over half, so no seedlings are wanted at the start, and SetSize makes the
    // puddle big.
    const float part = (size.x / mDefaultSize.x + size.y / mDefaultSize.y) / 2;
    // Has to be set before SetSize, which reads it.
    mIsLoadedFromSavegame = true;
    mSpawnSeedlingsAtStart = part < 0.5f;
    SetSize(Clamp01(part));
}

void PuddleMeshGenerator::BecomeBig()
{
    mIsBigPuddle = true;
    if (auto* seedbed = Get<PuddleController>())
        seedbed->ForbidSpawn();
    RemoveSeedlings();
    // Takes the rim from its present size to the full one and leaves it there.
    if (isActiveAndEnabled())
        StartRoutine(BounceLayer(mTransparent, false));
    const SaveGameManager* saves = GlobalGameObjects::SaveGameManager();
    // A puddle that gets big while a savegame is loading is no achievement of the player, so
    // tutorial and challenge aren't told.
    if (saves && !saves->FinishedLoading())
        return;
    const Vector3 position = transform()->position();
    TutorialSystem::FinishTutorial<TutorialPuddlesLarge>(0, false, position + Checkmark::OFFSET_PLANT);
    ChallengeController::OnChallengeProgress<ChallengePuddles>(position + Vector3::up());
}

void PuddleMeshGenerator::SetPuddleColor(Color color)
{
    mPuddleColor = color;
    SetDirty();
}

Routine PuddleMeshGenerator::Grow(float duration)
{
    // Takes over the size that SetSize has just set as the goal, then starts from nothing.
    toGrow = shadowSize;
    shadowSize = {};
    mIsGrowing = true;
    ShowSeedlings();
    for (float elapsed = 0; elapsed < duration; co_await NextFrame())
    {
        elapsed += Time::DeltaTime();
        // Time is added before the part is worked out, so the last round reaches 1 and the puddle
        // ends at its full goal.
        const float part = std::min(elapsed / duration, 1.f);
        shadowSize = toGrow * part;
        // Seedlings that are being removed must not be scaled up again here.
        if (!mRemovingSeedlings)
            ScaleSeedlings(part);
        SetDirty();
    }
    mIsGrowing = false;
}

void PuddleMeshGenerator::Shrink()
{
    // The first call sets the flag, and later ones return without starting the shrinking over.
    if (std::exchange(mIsBeingRemoved, true))
        return;
    // Ends growing and bouncing too, which would otherwise write the same sizes.
    StopAllRoutines();
    if (auto* water = Get<Consumable>())
        water->setEnabled(false);
    StartRoutine(ShrinkAway(sizeChangeDuration));
}

Routine PuddleMeshGenerator::ShrinkAway(float duration)
{
    const Vector2 before = shadowSize;
    // A bounce that was stopped midway has left its flag set. Uncleared, it would keep the layer
    // at that size while the puddle shrinks.
    mTransparent.isAnimated = mNormal.isAnimated = mRemovingSeedlings = false;
    // For a big puddle, BecomeBig has already called for their removal.
    if (!mIsBigPuddle)
        RemoveSeedlings();
    for (float elapsed = 0; elapsed < duration; co_await NextFrame())
    {
        elapsed += Time::DeltaTime();
        // From a size of 2, with a quarter of the duration gone, 1.5 is left.
        shadowSize = before * std::max(1 - elapsed / duration, 0.f);
        SetDirty();
    }
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kPuddlePuddle, 0, true);
}

// ---------------------------------------------------------------- It is touched

void PuddleMeshGenerator::Bounce()
{
    // The rim's flag speaks for both layers, so a touch is also ignored while the rim swells in
    // BecomeBig.
    if (mTransparent.isAnimated)
        return;
    for (Layer* layer : { &mTransparent, &mNormal })
        StartRoutine(BounceLayer(*layer, true));
}

// The layer swells and then shrinks back, or stays at its full size.
Routine PuddleMeshGenerator::BounceLayer(Layer& layer, bool returnToSize)
{
    // From here on CalculateSubSizesForMeshSize leaves this layer's size alone. When the flag is
    // cleared at the end, the size follows the water again.
    layer.isAnimated = true;
    const Vector2 start = layer.size;
    const Vector2 end = returnToSize ? start : mDefaultSize;
    const Vector2 middle = end * 1.3f;
    for (float elapsed = 0; elapsed < kBounceDuration; co_await EndOfFrame())
    {
        elapsed += Time::DeltaTime();
        // Runs from 0 to 2 over the bounce: up to 1 the layer swells, after that it goes back.
        // After 0.1875 of 0.25 seconds it is 1.5, halfway from the 1.3-fold size to the end.
        const float part = 2 * elapsed / kBounceDuration;
        layer.size = part < 1 ? Lerp(start, middle, part) : Lerp(middle, end, part - 1);
        SetDirty();
    }
    layer.isAnimated = false;
    SetDirty();
}

// ---------------------------------------------------------------- The picture

void PuddleMeshGenerator::AfterUpdate()
{
    if (!std::exchange(mDirty, false))
        return;
    // Without a size no new mesh is cut and the old one would stay visible, so both layers are
    // switched off.
    const bool isSeen = shadowSize.x > 0 && shadowSize.y > 0;
    for (const Layer* layer : { &mTransparent, &mNormal })
        layer->renderer->setEnabled(isSeen);
    GenerateAlignedMesh(transform()->position(), shadowSize, true, mPuddleColor);
}

// The rim has its full size at half the water, and the water trails behind it.
void PuddleMeshGenerator::CalculateSubSizesForMeshSize(Vector2 meshSize)
{
    static constexpr float kLargest = 5;
    // A quarter of a sine wave, quick at first and slow at the end: 0.5 gives about 0.71 and 1
    // gives 1.
    const auto arc = [](float part) { return std::sin(part * Maths::kPi / 2); };
    const auto rim = [&](float part, float full) {
        // With a full size of 2 and a quarter of the water, a small puddle's rim is 2 * 0.71 *
        // 0.65, about 0.92. Past half, or once big, the factor 0.65 falls away; the bounce in
        // BecomeBig covers that jump. The lower limit keeps DrawPicture from dividing by zero.
        return Clamp(full * arc(Clamp01(2 * part)) * (part > 0.5f || mIsBigPuddle ? 1 : 0.65f), SMALLEST_SIZE, kLargest);
    };
    // The amount held back grows with the full size. For a full size of 2 and all the water it is
    // 2 * (1 - 0.3) = 1.4, so the rim stays visible around it.
    const auto water = [&](float part, float full) { return Clamp(full * Clamp01(arc(part) - 0.15f * full), SMALLEST_SIZE, kLargest); };
    const Vector2 part{ meshSize.x / mDefaultSize.x, meshSize.y / mDefaultSize.y };
    if (!mTransparent.isAnimated)
        mTransparent.size = { rim(part.x, mDefaultSize.x), rim(part.y, mDefaultSize.y) };
    if (!mNormal.isAnimated)
        mNormal.size = { water(part.x, mDefaultSize.x), water(part.y, mDefaultSize.y) };
}

bool PuddleMeshGenerator::GenerateAlignedMesh(Vector3 position, Vector2 meshSize, bool generateUvs, Color vertexColor)
{
    InitializeObject();
    if (!mWorldGen || meshSize == Vector2())
        return false;
    CalculateSubSizesForMeshSize(meshSize);
    // Both layers use the same corners, so the piece has to hold the larger one, which during a
    // bounce may exceed the default size.
    const Vector2 size{ std::max(mTransparent.size.x, mNormal.size.x), std::max(mTransparent.size.y, mNormal.size.y) };
    const Rect rect{ position.x - size.x * shadowAnchor.x, position.z - size.y * shadowAnchor.y, size.x, size.y };
    // Cut on each call, without the base's comparison with the previous corners.
    if (!CutMesh(rect, mWorldGen->GetVertexDataInRect(rect)))
        return false;
    // The water gets a copy of the cut corners and triangles, while its UVs and colors remain its
    // own. Amounts are set before the contents are filled in.
    mNormalMesh->UpdateVertexAmount(static_cast<int>(mCachedMesh->vertices().size()));
    mNormalMesh->UpdateTriangleAmount(static_cast<int>(mCachedMesh->triangles().size()));
    mNormalMesh->setVertices(mCachedMesh->vertices());
    mNormalMesh->setTriangles(mCachedMesh->triangles());
    // Has to come before UpdateUVs, because UpdateColliders reads this height to find the ground.
    transform()->setPosition({ position.x, kAboveGround, position.z });
    if (generateUvs)
        UpdateUVs(position, meshSize, vertexColor);
    mNormalMesh->Changed();
    return true;
}

void PuddleMeshGenerator::UpdateUVs(Vector3, Vector2 meshSize, Color vertexColor)
{
    CalculateSubSizesForMeshSize(meshSize);
    for (const Layer* layer : { &mTransparent, &mNormal })
        DrawPicture(*layer, vertexColor);
    UpdateColliders();
}

void PuddleMeshGenerator::DrawPicture(const Layer& layer, Color color) const
{
    if (!layer.sprite)
        return;
    const Rect picture = layer.sprite->rect();
    const Vector2 texture = layer.sprite->textureSize();
    const std::vector<Vector3>& vertices = layer.mesh->vertices();
    for (size_t i = 0; i < vertices.size(); ++i)
        layer.mesh->uv()[i] = { (picture.x + picture.width * (shadowAnchor.x + vertices[i].x / layer.size.x)) / texture.x,
            (picture.y + picture.height * (shadowAnchor.y + vertices[i].z / layer.size.y)) / texture.y };
    std::ranges::fill(layer.mesh->uv2(), layer.lookup);
    std::ranges::fill(layer.mesh->colors(), color);
}

void PuddleMeshGenerator::UpdateColliders()
{
    static constexpr float kHeight = 0.05f;
    // Touch and contact follow the rim, not the smaller water.
    const Vector2 size = mTransparent.size;
    const Vector3 position = transform()->position();
    // Relative to the puddle: with an anchor of 0.5 the box is centered on it, with 0.25 and a
    // size of 2 it moves by 0.5. Subtracting the puddle's height puts the box on the ground.
    const Vector3 center{ (0.5f - shadowAnchor.x) * size.x, mWorldGen->GetGroundHeight(position) - position.y, (0.5f - shadowAnchor.y) * size.y };
    for (BoxCollider* box : { mWorldCollider.get(), mInputCollider.get() })
        if (box)
        {
            box->setSize({ size.x, kHeight, size.y });
            box->setCenter(center);
        }
}
