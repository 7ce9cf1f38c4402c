/*
 * Moves one cloud across the menu on real time and brings it in again at the far side with a new
 * size, speed, sprite and shadow. CreatedBackgroundObject has to run before
 * ActivateBackgroundObject, because the renderer and shadow fetched there are skipped silently
 * while they are null. Activation rolls the look and takes the wind; Update then moves the cloud
 * between the bounds from SetBounds.
 */
#include "Scripts/Menu/MainMenuBackground/MainMenuCloud.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSpriteProvider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/CloudShadowMeshGenerator.h"

using Cloud::SizeCategory;

const ComponentClass<MainMenuCloud> MainMenuCloud::registered = ComponentClass<MainMenuCloud>("MainMenuCloud");

void MainMenuCloud::SetBounds(float boundLeft, float boundRight)
{
    // The left bound must be the smaller one. While both are still 0, a cloud drifting right is
    // put back at 0 each frame.
    mLeftBound = boundLeft;
    mRightBound = boundRight;
}

void MainMenuCloud::CreatedBackgroundObject()
{
    mRenderer = InChildren<SpriteRenderer>();
    mShadow = Get<CloudShadowMeshGenerator>();
}

void MainMenuCloud::ActivateBackgroundObject()
{
    setEnabled(true);
    SetRandomCloudSize();
    const Cloud::CloudMaster& sky = *GlobalGameObjects::CloudMaster();
    // Only the sign of the wind is used; the pace is the maximum speed. It stays as it is until
    // the next activation.
    mWindForce = sky.windForce >= 0 ? sky.GetCloudMaxSpeed() : -sky.GetCloudMaxSpeed();
}

void MainMenuCloud::SetRandomCloudSize()
{
    // Small clouds are the most frequent and the fastest.
    static constexpr struct
    {
        float below;
        SizeCategory size;
        float speed;
    } kSizes[] = {
        { 0.275f, SizeCategory::kSmall, 1.5f },
        { 0.55f, SizeCategory::kMedium, 1.25f },
        { 0.825f, SizeCategory::kBig, 1.15f },
        { 2, SizeCategory::kLarge, 1 },
    };
    const float chance = Random::Value();
    // A chance of 0.6 passes 0.275 and 0.55 and stops at 0.825: kBig, with a factor from 1.05 to
    // 1.25. The last limit, 2, lies above any chance, so an entry is found and the dereference is
    // valid.
    const auto& chosen = *std::ranges::find_if(kSizes, [&](const auto& size) { return chance < size.below; });
    mSpeedFactor = chosen.speed + Random::Float(-0.1f, 0.1f);

    // The sine turns 0 to 8 into 0 to 1, rising fastest at the small end. At 1 the shadow would
    // measure 3.3 by 1.7 with full opacity.
    const float size = std::sin(static_cast<float>(chosen.size) / 8 * Maths::kPi / 2);
    if (mShadow)
    {
        mShadow->SetSize({ 2.8f * size + 0.5f, 1.5f * size + 0.2f });
        mShadow->SetDefaultOpacity(0.4f + 0.6f * size);
        mShadow->DeactivateShadowZone();
    }
    const auto* sprites = GlobalGameObjects::CloudSpriteProvider()->GetSpritesForCloud(chosen.size, Cloud::CloudSpriteProvider::FrameType::kNormal);
    if (sprites && mRenderer)
        mRenderer->setSprite(Random::Pick(*sprites));
}

void MainMenuCloud::Update()
{
    Vector3 position = transform()->position();
    position.x += mWindForce * mSpeedFactor * RealTimesystem::RealDeltaTime();
    // The side that counts as the exit follows the wind, so a cloud that starts beyond the entry
    // side still drifts in.
    const bool hasLeft = mWindForce < 0 ? position.x < mLeftBound : position.x > mRightBound;
    if (hasLeft)
    {
        position.x = mWindForce < 0 ? mRightBound : mLeftBound;
        SetRandomCloudSize();
    }
    transform()->setPosition(position);
    if (mShadow)
        mShadow->SetDirty();
}
