/*
 * Builds a sheep counter out of a progress bar, an icon and a text with its shadow, all under one
 * root, and slides that root in and out at the right edge of the screen. Start creates the parts
 * first, since the end positions are worked out from the icon's bounds. From then on the flock's
 * event refreshes number and bar, and the events of Config recompute both end positions. Hiding is
 * counted: the counter alone decides which end is the target, and a single Slide routine moves the
 * root towards it.
 */
#include "Scripts/Sheep/Flock/FlockSizeDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"

const ComponentClass<FlockSizeDisplay> FlockSizeDisplay::registered = ComponentClass<FlockSizeDisplay>("FlockSizeDisplay")
    .Field("icon", &FlockSizeDisplay::icon)
    .Field("textMaterial", &FlockSizeDisplay::textMaterial)
    .Field("textShadowMaterial", &FlockSizeDisplay::textShadowMaterial)
    .Field("progressbarForegroundA", &FlockSizeDisplay::progressbarForegroundA)
    .Field("progressbarForegroundB", &FlockSizeDisplay::progressbarForegroundB)
    .Field("progressbarBackground", &FlockSizeDisplay::progressbarBackground)
    .Field("progressbarTrack", &FlockSizeDisplay::progressbarTrack)
    .Field("progressbarMaterial", &FlockSizeDisplay::progressbarMaterial);

// ---------------------------------------------------------------- What it consists of

void FlockSizeDisplay::Start()
{
    // The root comes first because bar, icon and text are all attached to it.
    mRoot = SceneObject::Create("FlockDisplayRoot");
    mRoot->setLayer(LayerID::UI);
    mRoot->Add<BoxCollider>()->setSize({ PROGRESSBAR_SIZE.x + HEIGHT, HEIGHT, 0 });        // for those who look for a free place
    CreateProgressbar();
    CreateIcon();
    CreateText();
    // Scaled before the positions are computed: UpdateTargetPosition multiplies the bar's size by
    // the scale, but takes the icon's bounds as they are.
    mRoot->transform()->setLocalScale(Vector3::one() * ScreenData::densityScale());
    UpdateTargetPosition();
    Config::OnAdsEnabled.Add(this, &FlockSizeDisplay::UpdateTargetPosition);
    Config::OnAdsDisabled.Add(this, &FlockSizeDisplay::UpdateTargetPosition);
    Config::OnLayoutChanged.Add(this, &FlockSizeDisplay::UpdateTargetPosition);

    // Without a flock the display stays in place and keeps the "0" from CreateText.
    mFlock = GlobalGameObjects::FlockManager();
    if (!mFlock)
        return;
    mFlock->OnSheepAmountChanged.Add(this, &FlockSizeDisplay::OnSheepAmountChanged);
    // The event only tells of later changes, so the first count is fetched by hand.
    OnSheepAmountChanged();
}

// The glass lies in front of the filling.
void FlockSizeDisplay::CreateProgressbar()
{
    mProgressbar = ProgressBar::Create({}, PROGRESSBAR_SIZE, progressbarBackground, progressbarForegroundA, progressbarForegroundB, 0, 1, 0.5f,
        progressbarMaterial, false, false, { 0, 0.0035f, 0 });
    mProgressbar->transform()->SetParent(mRoot, Keep::Local);
    mProgressbar->SetDepth(0, 0.1f, 0.05f);
    mProgressbar->SetLayer(LayerID::UI);
    mProgressbar->AddTrack(progressbarTrack);
}

void FlockSizeDisplay::CreateIcon()
{
    SceneObject* picture = SceneObject::Create("FlockSizeIcon", mRoot);
    picture->setLayer(LayerID::UI);
    mIconRenderer = picture->Add<SpriteRenderer>();
    mIconRenderer->setSprite(icon);
    // Brings a picture of any size to HEIGHT: one that is 1.1 high is scaled by 0.2. Without a
    // picture there is no size to divide by, and the scale stays as it is.
    if (icon)
        picture->transform()->setLocalScale(Vector3::one() * (HEIGHT / icon->size().y));
    // Centres the icon on the left end of the bar, at x = -0.2625.
    picture->transform()->setLocalPosition({ -0.5f * PROGRESSBAR_SIZE.x, 0, -0.1f });
}

