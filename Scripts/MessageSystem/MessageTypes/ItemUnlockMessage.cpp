/*
 * Shows the icons one after the other on a bar with a glow and lets each fly to its target.
 * Initialize builds the parts and starts two routines: UpdateGlow turns the glow, while
 * UpdateMessage opens the bar, shows the icons, closes the bar and removes the message. Those
 * steps share mTimer, which works because each is awaited before the next begins. Derived kinds
 * change places, scales and the target by overriding the methods that the steps call.
 */
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/MessageSystem/MessageBar.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

#include <cmath>

const ComponentClass<ItemUnlockMessage> ItemUnlockMessage::registered = ComponentClass<ItemUnlockMessage>("ItemUnlockMessage").Base<ItemMessage>();

void ItemUnlockMessage::Initialize()
{
    // Icons can be destroyed while the message waits. They have to go before the check for none,
    // as the first icon is used below without another test.
    std::erase_if(mIcons, [](const Ref<SceneObject>& icon) { return !icon; });
    if (mIcons.empty())
        return RemoveObject();
    constexpr float kPadding = 0.05f;
    mRoot = SceneObject::Create("MessageRoot", object());
    mBackground = MessageBar::Create(*mRoot, kHeight);

    TextBox* text = MessageBar::CreateTitle(*mBackground, PopupConfiguration::RewardTextMaterial(), kzutil::Language::Get(mDescription));
    text->setWidth(40);
    // The smaller factor wins, so the title exceeds neither limit: one rendered 3.3 wide is scaled
    // by 0.5 at most.
    text->transform()->setLocalScale(Vector3::one() * std::min(1.65f / text->renderedWidth(), 0.55f * kHeight / text->renderedHeight()));
    mTitleSize = { text->renderedWidth(), text->renderedHeight() };
    mText = text->object()->parent();

    mGlow = SceneObject::Create("Glow", mBackground);
    mGlow->Add<SpriteRenderer>()->setSprite(PopupConfiguration::RewardGlow());
    const float glow = kHeight * GetGlowScaleFactor();
    // Divided by the sprite's own height, so the glow gets the wanted height whatever the size of
    // its picture.
    mGlow->transform()->setLocalScale(Vector3::one() * (glow / PopupConfiguration::RewardGlow()->size().y));
    for (const Ref<SceneObject>& icon : mIcons)
    {
        icon->SetParent(mBackground, Keep::Local);
        icon->transform()->setLocalScale({});
        icon->setActive(false);
    }
    // Measures the glow by its bounds while the root is still unscaled; Place scales it only
    // afterwards.
    PlaceElements(*mText, *mGlow, *mIcons.front(), kPadding);
    MessageBar::AddTap(*mRoot, { mTitleSize.x + glow + kPadding + 0.1f, 1.25f * kHeight, 0.1f }, { 0.05f, 0, 0 }, [this] { OnTapped(); });
    MessageBar::Place(*object(), *mRoot, 0.75f);
    StartRoutine(UpdateGlow());
    StartRoutine(UpdateMessage());
}

void ItemUnlockMessage::PlaceElements(SceneObject& text, SceneObject& glow, SceneObject& icon, float padding)
{
    const float glowWidth = glow.Get<SpriteRenderer>()->bounds().size().x;
    text.transform()->setLocalPosition({ (padding + glowWidth) / 2, 0, -0.1f });
    // Title and glow are centred as one block with the padding between them. A title of 1, a glow
    // of 0.4 and a padding of 0.05 put the text at 0.225 and the glow at -0.525, and the block
    // reaches from -0.725 to 0.725.
    const float x = -(mTitleSize.x + padding) / 2;
    glow.transform()->setLocalPosition({ x, 0, -0.05f });
    icon.transform()->setLocalPosition({ x, 0, -0.1f });
}

Vector3 ItemUnlockMessage::GetIconTargetPosition() const
{
    // Asked in every frame that an icon is shown, so a chest that moves is followed. Without one
    // the icon flies to the message itself.
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    return shop && shop->mChest ? shop->mChest->transform()->position() : transform()->position();
}

