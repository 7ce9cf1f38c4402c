/*
 * Lays a sprite as a mesh over the ground below an object and redraws it only when something has
 * changed. Changes are gathered in mDirty and mSizeChanged, and AfterUpdate weighs them, with the
 * transform's stamp, against what was last drawn. A redraw first takes the size from the object's
 * scale, then builds the mesh, then writes the picture into its vertices; this order matters, as
 * each step reads the result of the one before. For the pool, the shadow is parked far away and
 * brought back.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/SphereCollider.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/AbsorbShadow.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LookupTextureManager.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowObject.h"

static constexpr const char* kSheet = "shadows";
static constexpr int kRenderQueue = 2015;                   // above pools of light and puddles
static constexpr Vector3 kParkingPlace{ 1000, 1000, 1000 };

const ComponentClass<ShadowMeshGenerator> ShadowMeshGenerator::registered = ComponentClass<ShadowMeshGenerator>("ShadowMeshGenerator")
    .Base<MeshGenerator>()
    .Interface<IPoolable>()
    .Interface<IResetable>()
    .Field("usedSprite", &ShadowMeshGenerator::usedSprite)
    .Field("isStatic", &ShadowMeshGenerator::isStatic)
    .Field("getSizeFromHeight", &ShadowMeshGenerator::getSizeFromHeight)
    .Field("flip", &ShadowMeshGenerator::flip)
    .Field("opacityModifier", &ShadowMeshGenerator::opacityModifier)
    .Field("layer", &ShadowMeshGenerator::layer)
    .AfterOrder(AfterUpdateStep::kGroundMeshes);

// ---------------------------------------------------------------- Setting up

void ShadowMeshGenerator::Init()
{
    MeshGenerator::Init();
    // Scale and shadow size at this moment are the reference from which FollowScale works out
    // every later size.
    mInitialScale = transform()->worldScale();
    mInitialShadowSize = shadowSize;
    SizeChanged();
    PrepareMaterial(kSheet, kRenderQueue);
    mShadowRenderer = CreateMeshObject("_shadow", shadowMaterial);
    mShadow->setLayer(layer);
    mFlipped = flip;
    // The sprite's bounds must be known before UpdatePosition below writes them into the mesh.
    ChoosePicture();
    // Collected once; IsCasterVisible doesn't learn of renderers that are added later.
    for (Renderer* renderer : object()->AllInChildren<Renderer>())
        renderers.emplace_back(renderer);
    UpdatePosition();
}

// Without a sprite the bounds stay 0 to 1, the whole texture. A sprite from pixel 64 to 128 on a
// texture 256 wide gets 0.25 to 0.5.
void ShadowMeshGenerator::ChoosePicture()
{
    if (!usedSprite)
        return;
    const Rect rect = usedSprite->rect();
    const Vector2 texture = usedSprite->textureSize();
    mUvBoundsX = Vector2(rect.x, rect.xMax()) / texture.x;
    mUvBoundsY = Vector2(rect.y, rect.yMax()) / texture.y;
    if (LookupTextureManager* lookup = LookupTextureManager::GetInstance())
        mClippingBounds = lookup->GetUv(kSheet, usedSprite->name());
}

void ShadowMeshGenerator::CreateBall()
{
    mColliderObj = SceneObject::Create("Collider_Object", mShadow);
    mColliderObj->transform()->setPosition(transform()->position());
    mColliderObj->Add<Body>();
    // The way back from a touched ball to this shadow.
    mColliderObj->Add<ShadowObject>()->shadowCaster = this;
    mSphere = mColliderObj->Add<SphereCollider>();
    mSphere->setRadius(0.65f * mDefaultSize.y);
    mSphere->setCenter({ 0, 0.3f, 0 });
    mSphere->setTrigger(true);
}

// ---------------------------------------------------------------- Coming and going

void ShadowMeshGenerator::Enabled()
{
    InitializeObject();
    SetEnabled(true);
    UpdatePosition();
}

void ShadowMeshGenerator::Disabled() { SetEnabled(false); }

void ShadowMeshGenerator::OnActivated()
{
    InitializeObject();
    SetEnabled(true);
    if (mShadow)
        mShadow->transform()->setPosition(mAnchorOffset);       // the mesh may fit there as it is
    // While inactive it is only marked, and the drawing is left to AfterUpdate.
    if (isActiveAndEnabled())
        UpdatePosition();
    else
        SetDirty();
}

void ShadowMeshGenerator::OnDeactivated()
{
    SetEnabled(false);
    if (mShadow)
        mShadow->transform()->setPosition(kParkingPlace);
}

// The fade reaches shadowSize only through FollowScale, so the size has to be measured again.
void ShadowMeshGenerator::Reset()
{
    mFade = 1;
    SizeChanged();
}

void ShadowMeshGenerator::SizeChanged()
{
    // Unlike the dirty mark, this one brings a redraw even when the shadow's renderer isn't
    // visible. Without it, a shadow switched off for being too small could stay off after its size
    // is restored.
    mSizeChanged = true;
    SetDirty();
}

// ---------------------------------------------------------------- Each frame

void ShadowMeshGenerator::AfterUpdate()
{
    InitializeObject();
    if (!mShadowRenderer)
        return;
    // The ball is made once, and not before there is something that absorbs shadows.
    if (!mColliderObj && AbsorbShadow::IsAnywhere())
        CreateBall();
    // Tests the size of the last measuring; what FollowScale changes below shows here on the next
    // pass.
    mShadowRenderer->setEnabled(shadowSize.x >= SMALLEST_SIZE && shadowSize.y >= SMALLEST_SIZE);
    if (!mDirty && !mSizeChanged && transform()->stamp() == mDrawnStamp)
        return;

    const bool isVisible = mShadowRenderer->visible();
    const Vector3 scale = transform()->worldScale();
    // A move alone doesn't redraw a visible shadow: whoever moves the object has to call SetDirty.
    // Until a redraw stores the new stamp, the early return above doesn't apply and this is tested
    // again each frame.
    if (mSizeChanged || (mDirty && isVisible) || !(scale == mLastScale))
    {
        FollowScale(scale);
        UpdatePosition();
    }
    // A shadow that was left behind doesn't come into view by itself.
    else if (!isStatic && !isVisible && IsCasterVisible())
        UpdatePosition();

    const Vector3 position = transform()->position();
    if (mColliderObj && mWorldGen)
        mColliderObj->transform()->setPosition({ position.x, mWorldGen->GetGroundHeight(position), position.z });
}

void ShadowMeshGenerator::FollowScale(Vector3 scale)
{
    // Both are settled before the early return, or an object that began without size would count
    // as changed every frame.
    mLastScale = scale;
    mSizeChanged = false;
    // Of something that began with no size nobody knows how large its shadow is later.
    if (std::abs(mInitialScale.x) < SMALLEST_SIZE || std::abs(mInitialScale.y) < SMALLEST_SIZE)
        return;
    // Always taken from the initial size, so repeated calls don't add up. With scale 1 at the
    // start and 2 now, a shadow of 0.5 becomes 1. The absolute values keep the size positive for a
    // mirrored object.
    shadowSize = mInitialShadowSize * Vector2(std::abs(scale.x / mInitialScale.x), std::abs(scale.y / mInitialScale.y)) * mFade;
}

bool ShadowMeshGenerator::IsCasterVisible()
{
    // Runs backwards so that erasing an entry doesn't shift those still to be tested. Renderers
    // that are gone are dropped on the way, up to the first visible one.
    for (size_t i = renderers.size(); i-- > 0;)
    {
        if (!renderers[i])
            renderers.erase(renderers.begin() + static_cast<std::ptrdiff_t>(i));
        else if (renderers[i]->visible())
            return true;
    }
    return false;
}

void ShadowMeshGenerator::UpdatePosition()
{
    if (!mShadow)
        return;
    // The mesh comes first, since the picture is computed from its vertices.
    CalculateMesh();
    CalculateUvs();
    mDrawnStamp = transform()->stamp();
}

void ShadowMeshGenerator::CalculateMesh()
{
    if (GenerateAlignedMesh(transform()->position(), shadowSize, false))
        PlaceMeshObject();
    // Cleared even when no mesh came about, so a failed attempt isn't repeated until something
    // marks the shadow again.
    mDirty = false;
}

// ---------------------------------------------------------------- The picture

void ShadowMeshGenerator::SetTurnAngle(float angle)
{
    // Keeps a mark that is already set; the same angle again causes no redraw.
    mDirty |= angle != mTurnAngle;
    mTurnAngle = angle;
}

// Before the shadow object exists the layer is only stored, and Init applies it.
void ShadowMeshGenerator::SetShadowLayer(int newLayer)
{
    layer = newLayer;
    if (mShadow)
        mShadow->setLayer(layer);
}

void ShadowMeshGenerator::CalculateUvs()
{
    const Vector3 position = transform()->position();
    UpdateUvs(position, getSizeFromHeight ? position.y + 0.75f : 1);
}

// The picture lies there as it would stand: its upper side is the front one.
void ShadowMeshGenerator::UpdateUvs(Vector3 position, float height)
{
    // At height 1 or below this is 1; at height 11 it is 2, so the picture fills half the width
    // and depth and has half the opacity. The mesh keeps its size: longer axes make the picture
    // smaller on it. The limit is 10.
    const float shrink = Clamp(0.1f * height + 0.9f, 1.f, 10.f);
    const float cos = std::cos(mTurnAngle) * shrink;
    const float sin = std::sin(mTurnAngle) * shrink;
    const Vector2 uAxis(cos, sin);
    DrawPicture(position, mFlipped ? -uAxis : uAxis, { sin, -cos }, 1 / shrink);
}

void ShadowMeshGenerator::DrawPicture(Vector3 position, Vector2 uAxis, Vector2 vAxis, float strength)
{
    // Too small to be drawn: the vertices keep the picture they had.
    if (shadowSize.x < SMALLEST_SIZE || shadowSize.y < SMALLEST_SIZE)
        return;
    const Color color = Color::white().WithAlpha(mDefaultOpacity * opacityModifier * mOpacitiyModifierByAbsorb * strength);
    const std::vector<Vector3>& vertices = mCachedMesh->vertices();
    for (size_t i = 0; i < vertices.size(); ++i)
    {
        const Vector2 fromMiddle = PlaceInRect(vertices[i], position, shadowSize) - Vector2(0.5f, 0.5f);
        // Unclamped, because a shrunken picture ends before the mesh does. With bounds 0.25 to 0.5
        // and shrink 2, the mesh's edge gets 0.5 + 2 * 0.5 = 1.5 and so 0.625, beyond the sprite;
        // a clamp would smear the sprite's border out to there.
        mCachedMesh->uv()[i] = { LerpUnclamped(mUvBoundsX.x, mUvBoundsX.y, Dot(uAxis, fromMiddle) + 0.5f),
            LerpUnclamped(mUvBoundsY.x, mUvBoundsY.y, Dot(vAxis, fromMiddle) + 0.5f) };
        mCachedMesh->uv2()[i] = mClippingBounds;
        mCachedMesh->colors()[i] = color;
    }
}
