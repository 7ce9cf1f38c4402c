// The grass that comes up in a small puddle.

#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"

static constexpr Color kGrassColor{ 107 / 255.f, 145 / 255.f, 26 / 255.f };
static constexpr float kLeaning = 12;                       // degrees, like all pictures
static constexpr float kReach = 0.2f;                       // from the puddle's middle
static constexpr float kDistance = 0.1f;                    // between two of them
static constexpr float kDepth = 0.1f;                       // in the ground

// Only prepares the pictures: they stay disabled until ShowSeedlings gives them a place. An
// existing carrier stops a second call from planting another set.
void PuddleMeshGenerator::SpawnSeedlings()
{
    if (!mSpawnSeedlingsAtStart || grassSprites.empty() || mSeedlingCarrier)
        return;
    mSeedlingCarrier = SceneObject::Create("seedlings", object());
    for (int left = Random::Int(minSeedlings, maxSeedlings + 1); left > 0; --left)
    {
        auto* picture = SceneObject::Create("seedling", mSeedlingCarrier)->Add<SpriteRenderer>();
        picture->setSharedMaterial(seedlingMaterial);
        picture->setSprite(Random::Pick(grassSprites));
        picture->setColor(kGrassColor);
        picture->setEnabled(false);
        picture->transform()->setLocalRotation(Quaternion::Euler(kLeaning, 0, 0));
    }
}

// By now the puddle has its place. It lies at no height of its own, since its mesh follows the ground.
void PuddleMeshGenerator::ShowSeedlings()
{
    if (!mSeedlingCarrier || !mWorldGen)
        return;
    std::vector<Vector2> offsets;
    for (SpriteRenderer* picture : mSeedlingCarrier->AllInChildren<SpriteRenderer>(Inactive::Include))
    {
        offsets.push_back(FindFreeOffset(offsets));
        const Vector3 offset(offsets.back().x, 0, offsets.back().y);
        const float ground = mWorldGen->GetGroundHeight(transform()->position() + offset);
        // The carrier adds no height, so the ground height goes in as local height: ground at 0.5
        // puts the picture at 0.4, its foot sunk in.
        picture->transform()->setLocalPosition(offset + Vector3(0, ground - kDepth, 0));
        picture->setEnabled(true);
    }
}

// Gives up after 50 tries and returns the last offset even if it is near another, so a crowded
// puddle can't hang the loop.
Vector2 PuddleMeshGenerator::FindFreeOffset(const std::vector<Vector2>& taken)
{
    static constexpr int kTries = 50;
    Vector2 offset;
    for (int i = 0; i < kTries; ++i)
    {
        offset = { Random::Float(-kReach, kReach), Random::Float(-kReach, kReach) };
        // Both axes must be closer than kDistance, so each seedling claims a square: one 0.15
        // aside in x is free even at the same y.
        const auto isNear = [&](Vector2 other) { return std::abs(other.x - offset.x) < kDistance && std::abs(other.y - offset.y) < kDistance; };
        if (std::ranges::none_of(taken, isNear))
            break;
    }
    return offset;
}

// The seedlings come up thin and spread at last.
void PuddleMeshGenerator::ScaleSeedlings(float height)
{
    if (!mSeedlingCarrier)
        return;
    // Up to height 0.75 the width stays 0.15; at 0.875 it is 0.575 and at 1 it is 1.
    const float width = 0.15f + 0.85f * Clamp01(4 * (height - 0.75f));
    for (int i = 0; i < mSeedlingCarrier->childCount(); ++i)
        mSeedlingCarrier->Child(i)->transform()->setLocalScale({ width, height, 1 });
}

void PuddleMeshGenerator::RemoveSeedlings()
{
    // The flag lets one routine run at a time. The carrier is tested first, so the flag isn't set
    // when there is nothing to wither.
    if (mSeedlingCarrier && !std::exchange(mRemovingSeedlings, true))
        StartRoutine(WitherSeedlings(sizeChangeDuration / 2));
}

// Time is added before scaling, so the last step ends at height 0. A duration of 0 skips the loop,
// and with it the division.
Routine PuddleMeshGenerator::WitherSeedlings(float duration)
{
    for (float elapsed = 0; elapsed < duration; co_await NextFrame())
    {
        elapsed += Time::DeltaTime();
        ScaleSeedlings(std::max(1 - elapsed / duration, 0.f));
    }
    // The member is emptied before the object goes, so the carrier tests in the other methods fail
    // from here on.
    Destroy(std::exchange(mSeedlingCarrier, {}).get());
    mRemovingSeedlings = false;
}
