/*
 * Builds the scrollable band of levels along a sine-shaped way and animates what has changed since
 * lastSeenLevel. CreateSelection lays out the dots and a LevelHub for each level. While they are
 * built, they add their old and new looks to mScaleAnimations in the order in which these shall
 * play. PrepareAnimations then puts each object at its start scale, and Update plays the list as
 * an overlapping chain. If a boost can be started, a VideoOffer is added, and XpBoostManager's
 * events decide whether it closes or becomes usable again; ClosePopup ends these subscriptions.
 */
#include "Scripts/Menu/Popups/PopupExperience.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/InterstitialManagerPM2.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/Menu/ScrollablePopupInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupExperienceLevelHub.h"
#include "Scripts/Menu/Popups/VideoOffer.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/Player/LevelRequirement.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tween/TweenValue.h"

#include <algorithm>
#include <cmath>
#include <ranges>

using Look = PopupConfiguration;
using Category = ShopItem::ShopItemCategory;

const ComponentClass<PopupExperience> PopupExperience::registered = ComponentClass<PopupExperience>("PopupExperience").Base<PopupBand>();
static const PopupClass<PopupExperience> dialog(&PopupExperience::Create);

Popup* PopupExperience::Create(const PopupQueue::PopupExperienceParameters& parameters)
{
    auto* popup = SceneObject::Create("PopupRoot")->Add<PopupExperience>();
    // Must be set before CreateSelection: the dots and hubs compare themselves with it while they
    // are built, and what they decide then is not looked at again.
    popup->lastSeenLevel = parameters.lastSeenLevel;
    popup->mFadeOutFinishedAction = parameters.Callback;
    const XpBoostManager* boost = GlobalGameObjects::XpBoostManager();
    // ShowInterstitial uses the interstitial manager without asking again, so the film is offered
    // only if there is one now.
    const bool offersFilm = boost && boost->CanStartXpBoost() && GlobalGameObjects::InterstitialManager();
    if (offersFilm)
        popup->extensionScale = 0.6f;
    popup->CreateBand(Look::ExperienceBackground());
    const float header = popup->CreateBackButton(
        GlobalGameObjects::ShopHud()->categoryBackgroundBig, GlobalGameObjects::ShopItemHolder()->GetBackIcon(Category::kDecoObjects), 0.075f);
    const std::string level = std::to_string(GlobalGameObjects::PlayerStats()->Level());
    popup->CreateTitle(kzutil::Language::GetStringWithParams("T_POPUP_LEVELS", { { "number", level } }), Look::LevelTitle(),
        { 47 / 255.f, 96 / 255.f, 128 / 255.f }, header);
    popup->CreateSelection(-0.0375f);
    popup->PlaceBand();
    popup->ShowCurrentLevel();
    // Only now is the list of animations complete. Those objects still have their final scales,
    // which Grow and Shrink had to read, and are set to their start scales here.
    popup->PrepareAnimations();
    if (offersFilm)
        popup->OfferFilm();
    return popup;
}

PopupInputhandler* PopupExperience::AddPopupInputhandler()
{
    auto* pad = object()->Add<ScrollablePopupInputHandler>();
    pad->paddingLeft = pad->paddingRight = 1;
    pad->mAllowResourceShopToBeOpened = true;
    return pad;
}

// Without a hub for the player's level, for instance when that level lies above MaxLevel,
// currentLevelInputHandler is empty and the row stays where it is.
void PopupExperience::ShowCurrentLevel()
{
    if (currentLevelInputHandler)
        InChildren<ScrollAreaModule>()->MoveOnScreen(*currentLevelInputHandler, 0, 0, 1, 1);
}

// Whoever has scrolled away from his level reads something else.
void PopupExperience::FollowScreen()
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    // Asked before the base class reacts to the new screen, so that the answer tells what the
    // player was looking at until now.
    const bool isSeen = currentLevelInputHandler
        && InChildren<ScrollAreaModule>()->IsValidInputPosition(camera.WorldToScreen(currentLevelInputHandler->transform()->position()));
    PopupBand::FollowScreen();
    if (isSeen)
        ShowCurrentLevel();
}

