/*
 * Keeps the pictures of a sheep in step with the size of its wool. OnCreated gathers the renderers
 * of the children, switched off, into one map by size and one by part, and ShowNewSize then turns
 * them on and off. SetWoolSize notes the request in mNewWoolSize and shows it at once, or starts a
 * routine that does so partway through the animation. Until then mWoolSize names the old size,
 * which ShowNewSize needs to find the overlay it must hide.
 */
#include "Scripts/Sheep/WoolSizeController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/SheepAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/SheepWoolPart.h"
#include "Scripts/Sheep/SheepWoolSprite.h"
#include "Scripts/Sheep/WoolSpriteProvider.h"
#include "Scripts/World/ColorZones/ColorizableSheep.h"

#include <algorithm>

using enum WoolSizeController::WoolSize;
using enum WoolSizeController::WoolPart;

static const EnumNames<WoolSizeController::WoolSize> sizeNames(WoolSizeController::WoolSizeMembers);
static const EnumNames<WoolSizeController::WoolPart> partNames(WoolSizeController::WoolPartMembers);
static const EnumNames<WoolSizeController::WoolLayout> layoutNames(WoolSizeController::WoolLayoutMembers);

const ComponentClass<WoolSizeController> WoolSizeController::registered = ComponentClass<WoolSizeController>("WoolSizeController");

// The sizes at which a part is seen.
static const struct
{
    // Both ends count: the thighs, from kSizeNone to kSizeSmall, are seen at 0, 1 and 2 and gone
    // at 3.
    WoolSizeController::WoolPart part;
    WoolSizeController::WoolSize from;
    WoolSizeController::WoolSize to;
} shownParts[] = {
    { kPartNeck, kSizeNone, kSizeNone },
    { kPartShoulder, kSizeNone, kSizeNone },
    { kPartBody, kSizeNone, kSizeNone },
    { kPartLegLeftBackThigh, kSizeNone, kSizeSmall },
    { kPartLegLeftFrontThigh, kSizeNone, kSizeSmall },
    { kPartWoolMain, kSizeMinimum, kSizeMaximum },
    { kPartWool1, kSizeMaximum, kSizeMaximum },
    { kPartWool2, kSizeMaximum, kSizeMaximum },
    { kPartWool3, kSizeMaximum, kSizeMaximum },
};

void WoolSizeController::OnCreated()
{
    for (SheepWoolSprite* sprite : object()->AllInChildren<SheepWoolSprite>(Inactive::Include))
    {
        const auto layer = sprite->woolLayout == WoolLayout::kFront ? &WoolRenderer::mFront : &WoolRenderer::mBack;
        sprite->spriteRenderer()->setEnabled(false);
        mWoolOverlay[sprite->woolSize].*layer = sprite->spriteRenderer();
        if (sprite->woolSize == kSizeBig)           // the largest one looks the same, unless it has its own
            mWoolOverlay[kSizeMaximum].*layer = sprite->spriteRenderer();
    }
    for (SheepWoolPart* part : object()->AllInChildren<SheepWoolPart>(Inactive::Include))
    {
        part->spriteRenderer()->setEnabled(false);
        mWoolPart[part->woolPart] = part->spriteRenderer();
    }
    mAnimationController = Get<SheepAnimationController>();
}

void WoolSizeController::OnActivated()
{
    // With the old size forgotten, the request below can't be dropped as a repeat, so the pictures
    // are set even if the sheep was at kSizeMinimum already.
    mWoolSize = mNewWoolSize = kSizeNone;
    SetWoolSize(kSizeMinimum, false);
}

// Hides the overlay of the last size; OnActivated resets mWoolSize without a look at it, and would
// leave it on.
void WoolSizeController::OnDeactivated() { SetWoolSize(kSizeMinimum, false); }

float WoolSizeController::SetWoolSize(WoolSize newSize, bool showAnimation)
{
    if (newSize == mWoolSize)
        return 0;
    mNewWoolSize = newSize;
    if (!showAnimation || !mAnimationController)
    {
        ShowNewSize();
        return 0;
    }
    const float duration = mAnimationController->GetAnimationDuration(Animations::FullBodySize);
    mAnimationController->PlayAnimation(Animations::FullBodySize);
    // An animation of 2 seconds changes the wool after 1.1. The routine reads mNewWoolSize only
    // when it wakes, so a request made meanwhile is the one it shows.
    StartRoutine(ShowNewSizeAfter(0.55f * duration));
    return duration;
}

float WoolSizeController::IncreaseWoolsize()
{
    // At kSizeMaximum the step to 6 is brought back to 5, which SetWoolSize takes for no change:
    // no animation, and 0 comes back.
    return SetWoolSize(std::min(static_cast<WoolSize>(static_cast<int>(mWoolSize) + 1), kSizeMaximum), true);
}

float WoolSizeController::DecreaseWoolsize(bool showAnimation)
{
    return SetWoolSize(std::max(static_cast<WoolSize>(static_cast<int>(mWoolSize) - 1), kSizeNone), showAnimation);
}

Routine WoolSizeController::ShowNewSizeAfter(float seconds)
{
    co_await Seconds(seconds);
    ShowNewSize();
}

void WoolSizeController::ShowNewSize()
{
    // Hide first, then show: kSizeBig and kSizeMaximum may share a renderer, and the other order
    // would leave it off.
    mWoolOverlay[mWoolSize].SetEnabled(false);
    mWoolOverlay[mNewWoolSize].SetEnabled(true);
    for (const auto& [part, from, to] : shownParts)
        if (SpriteRenderer* renderer = mWoolPart[part])
            renderer->setEnabled(from <= mNewWoolSize && mNewWoolSize <= to);

    SpriteRenderer* wool = mWoolPart[kPartWoolMain];
    const WoolSpriteProvider* pictures = GlobalGameObjects::WoolSpriteProvider();
    if (wool && pictures)
        wool->setSprite(pictures->GetSpriteForWoolSize(mNewWoolSize));
    // Comes after the overlays are switched, as hiding the old one needs the old size.
    mWoolSize = mNewWoolSize;
    if (ColorizableSheep* color = Get<ColorizableSheep>())
        color->UpdateColor(true);                   // what shows now has the wool's colour, too
}
