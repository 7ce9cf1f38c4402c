/*
 * Keeps one button on the screen that opens the settings, and scales it to nothing while at least
 * one claim is open. DisablePauseButton and EnablePauseButton only move the counter removeClaims,
 * from which IsShown is derived, and each change replaces the running Scale routine. Claims may
 * arrive before Start, which reads the counter to choose the first scale and input state. Start
 * also ties the position to the ads and layout events, the picture to the events of PauseHandler,
 * and a tap to OnTapped.
 */
#include "Scripts/Menu/PauseButtonController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/GamePadButtonHint.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/PauseHandler.h"

const ComponentClass<PauseButtonController> PauseButtonController::registered = ComponentClass<PauseButtonController>("PauseButtonController")
    .Base<ButtonInputHandler>()
    .Field("pauseButtonSprite", &PauseButtonController::pauseButtonSprite)
    .Field("playButtonSprite", &PauseButtonController::playButtonSprite);

void PauseButtonController::Start()
{
    ButtonInputHandler::Start();
    mAdsDisablesAtStart = Config::HasAds();
    mInputHandler = Get<ModularInputHandler>();
    mInputHandler->SetPriority(InputHandler::PRIORITY_HUD_DEFAULT);
    // Has to exist before ShowPicture below, which does nothing without a renderer.
    mSpriteRenderer = object()->Add<SpriteRenderer>();
    SetDefaultScale(ShownScale());
    // Somebody may have needed the screen before the button was there.
    transform()->setLocalScale(IsShown() ? ShownScale() : Vector3::zero());
    // A button that starts hidden gets no Scale routine, so its input is blocked here; the routine
    // that shows it later lifts the block.
    mInputHandler->BlockInput(!IsShown());
    ShowPicture();
    SetToDefaultPosition();
    const Vector2 size = pauseButtonSprite ? pauseButtonSprite->size() : Vector2();
    GamePadButtonHint::AddTo(*object(), GamePadButton::kButtonB, { 0.45f * size.x, 0.45f * size.y, -0.01f }, 1);

    Config::OnAdsDisabled.Add(this, &PauseButtonController::SetToDefaultPosition);
    Config::OnAdsEnabled.Add(this, &PauseButtonController::SetToDefaultPosition);
    Config::OnLayoutChanged.Add(this, &PauseButtonController::SetToDefaultPosition);
    OnInputEnd.Add(this, &PauseButtonController::OnTapped);
    if (PauseHandler* pause = GlobalGameObjects::PauseHandler())
    {
        pause->OnGamePaused.Add(this, &PauseButtonController::OnGamePaused);
        pause->OnGameResumed.Add(this, [this] {
            mIsPaused = false;
            ShowPicture();
        });
    }
}

void PauseButtonController::Update()
{
    // The value kept in Start isn't renewed, so once the answer differs from it the position is
    // set in every frame.
    if (Config::HasAds() != mAdsDisablesAtStart)
        SetToDefaultPosition();
}

Vector3 PauseButtonController::ShownScale() { return Vector3::one() * 0.2f * ScreenData::densityScale(); }

// Puts the button's edges, not its middle, at the margin from the upper left corner. The half size
// comes from ShownScale and not from the present scale, so a button that is shrunk right now still
// gets its proper place. A sprite 4 wide at density 1 has scale 0.2, so half is 4 * 0.1 = 0.4.
void PauseButtonController::SetToDefaultPosition()
{
    constexpr float kDepth = 3;
    const float margin = Config::GetPaddingForZPosition(kDepth);
    const Vector2 half = pauseButtonSprite ? pauseButtonSprite->size() * (ShownScale().x / 2) : Vector2();
    transform()->setPosition({ ScreenHelper::GetScreenLowerLeftCorner(true).x + half.x + margin,
        ScreenHelper::GetScreenUpperRightCorner(true, false).y - half.y - margin, kDepth });
}

// ---------------------------------------------------------------- Pause

void PauseButtonController::ShowPicture()
{
    if (mSpriteRenderer)
        mSpriteRenderer->setSprite(mIsPaused ? playButtonSprite : pauseButtonSprite);
}

// A tap while the game is paused does nothing. Without a PauseHandler the time scale alone
// decides.
void PauseButtonController::OnTapped()
{
    const PauseHandler* pause = GlobalGameObjects::PauseHandler();
    const bool isPaused = pause ? pause->IsPaused() : TimeScaleHandler::IsPaused();
    if (MainMenuController* menu = GlobalGameObjects::MainMenuController(); menu && !isPaused)
        menu->OpenSettingsMenu(false, false);
}

void PauseButtonController::OnGamePaused()
{
    mIsPaused = true;
    ShowPicture();
}

void PauseButtonController::UnPause()
{
    if (PauseHandler* pause = GlobalGameObjects::PauseHandler())
        pause->UnPause();
}

// ---------------------------------------------------------------- Out of the way

void PauseButtonController::DisablePauseButton()
{
    // Claims add up: after two of these and one EnablePauseButton the counter is 1 and the button
    // stays hidden.
    ++removeClaims;
    UpdatePauseButtonVisibility();
}

void PauseButtonController::EnablePauseButton()
{
    // A release too many must not swallow the next request.
    removeClaims = std::max(removeClaims - 1, 0);
    UpdatePauseButtonVisibility();
}

void PauseButtonController::UpdatePauseButtonVisibility()
{
    if (!mInputHandler)
        return;                                 // it begins as it should be
    // Two routines at once would both write the scale, and an old one that grows could unblock the
    // input of a button that is to hide.
    StopRoutine(mScaling);
    if (IsShown() || object()->activeInTree())
        mScaling = StartRoutine(Scale(IsShown()));
}

// Begins at the present scale, so a change of mind halfway doesn't jump: stopped at 0.1, it goes
// on from 0.1. Input is blocked before the shrinking and freed only after the growing, so a tap
// counts only at full size.
Routine PauseButtonController::Scale(bool up)
{
    constexpr float kDuration = 0.25f;
    const Vector3 from = transform()->localScale();
    const Vector3 to = up ? ShownScale() : Vector3::zero();
    if (!up)
        mInputHandler->BlockInput(true);
    for (float time = 0; time < kDuration; co_await NextFrame())
    {
        time += RealTimesystem::RealDeltaTime();
        // The last step may overshoot, as with 0.26 / 0.25 = 1.04, and is cut to 1.
        transform()->setLocalScale(Lerp(from, to, std::min(time / kDuration, 1.f)));
    }
    transform()->setLocalScale(to);
    if (up)
        mInputHandler->BlockInput(false);
}
