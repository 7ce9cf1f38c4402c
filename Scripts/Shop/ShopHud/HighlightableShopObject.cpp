/*
 * Swells, breathes and frames whatever can be pressed in the shop. The scales are worked out from
 * mDefaultScale, which has to be known before any swelling starts. Presses run in
 * mRunningCoroutine and the breathing of a selection in mHighlightCoroutine; both write the same
 * local scale. With a pad active, AddHighlight puts up a frame instead, which Update lays around
 * the object each frame.
 */
#include "Scripts/Shop/ShopHud/HighlightableShopObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/GamePadController.h"

const ComponentClass<HighlightableShopObject> HighlightableShopObject::registered = ComponentClass<HighlightableShopObject>("HighlightableShopObject");

static constexpr float kBounceTime = 0.1f;              // seconds, each way

void HighlightableShopObject::Start() { FindDefaultScale(); }

void HighlightableShopObject::Enabled()
{
    // A bounce cut short when the object was switched off may have left it swollen, so it starts
    // again from rest.
    StopAllRoutines();
    RestoreDefaultScale();
    if (mIsBreathing)
        mHighlightCoroutine = StartRoutine(ContinuallyBounce());
}

void HighlightableShopObject::FindDefaultScale()
{
    // Taken once only: a later call could catch the object in mid-bounce and make the swollen
    // scale its rest.
    if (mDefaultScale == Vector3())
        mDefaultScale = transform()->localScale();
}

void HighlightableShopObject::RestoreDefaultScale()
{
    if (mDefaultScale != Vector3())
        transform()->setLocalScale(mDefaultScale);
}

// ---------------------------------------------------------------- Selected

void HighlightableShopObject::AddHighlight()
{
    FindDefaultScale();
    if (!GamePadController::GetActiveGamePads().empty())
        return AddFrame();
    // exchange returns the old value, so a second call starts no second routine. For an inactive
    // object just the flag is kept, and Enabled starts the breathing.
    if (std::exchange(mIsBreathing, true) || !object()->activeInTree())
        return;                                         // it begins when it can be seen
    mHighlightCoroutine = StartRoutine(ContinuallyBounce());
}

void HighlightableShopObject::RemoveHighlight()
{
    if (mHighlightEffect)
        Destroy(mHighlightEffect);
    mHighlightEffect = nullptr;
    mIsBreathing = false;
    // Stopped before the scale is restored, so that no further breath overwrites it.
    StopRoutine(mHighlightCoroutine);
    RestoreDefaultScale();
}

// One full breath in a second.
Routine HighlightableShopObject::ContinuallyBounce()
{
    for (float time = 0;; co_await NextFrame())
    {
        time += Time::DeltaTime();
        // Starts near 1.05, reaches 1.1 after 0.25 s and 1 after 0.75 s.
        transform()->setLocalScale(mDefaultScale * Lerp(1, BOUNCE_FACTOR, 0.5f + 0.5f * std::sin(2 * Maths::kPi * time)));
    }
}

// ---------------------------------------------------------------- The pad's frame

void HighlightableShopObject::AddFrame()
{
    // A frame that is already there is kept; without the prefab there is none.
    SceneObject* look = mHighlightEffect ? nullptr : AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "GamepadCursor");
    if (!look)
        return;
    mHighlightEffect = Copy(look, object());
    mHighlightEffect->SetLayer(LayerID::UI, true);
    mHighlightEffect->transform()->setLocalPosition({ 0, 0, -0.00002f });
    mHighlightEffect->transform()->setLocalScale(Vector3::one());
    // Places the corners at once instead of a frame later.
    Update();
}

// The frame follows its tab or tile, which may still grow.
void HighlightableShopObject::Update()
{
    if (!mHighlightEffect)
        return;
    std::vector<Transform*> corners;
    for (const SpriteRenderer* corner : mHighlightEffect->AllInChildren<SpriteRenderer>(Inactive::Include))
        corners.push_back(corner->transform());
    ScaleHighlightChildren(corners);
}

void HighlightableShopObject::ScaleHighlightChildren(const std::vector<Transform*>& children)
{
    // Given out by index: upper right, lower left, lower right, upper left. Further children are
    // hidden.
    static constexpr Vector3 kSides[] = { { 1, 1, 0 }, { -1, -1, 0 }, { 1, -1, 0 }, { -1, 1, 0 } };
    const Vector3 scale = transform()->worldScale();
    // Swings between 0 and 0.025 world units once a second, divided by the scale because the
    // corners are placed locally. The remainder is taken before the cast, as a large time would
    // lose its fractions in a float.
    const float wobble = scale.x > 0 ? 0.0125f * (1 + std::sin(2 * Maths::kPi * static_cast<float>(std::fmod(Time::RealNowExact(), 1)))) / scale.x : 0;
    const Vector3 half = GetAbsoluteSize() / 2 + Vector3::one() * wobble;
    for (size_t i = 0; i < children.size(); ++i)
    {
        if (i >= std::size(kSides))
        {
            children[i]->object()->setActive(false);
            continue;
        }
        children[i]->setLocalPosition({ kSides[i].x * half.x, kSides[i].y * half.y, 0 });
        // Cancels the object's scale: at 2 this is 0.125, which shows as 0.25 again.
        if (scale.x > 0)
            children[i]->setLocalScale(Vector3::one() * (0.25f / scale.y));
    }
}

// ---------------------------------------------------------------- Pressed

void HighlightableShopObject::BounceUp() { StartBounce(true); }
void HighlightableShopObject::BounceDown() { StartBounce(false); }

void HighlightableShopObject::StartBounce(bool up)
{
    mIsScaledUp = up;
    FindDefaultScale();
    StopRoutine(mRunningCoroutine);
    // An inactive object gets its final scale at once instead of a routine.
    if (object()->activeInTree())
        mRunningCoroutine = StartRoutine(BounceRoutine(up, kBounceTime));
    else
        transform()->setLocalScale(mDefaultScale * (up ? BOUNCE_FACTOR : 1));
}

void HighlightableShopObject::Bounce()
{
    StopRoutine(mRunningCoroutine);
    if (object()->activeInTree())
        mRunningCoroutine = StartRoutine(BounceOnce());
}

Routine HighlightableShopObject::BounceOnce()
{
    FindDefaultScale();
    co_await BounceRoutine(true, kBounceTime);
    co_await BounceRoutine(false, kBounceTime);
}

Routine HighlightableShopObject::BounceRoutine(bool up, float duration)
{
    const Vector3 from = mDefaultScale * (up ? 1 : BOUNCE_FACTOR);
    const Vector3 to = mDefaultScale * (up ? BOUNCE_FACTOR : 1);
    // Begins with one frame's time, so the first step already shows: at 0.03 s a frame it goes
    // 0.3, 0.6 and 0.9 of the way.
    for (float time = Time::DeltaTime(); time < duration; time += Time::DeltaTime())
    {
        transform()->setLocalScale(Lerp(from, to, time / duration));
        co_await NextFrame();
    }
    // Lands exactly on the end, even when a single frame is longer than the duration.
    transform()->setLocalScale(to);
}