// ---------------------------------------------------------------- The way

float PopupExperience::GetPathY(float x) { return PATH_FACTOR * std::sin(x); }

// The radius is given in units of 1/350, and the sprite's width is divided out, so the result
// doesn't depend on the picture's size: radius 50 becomes 100/350, about 0.29 wide. The scale is
// the same in all directions. A caller that scales the parent has to make up for it, as
// CreateAdventurePicture does.
SceneObject* PopupExperience::CreateBubble(SceneObject& parent, const std::string& name, float radius, Color color, Vector3 place)
{
    Sprite* sprite = Look::LevelBubble();
    SceneObject* bubble = SceneObject::Create(name, &parent);
    bubble->transform()->setLocalPosition(place);
    bubble->transform()->setLocalScale(Vector3::one() * (2 * radius * LAYOUT_SCALE_FACTOR / sprite->size().x));
    auto* renderer = bubble->Add<SpriteRenderer>();
    renderer->setSprite(sprite);
    renderer->setColor(color);
    return bubble;
}

// What anybody may buy from the start belongs to the first level; what something else unlocks, to none.
std::vector<PopupExperience::Items> PopupExperience::GetItemsForLevels(int maxLevel)
{
    constexpr Category kLeftOut[] = { Category::kSheepHat, Category::kTree, Category::kCheat, Category::kNone };
    // Indexed by the level itself, so slot 0 stays empty: 50 levels need 51 entries.
    std::vector<Items> items(static_cast<size_t>(maxLevel) + 1);
    for (const ShopItem* item : GlobalGameObjects::ShopItemHolder()->GetAllShopItems())
    {
        int level = 1;
        // A level requirement is asked for first and outweighs the rest: an item that has one is
        // listed even if its category is among those left out. Only without it do other
        // requirements or the category exclude the item.
        if (const auto requirement = LevelRequirement::GetRequirement(item->itemIdentifier))
            level = requirement->GetLevel();
        else if (!Requirement::GetRequirements(item->itemIdentifier).empty() || std::ranges::find(kLeftOut, item->category) != std::end(kLeftOut))
            continue;
        // Keeps the index inside the vector; an item for a level beyond maxLevel is dropped.
        if (level >= 1 && level <= maxLevel)
            items[static_cast<size_t>(level)].push_back(item);
    }
    return items;
}

void PopupExperience::CreateSelection(float offsetY)
{
    const PlayerStats& player = *GlobalGameObjects::PlayerStats();
    ScrollAreaModule& row = CreateRow(player.MaxLevel);
    SceneObject& content = *row.GetScrollTransform()->object();
    const std::vector<Items> items = GetItemsForLevels(player.MaxLevel);
    for (int level = 1; level <= player.MaxLevel; ++level)
    {
        const float x = PlaceInRow(level - 1);
        // The dots before a level are created ahead of its hub, so in the chain of animations the
        // way reaches the level before the level itself changes.
        if (level > 1)
            CreateProgress(content, level, PlaceInRow(level - 2), x, offsetY);
        // The derivative of GetPathY is PATH_FACTOR * cos(x), and its arctangent is the angle of
        // the way there, turned into degrees. At x = 0 that is atan(0.125), about 7.1 degrees; at
        // the crest it is 0.
        const float slope = std::atan(PATH_FACTOR * std::cos(x)) / Maths::kDegreesToRadians;
        // The hub lives only for this turn of the loop. What remains are its scene objects and the
        // animations it has handed to the popup, so no callback may keep a pointer to the hub.
        const LevelHub hub(*this, content, level, slope, items[static_cast<size_t>(level)], row);
        hub.gameObject->transform()->setLocalPosition({ x, GetPathY(x) + offsetY, -0.04f });
        if (level == player.Level())
            currentLevelInputHandler = hub.gameObject->Get<InputHandler>();
    }
}

