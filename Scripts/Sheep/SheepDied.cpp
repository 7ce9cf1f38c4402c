/*
 * Turns the sprites of a dead sheep into one cloud. RiseToSky gives each sprite its own delay,
 * duration, target and end colour; from then on Update moves and recolours the pieces and drops
 * those that have finished. When the last one is gone, Arrive creates the cloud and destroys the
 * body. The size of the cloud is chosen when the rise begins and also serves as the sign that a
 * cloud is still owed.
 */
#include "Scripts/Sheep/SheepDied.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<SheepDied> SheepDied::registered = ComponentClass<SheepDied>("SheepDied")
    .Interface<IPoolable>()
    .Field("RiseToSkyMaximumDelay", &SheepDied::RiseToSkyMaximumDelay)
    .Field("MaximumRiseTime", &SheepDied::MaximumRiseTime)
    .Field("MinimumRiseTime", &SheepDied::MinimumRiseTime)
    .Field("MaximumDecolorationTime", &SheepDied::MaximumDecolorationTime)
    .Field("MinimumDecolorationTime", &SheepDied::MinimumDecolorationTime);

namespace
{
struct Remains
{
    int cloudSize;
    Color color;                                                // of the sprites at the end
};

Remains RemainsOf(Color wool)
{
    // The weights add up to 1, so grey wool counts with its own value: 0.2 is dark and gives 32.
    // Pure red comes to 0.3 and is dark as well, pure green to 0.59 and falls in the middle.
    const float light = 0.3f * wool.r + 0.59f * wool.g + 0.11f * wool.b;
    if (light < 0.4f)
        return { 32, Color(0.375f, 0.375f, 0.375f, 0) };
    if (light < 0.75f)
        return { 16 + Random::Int(0, 4), Color(0.733f, 0.733f, 0.733f, 0) };
    return { 8 + Random::Int(0, 2), Color::white() };
}
}

void SheepDied::OnActivated() { Get<SaveGameObjectPool>()->save = false; }

// The parts of this body are scattered over the pasture, so it can't be used again: the next dead sheep gets a new one.
void SheepDied::OnDeactivated() { Destroy(object()); }

// RiseToSky takes the sprites' present colours as its starting colours, so this has to come before
// it; afterwards Move overwrites the colour in each frame.
void SheepDied::SetColor(Color color)
{
    for (SpriteRenderer* sprite : object()->AllInChildren<SpriteRenderer>(Inactive::Include))
        sprite->setColor(color);
}

void SheepDied::RiseToSky(Color sheepColor)
{
    const Remains remains = RemainsOf(sheepColor);
    mMergedCloudsize = remains.cloudSize;
    targetCloudPosition = transform()->position();
    // Without a world the target height stays that of the body.
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        targetCloudPosition.y = world->GetCloudLayerHeight(targetCloudPosition.z);

    const auto scatter = [] { return Random::Float(-0.2f, 0.2f); };
    for (SpriteRenderer* sprite : object()->AllInChildren<SpriteRenderer>(Inactive::Include))
    {
        const Vector3 place = sprite->transform()->position();
        SheepCloudAdditionalInformation info;
        info.spriteRenderer = sprite;
        info.riseDelay = Random::Float(0, RiseToSkyMaximumDelay);
        // Move divides by this time and the next one, so the minimum times have to be above 0.
        info.targetRiseTime = Random::Float(MinimumRiseTime, MaximumRiseTime);
        info.targetDecolorationTime = Random::Float(MinimumDecolorationTime, MaximumDecolorationTime);
        info.startingPosition = place;
        // Each piece goes up from its own place instead of gathering over the middle of the body;
        // only the height is shared.
        info.targetPosition = { place.x + scatter(), targetCloudPosition.y + scatter(), place.z + scatter() };
        info.startingColor = sprite->color();
        info.targetColor = remains.color;
        mAllCloudInformations.push_back(info);
    }
}

void SheepDied::Update()
{
    if (mAllCloudInformations.empty())
        return;
    for (SheepCloudAdditionalInformation& sprite : mAllCloudInformations)
        Move(sprite);
    // riseTimer stands still during the delay, so a waiting piece stays in the list.
    std::erase_if(mAllCloudInformations, [](const auto& sprite) { return sprite.riseTimer >= sprite.targetRiseTime; });
    if (mAllCloudInformations.empty())
        Arrive();
}

void SheepDied::Arrive()
{
    // The size is 0 before RiseToSky and again once the cloud is made, so a second call can't make
    // a second cloud.
    if (mMergedCloudsize == 0)
        return;
    if (Cloud::CloudMaster* sky = GlobalGameObjects::CloudMaster())
        sky->CreateCloud(targetCloudPosition, std::exchange(mMergedCloudsize, 0));
    Destroy(object());
}

// Each rises a little too high and settles.
void SheepDied::Move(SheepCloudAdditionalInformation& sprite)
{
    static constexpr float kRising = 0.9f;                      // the part of its time
    static constexpr float kTooHigh = 1.05f;
    const float seconds = Time::DeltaTime();
    if (sprite.riseDelay > 0)
        sprite.riseDelay -= seconds;
    else
    {
        // With a rise time of 3 s from height 0 to 10, top is at 10.5: the piece is at 5.25 after
        // 1.35 s, at 10.5 after 2.7 s, and sinks to 10 in the last 0.3 s.
        const float part = sprite.riseTimer / sprite.targetRiseTime;
        const Vector3 target = sprite.targetPosition;
        const Vector3 top(target.x, kTooHigh * target.y, target.z);
        sprite.spriteRenderer->transform()->setPosition(part < kRising ? Lerp(sprite.startingPosition, top, part / kRising)
                                                                       : Lerp(top, target, (part - kRising) / (1 - kRising)));
        sprite.isInSky = Cloud::CloudMaster::DrawInSkyOrBelow(*sprite.spriteRenderer->object(), sprite.isInSky);
        sprite.riseTimer += seconds;
    }
    sprite.spriteRenderer->setColor(Lerp(sprite.startingColor, sprite.targetColor, sprite.decolorationTimer / sprite.targetDecolorationTime));
    sprite.decolorationTimer += seconds;
}
