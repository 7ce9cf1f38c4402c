/*
 * Brings up the main menu in two steps and handles its fade-in, the logo's face and the back key.
 * Init builds the elements, stops game time and blocks input; StartGame follows once loading is
 * done, adds the right-hand buttons and the background objects, and asks the first questions.
 * Separately, Update waits for the save game and then fades the overlay until EndFadeIn gives the
 * input back. Popups and the menu meet in requestHiding, which holds back logo and play button,
 * and in mButtonPressed, which marks an open dialog.
 */
#include "Scripts/Menu/MainMenuController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/CloudStorage/CloudStorageManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenSizeController.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/MainMenuBackground/IMenuBackgroundObject.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

class PopupGoogleAnalytics;

using State = StateHandler::State;

static constexpr float kOpaqueTime = 0.01f;                     // the white stays, real seconds
static constexpr float kFadeTime = 0.74f;                       // and goes

static const RecordClass<ObjectBounds> boundsRecord = RecordClass<ObjectBounds>("ObjectBounds")
    .Field("minX", &ObjectBounds::minX)
    .Field("maxX", &ObjectBounds::maxX)
    .Field("minZ", &ObjectBounds::minZ)
    .Field("maxZ", &ObjectBounds::maxZ);

using ForegroundData = MainMenuController::ForegroundData;
static const RecordClass<ForegroundData> foregroundRecord = RecordClass<ForegroundData>("MainMenuController.ForegroundData")
    .Field("environment", &ForegroundData::environment)
    .Field("material", &ForegroundData::material)
    .Field("gameObjects", &ForegroundData::gameObjects);

// The strings are the names under which the members are registered, and some differ from the
// member, such as "buttonBackground" for mButtonBackground. Renaming a member must leave its
// string alone.
const ComponentClass<MainMenuController> MainMenuController::registered = ComponentClass<MainMenuController>("MainMenuController")
    .Field("pauseButtonSprite", &MainMenuController::pauseButtonSprite)
    .Field("playButtonSprite", &MainMenuController::playButtonSprite)
    .Field("environmentButtonSprite", &MainMenuController::environmentButtonSprite)
    .Field("fbButtonSprite", &MainMenuController::fbButtonSprite)
    .Field("ytButtonSprite", &MainMenuController::ytButtonSprite)
    .Field("twitterButtonSprite", &MainMenuController::twitterButtonSprite)
    .Field("instaButtonSprite", &MainMenuController::instaButtonSprite)
    .Field("badgeSprite", &MainMenuController::badgeSprite)
    .Field("badgeTextMaterial", &MainMenuController::badgeTextMaterial)
    .Field("logo", &MainMenuController::Logo)
    .Field("sheep", &MainMenuController::Sheep)
    .Field("ground", &MainMenuController::Ground)
    .Field("buttonBackground", &MainMenuController::mButtonBackground)
    .Field("overlay", &MainMenuController::mOverlay)
    .Field("groundSprites", &MainMenuController::GroundSprites)
    .Field("groundQuads", &MainMenuController::GroundQuads)
    .Field("decoObjects", &MainMenuController::decoObjects)
    .Field("bounds", &MainMenuController::bounds)
    .Field("menuSheepAmount", &MainMenuController::menuSheepAmount)
    .Field("menuGrassAmount", &MainMenuController::menuGrassAmount)
    .Field("menuCloudAmount", &MainMenuController::menuCloudAmount);

static TweenComponent* AddTween(SceneObject* object)
{
    auto* tween = object->Add<TweenComponent>();
    // The tweens are kept in members and run again at later transitions, so they must outlive
    // their first run.
    tween->destroyOnFinish = false;
    return tween;
}

// ---------------------------------------------------------------- Start

