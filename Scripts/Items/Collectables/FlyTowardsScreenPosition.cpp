/*
 * Moves an object along an arc to a point of the screen while it shrinks, then ends the flight.
 * Init takes the start position and scale from the object as it stands, so it has to be in place
 * before that call. Update advances the timer and lets UpdateTarget correct the screen point; Move
 * then computes the place afresh from start, target and timer. Arrive finishes the flight once,
 * either from Update or by a direct call.
 */
#include "Scripts/Items/Collectables/FlyTowardsScreenPosition.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/PhysicObject.h"

const ComponentClass<FlyTowardsScreenPosition> FlyTowardsScreenPosition::registered = ComponentClass<FlyTowardsScreenPosition>("FlyTowardsScreenPosition")
    .Interface<ISavegameSerializeable>()
    .Saved("mTimer", &FlyTowardsScreenPosition::mTimer, &FlyTowardsScreenPosition::LoadTimer)
    .Saved("mDuration", &FlyTowardsScreenPosition::mDuration, &FlyTowardsScreenPosition::LoadDuration)
    .SavedField("mStartingPosition", &FlyTowardsScreenPosition::mStartingPosition)
    .SavedField("mTargetPosition", &FlyTowardsScreenPosition::mTargetPosition)
    .SavedField("mStartScale", &FlyTowardsScreenPosition::mStartScale)
    .SavedField("mShadowSize", &FlyTowardsScreenPosition::mShadowSize)
    .Saved("mMotionOffset", &FlyTowardsScreenPosition::mMotionOffset, &FlyTowardsScreenPosition::LoadMotionOffset);

static constexpr float kWidestArc = 0.3f;

void FlyTowardsScreenPosition::Init(Vector2 targetScreenPosition)
{
    mTargetScreenPosition = targetScreenPosition;
    // Gives 0.85 to 1.15 seconds in the game and about 0.64 to 0.86 in the interface, so things
    // that start together arrive one after another.
    mDuration = Random::Float(0.85f, 1.15f) * (isInHud ? 0.75f : 1);
    mMotionOffset = Random::Float(-kWidestArc, kWidestArc);
    mStartingPosition = transform()->position();
    mTargetPosition = GetTargetPosition();
    mStartScale = transform()->localScale();
    if ((mShadow = Get<ShadowMeshGenerator>()))
        mShadowSize = mShadow->shadowSize;
    // Switched off for the flight, as Move sets the position itself; Arrive switches it on again.
    if ((mPhysicObject = Get<PhysicObject>()))
        mPhysicObject->setEnabled(false);
}

void FlyTowardsScreenPosition::LoadTimer(float timer) { mTimer = Clamp01(timer); }
// Update divides by the duration, so a loaded value must not be 0.
void FlyTowardsScreenPosition::LoadDuration(float seconds) { mDuration = Clamp(seconds, 0.1f, 2.f); }
void FlyTowardsScreenPosition::LoadMotionOffset(float offset) { mMotionOffset = Clamp(offset, -kWidestArc, kWidestArc); }

Vector3 FlyTowardsScreenPosition::GetTargetPosition() const
{
    const Camera* game = Camera::Game();
    const Camera* camera = isInHud ? GlobalGameObjects::UICamera() : game;
    if (!camera)
        return mStartingPosition;
    // In the game the object keeps its own z distance from the camera. The game camera is only
    // read outside the interface, where the check above has covered it.
    const float depth = isInHud ? -5 : transform()->position().z - game->transform()->position().z;
    return camera->ScreenToWorld({ mTargetScreenPosition.x, mTargetScreenPosition.y, depth });
}

void FlyTowardsScreenPosition::Update()
{
    // At a time scale of 0 flights in the game wait, while those in the interface go on with real
    // time.
    if (!isInHud && Time::Scale() <= 0)
        return;
    mTimer += (isInHud ? RealTimesystem::RealDeltaTime() : Time::DeltaTime()) / mDuration;
    UpdateTarget();
    Move();
    if (mTimer >= 1)
        Arrive(true);
}

void FlyTowardsScreenPosition::Move()
{
    mTargetPosition = GetTargetPosition();
    const Vector3 way = mTargetPosition - mStartingPosition;
    const float part = Clamp01(mTimer);
    // The sine is 0 at both ends, so the arc starts and lands exactly on the line. With an offset
    // of 0.3 it swings out by 0.3 halfway, or by 0.09 in the interface.
    const float swing = mMotionOffset * std::sin(Maths::kPi * part) * (isInHud ? 0.3f : 1);
    // Swapping x and y and negating one gives the direction across the way; a negative offset
    // swings to the other side.
    const Vector2 side = Vector2(-way.y, way.x).normalized() * swing;
    transform()->setPosition(mStartingPosition + way * part + Vector3(side));

    const Vector3 small = isInHud ? mStartScale * 0.05f : Vector3::one() * 0.2f;
    // In the game the shrinking starts slowly: with a duration of 1 second, only a quarter of it
    // is done halfway.
    const float shrunk = isInHud ? part : Clamp01(mTimer * mTimer / (mDuration * mDuration));
    transform()->setLocalScale(Lerp(mStartScale, small, shrunk));
    if (mShadow)
    {
        mShadow->shadowSize = mShadowSize * (1 - part);
        mShadow->SetDirty();
    }
}

void FlyTowardsScreenPosition::Arrive(bool tryToPool)
{
    // A second call ends here, so OnArrived can't count the same thing twice.
    if (std::exchange(mHasArrived, true))
        return;
    if (mPhysicObject)
        mPhysicObject->setEnabled(true);
    OnArrived();
    if (isInHud)
        return Destroy(object());
    // Outside the interface only this component goes; the object itself stays and may be handed to
    // the pool.
    Destroy(this);
    if (tryToPool)
        ObjectPool::GetInstance().TryToPoolObject(object(), true);
}

void FlyTowardsScreenPosition::OnArrived()
{
    if (arriveCallback)
        arriveCallback();
}
