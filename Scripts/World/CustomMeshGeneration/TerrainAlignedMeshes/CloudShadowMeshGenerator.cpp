/*
 * Makes a shadow that changes with the height of its cloud and carries a ShadowZone on its
 * collider object. Init sets up the base and the ball before it adds the zone, and SetShadowZone
 * may be called before or after that. UpdateUvs works out scale and strength from the cloud's
 * position.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/CloudShadowMeshGenerator.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/SphereCollider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/World/ColorZones/ShadowZone.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<CloudShadowMeshGenerator> CloudShadowMeshGenerator::registered =
    ComponentClass<CloudShadowMeshGenerator>("CloudShadowMeshGenerator")
        .Base<ShadowMeshGenerator>()
        .Field("maximumShadowSizeModificator", &CloudShadowMeshGenerator::maximumShadowSizeModificator)
        .AfterOrder(AfterUpdateStep::kGroundMeshes);

void CloudShadowMeshGenerator::Init()
{
    mConstraints = GlobalGameObjects::WorldConstraints();
    ShadowMeshGenerator::Init();
    CreateBall();
    mShadowZone = mColliderObj->Add<ShadowZone>();
    mShadowZone->shadowColor = Color::gray();
    mShadowZone->heat = -0.5f;
    mShadowZone->setEnabled(mShadowZoneActiveOnStart);
    mColliderObj->setLayer(LayerID::ColorZone);
}

void CloudShadowMeshGenerator::SetSize(Vector2 size)
{
    mInitialShadowSize = size;
    SizeChanged();
    if (mSphere)
        mSphere->setRadius(0.65f * size.y);
}

void CloudShadowMeshGenerator::SetShadowZone(bool active)
{
    // Before Init there is no zone yet, so the wish is kept and Init applies it.
    if (!mShadowZone)
    {
        mShadowZoneActiveOnStart = active;
        return;
    }
    mShadowZone->setEnabled(active);
    mShadowZone->SetEnabled(active);
}

void CloudShadowMeshGenerator::UpdateUvs(Vector3 position, float)
{
    // Without constraints the cloud's own height stands in for the layer, so a cloud above zero
    // counts as being right up in it.
    const float layer = mConstraints ? mConstraints->GetCloudLayerHeight(position.z) : position.y;
    const float height = layer > 0 ? Clamp01(position.y / layer) : 0;
    // A cloud halfway up with a modificator of 2 gives Lerp(1, 2, 0.5) = 1.5, and a strength of 1
    // / 1.5, about 0.67.
    const float shrink = Lerp(1.f, maximumShadowSizeModificator, height);
    DrawPicture(position, { shrink, 0 }, { 0, shrink }, 1 / shrink);
}