Vector3 ItemUnlockMessage::GetIconStartScale() const
{
    // Needs mIcon, so UpdateIcon has to run first. The longer side counts, and an icon without a
    // picture is taken as 1 by 1. The root's scale is put in because the icon no longer hangs
    // below the root by then.
    const auto* picture = mIcon->InChildren<SpriteRenderer>();
    const Vector2 size = picture && picture->sprite() ? picture->sprite()->size() : Vector2(1, 1);
    return Vector3::one() * (kHeight * ICON_SCALE_FACTOR * mRoot->transform()->localScale().x / std::max(size.x, size.y));
}

// Half a sine wave: 0.4 to the side in mid-flight and nothing at either end, so the icon still
// lands on its target.
Vector3 ItemUnlockMessage::GetIconAnimationOffset(float progress) const { return { 0.4f * std::sin(Maths::kPi * progress), 0, 0 }; }
// Starts at a third of the size and is full from a factor of 0.67 on; 0.5 gives 0.83. At 0 nothing
// is left, so the icon vanishes on landing.
Vector3 ItemUnlockMessage::UpdateScale(Vector3 defaultScale, float factor) const { return defaultScale * (factor > 0 ? Clamp01(0.33f + factor) : 0); }

void ItemUnlockMessage::UpdateIcon(SceneObject& icon)
{
    // The icon before this one is only put to sleep. It stays below the message and ends with it.
    if (mIcon)
    {
        icon.transform()->setPosition(mIcon->transform()->position());
        mIcon->setActive(false);
    }
    mIcon = &icon;
    icon.setActive(true);
    icon.SetParent(object());
    icon.transform()->setLocalScale(Vector3::one());
}

// ---------------------------------------------------------------- How it goes

Routine ItemUnlockMessage::UpdateMessage()
{
    co_await FadeBackgroundAndMoveText();
    co_await FadeIcon();
    co_await FadeOut();
    RemoveObject();
}

Routine ItemUnlockMessage::UpdateGlow()
{
    // Has no end of its own, so UpdateMessage couldn't await it. Time stands still in a pause, and
    // the glow goes on from the same angle.
    for (float time = 0;; co_await NextFrame())
        if (!mPaused)
        {
            time += RealTimesystem::RealDeltaTime();
            mGlow->transform()->setLocalRotation(Quaternion::Euler(0, 0, -7 * time));
        }
}

// The title comes from the right and swings about its place.
Routine ItemUnlockMessage::FadeBackgroundAndMoveText()
{
    constexpr float kDuration = 0.6f;
    // The final place and the glow's scale are read before the parts are moved to their start;
    // later they would be lost.
    const Vector3 target = mText->transform()->localPosition();
    const Vector3 start = { (MessageBar::Width() + mTitleSize.x) / 2, target.y, target.z };
    const Vector3 glow = mGlow->transform()->localScale();
    Sound::Play("Popup", { .variation = "ItemUnlockedBarAppears" });
    mGlow->transform()->setLocalScale({});
    mText->transform()->setLocalPosition(start);
    mBackground->transform()->setLocalScale({ 1, 0, 1 });
    for (mTimer = 0; mTimer < kDuration; co_await NextFrame())
    {
        // This still passes the wait in the loop's head, so a pause takes frames but adds nothing
        // to mTimer.
        if (mPaused)
            continue;
        mTimer += RealTimesystem::RealDeltaTime();
        const float part = Clamp01(mTimer / kDuration);
        mBackground->transform()->setLocalScale({ 1, part < 0.5f ? std::sin(part * Maths::kPi) : 1, 1 });
        // The title arrives at half time, where both formulas give the target. Then it swings ever
        // less: after 0.35 seconds part is 0.583, the sine is 1 and the title is 0.417 to the
        // left.
        mText->transform()->setLocalPosition(
            part < 0.5f ? Lerp(start, target, 2 * part) : target - Vector3((1 - part) * std::sin((part - 0.5f) * 6 * Maths::kPi), 0, 0));
    }
    mGlow->transform()->setLocalScale(glow);
}

