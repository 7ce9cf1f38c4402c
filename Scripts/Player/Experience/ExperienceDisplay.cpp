/*
 * Builds the experience bar with its level bubble, boost ring and tap area, and keeps it up to
 * date. Init does the building once, in an order where later parts rely on earlier ones. New
 * experience normally sets the bar at once, but after a level-up the bar is held full until
 * ExperienceDisplayAnimation writes the new level and releases it. Hiding is counted, so that
 * several callers can ask for it independently, and a short slide moves the bar between its two
 * resting places. A tap opens the level overview and stores how far the player has come.
 */
#include "Scripts/Player/Experience/ExperienceDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/Experience/ExperienceDisplayAnimation.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/CooldownMeshGenerator.h"
#include "Scripts/Tween/TweenValue.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"

class PopupExperience;

const ComponentClass<ExperienceDisplay> ExperienceDisplay::registered = ComponentClass<ExperienceDisplay>("ExperienceDisplay")
    .Interface<ISavegameSerializeable>()
    .Field("ExperienceBarFrontA", &ExperienceDisplay::ExperienceBarFrontA)
    .Field("ExperienceBarFrontB", &ExperienceDisplay::ExperienceBarFrontB)
    .Field("ExperienceBarBack", &ExperienceDisplay::ExperienceBarBack)
    .Field("ExperienceBarTrack", &ExperienceDisplay::ExperienceBarTrack)
    .Field("ExperienceBubbleWithShadow", &ExperienceDisplay::ExperienceBubbleWithShadow)
    .Field("Material", &ExperienceDisplay::mMaterial)
    .Field("bubbleTemplate", &ExperienceDisplay::mBubbleTemplate)
    .Field("ExperienceBarHeight", &ExperienceDisplay::ExperienceBarHeight)
    .Field("ExperienceBarWidth", &ExperienceDisplay::ExperienceBarWidth)
    .SavedField("lastSeenLevel", &ExperienceDisplay::lastSeenLevel);

// ---------------------------------------------------------------- What it consists of

void ExperienceDisplay::Init()
{
    // Both Start and MoveOutOfScreen call this, whichever comes first. The exchange lets only the
    // first call through; a second one would scale the height again and build every part twice.
    if (std::exchange(mInitialized, true))
        return;
    // Scaled first, because the progress bar takes its size from it. CreateLevelBubble has to
    // follow the bar, which it shifts, and to precede the ring, which hangs on the bubble. It also
    // measures mBubbleSize, which AddInput and GetTargetPosition need.
    ExperienceBarHeight *= ScreenData::densityScale();
    object()->setLayer(LayerID::UI);
    CreateProgressBar();
    CreateLevelBubble();
    CreateBoostRing();
    const XpBoostManager* boost = GlobalGameObjects::XpBoostManager();
    // A boost that was loaded before this point has not been shown, since SetXpBoost returns while
    // there is no bubble. Asking the manager here makes up for it. The ring must exist by now, as
    // SetXpBoost uses it unchecked.
    SetXpBoost(boost && boost->IsBoostActive());
    AddInput();
    transform()->setPosition(GetTargetPosition(mIsOutOfScreen));
    OnExperienceChanged(false);
    Config::OnAdsEnabled.Add(this, &ExperienceDisplay::OnAdsVisibilityChanged);
    Config::OnAdsDisabled.Add(this, &ExperienceDisplay::OnAdsVisibilityChanged);
    Config::OnLayoutChanged.Add(this, &ExperienceDisplay::OnAdsVisibilityChanged);
}

// The glass lies in front of the filling, the track behind it.
void ExperienceDisplay::CreateProgressBar()
{
    const Vector3 size = { ExperienceBarWidth, ExperienceBarHeight, 0 };
    mProgressBar = ProgressBar::Create({}, size, ExperienceBarBack, ExperienceBarFrontA, ExperienceBarFrontB, 0, 1, 0, mMaterial, false, false,
        { 0, 0.005f, 0 });
    mProgressBar->transform()->SetParent(object(), Keep::Local);
    mProgressBar->SetDepth(0, 0.1f, 0.05f);
    mProgressBar->SetLayer(LayerID::UI);
    mProgressBar->AddTrack(ExperienceBarTrack);
}

