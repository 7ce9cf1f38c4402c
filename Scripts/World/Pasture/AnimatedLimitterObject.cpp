/*
 * Plays the move of one fence object on a single timer that runs from 0 to 3, advanced by each
 * UpdateObject call. The object changes its place once, when the timer reaches 1.5 and its size is
 * zero, so the jump isn't seen.
 */
#include "Scripts/World/Pasture/AnimatedLimitterObject.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <cmath>

AnimatedLimitterObject::AnimatedLimitterObject(SceneObject& object, float offset)
    : mObject(&object), mOffset(offset), mDefaultScale(object.transform()->localScale())
{
}

void AnimatedLimitterObject::UpdateObject(bool waitBelow)
{
    if (!mObject)
        return;
    const bool bounces = mTimer < 1 || mTimer > 2;
    mTimer += Time::DeltaTime() / (bounces ? 0.33f : 0.75f);
    if (waitBelow)
        mTimer = std::min(mTimer, kBelow);
    if (IsBelow() && !std::exchange(mSetPosition, true))
        Move();
    // At 0.5 the size is 1 + 0.2 = 1.2, at 1.5 it is 1 - 1 = 0, and at 2.5 it is 1.2 again. While
    // waitBelow holds the timer at 1.5, the object stays at nothing.
    const float size = 1 + (bounces ? 0.2f : 1) * std::sin(mTimer * Maths::kPi);
    mObject->transform()->setLocalScale(mDefaultScale * std::max(size, 0.f));
    if (IsDone())
        Restore();
}

void AnimatedLimitterObject::Move()
{
    Vector3 place = mObject->transform()->position() + Vector3(mOffset, 0);
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        place.y = ground->GetGroundHeight(place);
    mObject->transform()->setPosition(place);
    if (auto* shadow = mObject->Get<ShadowMeshGenerator>())
        shadow->SetDirty();
}

void AnimatedLimitterObject::Restore() const
{
    if (mObject)
        mObject->transform()->setLocalScale(mDefaultScale);
}
