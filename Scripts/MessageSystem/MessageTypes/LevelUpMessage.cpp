/*
 * Shows the title of a new level among bubbles, then makes way for the items that the level has
 * unlocked. Initialize builds the parts below mRoot and starts UpdateMessage, which pops the title
 * in, holds it, moves it up and hands over to FadeOut. A tap stops that routine and goes straight
 * to FadeOut; mIsRemoving keeps the two ways from both ending the message. FadeOut passes the
 * icons on to an ItemUnlockMessage before the object is removed. The title's motion runs through
 * Animate, in real time.
 */
#include "Scripts/MessageSystem/MessageTypes/LevelUpMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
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
#include "Scripts/General/SceneManager.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Player/PlayerStats.h"

#include <cmath>

const ComponentClass<LevelUpMessage> LevelUpMessage::registered = ComponentClass<LevelUpMessage>("LevelUpMessage").Base<ItemMessage>();

// From 0 to 1, slower and slower.
static float Settle(float part) { return Clamp01(std::sin(part * Maths::kPi / 2)); }

void LevelUpMessage::Initialize()
{
    for (const Ref<SceneObject>& icon : mIcons)
        if (icon)
            icon->setActive(false);                     // their turn comes at the end
    mRoot = SceneObject::Create("MessageRoot", object());
    mLevelText = CreateLevelText(0.425f);
    // Measured before the root gets its own scale, so that it can serve for lengths below the
    // root: the bubbles and the tap area are laid out from it.
    const Vector3 size = mLevelText->Find("Main")->Get<TextBox>()->bounds().size();
    CreateBubbles(size, 5, 0.125f, 0.075f);
    AddInput(size);
    mRoot->transform()->setLocalScale(Vector3::one() * (ScreenData::densityScale() * Config::GetAvailableScreenHeight(true)));
    transform()->setPosition(PlaceOnScreen(0.5f));
    // This comes after the parts are made, because it reaches those that exist by now; a part
    // added later would need its layer and sorting order set by itself.
    mRoot->SetLayer(LayerID::UI, true);
    for (Renderer* part : mRoot->AllInChildren<Renderer>())
        part->setSortingOrder(1);                       // narrow screens have the open shop's tabs there
    // The handle is kept for OnTapped, which has to stop the routine.
    mUpdateAction = StartRoutine(UpdateMessage());
}

SceneObject* LevelUpMessage::CreateLevelText(float height)
{
    constexpr float kWidth = 2.5f;
    SceneObject* title = SceneObject::Create("LevelText", mRoot);
    TextBox* text = Helper::CreateText(*SceneObject::Create("Main", title), PopupConfiguration::RewardTitleMaterial(), kzutil::Language::Get("T_LEVELUP_TITLE"));
    text->setColor(Color::white());
    const Vector3 size = text->meshBounds().size();
    // The smaller factor wins, so a long translation shrinks to the width instead of running over
    // it. A text of 10 by 1 gets min(0.425 / 1, 2.5 / 10) = 0.25, and ends up 2.5 wide and 0.25
    // high.
    text->transform()->setLocalScale(Vector3::one() * std::min(height / size.y, kWidth / size.x));
    text->transform()->setLocalPosition({ 0, 0, -0.05f });
    const PopupProvider* look = GlobalGameObjects::PopupProvider();
    Helper::CreateTextBackground(*text, look->materialBackground, 0);
    Helper::CreateTextShadow(*text, look->materialShadow, { 0, -0.04f }, 0)->transform()->Translate({ 0, 0, 0.01f });
    return title;
}

// Side by side before the title, each anywhere in its place.
void LevelUpMessage::CreateBubbles(Vector3 size, int amount, float maxHeight, float minHeight)
{
    Sprite* sprite = PopupConfiguration::TransparentBubble();
    // With a title 2.5 wide and 5 bubbles, a strip is 0.4 wide: the first goes from -1 to -0.6,
    // the last from 0.6 to 1. A tenth of the title stays free at both ends.
    const float width = 0.8f * size.x / static_cast<float>(amount);
    for (int i = 0; i < amount; ++i)
    {
        SceneObject* bubble = SceneObject::Create("Bubble_0" + std::to_string(i), mRoot);
        bubble->Add<SpriteRenderer>()->setSprite(sprite);
        bubble->transform()->setLocalScale(Vector3::one() * (Random::Float(minHeight, maxHeight) / sprite->size().y));
        const float left = -0.4f * size.x + static_cast<float>(i) * width;
        bubble->transform()->setLocalPosition({ Random::Float(left, left + width), Random::Float(-size.y / 2, size.y / 2), -0.1f });
        // Started last, since UpdateBubble takes the position and scale it finds as the ones to
        // move around and grow to.
        StartRoutine(UpdateBubble(bubble));
    }
}

Vector3 LevelUpMessage::PlaceOnScreen(float height)
{
    // The banner's height is taken off first. With a screen of 1000, a banner of 100 and a height
    // of 0.5, the point lies at 450.
    const float free = static_cast<float>(Screen::Height()) - Config::GetAdHeight(true);
    return GlobalGameObjects::UICamera()->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, free * height, 0.75f });
}

void LevelUpMessage::AddInput(Vector3 size)
{
    // A little larger than the text, and on the title rather than on "Main", so that the tap area
    // follows the title when it is moved and scaled.
    mLevelText->Add<BoxCollider>()->setSize({ 1.05f * size.x, 1.05f * size.y, 0.1f });
    mLevelText->Add<ModularInputHandler>();
    auto* button = mLevelText->Add<ButtonInputHandler>();
    button->ShouldBounce(false);
    button->UseHitAction(true);
    button->OnInputEnd.Add(this, &LevelUpMessage::OnTapped);
}

