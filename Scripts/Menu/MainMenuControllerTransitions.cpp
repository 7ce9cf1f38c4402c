// The way from the menu into the game and back.

#include "Scripts/Menu/MainMenuController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Sheep/Flock/FlockInView.h"
#include "Scripts/Sound/AmbientMusicController.h"
#include "Scripts/Tween/TweenAction.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenValueMove.h"
#include "Scripts/Tween/TweenValueScale.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

using State = StateHandler::State;
using Ease = Tween::TweenType;
using Scene = GlobalGameObjects;

// Shared by both directions, so the way into the menu and the way out of it take the camera
// equally long.
static constexpr float kFlight = 1.75f;                         // of the camera, real seconds

// A transition counts as closed too, so presses are refused from the moment either routine sets
// that state.
bool MainMenuController::IsClosed() const { return Scene::StateHandler()->GetState() != State::Menu; }

// ---------------------------------------------------------------- Into the game

Routine MainMenuController::CloseMainmenu()
{
    // These references are kept across every wait below, so both objects must outlive the routine.
    InputMaster& input = *Scene::InputMaster();
    CameraController& camera = *Scene::CameraController();
    // All input stays blocked through the waits, which add up to 2.2 seconds, and is released only
    // at the end, when the state and the HUD are those of the game.
    input.BlockAllInputs(true);
    mInputHandler->setEnabled(false);
    input.RemoveBackButtonReceiver(this);
    ActivateButtons(false);
    Scene::StateHandler()->SetState(State::Transition);
    // Has to come before GroundAnimation, which sends the hill to the place calculated here.
    CalculateForegroundPosition();
    ListenToPopups(false);
    TimeScaleHandler::RequestStart();
    co_await Seconds(0.15f);

    ShowPlayButton(false, 0.25f);
    SocialButtons(0.4f, false);
    co_await Seconds(0.2f);

    mLogoAnimator->Play("main_logo_sunscale");
    LogoAnimation(0.5f, false);
    for (const char* group : { "LogoPopup", "SheepPullTailDefault", "Popup" })
        Sound::StopGroup(group);
    FadeMusic(false);
    co_await Seconds(0.1f);

    FlockInView::Welcome();
    camera.MoveCamera(kFlight, false);
    // The hill is gone a quarter of a second before the camera arrives.
    GroundAnimation(1.5f, false);
    co_await Seconds(kFlight);

    camera.HideAdBanner(false);
    ActivateBackgroundObjects(false);
    // The loop runs over a copy, so it isn't disturbed if the list of pads changes meanwhile.
    for (GamePadDevice* pad : std::vector<GamePadDevice*>(GamePadController::GetActiveGamePads()))
        if (CursorInputHandler* cursor = pad->GetCursorInputHandler())
            cursor->SetIsVisible(true, true);
    Scene::StateHandler()->SetState(State::Game);
    EnableHud();
    input.BlockAllInputs(false);
    onCamerashotEnded(false);
}

// ---------------------------------------------------------------- Into the menu

void MainMenuController::OpenMainMenu()
{
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_MAIN_MENU_SCREEN);
    // Lifts the refusal that opening the settings from the menu has left behind. This comes before
    // the routine starts, though presses count only once the state is Menu.
    mButtonPressed = false;
    StartRoutine(OpenMainmenu());
}