void MainMenuController::Init()
{
    transform()->setPosition(GlobalGameObjects::UICamera()->ScreenToWorld({}));
    SheepAnimator = Sheep->Get<Animator>();
    mLogoAnimator = Logo->Get<Animator>();
    CreateOverlay();
    ColorizeGround();
    ColorizeButtonBar();
    DisableHud();
    if (auto* size = GlobalGameObjects::CameraController()->Get<ScreenSizeController>())
        size->CheckForResize(true);                             // no banner over the menu
    GlobalGameObjects::StateHandler()->SetState(State::Menu);
    // Listening begins before StartGame asks its questions, so that their popups count as requests
    // to hide the buttons.
    ListenToPopups(true);

    CreatePlayButton();
    CreateButtonBar();
    PositionMenuElements();
    // The tweens and the default handler hang on objects that the calls above create, so this
    // order has to stay.
    socialTween = AddTween(mButtonBackground->parent());
    playTween = AddTween(mPlayButton);
    logoTween = AddTween(Logo);
    groundTween = AddTween(Ground->parent());

    mInputHandler = object()->Add<GamepadUIBaseInputHandler>();
    mInputHandler->defaultInputHandler = mPlayButton->Get<ModularInputHandler>();
    mInputHandler->Activate();
    for (ModularInputHandler* handler : object()->AllInChildren<ModularInputHandler>())
        mInputHandlers.emplace_back(handler);
    // Hidden until EndFadeIn; Update leaves the face alone for as long.
    Logo->setActive(false);
    CalculateMainMenuCameraBounds();

    GlobalGameObjects::EnvironmentsManager()->OnEnvironmentChanged.Add(this, [this](bool) { ColorizeGround(); });
    Config::OnLayoutChanged.Add(this, &MainMenuController::OnLayoutChanged);
    GlobalGameObjects::InputMaster()->AddBackButtonReceiver(this);
    GlobalGameObjects::InputMaster()->BlockAllInputs(true);     // nobody answers a question that can't be seen yet
    // Game time stands still from here on, which is why the fade and the face count real seconds.
    TimeScaleHandler::RequestStop();
    Helper::RunAfterLoading(*this, [this] { StartGame(); });
}

void MainMenuController::CreateOverlay()
{
    auto* filter = mOverlay->GetOrAdd<MeshFilter>();
    filter->setSharedMesh(Mesh::Quad());
    Mesh* mesh = filter->mesh();
    // The sky colour sits in the vertices, so FadeIn can tint with plain white and change nothing
    // but the alpha.
    mesh->colors.assign(mesh->vertices.size(), Color(0.803f, 0.918f, 0.949f));         // the sky with which the loading screen ends
    mesh->Changed();
    mOverlayRenderer = mOverlay->Get<MeshRenderer>();
    mOverlayRenderer->setSortingOrder(20000);
    OverlayTransparancy(Color::white());
}

void MainMenuController::Destroyed()
{
    // When everything is torn down, the InputMaster may be gone before the menu.
    if (InputMaster* input = GlobalGameObjects::InputMaster())
        input->RemoveBackButtonReceiver(this);
}

// ---------------------------------------------------------------- Everything is loaded

void MainMenuController::StartGame()
{
    CreateButtonsRight();
    SpawnBackgroundObjects();
    // Has to follow CreateButtonsRight, so that the pad can find the new buttons as well.
    mInputHandler->FindInputHandlers();
    FadeMusic(true);
    AskAtStart();
    // Comes after AskAtStart, which may have checked for newly unlocked environments.
    UpdateEnvironmentBadge();
    // Subscribed last, when the background objects exist; the change to State::Menu in Init
    // therefore doesn't arrive here.
    GlobalGameObjects::StateHandler()->OnStateChanged.Add(this, &MainMenuController::OnStateChanged);
}

void MainMenuController::AskAtStart()
{
    // Without a save manager neither question is asked, but unlocks are still checked. The
    // analytics question takes the place of that check for this start, while the cloud question is
    // independent and may come in addition.
    const bool isSaved = GlobalGameObjects::SaveGameManager() != nullptr;
    if (isSaved && !Config::IsAnalyticsAnswered() && GoogleAnalyticsHandler::IsAnalyticsAvailable())
        ShowAnalyticsPopup();
    else if (PlayerStats* player = GlobalGameObjects::PlayerStats())
        player->CheckEnvironmentUnlocks({}, {});
    if (isSaved && !Config::CloudStoragePopupShown() && CloudStorageManager::IsCloudStorageAvailable())
        CloudStorageManager::ShowFirstCloudStoragePopup();
}

void MainMenuController::ShowAnalyticsPopup()
{
    auto question = std::make_shared<PopupQueue::PopupGoogleAnalyticsParameters>();
    question->Title = "T_GOOGLE_ANALYTICS_TITLE";
    question->Text = kzutil::Language::Get("T_GOOGLE_ANALYTICS_TEXT");
    // Neither answer captures the menu, so both work even if it is gone by then.
    question->CallbackConfirm = [] { Config::SetAllowGoogleAnalytics(true); };
    question->CallbackCancel = [] { Config::SetAllowGoogleAnalytics(false); };
    question->AddBackgroundPlane = true;
    question->ShopVisibility = PopupQueue::Visibility::kHide;
    PopupQueue::CreatePopup<PopupGoogleAnalytics>(question);
}