void FlockSizeDisplay::CreateText()
{
    SceneObject* text = SceneObject::Create("FlockSize_Text", mRoot);
    text->setLayer(LayerID::UI);
    text->transform()->setLocalScale(Vector3::one() * 0.08f);
    text->transform()->setLocalPosition({ 0.03f, 0.0035f, -0.2f });
    mSheepAmountDisplay = Helper::CreateText(*text, textMaterial, "0");
    mSheepAmountDisplayShadow = Helper::CreateTextShadow(*mSheepAmountDisplay, textShadowMaterial, { 0.003f, -0.003f }, -0.2f);
}

// Needs mFlock, so Start subscribes it only after the check for one.
void FlockSizeDisplay::OnSheepAmountChanged()
{
    const int count = mFlock->GetSheepCount();
    for (TextBox* text : { mSheepAmountDisplay.get(), mSheepAmountDisplayShadow.get() })
        text->setText(std::to_string(count));
    // Both numbers become floats before the division: 12 sheep of 48 give 0.25, where integers
    // would give 0. The lower bound of 1 prevents a division by zero.
    mProgressbar->SetValue(static_cast<float>(count) / static_cast<float>(std::max(mFlock->maxSheep(), 1)));
}

// ---------------------------------------------------------------- Where it is

void FlockSizeDisplay::EnableFlocksizeDisplay()
{
    // Stops at 0, so a surplus Enable can't cancel a later Disable.
    mHideCounter = std::max(mHideCounter - 1, 0);
    MoveDisplay();
}

void FlockSizeDisplay::DisableFlocksizeDisplay()
{
    // Requests add up: after two of them the display returns only with the second Enable.
    ++mHideCounter;
    MoveDisplay();
}

void FlockSizeDisplay::UpdateTargetPosition()
{
    static constexpr float kDepth = -0.25f;
    static constexpr float kMargin = 0.05f;
    static constexpr float kTopMargin = 0.08f;
    const float scale = ScreenData::densityScale();
    const Vector3 half = mIconRenderer->bounds().extents;
    const Vector3 inner = ScreenHelper::GetScreenUpperRightCorner(true, true);
    const Vector3 outer = ScreenHelper::GetScreenUpperRightCorner(false, true);
    const float y = inner.y - half.y - kTopMargin;
    // The root is the middle of the bar. At scale 1 it sits 0.2625 + 0.05 = 0.3125 to the left of
    // the inner corner.
    mPositionVisible = { inner.x - (0.5f * PROGRESSBAR_SIZE.x + kMargin) * scale, y, kDepth };
    // Far enough out for the icon too, which sticks out to the left of the bar: with half.x = 0.11
    // the root is 0.5325 to the right of the outer corner.
    mPositionHidden = { outer.x + (0.5f * PROGRESSBAR_SIZE.x + 2 * half.x + kMargin) * scale, y, kDepth };
    // Jumps there without sliding. A Slide under way then finds itself at its target and ends.
    mRoot->transform()->setPosition(TargetPosition());
}

void FlockSizeDisplay::MoveDisplay()
{
    // Before Start there is no root, so only the counter changes and Start places the display
    // accordingly. While a Slide runs no second one is started, as the first picks up the new
    // target itself.
    if (mRoot && !std::exchange(mIsMoving, true))
        StartRoutine(Slide());
}

// The target is asked for in each frame: the display turns back when it's called in or sent away on its way.
Routine FlockSizeDisplay::Slide()
{
    static constexpr float kSpeed = 2;
    Transform& place = *mRoot->transform();
    // The exact comparison works because MoveTowards ends on the target itself instead of passing
    // it.
    while (place.position().x != TargetPosition().x)
    {
        const float x = MoveTowards(place.position().x, TargetPosition().x, kSpeed * RealTimesystem::RealDeltaTime());
        place.setPosition({ x, mPositionVisible.y, mPositionVisible.z });
        co_await NextFrame();
    }
    // Only now may MoveDisplay start another Slide.
    mIsMoving = false;
}