void ExperienceDisplay::CreateLevelBubble()
{
    SceneObject* bubble = Copy(mBubbleTemplate, object());
    bubbleAnimation = bubble->Get<ExperienceDisplayAnimation>();
    bubbleAnimation->Init(this);
    mLevelText = bubble->InChildren<TextBox>(Inactive::Include);
    BitmapManager::SetupMaterial(mLevelText, mLevelText->sharedMaterial(), false);
    // Zero until this line; whatever depends on the size of the bubble has to run later.
    mBubbleSize = bubbleAnimation->bubbleFront->Get<SpriteRenderer>()->bounds().size();
    bubble->transform()->setLocalPosition({ -ExperienceBarWidth / 2, 0, -1.25f });
    // A quarter of the bubble to the right: with a bar width of 1 and a bubble 0.4 wide, the
    // bubble sits at x -0.5 and the bar at 0.1.
    mProgressBar->transform()->setLocalPosition({ mBubbleSize.x / 4, 0, -0.75f });
    UpdateLevelText();
}

void ExperienceDisplay::CreateBoostRing()
{
    SceneObject* ring = SceneObject::Create("meshForeground", bubbleAnimation->bubbleBack);
    ring->setLayer(LayerID::UI);
    ring->transform()->setLocalPosition({ 0, 0.033f, -0.01f });
    ring->transform()->setLocalScale({ 0.898f, 0.815f, 1 });
    xpBoostCooldownDisplay = ring->Add<CooldownMeshGenerator>();
    xpBoostCooldownDisplay->sprite = PopupConfiguration::XpBoostCooldown();
    xpBoostCooldownDisplay->radius = 0.39f;
    xpBoostCooldownDisplay->Init();
    xpBoostCooldownDisplay->UpdateMesh(1, 1);
}

void ExperienceDisplay::AddInput()
{
    auto* box = object()->Add<BoxCollider>();
    // Spans the bar and the bubble together, though only 80 percent of the bubble's height.
    box->setSize({ GetCompleteSize().x, mBubbleSize.y * 0.8f, 0.1f });
    box->setCenter({ 0, 0.02f, 0 });
    box->setTrigger(true);
    object()->Add<ModularInputHandler>();
    auto* button = object()->Add<ButtonInputHandler>();
    button->bounciness = 0.1f;
    button->OnInputEnd.Add(this, &ExperienceDisplay::OnClicked);
    object()->Add<ActivateOnTap>();
    object()->Add<MoveCamera>();                        // who drags on it means the pasture
}

// ---------------------------------------------------------------- What it shows

void ExperienceDisplay::Update()
{
    if (!bubbleAnimation)
        return;
    // Stops just below 0. If it ran on, idle time would pile up and swallow the next wobble.
    mCollectedTimer = std::max(mCollectedTimer - RealTimesystem::RealDeltaTime(), -0.01f);
    bubbleAnimation->SetFloat("CollectedTimer", mCollectedTimer);
}

// Gains that follow closely add up, but to 2 seconds at most: from 0, three at once give 1.98 and
// a fourth gives 2.
void ExperienceDisplay::BubbleWiggle() { mCollectedTimer = std::min(mCollectedTimer + 0.66f, 2.f); }

void ExperienceDisplay::OnExperienceChanged(bool levelUp)
{
    BubbleWiggle();
    // The block outlasts this call: later gains without a level-up also leave the bar full until
    // ReleaseProgressbar is called. That call comes from the bubble's animation, so without a
    // bubble the block is not set, as nothing would lift it.
    if (bubbleAnimation && levelUp)
        mBlockProgressbar = true;
    PlayerStats* player = GlobalGameObjects::PlayerStats();
    SetProgressBarValue(mBlockProgressbar || !player ? 1 : player->GetLevelProgress());
}

void ExperienceDisplay::SetProgressBarValue(float value)
{
    if (mProgressBar)
        mProgressBar->SetValue(value);
}

// OnExperienceChanged leaves the text alone on purpose of the block above: the old number stays
// until the animation asks for the new one.
void ExperienceDisplay::UpdateLevelText()
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    if (mLevelText && player)
        mLevelText->setText(std::to_string(player->Level()));
}

// Only starts the clip and the sound. The number and the bar change later, in
// ExperienceDisplayAnimation::AfterUpdate, as the clip moves its progressBarValue.
void ExperienceDisplay::TriggerLevelUpAnimation()
{
    if (bubbleAnimation)
        bubbleAnimation->SetTrigger("LevelUp");
    if (const Camera* camera = Camera::Game())
        Sound::Play("LevelUp", { .position = camera->transform()->position() });
}

void ExperienceDisplay::SetXpBoost(bool active)
{
    // Can be called before Init, for instance when a saved boost is loaded; Init then repeats it.
    if (!bubbleAnimation)
        return;
    bubbleAnimation->boostBubbles->setActive(active);
    bubbleAnimation->bubbleFront->transform()->setLocalPosition({ 0, 0, active ? -0.05f : -0.2f });
    xpBoostCooldownDisplay->object()->setActive(active);
}