Routine MainMenuController::OpenMainmenu()
{
    InputMaster& input = *Scene::InputMaster();
    CameraController& camera = *Scene::CameraController();
    input.BlockAllInputs(true);
    input.AddBackButtonReceiver(this);
    ActivateBackgroundObjects(true);
    ColorizeGround();
    // Environments may have been unlocked and the window resized during the game, so the button's
    // visibility and place are worked out again.
    UpdateButtonRightPositions();
    // The hill's waiting place is derived from the camera's position in the game, so that is
    // stored before the calculation and before the camera leaves.
    camera.UpdateGamePosition();
    CalculateForegroundPosition();
    DisableHud();
    Scene::StateHandler()->SetState(State::Transition);
    co_await Seconds(0.15f);

    camera.HideAdBanner(true);
    camera.MoveCamera(kFlight, true);
    GroundAnimation(kFlight, true);
    FadeMusic(true);
    // Shorter than the flight by a quarter of a second, so the buttons start to slide in while the
    // camera is still arriving.
    co_await Seconds(1.5f);

    UpdateEnvironmentBadge();
    SocialButtons(0.4f, true);
    co_await Seconds(0.2f);

    Logo->setActive(true);
    mLogoAnimator->Play("main_logo_approach");
    co_await Seconds(0.1f);

    // With a time of 0 the logo is put at its rest place at once, without a slide; the animator's
    // own approach is what the player sees.
    LogoAnimation(0, true);
    co_await Seconds(0.5f);

    ShowPlayButton(true, 0.5f);
    co_await Seconds(0.5f);

    ListenToPopups(true);
    mInputHandler->setEnabled(true);
    mInputHandler->Activate();
    TimeScaleHandler::RequestStop();
    ActivateButtons(true);
    // Only with this state does IsClosed turn false, so TakesPresses can't accept anything before
    // this point.
    Scene::StateHandler()->SetState(State::Menu);
    // OnLayoutChanged leaves these bounds alone while the menu is closed, so they are made up for
    // here, and the clouds after them.
    CalculateMainMenuCameraBounds();                            // the window may have changed meanwhile
    BoundClouds();
    input.BlockAllInputs(false);
    onCamerashotEnded(true);
}

// ---------------------------------------------------------------- What the game shows around the pasture

void MainMenuController::DisableHud()
{
    using enum PopupHolds::Hold;
    // Each hold taken here is returned by mHud.GiveBack in EnableHud, so the two methods have to
    // be called in turn.
    for (const PopupHolds::Hold hold : { kMessagesWait, kFlockSizeAway, kShopAway, kPauseButtonAway, kPhotoButtonAway, kExperienceAway, kBookAway })
        mHud.Take(hold);
}

void MainMenuController::EnableHud()
{
    mHud.GiveBack();
    const auto dialog = PopupQueue::currentlyOpenPopupParameters();
    if (dialog && dialog->ResourceDisplayVisibility == PopupQueue::Visibility::kHide)
        return;                                         // it came with the game, and needs their room
    if (ResourceDisplay* resources = Scene::ResourceDisplay())
        resources->ShowAllResources(false);
}

void MainMenuController::FadeMusic(bool menu)
{
    using enum AmbientMusicController::SoundState;
    if (AmbientMusicController* music = Scene::AmbientMusicController())
        music->FadeMusic(menu ? kMenu : kGame);
}

// ---------------------------------------------------------------- Parts of the menu come and go

void MainMenuController::CountTween(float time)
{
    ++mActiveTweenCount;
    StartRoutine(DecreaseTweenCount(time));
}

Routine MainMenuController::DecreaseTweenCount(float seconds)
{
    co_await Helper::WaitForRealSeconds(seconds);
    --mActiveTweenCount;
}

// The part of its way that a tween has gone: the way back takes no longer.
static float PartOfWay(const TweenComponent& tween) { return std::max(tween.GetProgress(), 0.01f); }

// A tween is started only for a time above zero. Otherwise the target is set directly, which lets
// callers pass 0 to place something without motion.
static void Move(TweenComponent& tween, Transform* what, Vector3 from, Vector3 to, float time, Ease ease)
{
    if (time <= 0)
        return what->setLocalPosition(to);
    tween.RunInternally({ std::make_shared<TweenValueMove>(what, from, to, time, ease) });
}

void MainMenuController::PlayButtonAnimation(bool open, float time)
{
    CountTween(time);
    // Read before Skip, which ends the running tween and with it the progress. If the button had
    // gone half of its way, a request for 0.4 seconds takes 0.2.
    const float part = PartOfWay(*playTween);
    playTween->Skip();
    if (!playTween->isActiveAndEnabled())
        return;
    Transform* button = mPlayButton->transform();
    playTween->RunInternally({ std::make_shared<TweenValueScale>(
        button, button->localScale(), open ? mButtonScale : Vector3::zero(), part * time, open ? Ease::kTweenElasticOut : Ease::kTweenLinear) });
}

