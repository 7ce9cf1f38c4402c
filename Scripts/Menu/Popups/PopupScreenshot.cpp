/*
 * Builds the popup around a screenshot texture and moves it between two layouts, mSmall and
 * mLarge. Create stores the texture first, since both layouts need its aspect, then makes the
 * photo and the buttons. Show(zoom) lays out card, photo, frame and glow by blending the layouts
 * from 0 (small) to 1 (large), and ScalePhoto drives it frame by frame. mProcessInputs is false
 * while the size changes or a save is under way; Accepts checks it for zooming, saving and
 * sharing. ClosePopup lets stopped time run again, and OnFadeOutFinished evens that out and
 * destroys the texture.
 */
#include "Scripts/Menu/Popups/PopupScreenshot.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/ScreenshotManager.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/Menu/PopupInputhandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using Look = PopupConfiguration;

const ComponentClass<PopupScreenshot> PopupScreenshot::registered = ComponentClass<PopupScreenshot>("PopupScreenshot").Base<Popup>();
static const PopupClass<PopupScreenshot> dialog(&PopupScreenshot::Create);

static constexpr Vector2 CARD = { 1.2f, 1.4f };
static constexpr float PRINT = 1;                       // the small one is a square
static constexpr float FRAME_EXTENT = 0.025f;
static constexpr float GLOW_ALPHA = 0.33f;

// Nine tenths of the visible height. Create measures the card against it too: a card 1.4 high
// keeps its full size while the screen is at least about 1.56 high.
static float HeightOfLargePrint()
{
    return 0.9f * (ScreenHelper::GetScreenUpperRightCorner(true, true).y - ScreenHelper::GetScreenLowerLeftCorner(true).y);
}

// ---------------------------------------------------------------- Building it

Popup* PopupScreenshot::Create(const PopupQueue::PopupScreenshotParameters& parameters)
{
    auto* popup = SceneObject::Create("PopupScreenshot")->Add<PopupScreenshot>();
    popup->mTexture = parameters.screenShot;
    popup->mPausesGame = parameters.ShouldPause;

    // Three quarters of the picture's height are shown, and crop is half the share of the width
    // that makes the cut-out square. With an aspect of 1.5 it is 0.75 / 1.5 / 2 = 0.25, so u runs
    // from 0.25 to 0.75. An aspect below 0.75 would push u out of the range 0 to 1.
    const float crop = 0.75f / popup->Aspect() / 2;     // the small print shows the middle of the picture
    popup->mSmall = { CARD, { PRINT, PRINT }, 0.1225f, { 0.5f - crop, 0.125f }, { 0.5f + crop, 0.875f } };
    popup->FitLargePrint();
    popup->CreatePhoto();
    popup->CreateButtons();

    PlaceInMidOfScreen(*popup->object(), true);
    popup->transform()->setLocalRotation(Quaternion::Euler(0, 0, 2));
    // The popup shrinks to fit a low screen but isn't blown up on a high one. If the large print
    // may be 1.05 high, the scale is 1.05 / 1.4 = 0.75.
    popup->transform()->setLocalScale(Vector3::one() * (std::min(HeightOfLargePrint(), CARD.y) / CARD.y));
    popup->object()->SetLayer(LayerID::UI, true);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_SCREENSHOT_POPUP);
    return popup;
}

float PopupScreenshot::Aspect() const { return static_cast<float>(mTexture->width()) / static_cast<float>(mTexture->height()); }

// The screen may be narrower than when it was taken.
void PopupScreenshot::FitLargePrint()
{
    // The tighter of the two limits wins. For a picture of aspect 2 on a screen 3 wide, the width
    // allows 0.9 * 3 / 2 = 1.35; if the height allows more, size is 2.7 by 1.35 and the card 2.8
    // by 1.45.
    const float height = std::min(HeightOfLargePrint(), 0.9f * GetScreenWorldWidth() / Aspect());
    const Vector2 size = { height * Aspect(), height };
    mLarge = { size + Vector2(0.1f, 0.1f), size * 0.94f, 0.01f, { 0, 0 }, { 1, 1 } };        // the card's round corners stay free
}