// Three dots on the way to that level.
void PopupExperience::CreateProgress(SceneObject& content, int level, float fromX, float toX, float offsetY)
{
    constexpr float kPitches[] = { 1.4f, 1.65f, 1.9f };
    PlayerStats& player = *GlobalGameObjects::PlayerStats();
    const std::string variation = "sfx_level_overview_plop_single_var_" + std::to_string(Random::Int(1, 6));
    // After a small step all three dots are heard, each higher than the last. After a larger one
    // only the middle dot is, as pitch 0 means silence.
    const bool isFew = static_cast<float>(player.Level()) - lastSeenLevel <= 2;
    for (int k = 1; k <= 3; ++k)
    {
        const float part = 0.25f * static_cast<float>(k);
        const float x = fromX + part * (toX - fromX);
        const Vector3 place = { x, GetPathY(x) + offsetY, -0.08f };
        // The dots of a level lie between the one before and itself. With the player at level 3
        // and a progress of 0.6, the dots of level 4 at 0.25 and 0.5 are reached, the one at 0.75
        // is not.
        const bool isReached = level <= player.Level() || (level == player.Level() + 1 && player.GetLevelProgress() > part);
        // lastSeenLevel has a fraction that counts the same way: 3.5 covers the dots of level 4 at
        // 3.25 and 3.5, but not the one at 3.75.
        const bool isSeen = lastSeenLevel >= static_cast<float>(level - 1) + part;
        SceneObject* before = isSeen ? nullptr : CreateBubble(content, "ProgressBubble", 7, { 136 / 255.f, 195 / 255.f, 244 / 255.f }, place);
        if (!isReached)
            continue;
        SceneObject* after = SceneObject::Create("Progress", &content);
        after->transform()->setLocalPosition(place);
        CreateBubble(*after, "ProgressBubble", 21, { 78 / 255.f, 140 / 255.f, 196 / 255.f }, {});
        CreateBubble(*after, "ProgressBubble", 16, Color::white(), { 0, 0, -0.01f });
        // A dot that was seen already has no pale look to replace, so it simply stands there in
        // full size.
        if (!before)
            continue;
        // The pale dot's delay equals its length, so the new one starts when it has gone. The
        // parent of both new bubbles is scaled, which makes rim and centre grow as one. The next
        // dot follows after only 0.1.
        Shrink(before, 0.25f, 0.25f);
        Grow(after, 0.1f, 0.25f, k == 2 || isFew ? kPitches[k - 1] : 0, variation);
    }
}

// ---------------------------------------------------------------- More experience for a film

void PopupExperience::OfferFilm()
{
    // The position is the band's centre, so half of its scaled height leads to the lower edge,
    // where the offer is placed.
    const float lowerEdge = transform()->position().y - SIZE().y / 2 * transform()->localScale().y;
    mOffer = VideoOffer::Create(*object(), lowerEdge, Look::XpBoostIcon(), kzutil::Language::Get("T_XP_BOOST"), [this] { ShowInterstitial(); });
    XpBoostManager::OnXpBoostSuccess.Add(this, &PopupExperience::XpBoostStarted);
    XpBoostManager::OnXpBoostFailed.Add(this, &PopupExperience::XpBoostFailed);
}

void PopupExperience::ShowInterstitial()
{
    if (!CanProcessInputs())
        return;
    // Stays waiting until one of the two events arrives: success closes the offer, failure makes
    // it usable again.
    mOffer->SetWaiting(true);
    GlobalGameObjects::InterstitialManager()->ShowXpBoostInterstitial();
}

void PopupExperience::XpBoostStarted() { mOffer->Close(); }
void PopupExperience::XpBoostFailed() { mOffer->SetWaiting(false); }

