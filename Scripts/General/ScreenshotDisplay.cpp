/*
 * Builds the photo button, places it at the screen's edge and slides it out and in. Start creates
 * it and listens for layout and state changes. DisableButton and EnableButton only change a
 * counter and see to it that a Slide routine runs, which reads that counter anew in each frame. A
 * press ends in TakeScreenshot, which hands the game camera and its pixel size to
 * ScreenshotManager.
 */
#include "Scripts/General/ScreenshotDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/ScreenshotManager.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/GamePadButtonHint.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>

class AdventureGhostHunt;

const ComponentClass<ScreenshotDisplay> ScreenshotDisplay::registered = ComponentClass<ScreenshotDisplay>("ScreenshotDisplay")
    .Field("buttonSprite", &ScreenshotDisplay::buttonSprite)
    .Field("ghostButtonSprite", &ScreenshotDisplay::ghostButtonSprite);

// Between 0.225 and 0.3, as densityScale stays within 0.75 and 1.
static float Scale() { return 0.3f * ScreenData::densityScale(); }

void ScreenshotDisplay::Start()
{
    if (StateHandler* states = GlobalGameObjects::StateHandler())
        states->OnStateChanged.Add(this, &ScreenshotDisplay::OnStateChanged);
    mButton = BasicButton::CreateButton("ScreenshotButton", buttonSprite, &ScreenshotDisplay::TakeScreenshot, object(), InputHandler::PRIORITY_INGAME_UI, true, 0.1f);
    mButton->Add<MoveCamera>();                 // also from here
    mButton->transform()->setLocalScale(Vector3::one() * Scale());
    GamePadButtonHint::AddTo(*mButton, GamePadButton::kButtonLeftShoulderUpper, { -0.35f, -0.5f, -0.2f }, 0.8f);
    GamePadButtonHint::AddTo(*mButton, GamePadButton::kNone, { 0, -0.5f, -0.2f }, 0.8f);
    GamePadButtonHint::AddTo(*mButton, GamePadButton::kButtonRightShoulderUpper, { 0.35f, -0.5f, -0.2f }, 0.8f);

    // Placed once by hand, since the event below tells only of later changes.
    PlaceButton();
    Config::OnLayoutChanged.Add(this, &ScreenshotDisplay::PlaceButton);
}

void ScreenshotDisplay::PlaceButton()
{
    constexpr float kDepth = 3;
    // Half the sprite's size after scaling, so that the margins below count from the button's rim
    // and not from its middle.
    const Vector2 half = buttonSprite ? buttonSprite->size() * (Scale() / 2) : Vector2();
    const float height = ScreenHelper::GetScreenLowerLeftCorner(true).y + half.y + 0.08f;
    mPositionVisible = { ScreenHelper::GetScreenUpperRightCorner(true, true).x - half.x - 0.025f, height, kDepth };
    // Hidden is measured from the outer corner, visible from the inner one. With both corners at x
    // = 1.6 and half.x = 0.1, the button rests at 1.475 and hides at 1.95. Both places share one
    // height, because Slide moves x alone.
    mPositionHidden = { ScreenHelper::GetScreenUpperRightCorner(false, true).x + half.x + 0.25f, height, kDepth };
    // Somebody may have needed the screen before the button was there.
    mButton->transform()->setPosition(mHideCounter > 0 ? mPositionHidden : mPositionVisible);
}

void ScreenshotDisplay::TakeScreenshot()
{
    ScreenshotManager* photos = GlobalGameObjects::ScreenshotManager();
    if (Camera* camera = Camera::Game(); camera && photos)
        photos->TakeScreenshot(camera->pixelWidth(), camera->pixelHeight(), *camera);
}

void ScreenshotDisplay::SetGhostCameraMode(bool ghost)
{
    if (mButton)
        mButton->Get<SpriteRenderer>()->setSprite(ghost ? ghostButtonSprite : buttonSprite);
}

void ScreenshotDisplay::OnStateChanged(StateHandler::State, StateHandler::State newState)
{
    // This only switches the ghost sprite on; going back takes a call of
    // SetGhostCameraMode(false).
    if (newState == StateHandler::State::Transition
        && (TutorialSystem::IsTutorialActive<AdventureGhostHunt>() || TutorialSystem::IsTutorialFinished<AdventureGhostHunt>()))
        SetGhostCameraMode(true);
}

// ---------------------------------------------------------------- Out of the way

void ScreenshotDisplay::DisableButton()
{
    ++mHideCounter;
    MoveButton();
}

void ScreenshotDisplay::EnableButton()
{
    // Two Disables need two Enables. A surplus Enable stops at 0, so the next Disable still hides
    // the button.
    mHideCounter = std::max(mHideCounter - 1, 0);
    MoveButton();
}

void ScreenshotDisplay::MoveButton()
{
    // A slide under way notices the new counter by itself; a second one would move the button
    // twice in a frame. Before Start there is no button, and PlaceButton heeds the counter later.
    if (mButton && !mMoveAction)
        mMoveAction = StartRoutine(Slide());
}

// The button turns back halfway when it's to be hidden or shown again meanwhile.
Routine ScreenshotDisplay::Slide()
{
    constexpr float kSpeed = 1.5f;
    for (bool arrived = false; !arrived;)
    {
        co_await NextFrame();
        const bool isShown = mHideCounter == 0;
        // Read in each frame, so the slide also follows when PlaceButton moves the goal.
        const float goal = isShown ? mPositionVisible.x : mPositionHidden.x;
        const float way = kSpeed * RealTimesystem::RealDeltaTime();
        Vector3 place = mButton->transform()->position();
        // max and min stop exactly on the goal, which is why the comparison with == below can end
        // the loop. At 0.02 seconds a frame, one step is 0.03 units.
        place.x = isShown ? std::max(place.x - way, goal) : std::min(place.x + way, goal);
        mButton->transform()->setPosition(place);
        arrived = place.x == goal;
    }
}