// ---------------------------------------------------------------- Each frame

void MainMenuController::Update()
{
    if (Logo->active())
        AnimateFace();
    const SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
    // Without a save manager there is nothing to wait for, and the fade begins at once.
    if (!mFaded && (!manager || manager->FinishedLoading()))
        FadeIn();
}

// Slow blinks, and now and then two in a row.
void MainMenuController::AnimateFace()
{
    mBlinkTimer -= RealTimesystem::RealDeltaTime();
    mSmileTimer -= RealTimesystem::RealDeltaTime();
    if (mBlinkTimer <= 0)
    {
        SheepAnimator->Play("main_blinking", 2);
        // The counter starts at 1, so the first blink sets it to 0 and the second is the quick
        // one: the next follows after 1.25 seconds. If 7 is drawn, the counter becomes 6, and six
        // blinks with pauses of 2 to 4 seconds pass before the next quick pair begins.
        const bool again = mBlinkCounter == 0;
        mBlinkTimer = again ? 1.25f : Random::Float(2, 4);
        mBlinkCounter = (again ? Random::Int(5, 10) : mBlinkCounter) - 1;
    }
    if (mSmileTimer <= 0)
    {
        // The old value of mSmiling picks both clip and pause: the snout stays closed for 3 to 5
        // seconds and open for 5 to 8. Blinks use another layer, so the two don't disturb each
        // other.
        SheepAnimator->Play(mSmiling ? "main_close_snout" : "main_open_snout", 1);
        mSmileTimer = mSmiling ? Random::Float(3, 5) : Random::Float(5, 8);
        mSmiling = !mSmiling;
    }
}

void MainMenuController::FadeIn()
{
    // Counts down from 0.75. At timer 0 the alpha is capped at 1, at 0.38 it is 0.37 / 0.74 = 0.5,
    // and at 0.75 the fade ends.
    const float remaining = kFadeTime + kOpaqueTime - mFadeTimer;
    if (remaining <= 0)
        return EndFadeIn();
    OverlayTransparancy({ 1, 1, 1, std::min(remaining / kFadeTime, 1.f) });
    // Init coloured the ground before the save game was known to be loaded. This repeats it once,
    // in the first frame of the fade, while the overlay is still opaque.
    if (!std::exchange(mColorized, true))
        ColorizeGround();
    mFadeTimer += RealTimesystem::RealDeltaTime();
}

// Logo and play button wait until the dialogs of the start are answered: HideButtons brings them then.
void MainMenuController::EndFadeIn()
{
    mOverlay->setActive(false);
    mFaded = true;
    // Input returns before the check for open dialogs, because those need it to be answered.
    GlobalGameObjects::InputMaster()->BlockAllInputs(false);
    if (requestHiding > 0)
        return;
    ShowPlayButton(true, 0.5f, 0.5f);
    Logo->setActive(true);
    Sound::Play("LogoPopup");
}

// ---------------------------------------------------------------- The back key

void MainMenuController::OnBackButtonPressed()
{
    const SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
    // The key does nothing while the menu is closed, an animation runs, a dialog is open or the
    // save game is loading.
    if (IsClosed() || mActiveTweenCount > 0 || mButtonPressed || (manager && !manager->FinishedLoading()))
        return;
    using enum PopupQueue::Visibility;
    auto question = std::make_shared<PopupQueue::PopupYesNoTextParameters>();
    question->Title = "T_LEAVE_GAME_POPUP_TITLE";
    question->Text = kzutil::Language::Get("T_LEAVE_GAME_POPUP_CONTENT");
    question->XpBarVisibility = kHide;
    question->ShopVisibility = kHide;
    question->ResourceDisplayVisibility = kHide;
    question->AddBackgroundPlane = true;
    question->CallbackConfirm = &Engine::Quit;
    // The dialog may outlast the menu, so the callback holds a Ref and tests it. Confirming quits
    // the game and has no flag to clear.
    question->CallbackCancel = [menu = Ref(this)] {
        if (menu)
            menu->mButtonPressed = false;
    };
    PopupQueue::CreatePopup<PopupYesNoText>(question);
    // Keeps a second press from putting another question on top; cancelling clears it.
    mButtonPressed = true;
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_QUIT_GAME_POPUP);
}
