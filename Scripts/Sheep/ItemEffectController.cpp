/*
 * Plays named animations on a single effect object below the sheep and keeps it in place until
 * they are over. The public variants all go through Play, which replaces whatever is running, and
 * some tint the effect afterwards. Follow then moves the object in each frame until the animator
 * is back at its empty state, and hides it. Stopping takes the same way: it only sends the
 * animator to that state and leaves the hiding to Follow. If the prefab can't be loaded, the
 * component removes itself.
 */
#include "Scripts/Sheep/ItemEffectController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/SheepWoolPart.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/World/ColorZones/ColorizableItemEffect.h"

const ComponentClass<ItemEffectController> ItemEffectController::registered =
    ComponentClass<ItemEffectController>("ItemEffectController").Interface<IPoolable>();

static constexpr const char* kNothing = "item_none";            // what the animator returns to
// For this long the empty state doesn't count as the end, because the animator may not have left
// it yet right after Play.
static constexpr float kStartsWithin = 0.1f;                    // seconds

void ItemEffectController::Start()
{
    auto* effects = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "prefab_sheep_itemfx");
    if (!effects)
    {
        Extensions::Log(*this, true, "Unable to load ItemFX Prefab, Item Effects wont be visible");
        return Destroy(this);
    }
    itemFXInstance = Copy(effects, object());
    itemFXInstance->transform()->setLocalPosition({});
    mItemFXAnimator = itemFXInstance->Get<Animator>();
    mColorizer = itemFXInstance->Get<ColorizableItemEffect>();
    const Vector3 scale = itemFXInstance->transform()->localScale();
    // Only the size is kept, without signs, as SetScale decides anew about mirroring in each
    // frame.
    mDefaultScale = { std::abs(scale.x), std::abs(scale.y), std::abs(scale.z) };
    itemFXInstance->setActive(false);
    // Whatever the sheep starts to do next, the effect of its previous state ends.
    if (auto* machine = Get<SheepStateMachine>())
        machine->OnStateChanged.Add(this, &ItemEffectController::StopItemEffect);
}

// ---------------------------------------------------------------- Playing

void ItemEffectController::PlayItemEffect(const std::string& name, Vector3 offset, bool keepDirection)
{
    Play(name, offset, nullptr, keepDirection);
}

void ItemEffectController::PlayItemEffect(const std::string& name, Vector3 offset, WoolPart woolPart)
{
    Play(name, offset, FindWoolPart(woolPart));
}

void ItemEffectController::PlayItemEffect(const std::string& name, Vector3 offset, Color color, const std::vector<std::string>& parts)
{
    Play(name, offset, nullptr);
    // Must follow Play, which takes off the previous colour and would remove this one as well.
    Tint(color, parts);
}

void ItemEffectController::PlayItemEffect(const std::string& name, Vector3 offset, WoolPart woolPart, Color color,
    const std::vector<std::string>& parts)
{
    Play(name, offset, FindWoolPart(woolPart));
    Tint(color, parts);
}

Transform* ItemEffectController::FindWoolPart(WoolPart woolPart) const
{
    // Searches inactive parts too, so a part that is switched off can still serve as an anchor.
    for (const SheepWoolPart* part : object()->AllInChildren<SheepWoolPart>(Inactive::Include))
        if (part->woolPart == woolPart)
            return part->transform();
    const SheepPartBody* body = object()->InChildren<SheepPartBody>();      // a lamb's wool is one piece, the first on its body
    const SpriteRenderer* wool = body ? body->InChildren<SpriteRenderer>() : nullptr;
    // Null is a valid result: Follow then uses the sheep itself.
    return wool ? wool->transform() : nullptr;
}

void ItemEffectController::Play(const std::string& name, Vector3 offset, Transform* anchor, bool keepDirection)
{
    if (!itemFXInstance)
        return;
    // The object is shared by all effects, so the tint of an interrupted one would otherwise show
    // on the next.
    ResetColor();
    mAnchor = anchor;
    mOffset = offset;
    mKeepDirection = keepDirection;
    itemFXInstance->setActive(true);
    mItemFXAnimator->Play(name);
    // Two routines would pull the same object to different places, and the older could hide the
    // newer effect.
    StopRoutine(mFollowing);
    mFollowing = StartRoutine(Follow());
}

void ItemEffectController::Tint(Color color, const std::vector<std::string>& parts)
{
    if (!mColorizer)
        return;
    mColorizer->SetSecondaryColor(color, parts);
    // Set only when there is a colorizer, which is why ResetColor can use it without a check.
    mResetColor = true;
}

void ItemEffectController::ResetColor()
{
    // The flag is cleared as it is read, so a second call in a row does nothing.
    if (std::exchange(mResetColor, false))
        mColorizer->ResetColors();
}

void ItemEffectController::StopItemEffect()
{
    if (itemFXInstance && itemFXInstance->active())
        mItemFXAnimator->Play(kNothing);
}

float ItemEffectController::GetEffectLength(const std::string& name) const
{
    if (!itemFXInstance || !itemFXInstance->active())
        return 0;
    const Animator::State state = mItemFXAnimator->Current();
    // The length is known only while that very state plays. For another name, or once the animator
    // has moved on, it is 0.
    return state.Is(name) ? state.length : 0;
}

// ---------------------------------------------------------------- Following the sheep

void ItemEffectController::SetScale()
{
    // The object is a child of the sheep and inherits its mirroring. A negative x of its own
    // cancels that, as -1 times -1 is 1, so the effect keeps its direction.
    const bool mirrored = mKeepDirection && transform()->localScale().x < 0;
    itemFXInstance->transform()->setLocalScale({ mirrored ? -mDefaultScale.x : mDefaultScale.x, mDefaultScale.y, mDefaultScale.z });
}

Routine ItemEffectController::Follow()
{
    for (float time = 0; time < kStartsWithin || !mItemFXAnimator->Current().Is(kNothing); time += Time::DeltaTime())
    {
        const Transform* anchor = mAnchor ? mAnchor.get() : transform();
        // The position is set in the world, where the sheep's mirroring has no effect on the
        // offset. It is applied by hand: an x of 0.3 becomes -0.3 on a mirrored sheep.
        const float side = transform()->localScale().x < 0 ? -1 : 1;
        SetScale();
        itemFXInstance->transform()->setPosition(anchor->position() + Vector3(side * mOffset.x, mOffset.y, mOffset.z));
        co_await NextFrame();
    }
    Hide();
}

void ItemEffectController::Hide()
{
    // Comes before the object is switched off, so that it goes to rest in its own colours.
    ResetColor();
    if (itemFXInstance)
        itemFXInstance->setActive(false);
}