// The last request counts, also when the one before hasn't quite ended.
void MainMenuController::ShowPlayButton(bool show, float time, float delay)
{
    // A hiding routine ends by switching the button off. If it were left running, it could do so
    // after a newer request had shown the button.
    StopRoutine(mPlayButtonAction);
    mPlayButtonAction = StartRoutine(StartPlayButtonAnimation(show, time, delay));
}

Routine MainMenuController::StartPlayButtonAnimation(bool open, float time, float delay)
{
    co_await Helper::WaitForRealSeconds(delay);
    if (open)
    {
        // The button was switched off at the end of the last hiding, so it has to be active before
        // it can grow.
        mPlayButton->setActive(true);
        mPlayButton->Get<Collider>()->setEnabled(true);
    }
    PlayButtonAnimation(open, time);
    co_await Helper::WaitForRealSeconds(time);
    // Only after the full time, so that the shrinking can be seen. A newer request stops the
    // routine before it gets here.
    if (!open)
        mPlayButton->setActive(false);
}

void MainMenuController::LogoAnimation(float time, bool open)
{
    constexpr Vector3 kOutside = { 0, 1.25f, 0 };
    CountTween(time);
    // Taken before Skip, which may move the logo. Only opening starts from here; closing starts at
    // the rest place.
    const Vector3 from = Logo->transform()->localPosition();
    const float part = PartOfWay(*logoTween);
    logoTween->Skip();
    if (!open)
        return Move(*logoTween, Logo->transform(), {}, kOutside, part * time, Ease::kTweenSineOut);
    Sound::Play("LogoPopup");
    Move(*logoTween, Logo->transform(), from, {}, part * time, Ease::kTweenSineIn);
}

void MainMenuController::SocialButtons(float time, bool open)
{
    constexpr float kWidth = 0.65f;
    CountTween(time);
    SceneObject* bar = mButtonBackground->parent();
    // Measured once, on the bar's tween, and used for both sides, so that they arrive together. A
    // part of 0.25 turns 0.4 seconds into 0.1.
    const float part = PartOfWay(*socialTween);
    struct Side
    {
        SceneObject* object;
        TweenComponent* tween;
        float outside;
    };
    // The same slide is mirrored: the bar leaves 0.65 to the left and the other buttons 0.65 to
    // the right. The right side is left out as long as it hasn't been created.
    for (const Side& side : { Side{ bar, socialTween, -kWidth }, Side{ buttonsRight, buttonsRightTween, kWidth } })
    {
        if (!side.object)
            continue;
        const Vector3 from = side.object->transform()->localPosition();
        side.tween->Skip();
        // A closing tween has switching the object off as its last action. Doing this after Skip
        // makes sure that the object is on, even if skipping has run that action.
        side.object->setActive(true);
        if (open)
        {
            Move(*side.tween, side.object->transform(), from, {}, part * time, Ease::kTweenElasticOut);
            continue;
        }
        // The two steps depend on their order: the slide goes first, and the object is switched
        // off once it is outside. The action holds a reference of its own, because it runs long
        // after this loop has ended.
        side.tween->RunInternally({
            std::make_shared<TweenValueMove>(side.object->transform(), from, Vector3(side.outside, 0, 0), part * time, Ease::kTweenElasticIn),
            std::make_shared<TweenAction>([object = Ref(side.object)] { object->setActive(false); }),
        });
    }
}

void MainMenuController::GroundAnimation(float time, bool open)
{
    CountTween(time);
    groundTween->Skip();
    const Vector3 rest;
    // Unlike the other animations this one takes the full time and runs between fixed ends,
    // wherever the hill is at the moment. groundPosition must therefore be up to date, which both
    // routines see to beforehand.
    Move(*groundTween, Ground->parent()->transform(), open ? groundPosition : rest, open ? rest : groundPosition, time, Ease::kTweenSineInOut);
}