// ---------------------------------------------------------------- How it goes

Routine LevelUpMessage::Animate(float seconds, bool whilePaused, std::function<void(float)> show)
{
    for (float time = 0; time < seconds; co_await NextFrame())
    {
        // A paused frame adds nothing to the time, so the motion later goes on from where it
        // stopped.
        if (mPaused && !whilePaused)
            continue;
        // Cut off at the end, so that the last call shows exactly 1 and no motion stops just short
        // of its goal.
        time = std::min(time + RealTimesystem::RealDeltaTime(), seconds);
        show(time / seconds);
    }
}

Routine LevelUpMessage::UpdateMessage()
{
    TriggerAnimation();
    co_await Animate(0.3f, true, [this](float part) {
        // Used for the second half, when the title has reached its full size. It swings around 1
        // and calms down: 1 at 0.5, 1.2 at 0.6, 0.9 at 0.8 and 1 again at the end, so there is no
        // jump at either side.
        const float wobble = 1 + (1 - part) * 0.5f * std::sin((part - 0.5f) * 5 * Maths::kPi);
        mLevelText->transform()->setLocalScale(part < 0.5f ? Vector3::one() * (2 * part) : Vector3(wobble, wobble, 1));
    });
    co_await Helper::WaitForRealSeconds(1.75f);

    // Up, to where the items will be shown.
    const Vector3 from = mLevelText->transform()->position();
    const Vector3 to = PlaceOnScreen(0.75f - 0.1f * (1 - Config::GetAvailableScreenHeight(true)));
    const Vector3 size = mLevelText->transform()->localScale();
    co_await Animate(0.35f, false, [=, this](float part) {
        mLevelText->transform()->setPosition(Lerp(from, to, Settle(part)));
        mLevelText->transform()->setLocalScale(size * (1 - 0.5f * Settle(part)));
    });

    PlayerStats* player = GlobalGameObjects::PlayerStats();
    // Without a player, or when the check returns false, the title stays for three more seconds.
    // FadeOut makes the same call, so a tap that stops this routine earlier doesn't leave it out.
    if (!player || !player->CheckEnvironmentUnlocks({}, {}))
        co_await Seconds(3);
    // From here on OnTapped does nothing; otherwise a late tap would start a second FadeOut.
    mIsRemoving = true;
    StartRoutine(FadeOut());
}

Routine LevelUpMessage::UpdateBubble(Ref<SceneObject> bubble)
{
    const Vector3 place = bubble->transform()->localPosition();
    const Vector3 size = bubble->transform()->localScale();
    const float phase = Random::Float(0, 2 * Maths::kPi);
    const float lifetime = Random::Float(1.5f, 2);
    // The loop ends when the bubble is destroyed together with the root. Until then a bubble that
    // has shrunk away stays there at scale 0.
    for (float time = 0; bubble; co_await NextFrame())
    {
        time += RealTimesystem::RealDeltaTime();
        float part = 1;
        // Hidden for a quarter of a second, then growing for half a second: part is 0 at 0.25,
        // about 0.71 at 0.5 and 1 at 0.75. After its lifetime it shrinks within another half
        // second.
        if (time < 0.75f)
            part = Settle(std::max((time - 0.25f) * 2, 0.f));
        else if (time > lifetime)
            part = std::cos(std::min((time - lifetime) * 2, 1.f) * Maths::kPi / 2);
        bubble->transform()->setLocalPosition(place + Vector3(0, 0.05f * std::sin(phase + time * Maths::kPi)));
        bubble->transform()->setLocalScale(size * part);
    }
}

Routine LevelUpMessage::FadeOut()
{
    // Does nothing if UpdateMessage has already triggered it, which it does as its first step.
    TriggerAnimation();
    const Vector3 size = mLevelText->transform()->localScale();
    co_await Animate(0.2f, false, [=, this](float part) {
        mLevelText->transform()->setLocalScale({ size.x, size.y * (1 - Settle(part)), size.z });
    });
    if (PlayerStats* player = GlobalGameObjects::PlayerStats())
        player->CheckEnvironmentUnlocks({}, {});
    // The icons have to be handed over before RemoveObject, while this message still has them.
    if (!mIcons.empty())
        GlobalGameObjects::MessageSystem()->ShowMessage<ItemUnlockMessage>(TakeIcons());
    RemoveObject();
}

void LevelUpMessage::OnTapped()
{
    // The exchange reads the old value and sets the flag in one step, so that the first tap gets
    // through and later ones don't.
    if (std::exchange(mIsRemoving, true))
        return;
    StopRoutine(mUpdateAction);
    StartRoutine(FadeOut());
}

void LevelUpMessage::PauseMessage()
{
    mPaused = true;
    mRoot->setActive(false);
}

void LevelUpMessage::UnpauseMessage()
{
    mPaused = false;
    mRoot->setActive(true);
}

void LevelUpMessage::TriggerAnimation()
{
    // The flag is set even if there is no bar to be found, so this isn't tried again.
    if (std::exchange(mTriggeredAnimation, true))
        return;
    if (ExperienceDisplay* bar = GlobalGameObjects::ExperienceDisplay())
        bar->TriggerLevelUpAnimation();
}

// However it ended, the bar must not stay full.
void LevelUpMessage::Destroyed()
{
    // Catches a message that is removed before its routine has begun. While the game quits or a
    // scene loads, the bar is left alone.
    if (!Engine::IsQuitting() && !SceneManager::isLoadingScene())
        TriggerAnimation();
}