void PopupExperience::ClosePopup()
{
    // Unsubscribed before the film is aborted, so that nothing the abort may report reaches a
    // popup that is closing.
    XpBoostManager::OnXpBoostSuccess.RemoveAll(this);
    XpBoostManager::OnXpBoostFailed.RemoveAll(this);
    if (InterstitialManagerPM2* films = GlobalGameObjects::InterstitialManager())
        films->AbortXpBoostInterstitial();
    PopupBand::ClosePopup();
}

// ---------------------------------------------------------------- What is new

void PopupExperience::Grow(SceneObject* object, float delay, float length, float pitch, const std::string& variation)
{
    // The object's present scale is taken as the goal, so it must have its final size when this is
    // called. Shrink reads its starting scale the same way.
    mScaleAnimations.push_back({ object, {}, object->transform()->localScale(), delay, length, pitch, variation });
}

void PopupExperience::Shrink(SceneObject* object, float delay, float length, float pitch)
{
    mScaleAnimations.push_back({ object, object->transform()->localScale(), {}, delay, length, pitch, {} });
}

// All of them together take two seconds, or less. What shrinks first and grows again later starts large.
void PopupExperience::PrepareAnimations()
{
    constexpr float kLongest = 2;
    float sum = 0;
    // Backwards, so that the earliest entry has the last word on an object that is listed twice.
    // An adventure picture first shrinks and then grows: its growth sets it to zero, then its
    // shrinking sets it back to full size.
    for (const ScaleAnimation& animation : std::views::reverse(mScaleAnimations))
    {
        animation.gameObject->transform()->setLocalScale(animation.startScale);
        sum += animation.delay;
    }
    // Only the delays are squeezed, not the lengths, so a long list overlaps more. Sixteen delays
    // of 0.25 add up to 4, and each becomes 0.125.
    if (sum > kLongest)
        for (ScaleAnimation& animation : mScaleAnimations)
            animation.delay *= kLongest / sum;
}

void PopupExperience::Update()
{
    if (!CanProcessInputs())
        return;
    // The timer counts from the start of the animation at mScaleAnimationIndex and stands still
    // while the popup takes no inputs.
    mScaleAnimationTimer += RealTimesystem::RealDeltaTime();
    float time = mScaleAnimationTimer;
    for (size_t i = mScaleAnimationIndex; i < mScaleAnimations.size(); ++i)
    {
        ScaleAnimation& animation = mScaleAnimations[i];
        PlayAnimation(animation, time);
        // Only the first unfinished entry moves the index on, and the timer loses its delay to
        // count from the next one's start. With delay and length 0.25 and the timer at 0.3, the
        // next begins with 0.05. The local time is reduced by the same amount below, so several
        // entries can be finished in one frame.
        if (i == mScaleAnimationIndex && time >= animation.length)
        {
            ++mScaleAnimationIndex;
            mScaleAnimationTimer -= animation.delay;
        }
        // This one's delay isn't over, so none of those behind it has begun.
        if (time <= animation.delay)
            break;
        time -= animation.delay;
    }
}

void PopupExperience::PlayAnimation(ScaleAnimation& animation, float time)
{
    constexpr float kHeard = 0.85f;
    const bool grows = animation.endScale != Vector3();
    const float progress = TweenValue::CalculateProgress(Clamp01(time / animation.length), grows ? Tween::TweenType::kTweenElasticOut : Tween::TweenType::kTweenElasticIn);
    // Past its length the exact end scale is set, whatever the elastic curve gives.
    animation.gameObject->transform()->setLocalScale(time >= animation.length ? animation.endScale : animation.startScale + (animation.endScale - animation.startScale) * progress);
    // The exchange sets the pitch to 0 while handing it over, so the sound is played once although
    // this runs in every further frame.
    if (progress > kHeard && animation.soundPitch > 0)
        Sound::Play("LevelOverviewPlop", { .variation = animation.soundVariation, .pitch = std::exchange(animation.soundPitch, 0.f) });
}