Routine ItemUnlockMessage::FadeIcon()
{
    constexpr float kAppearing = 0.25f;
    constexpr float kFlight = 0.66f;
    const Vector3 glowScale = mGlow->transform()->localScale();
    // Read once, before the loop: the glow flies along with each icon, and the next one would
    // otherwise start at the last target.
    const Vector3 place = mGlow->transform()->position();
    auto* glow = mGlow->Get<SpriteRenderer>();
    const auto count = static_cast<float>(mIcons.size());
    // The more icons, the less time for each: 2.7 seconds for one, 2.1 for three, 1.5 from five
    // up. Even that is longer than appearing and flight together, so the two don't overlap.
    const float duration = 3 - 1.5f * std::min(count / 5, 1.f);
    for (size_t i = 0; i < mIcons.size(); ++i)
    {
        if (!mIcons[i])
            continue;
        UpdateIcon(*mIcons[i]);
        const bool isOnly = mIcons.size() == 1;
        // Several icons sound like a rising scale, each a semitone above the last; the third has a
        // pitch of about 1.12.
        Sound::Play(isOnly ? "RewardItemAppears" : "RewardItemAppearsRepeat", { .pitch = isOnly ? 1 : std::pow(1.05946f, static_cast<float>(i)) });
        const Vector3 iconScale = GetIconStartScale();
        for (mTimer = 0; mTimer < duration && mIcon; co_await NextFrame())
        {
            if (mPaused)
                continue;
            mTimer += RealTimesystem::RealDeltaTime();
            // Stays 0 until the last 0.66 seconds. A single icon leaves at 2.04 and is at 0.5
            // after 2.37 seconds, when its factor has fallen from 1 to 0.29.
            const float flown = Clamp01((mTimer - (duration - kFlight)) / kFlight);
            const float factor = mTimer < kAppearing ? std::sin(mTimer / kAppearing * Maths::kPi / 2) : 1 - std::sin(flown * Maths::kPi / 2);
            const Vector3 target = GetIconTargetPosition();
            const Vector3 now = flown > 0 ? Lerp(place, target, std::sin(flown * Maths::kPi / 2)) + GetIconAnimationOffset(flown) : place;
            mGlow->transform()->setPosition({ now.x, now.y, flown > 0 ? target.z : place.z });
            mIcon->transform()->setPosition({ now.x, now.y, (flown > 0 ? target.z : place.z) - 0.1f });
            // The glow is gone by the middle of the flight and is full again for the next icon.
            glow->setColor(Color::white().WithAlpha(std::max(1 - 2 * flown, 0.f)));
            mGlow->transform()->setLocalScale(UpdateScale(glowScale, factor));
            mIcon->transform()->setLocalScale(UpdateScale(iconScale, factor));
            // From the second icon on the title swells by up to a tenth while the icon appears.
            const float pulse = i > 0 && mTimer < kAppearing ? 1 + 0.1f * std::sin(mTimer / kAppearing * Maths::kPi) : 1;
            mText->transform()->setLocalScale(Vector3::one() * pulse);
        }
    }
    // Glow and icon vanish before OnMessageFinished, without a frame between, so what that shows
    // can take the icon's place.
    mGlow->transform()->setLocalScale({});
    if (mIcon)
        mIcon->transform()->setLocalScale({});
    OnMessageFinished();
}

Routine ItemUnlockMessage::FadeOut()
{
    constexpr float kDuration = 0.3f;
    for (mTimer = 0; mTimer < kDuration; co_await NextFrame())
    {
        mTimer += RealTimesystem::RealDeltaTime();
        // Half a cosine wave closes the bar from 1 to 0, with 0.5 reached after 0.15 seconds.
        mBackground->transform()->setLocalScale({ 1, 0.5f + 0.5f * std::cos(Maths::kPi * Clamp01(mTimer / kDuration)), 1 });
    }
}

void ItemUnlockMessage::PauseMessage() { SetPaused(true); }
void ItemUnlockMessage::UnpauseMessage() { SetPaused(false); }

void ItemUnlockMessage::SetPaused(bool paused)
{
    mPaused = paused;
    // The icon on show hangs below the message and not below the root, so it has to be switched
    // separately.
    for (const Ref<SceneObject>& part : { mRoot, mIcon })       // none, when there was nothing to tell
        if (part)
            part->setActive(!paused);
}
