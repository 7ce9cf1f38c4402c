/*
 * Draws a colored patch on the ground below its object and refreshes it only in frames where
 * something has changed. Movement, an animated alpha, flickering and fading all set mDirty, and
 * AfterUpdate spends that mark on cutting the mesh and laying the picture over it. Enabling, or
 * activation by the pool, shows it at once, while the version of SetEnabled with a duration runs a
 * fade.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Maths/Maths.h"

static constexpr int kRenderQueue = 2005;                   // below puddles and shadows
static constexpr float kFullTurn = 2 * Maths::kPi;

const ComponentClass<LightMeshGenerator> LightMeshGenerator::registered = ComponentClass<LightMeshGenerator>("LightMeshGenerator")
    .Base<MeshGenerator>()
    .Interface<IPoolable>()
    .Field("lightColor", &LightMeshGenerator::lightColor)
    .Field("flickering", &LightMeshGenerator::flickering)
    .Field("alphaByAnimation", &LightMeshGenerator::alphaByAnimation)
    .Field("flickerAlpha", &LightMeshGenerator::flickerAlpha)
    .Field("flickerIntensity", &LightMeshGenerator::flickerIntensity)
    .Field("flickerRandomAmount", &LightMeshGenerator::flickerRandomAmount)
    .AfterOrder(AfterUpdateStep::kGroundMeshes);

void LightMeshGenerator::Init()
{
    // The base has to come first: it makes the cached mesh that CreateMeshObject shows.
    MeshGenerator::Init();
    if (shadowMaterial && shadowMaterial->renderQueue() != kRenderQueue)
        shadowMaterial->setRenderQueue(kRenderQueue);
    CreateMeshObject("_light", shadowMaterial);
    mColor = lightColor;
    SetDirty();
}

void LightMeshGenerator::Enabled()
{
    InitializeObject();
    SetEnabled(true);
}

void LightMeshGenerator::Disabled() { SetEnabled(false); }

// It may be lit again while it still goes out.
void LightMeshGenerator::SetEnabled(bool val, float duration)
{
    // Without this, two fades would write shadowSize in turn, and an older fade-out would hide the
    // light at its end.
    StopRoutine(mFading);
    mFading = StartRoutine(FadeShadow({ .fadeIn = val, .duration = duration }));
}

void LightMeshGenerator::OnActivated()
{
    InitializeObject();
    SetEnabled(true);
    UpdatePosition();
}

void LightMeshGenerator::OnDeactivated() { SetEnabled(false); }

void LightMeshGenerator::UpdatePosition()
{
    if (mShadow)
        PlaceMeshObject();
    SetDirty();
}

void LightMeshGenerator::AfterUpdate()
{
    InitializeObject();
    const Vector3 position = transform()->position();
    // The exchange stores the new position in any case; the mark is only added, so one set earlier
    // in the frame stays.
    mDirty |= !(std::exchange(mLastPosition, position) == position);
    // Only a change in alpha is noticed here, but then the whole color is taken over.
    if (alphaByAnimation && std::abs(mColor.a - lightColor.a) > 0.001f)
    {
        mColor = lightColor;
        mDirty = true;
    }
    if (flickering)
        Flicker();
    if (!std::exchange(mDirty, false))
        return;
    // The mesh object moves only together with a new cut. Otherwise it stays, and the UVs shift
    // the picture, which is why they are renewed either way and after the placing.
    if (GenerateAlignedMesh(position, shadowSize, false))
        PlaceMeshObject();
    UpdateUVs(position, shadowSize, mColor);
}

void LightMeshGenerator::Flicker()
{
    // The timer is a phase. With intensity 1 and a random factor of 1 it makes one full turn a
    // second; Repeat keeps it within that turn.
    mTimer = Repeat(mTimer + Time::DeltaTime() * Random::Float(flickerRandomAmount.x, flickerRandomAmount.y) * flickerIntensity * kFullTurn, kFullTurn);
    // Brings the sine from -1..1 to 0..1. With alphas of 0.6 and 1, a sine of 0 gives 0.8.
    mColor.a = Lerp(flickerAlpha.x, flickerAlpha.y, 0.5f * std::sin(mTimer) + 0.5f);
    mDirty = true;
}
