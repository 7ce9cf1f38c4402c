/*
 * Pushes its physics body sideways with the force its controller derives from the wind, and
 * switches itself off beyond the pasture's sides. Being switched off also marks it as free: the
 * controller looks for an inactive one, moves it to the edge and switches it on again. A timer
 * lifts it when it has hardly moved for some seconds.
 */
#include "Scripts/World/Tumbleweed.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/TumbleweedController.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<Tumbleweed> Tumbleweed::registered = ComponentClass<Tumbleweed>("Tumbleweed");

// Has to stay above the controller's 7, or a tumbleweed would be switched off right where it is
// set down.
static constexpr float kOutOfView = 7.5f;                   // beyond the pasture's sides

void Tumbleweed::Start()
{
    mConstraints = GlobalGameObjects::WorldConstraints();
    mShadowMeshGen = Get<ShadowMeshGenerator>();
    mPhysicObject = Get<PhysicObject>();
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    if (!mController && environments)
        mController = environments->Get<TumbleweedController>();
}

void Tumbleweed::Update()
{
    if (!mController || !mPhysicObject || !mConstraints)
        return;
    if (std::abs(mPhysicObject->GetVelocity().x) < mController->maxSpeed())
        mPhysicObject->AddForce({ mController->movementFactor() * Time::DeltaTime(), 0, 0 });
    if (mShadowMeshGen)
        mShadowMeshGen->SetDirty();
    const float x = transform()->position().x;
    if (x > mConstraints->worldMax.x + kOutOfView || x < mConstraints->worldMin.x - kOutOfView)
        object()->setActive(false);
    WaitForGust(x);
}

void Tumbleweed::WaitForGust(float x)
{
    constexpr float onTheSpot = 2;
    constexpr float atMost = 5;                             // seconds
    constexpr float lift = 4;
    // Caught at 3.0, it may roll to 4.5 and the time runs on; at 5.1 the count starts again from
    // there.
    if (std::abs(x - mCaughtAt) > onTheSpot)
    {
        mCaughtAt = x;
        mCaughtFor = 0;
    }
    mCaughtFor += Time::DeltaTime();
    if (mCaughtFor < atMost)
        return;
    mPhysicObject->AddForce({ 0, lift, 0 });
    mCaughtFor = 0;
}