void ExperienceDisplay::ShowXpBoostPassed(float part)
{
    // Turns the part that has passed into the part that is left: after 150 of 600 seconds, part is
    // 0.25 and the ring is drawn with 0.75.
    if (xpBoostCooldownDisplay)
        xpBoostCooldownDisplay->UpdateMesh(1 - part, 1);
}

// ---------------------------------------------------------------- Where it is

Vector3 ExperienceDisplay::GetBubblePosition() const { return bubbleAnimation ? bubbleAnimation->transform()->position() : Vector3(); }

Vector3 ExperienceDisplay::GetTargetPosition(bool isOutOfScreen) const
{
    // Half the bubble plus a margin, so a bubble 0.4 high gives 0.2875. The bar rests that far
    // below the upper edge, or, when hidden, that far above the edge measured without ads, which
    // leaves no part of the bubble in view.
    const float half = mBubbleSize.y / 2 + 0.0875f;
    const float x = (ScreenHelper::GetScreenLowerLeftCorner(true).x + ScreenHelper::GetScreenUpperRightCorner(true, true).x) / 2;
    if (isOutOfScreen)
        return { x, ScreenHelper::GetScreenUpperRightCornerWithoutAds(true).y + half, -0.75f };
    return { x, ScreenHelper::GetScreenUpperRightCorner(true, true).y - half, -0.75f };
}

void ExperienceDisplay::MoveOutOfScreen(bool outOfScreen)
{
    Init();
    // Only the first request and the last return move the bar. Two hides and two returns count 1,
    // 2, 1, 0: it slides out at the first 1 and back in at 0. A return too many stays at 0 and
    // moves nothing.
    const int requests = std::max(mHideCounter + (outOfScreen ? 1 : -1), 0);
    const bool moves = (requests > 0) != (mHideCounter > 0);
    mHideCounter = requests;
    if (!moves)
        return;
    mIsOutOfScreen = outOfScreen;
    // Two slides at once would both write the position. The new one starts from wherever the old
    // one had got to.
    StopRoutine(mMoveAction);
    mMoveAction = StartRoutine(Slide());
}

Routine ExperienceDisplay::Slide()
{
    constexpr float kDuration = 0.25f;
    const Vector3 from = transform()->position();
    const Vector3 to = GetTargetPosition(mIsOutOfScreen);
    for (float time = 0; time < kDuration; co_await EndOfFrame())
    {
        // Capped, so that the last step is computed for exactly the full duration: with frames of
        // 0.1 seconds, time runs 0.1, 0.2, 0.25 and the loop ends.
        time = std::min(time + RealTimesystem::RealDeltaTime(), kDuration);
        transform()->setPosition(from + (to - from) * TweenValue::CalculateProgress(time / kDuration, Tween::TweenType::kTweenElasticOut));
    }
}

void ExperienceDisplay::OnAdsVisibilityChanged()
{
    // A running slide has fixed its target at its start, and that place may no longer be right.
    // The bar jumps to the new one instead.
    StopRoutine(mMoveAction);
    transform()->setPosition(GetTargetPosition(mIsOutOfScreen));
}

// ---------------------------------------------------------------- The overview

void ExperienceDisplay::OnClicked()
{
    PlayerStats* player = GlobalGameObjects::PlayerStats();
    if (mHideCounter > 0 || PopupQueue::GetCurrentPopup() || !player)
        return;
    const StateHandler* game = GlobalGameObjects::StateHandler();
    const bool isInMenu = game && game->GetState() == StateHandler::State::Menu;
    auto overview = std::make_shared<PopupQueue::PopupExperienceParameters>();
    overview->ShopVisibility = overview->ResourceDisplayVisibility = PopupQueue::Visibility::kHide;
    overview->XpBarVisibility = isInMenu ? PopupQueue::Visibility::kHide : PopupQueue::Visibility::kShow;
    overview->AddBackgroundPlane = true;
    // The popup gets the value from the previous opening; the member is overwritten only at the
    // end of this method.
    overview->lastSeenLevel = lastSeenLevel;
    PopupQueue::CreatePopup<PopupExperience>(overview);
    // Read in a statement of its own, so that Level() below already includes a level gained here.
    // Within one sum, C++ would not fix the order of the two calls. Level 7 with a quarter of the
    // way done is stored as 7.25.
    const float progress = player->GetLevelProgress();          // may bring a level
    lastSeenLevel = static_cast<float>(player->Level()) + progress;
}