void PopupScreenshot::FollowScreen()
{
    FitLargePrint();
    // A print that is still changing picks up the new mLarge at its next Show, and a small one
    // doesn't depend on it. So only a large print at rest has to be laid out again here.
    if (!mIsScaledDown && !mScaleAction)
        Show(1);
}

void PopupScreenshot::CreatePhoto()
{
    mBackground = StretchBox::Create(CARD.x, CARD.y, CARD.x * Look::StretchBoxBorderSize(), Look::ScreenshotPopupBackground(), Look::PopupBackgroundMaterial())
                      ->PlaceOn(object(), {});

    mPhoto = SceneObject::Create("Photo", object());
    mPhotoMesh.UpdateVertexAmount(4);
    mPhotoMesh.UpdateTriangleAmount(6);
    mPhotoMesh.setColors(std::vector<Color>(4, Color::white()));
    // The corners run clockwise from the upper left, the order in which Show writes vertices and
    // uv. Both triangles share the diagonal from 0 to 2.
    mPhotoMesh.setTriangles({ 0, 1, 2, 0, 2, 3 });
    mPhotoMesh.ShowOn(*mPhoto, Look::ScreenshotMaterial())->material()->setMainTexture(mTexture);
    mPhotoCollider = mPhoto->Add<BoxCollider>();
    mPhoto->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS + 10);
    auto* button = mPhoto->Add<ButtonInputHandler>();
    button->ShouldBounce(false);
    button->OnInputEnd.Add(this, &PopupScreenshot::OnZoomClicked);
    button->onBackButtonPressed.Add(this, &PopupScreenshot::OnBackButtonPressed);

    mGlowRenderer = SceneObject::Create("Glow", object())->Add<SpriteRenderer>();
    mGlowRenderer->setSprite(Look::ScreenshotPopupGlow());
    mFrame = StretchBox::Create(PRINT, PRINT, 0.15f, Look::ScreenshotPopupFrame(), Look::PopupBackgroundMaterial())->PlaceOn(object(), {});
    // Show uses the background, photo, collider, glow and frame, so it has to come after they are
    // made. It also gives the mesh its first vertices.
    Show(0);
}

