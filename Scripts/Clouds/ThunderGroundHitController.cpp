/*
 * Plays the effect of a strike on bare ground. Start lays a sprite flat at location, Update steps
 * it through fxFrames, and at the same time Smoke lets a second sprite rise. Smoke also ends the
 * whole object after about 0.35 seconds, so pictures in fxFrames that would come later aren't
 * seen.
 */
#include "Scripts/Clouds/ThunderGroundHitController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"

namespace Cloud
{
const ComponentClass<ThunderGroundHitController> ThunderGroundHitController::registered =
    ComponentClass<ThunderGroundHitController>("Cloud.ThunderGroundHitController")
        .Field("fxFrames", &ThunderGroundHitController::fxFrames)
        .Field("smokeFrames", &ThunderGroundHitController::smokeFrames);

void ThunderGroundHitController::Start()
{
    // Lifts the mark just clear of the ground; the smoke starts from this raised point as well.
    location.y += 0.05f;
    transform()->setPosition(location);
    transform()->setRotation(Quaternion::Euler(90, 0, 0));
    // Lying flat, the sprite has its own y along the world's z, so this stretches the mark in
    // depth.
    transform()->setLocalScale({ 1, 2.5f, 1 });
    mSpriteRenderer = object()->Add<SpriteRenderer>();
    if (!fxFrames.empty())
        mSpriteRenderer->setSprite(fxFrames.front());
    StartRoutine(Smoke());
}

void ThunderGroundHitController::Update()
{
    static constexpr float kFrame = 0.1f;
    mTimer += Time::DeltaTime();
    if (mTimer <= kFrame || !mSpriteRenderer)
        return;
    // Starts again from 0 instead of keeping the rest: a long frame moves on by one picture and
    // skips none.
    mTimer = 0;
    // Start has shown picture 0. With three pictures, 1 and 2 follow, and index 3 removes the
    // renderer.
    if (++mCurrentFXIndex < fxFrames.size())
        mSpriteRenderer->setSprite(fxFrames[mCurrentFXIndex]);
    else
        Destroy(mSpriteRenderer);
}

// The smoke rises a moment after the strike; when it's gone the whole effect ends.
Routine ThunderGroundHitController::Smoke()
{
    static constexpr float kDelay = 0.1f;
    static constexpr float kDuration = 0.25f;
    co_await Seconds(kDelay);
    // A sibling instead of a child, so that it doesn't inherit the flat rotation and the stretch.
    // That's why it is destroyed separately at the end.
    const Ref<SceneObject> smoke = SceneObject::Create("smoke", object()->parent());
    smoke->transform()->setRotation(Quaternion::Euler(12, 0, 0));
    const Ref<SpriteRenderer> picture = smoke->Add<SpriteRenderer>();
    for (float time = 0; time < kDuration && smoke; time += Time::DeltaTime())
    {
        const float part = time / kDuration;
        smoke->transform()->setPosition(location + Vector3(0, 0.2f * part));
        // The loop condition keeps part below 1, so the index stays inside the list: with 5
        // pictures, 0.1 seconds give part 0.4 and index 2.
        if (!smokeFrames.empty())
            picture->setSprite(smokeFrames[static_cast<size_t>(part * static_cast<float>(smokeFrames.size()))]);
        co_await EndOfFrame();
    }
    Destroy(smoke);
    Destroy(object());
}
}
