/*
 * Swaps the main wool sprite between its sleeping and its standing picture and switches the
 * overlay objects on and off. Init has to come first, since the size queries go straight through
 * mWoolSizeController. For a baby it leaves the body, the renderer and the overlays empty, so the
 * Show methods find nothing to change.
 */
#include "Scripts/Sheep/States/LyingWool.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/SheepWoolPart.h"
#include "Scripts/Sheep/WoolSpriteProvider.h"

void LyingWool::Init(SceneObject& sheep)
{
    mWoolSizeController = sheep.Get<WoolSizeController>();
    mWoolSize = mWoolSizeController->GetWoolSize();
    if (sheep.Get<BaseAnimationController>()->isBaby())
        return;
    if (const SheepPartBody* body = sheep.Only<SheepPartBody>())
        mBody = body->object();
    // Inactive parts are searched too, so wool that is hidden at this moment is still found.
    for (SheepWoolPart* part : sheep.AllInChildren<SheepWoolPart>(Inactive::Include))
        if (part->woolPart == WoolSizeController::WoolPart::kPartWoolMain)
            mWoolRenderer = part->spriteRenderer();
    for (const SheepPartWoolOverlay* overlay : sheep.AllInChildren<SheepPartWoolOverlay>(Inactive::Include))
        mOverlays.emplace_back(overlay->object());
}

bool LyingWool::HasWool() const { return mWoolSizeController->GetWoolSize() != WoolSizeController::WoolSize::kSizeNone; }

bool LyingWool::TakeSizeChange()
{
    const WoolSizeController::WoolSize size = mWoolSizeController->GetWoolSize();
    // Stores the new size while comparing the old one, so a change is reported once: the first
    // call after it returns true, the next false.
    return std::exchange(mWoolSize, size) != size;
}

void LyingWool::ShowLying()
{
    if (!HasWool())
        return;
    ShowOverlays(false);
    // The flag lets the sprite be set on the first call only, though this runs every frame.
    // ShowStanding clears it, and the next lying then fetches a sprite for the size of that time.
    if (mWoolRenderer && !std::exchange(mShowsLying, true))
        mWoolRenderer->setSprite(GlobalGameObjects::WoolSpriteProvider()->GetSleepingSpriteForWoolSize(mWoolSizeController->GetWoolSize()));
}

void LyingWool::ShowStanding()
{
    mShowsLying = false;
    // Takes back any sideways or vertical shift of the body but keeps z.
    if (mBody)
        mBody->transform()->setLocalPosition({ 0, 0, mBody->transform()->localPosition().z });
    if (mWoolRenderer)
        mWoolRenderer->setSprite(GlobalGameObjects::WoolSpriteProvider()->GetSpriteForWoolSize(mWoolSizeController->GetWoolSize()));
}

void LyingWool::ShowOverlays(bool active) const
{
    for (const Ref<SceneObject>& overlay : mOverlays)
        if (overlay)
            overlay->setActive(active);
}
