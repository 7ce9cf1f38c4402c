/*
 * Paints the listed renderers and reports the same colour to the ColorizableObject as their own,
 * so that light and shade are worked out from the paint. ChangeColor fades to a new colour in a
 * routine, while Start, OnLoad and Reset put on the stored one at once. All of them end in the
 * SetColor that takes a Color.
 */
#include "Scripts/World/ColorZones/ColorTarget.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/CustomColor.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Sheep/ItemEffectController.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"

const ComponentClass<ColorTarget> ColorTarget::registered = ComponentClass<ColorTarget>("ColorTarget")
    .Interface<Highlightable>()
    .Interface<ISavegameSerializeable>()
    .Interface<IResetable>()
    .Field("targetRenderer", &ColorTarget::targetRenderer)
    .Field("trigger", &ColorTarget::trigger)
    .Field("solvesChallenges", &ColorTarget::solvesChallenges)
    .Field("targetColor", &ColorTarget::mTargetColor)
    .Saved("targetColor", &ColorTarget::targetColor, &ColorTarget::setTargetColor);

void ColorTarget::Start() { SetColor(mTargetColor); }
void ColorTarget::OnLoad(const AttributeKinds&) { SetColor(mTargetColor); }
int ColorTarget::GetHighlightMask() const { return mColorAction ? 0 : HighlightProperties::HIGHLIGHT_COLOR; }

void ColorTarget::Reset()
{
    // Never painted, so mDefaultColor has not been filled in and must not be used.
    if (firstChange)
        return;
    mTargetColor = mDefaultColor;
    SetColor(mTargetColor);
}

void ColorTarget::setTargetColor(SheepColor color)
{
    // Only the first change stores the default: after two paintings Reset still returns to the
    // colour before both. Loading a savegame comes through here too and counts as a change.
    if (firstChange)
        mDefaultColor = mTargetColor;
    firstChange = false;
    mTargetColor = color;
}

void ColorTarget::SetColor(SheepColor color) { SetColor(CustomColor::GetColor(color)); }

void ColorTarget::SetColor(Color color)
{
    auto* colorizable = InChildren<ColorizableObject>(Inactive::Include);
    // Without a ColorizableObject the renderers are not painted either.
    if (!colorizable)
        return;
    for (const Ref<SpriteRenderer>& renderer : targetRenderer)
        if (renderer)
        {
            renderer->setColor(color);
            colorizable->UpdateDefaultColorForRenderer(renderer, color);
        }
    // Puts light and shade back on, as setColor above wrote the bare paint.
    colorizable->UpdateColor(false);
}

void ColorTarget::ChangeColor(ItemEnum itemIdentifier, SheepColor color)
{
    // Two fades at once would overwrite each other's colours frame by frame.
    StopRoutine(mColorAction);
    mColorAction = StartRoutine(ChangeColorOverTime(color));
    if (auto* animator = InChildren<Animator>(Inactive::Include); animator && !trigger.empty())
        animator->SetTrigger(trigger);
    if (auto* effects = Get<ItemEffectController>())
        effects->PlayItemEffect("item_brush_man", { 0, 0, -0.05f }, CustomColor::GetColor(color), { "fx7_sprite" });
    ReportChallenges(solvesChallenges, 1, itemIdentifier, transform()->position() + Checkmark::OFFSET_SHEEP);
}

Routine ColorTarget::ChangeColorOverTime(SheepColor color)
{
    static constexpr float kDuration = 2;
    // Must be read before setTargetColor replaces it. If an earlier fade was cut short, this is
    // the colour it was heading for, not the one on show.
    const Color from = CustomColor::GetColor(mTargetColor);
    const Color to = CustomColor::GetColor(color);
    setTargetColor(color);
    for (float remaining = kDuration; remaining > 0; co_await EndOfFrame())
    {
        remaining -= Time::DeltaTime();
        // With 0.5 seconds remaining the share is 1 - 0.5 / 2 = 0.75.
        SetColor(Lerp(from, to, 1 - remaining / kDuration));
    }
}
