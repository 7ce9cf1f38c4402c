/*
 * Pulls other clouds towards the one in the player's hand and joins them when they meet. Update
 * keeps the places of the last second, takes the movement from the oldest to the present one, and
 * lets CanAttract choose which clouds lie along it. AttractCloud moves a chosen cloud a step
 * nearer, and MergeWithOther adds its size to this one and empties it. Distances are judged with
 * depth flattened by AsSeen, but clouds are moved along the true way.
 */
#include "Scripts/Clouds/CloudMergeHandler.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDrifting.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/CloudInputModule.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

#include <cmath>

class ChallengeMergeClouds;

namespace Cloud
{
const ComponentClass<CloudMergeHandler> CloudMergeHandler::registered = ComponentClass<CloudMergeHandler>("Cloud.CloudMergeHandler")
    .Field("attactionMultiplierWhenInput", &CloudMergeHandler::mAttactionMultiplierWhenInput);

// Asked of both sides: such a cloud neither pulls nor is pulled.
static bool IsFullOrBusy(const CloudData& data) { return data.size >= CloudSizeController::MAX_SIZE || data.givingBirth; }

// The layer is seen nearly from its edge: clouds that cover each other may be far apart in depth, and nobody can tell.
static Vector3 AsSeen(Vector3 way)
{
    // Clouds 3 apart in depth alone count as 0.45 apart, which is near enough to merge.
    static constexpr float kDepth = 0.15f;
    return { way.x, way.y, way.z * kDepth };
}

void CloudMergeHandler::Start()
{
    mData = Get<CloudData>();
    mInputModule = Get<CloudInputModule>();
    mHandler = Get<InputHandler>();
}

std::vector<SceneObject*> CloudMergeHandler::GetAllClouds() { return ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud); }

float CloudMergeHandler::GetMinDistance(bool hasInput) const
{
    // Squared to be compared with squared lengths: a reach of 1.4 gives 1.96, doubled by input 2.8
    // and 7.84.
    const float distance = MIN_DIST_TO_ATTRACT * (hasInput ? mAttactionMultiplierWhenInput : 1);
    return distance * distance;
}

bool CloudMergeHandler::IsHeld() const
{
    return mHandler && (mHandler->GetClaimedGamepadIndex() >= 0 || mHandler->GetClaimedMouseIndex() >= 0 || mHandler->GetClaimedTouchIndex() >= 0);
}

void CloudMergeHandler::RememberPlace()
{
    // The new place goes in before the old ones are dropped. It has no age, so the loop stops at
    // it and front() has something to return.
    mPositionAtInputBegin.push_back({ Time::Now(), transform()->position() });
    while (Time::Now() - mPositionAtInputBegin.front().time >= 1)
        mPositionAtInputBegin.pop_front();
}

// A cloud that nobody holds attracts none.
void CloudMergeHandler::Update()
{
    if (IsFullOrBusy(*mData))
        return;
    // Without clearing, a quick new grab would measure its movement from a place of the last one.
    if (!IsHeld())
        return mPositionAtInputBegin.clear();
    RememberPlace();
    static constexpr float kNudge = 0.15f;                          // is enough for one that it touches already
    const Vector3 way = AsSeen(transform()->position() - mPositionAtInputBegin.front().position);
    if (way.magnitude() < kNudge)
        return;
    // 0.2 is a square, so this takes about 0.45 units. Between the nudge and that, only clouds
    // that it touches are considered.
    const bool hasMoved = way.sqrMagnitude() >= MIN_DIST_SQR_MOVED_BEFORE_ATTRACTED;
    // The list is a copy, so a merge that pools a cloud doesn't disturb the loop.
    for (SceneObject* other : GetAllClouds())
    {
        const auto* data = other->Get<CloudData>();
        if (other != object() && data && (hasMoved || IsMet(*other)) && CanAttract(*other, *data, way.normalized()))
            AttractCloud(*other, *data, 1, true);
    }
}

bool CloudMergeHandler::IsMet(const SceneObject& other) const
{
    return AsSeen(other.transform()->position() - transform()->position()).magnitude() < MIN_DIST_TO_MERGE;
}

bool CloudMergeHandler::CanAttract(const SceneObject& other, const CloudData& data, Vector3 direction) const
{
    static constexpr float kStraight = 0.85f;
    // abs() accepts clouds ahead and behind, up to about 32 degrees off the line. For one that is
    // met the direction isn't asked, as a way of almost no length has no useful one.
    const Vector3 way = AsSeen(other.transform()->position() - transform()->position());
    return way.sqrMagnitude() <= GetMinDistance(true) && !data.userControlled && !IsFullOrBusy(data)
        && (IsMet(other) || std::abs(Dot(direction, way.normalized())) > kStraight);
}

void CloudMergeHandler::AttractCloud(SceneObject& other, const CloudData& otherData, float factor, bool hasInput)
{
    // The younger tear of the two counts, or the halves of a torn cloud would flow together again
    // at once.
    if (std::min(mData->lastSplitTimer(), otherData.lastSplitTimer()) < MIN_TIME_BEFORE_COLLISION)
        return;
    const Vector3 way = transform()->position() - other.transform()->position();
    const float distance = AsSeen(way).magnitude();
    // Strong when near, weak at the edge: with a reach of 2.8, a distance of 1.4 gives 0.75. The
    // cut at 0.2 ends the pull at about 2.5 already.
    const float pull = 1 - distance * distance / GetMinDistance(hasInput);
    if (pull <= 0.2f)
        return;
    const float step = pull * Time::DeltaTime() * factor * ATTRACTION_FACTOR * (hasInput ? mAttactionMultiplierWhenInput : 1);
    // The step is a share of the whole way, so sideways and depth gaps close together. The limit
    // of 1 prevents overshooting, and clouds in the same place must not divide by zero.
    if (distance > 0)
        other.transform()->Translate(way * std::min(step / distance, 1.f));
    if (auto* drifting = other.Get<CloudDrifting>())
        drifting->ForceStop();
    if (auto* shadow = other.Get<ShadowMeshGenerator>())
        shadow->SetDirty();
    if (distance < MIN_DIST_TO_MERGE)
        MergeWithOther(other);
}

void CloudMergeHandler::MergeWithOther(SceneObject& other)
{
    const Vector3 position = transform()->position();
    ChallengeController::OnChallengeProgress<ChallengeMergeClouds>(position);
    if (auto* touched = other.Get<InputHandler>())
        touched->ReleaseAllInputs(false);
    auto* size = other.Get<CloudSizeController>();
    // The size has to be read before the other is set to 0, which also sends it back to the pool.
    // The sky's total ends as it was: joining 3 to 5 adds 3 and then takes 3 away.
    Get<CloudSizeController>()->IncreaseSize(size->GetSize());
    size->SetSize(0);
    Sound::Play("MergeClouds", { .position = position });
    if (auto* animator = Get<Animator>())
        animator->Play("CloudPopUp");
    if (mInputModule)
        mInputModule->ResetSplitGesture();
    if (!mHandler)
        return;
    mHandler->RecalculateColliderSize();
    if (GamePadDevice* pad = GamePadController::GetGamePad(mHandler->GetClaimedGamepadIndex()))
        pad->UpdateGamePadHints();                      // it may be a thunder cloud now
}
}
