/*
 * Moves a cloud along x with the wind and hands it to CloudMaster once it is far outside the
 * pasture. Update leaves a held or stopped cloud alone; otherwise Move lets the wind change the
 * speed in ticks, adds up the way and shifts the cloud in one go. A speed given through
 * SetVelocity before Start is kept instead of the one that Start would work out.
 */
#include "Scripts/Clouds/CloudDrifting.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldConstraints.h"

namespace Cloud
{
const ComponentClass<CloudDrifting> CloudDrifting::registered = ComponentClass<CloudDrifting>("Cloud.CloudDrifting").Interface<IResetable>();

void CloudDrifting::Start()
{
    mConstraints = GlobalGameObjects::WorldConstraints();
    mShadow = Get<ShadowMeshGenerator>();
    mData = Get<CloudData>();
    if (mConstraints)
        mMinPosY = mConstraints->GetCloudLayerHeight(mConstraints->worldMin.y);
    if (mVelocityWasSet)
        return;
    const CloudMaster* master = GlobalGameObjects::CloudMaster();
    // Small clouds start faster: with a wind of 2, size 1 gets 0.04 and size 5 gets 0.024. The
    // check of the size also prevents a division by zero.
    mFloatingVelocity = master && mData->size > 0 ? (0.01f / static_cast<float>(mData->size) + 0.01f) * master->windForce : 0.1f;
}

void CloudDrifting::SetVelocity(float velocity)
{
    mFloatingVelocity = velocity;
    mVelocityWasSet = true;
}

void CloudDrifting::Reset() { SetVelocity(0); }

void CloudDrifting::Update()
{
    // The flag is taken before the other test, so a stop is used up even on a held cloud and lasts
    // for one update.
    if (std::exchange(mStopMovement, false) || mData->userControlled)
        return;
    CloudMaster* master = GlobalGameObjects::CloudMaster();
    if (!master || !mConstraints)
        return;
    Move(*master);
    const SaveGameManager* saves = GlobalGameObjects::SaveGameManager();
    if (saves && !saves->FinishedLoading())                     // the land that the player has bought isn't counted yet
        return;
    const float x = transform()->position().x;
    static constexpr float kFarOutside = 7;
    if (x > mConstraints->worldMax.x + kFarOutside || x < mConstraints->worldMin.x - kFarOutside)
        master->RemoveCloud(object());
}

// Small ones follow the wind sooner.
void CloudDrifting::ChangeVelocity(const CloudMaster& master)
{
    // Above the limit the wind no longer counts: with a brake of 0.2, a speed of 0.5 falls to 0.4.
    if (std::abs(mFloatingVelocity) < master.GetCloudMaxSpeed())
        mFloatingVelocity += master.windForce * (0.001f / static_cast<float>(std::max(mData->size, 1)) + 0.001f);
    else
        mFloatingVelocity -= mFloatingVelocity * master.cloudBrakeForce;
}

void CloudDrifting::Move(const CloudMaster& master)
{
    float way = 0;
    mTicker.Run(Time::DeltaTime(), [&] { ChangeVelocity(master); }, [&](float seconds) {
        if (std::abs(mFloatingVelocity) > master.cloudMinSpeed)
            way += mFloatingVelocity * seconds;
    });
    Vector3 position = transform()->position();
    const bool climbs = position.y < mMinPosY;
    if (way == 0 && !climbs)
        return;
    position.x += way;
    // A frame of 0.02 s closes 0.32 of the gap. From 1/16 s on, the clamp lands it exactly on the
    // height instead of above it.
    if (climbs)
        position.y += (mMinPosY - position.y) * Clamp01(16 * Time::DeltaTime());
    transform()->setPosition(position);
    if (mShadow)
        mShadow->SetDirty();
}
}