// The buttons stand side by side, together as wide as the small print.
void PopupScreenshot::CreateButtons()
{
    constexpr float kScale = 0.18f;
    const struct
    {
        const char* name;
        Sprite* icon;
        void (PopupScreenshot::*pressed)();
    } buttons[] = {
        { "CloseButton", Look::ButtonIconCancel(), &PopupScreenshot::ClosePopup },
        { "ZoomButton", Look::ScreenshotZoomButton(), &PopupScreenshot::OnZoomClicked },
        { "SaveButton", Look::ScreenshotSaveLocalButton(), &PopupScreenshot::OnSaveClicked },
        { "ShareButton", Look::ScreenshotShareButton(), &PopupScreenshot::OnShareClicked },
    };
    SceneObject* row = SceneObject::Create("ButtonRoot", object());
    // Halfway between the lower edges of print and card, and a little up: the print ends at 0.1225
    // - 0.5 = -0.3775, the card at -0.7, so the row is at -0.53875 + 0.025.
    row->transform()->setLocalPosition({ 0, (mSmall.height - PRINT / 2 - CARD.y / 2) / 2 + 0.025f, -0.04f });

    // What the icons leave of the print's width is split among the gaps between them. Four icons
    // of width 1 take 4 * 0.18 = 0.72, so each of the three gaps is about 0.093. The first button
    // is centred at -0.41, and the last one ends at 0.5.
    float gap = PRINT;
    for (const auto& button : buttons)
        gap -= kScale * button.icon->size().x;
    gap /= static_cast<float>(std::size(buttons) - 1);
    float left = -PRINT / 2;
    for (const auto& [name, icon, pressed] : buttons)
    {
        // ClosePopup makes no input check of its own, so it is made here. mProcessInputs is left
        // out on purpose of closing: the popup can be left while a save is still under way.
        const auto press = [this, pressed = pressed] {
            if (CanProcessInputs())
                (this->*pressed)();
        };
        SceneObject* button = BasicButton::CreateButton(name, icon, press, row, InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
        const float width = kScale * icon->size().x;
        button->transform()->setLocalScale(Vector3::one() * kScale);
        button->transform()->setLocalPosition({ left + width / 2, 0 });
        left += width + gap;
        mButtons.push_back(button->Get<ModularInputHandler>());
    }
    defaultInputHandler = mButtons.front();
}

// ---------------------------------------------------------------- Small and large

void PopupScreenshot::Show(float zoom)
{
    const Vector2 card = Lerp(mSmall.card, mLarge.card, zoom);
    mBackground->SetSize(card.x, card.y);
    // The box is placed by its lower left corner, so it goes back by half its size to stay
    // centred. The frame below needs the same.
    mBackground->transform()->setLocalPosition(card / -2);

    const Vector2 size = Lerp(mSmall.photo, mLarge.photo, zoom);
    const Vector3 place = { 0, std::lerp(mSmall.height, mLarge.height, zoom), -0.05f };
    const Vector2 from = Lerp(mSmall.uvFrom, mLarge.uvFrom, zoom);
    const Vector2 to = Lerp(mSmall.uvTo, mLarge.uvTo, zoom);
    mPhoto->transform()->setLocalPosition(place);
    mPhotoCollider->setSize({ size.x, size.y, 0.1f });
    const Vector2 half = size / 2;
    mPhotoMesh.setVertices({ { -half.x, half.y }, { half.x, half.y }, { half.x, -half.y }, { -half.x, -half.y } });
    mPhotoMesh.setUv({ { from.x, to.y }, to, { to.x, from.y }, from });
    mPhotoMesh.Changed();

    const Vector2 frame = size + Vector2(FRAME_EXTENT, FRAME_EXTENT);
    mFrame->SetSize(frame.x, frame.y);
    mFrame->transform()->setLocalPosition(place - Vector3(frame.x / 2, frame.y / 2, 0.05f));

    const Vector2 glow = mGlowRenderer->sprite()->size();
    // The glow lies between the photo at depth -0.05 and the frame at -0.1. It fades out as the
    // print grows.
    mGlowRenderer->transform()->setLocalPosition(place - Vector3(0, 0, 0.025f));
    mGlowRenderer->transform()->setLocalScale({ (size.x + 0.05f) / glow.x, (size.y + 0.05f) / glow.y, 1 });
    mGlowRenderer->setColor({ 1, 1, 1, GLOW_ALPHA * (1 - zoom) });
    // CreatePhoto calls Show before CreateButtons has made the row, so there may be none yet.
    if (SceneObject* buttons = object()->Find("ButtonRoot"))
        buttons->setActive(zoom < 1);                   // a wide print on a narrow screen doesn't hide them
}

void PopupScreenshot::OnZoomClicked()
{
    if (!Accepts())
        return;
    // The sound is chosen first, because ScalePhoto flips mIsScaledDown.
    PlaySound(mIsScaledDown ? mSoundAppear : mSoundDisappear);
    mScaleAction = StartRoutine(ScalePhoto());
}

Routine PopupScreenshot::ScalePhoto()
{
    constexpr float kDuration = 0.33f;
    // The exchange returns the old state, so enlarge is true if the print was small. From here on
    // the flag tells where the print is going, not how large it is at the moment.
    const bool enlarge = std::exchange(mIsScaledDown, !mIsScaledDown);
    mProcessInputs = false;
    for (ModularInputHandler* button : mButtons)
        button->BlockInput(enlarge);                    // they lie behind the large print
    auto* pad = Get<PopupInputhandler>();
    if (enlarge)
        pad->HighlightInputHandler(mPhoto->Get<InputHandler>());
    const float goal = enlarge ? 1 : 0;
    // The clamp makes the progress land on exactly 0 or 1, which this comparison needs to end. At
    // 60 frames a second a step is about 0.05, so the change takes some 20 frames.
    while (mScaleProgress != goal)
    {
        const float step = RealTimesystem::RealDeltaTime() / kDuration;
        mScaleProgress = std::clamp(mScaleProgress + (enlarge ? step : -step), 0.f, 1.f);
        // The cosine makes the start and the end gentle: a progress of 0.25 gives a zoom of about
        // 0.15, and 0.5 gives 0.5.
        Show(0.5f - 0.5f * std::cos(mScaleProgress * std::numbers::pi_v<float>));
        co_await NextFrame();
    }
    mProcessInputs = true;
    if (!enlarge)
        pad->HighlightInputHandler(defaultInputHandler);
}

// ---------------------------------------------------------------- Keeping it

void PopupScreenshot::OnSaveClicked()
{
    if (!Accepts())
        return;
    mProcessInputs = false;
    // The answer may come after the popup is gone, which the Ref can tell and a bare pointer
    // couldn't. It is also dropped if the popup no longer takes input; then mDidSave stays false.
    GlobalGameObjects::ScreenshotManager()->SaveScreenshot(mTexture, [self = Ref<PopupScreenshot>(this)](bool success, const std::string& filepath) {
        if (self && self->CanProcessInputs())
            self->ScreenshotSaveCallback(success, filepath);
    });
}

void PopupScreenshot::ScreenshotSaveCallback(bool success, const std::string& filepath)
{
    mProcessInputs = true;
    MessageSystem& messages = *GlobalGameObjects::MessageSystem();
    if (!success)
    {
        messages.ShowImportantMessageGems(false, 0, "", kzutil::Language::Get("T_GAME_SCREENSHOT_FAILED"), &messages.screenshotSaveFailedMessageData);
        LogInfo("Unable to save screenshot.");
        return;
    }
    LogInfo("Saved screenshot to: " + filepath);
    mDidSave = true;
    // The name has to match the one in CreateButtons. Once out of mButtons, the button isn't
    // unblocked by ScalePhoto when the print shrinks, so it stays a mere sign of success. After a
    // failed save it remains in the list and can be pressed again.
    std::erase_if(mButtons, [](ModularInputHandler* button) {
        if (button->object()->name() != "SaveButton")
            return false;
        button->Get<SpriteRenderer>()->setSprite(Look::ScreenshotSaveSuccessfulButton());
        button->BlockInput(true);
        return true;
    });
    messages.ShowImportantMessageGems(true, 0, "", kzutil::Language::Get("T_GAME_SCREENSHOT_SUCCESS"), &messages.screenshotSaveSucceededMessageData);
}

void PopupScreenshot::OnShareClicked()
{
    if (!Accepts())
        return;
    GlobalGameObjects::ScreenshotManager()->ShareScreenshot(mTexture);
    // Set as soon as sharing is asked for; unlike saving, it waits for no answer.
    mDidShare = true;
}

// ---------------------------------------------------------------- Leaving

void PopupScreenshot::OnBackButtonPressed()
{
    if (!mProcessInputs)
        return;
    if (mIsScaledDown)
        Popup::OnBackButtonPressed();
    else
        OnZoomClicked();
}

void PopupScreenshot::ClosePopup()
{
    using Analytics = GoogleAnalyticsHandler;
    // The buttons get their input back as soon as the print begins to shrink, so closing can come
    // in the middle of ScalePhoto.
    StopRoutine(mScaleAction);
    // The exchange asks for time to start once, however often the popup is closed. If the popup
    // didn't pause the game, mGameGoesOn stays false and OnFadeOutFinished asks for no stop.
    if (mPausesGame && !std::exchange(mGameGoesOn, true))
        TimeScaleHandler::RequestStart();
    // The callback is cleared before it runs, so it can't be called again if it leads back here.
    if (const Action cancel = std::exchange(mCancelCallback, nullptr))
        cancel();
    if (mDidSave || mDidShare)
        Analytics::LogEvent(Analytics::ANALYTICS_EVENT_TAKE_PHOTO, !mDidShare ? "photo saved" : mDidSave ? "photo shared and saved" : "photo shared", 0);
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_TAKE_PHOTO, "photo close", 0);
    RemovePopup(object());
}

void PopupScreenshot::OnFadeOutFinished()
{
    // The base gives back the stopped time right after this. It goes on already, so there must be something to give back.
    if (mGameGoesOn)
        TimeScaleHandler::RequestStop();
    // The photo shows the texture during the fade, so it can't be destroyed in ClosePopup already.
    Destroy(mTexture);
}
