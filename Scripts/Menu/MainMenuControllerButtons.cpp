// The buttons of the main menu, and the settings.

#include "Scripts/Menu/MainMenuController.h"

#include "CoreFramework/Framework.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

// ---------------------------------------------------------------- Making them

SceneObject* MainMenuController::CreateButton(const char* name, Sprite* sprite, Pressed pressed, SceneObject* parent, Vector3 place)
{
    constexpr float kMargin = 0.1f;
    // The button calls back through this controller, so the controller has to live as long as the
    // button can be pressed.
    const auto callback = [this, pressed] { (this->*pressed)(); };
    SceneObject* button = BasicButton::CreateButton(name, sprite, callback, parent, InputHandler::PRIORITY_HUD_DEFAULT, true, kMargin);
    button->transform()->setLocalScale(Vector3::one() * 0.2f);
    button->transform()->setLocalPosition(place);
    return button;
}

// The button has no size until its animation lets it grow.
void MainMenuController::CreatePlayButton()
{
    constexpr float kHeight = 1;                                // in sizes of the menu's pictures
    mPlayButton = CreateButton("PlayButton", playButtonSprite, &MainMenuController::OnPlayButtonPressed, object(), { 0, 0, -1 });
    // Dividing by the picture's height makes the button 1.3 times mScale high whatever the sprite.
    // With mScale 1 and a sprite 2.6 high the scale is 0.5.
    mButtonScale = mScale * 1.3f * kHeight / playButtonSprite->size().y;
    // The full scale is handed over explicitly, since the transform itself is set to zero on the
    // next line. PlayButtonAnimation grows the button to the same mButtonScale.
    mPlayButton->Get<ButtonInputHandler>()->SetDefaultScale(mButtonScale);
    mPlayButton->transform()->setLocalScale(Vector3::zero());
}

// A link whose address is empty gets no button, and those after it move up, so the column has no
// holes.
void MainMenuController::CreateButtonBar()
{
    using Menu = MainMenuController;
    SceneObject* bar = mButtonBackground->parent();
    mPauseButton = CreateButton("SettingsButton", pauseButtonSprite, &Menu::OnSettingsButtonPressed, bar, { 0.23f, 1.78f, 0.9f });
    const struct
    {
        const char* name;
        Sprite* sprite;
        Pressed pressed;
        std::string page;
    } links[] = {
        { "FacebookButton", fbButtonSprite, &Menu::OnFacebookButtonPressed, Config::COMPANY_FACEBOOK_URL() },
        { "YoutubeButton", ytButtonSprite, &Menu::OnYoutubeButtonPressed, Config::COMPANY_YOUTUBE_URL() },
        { "TwitterButton", twitterButtonSprite, &Menu::OnTwitterButtonPressed, Config::COMPANY_TWITTER_URL() },
        { "InstagramButton", instaButtonSprite, &Menu::OnInstagramButtonPressed, Config::COMPANY_INSTAGRAM_URL() },
    };
    // The next free height, counting downwards: 1.2, 0.875, 0.55, 0.225. It moves only when a
    // button is made, so a value still at 1.2 at the end means that there was none.
    float height = 1.2f;
    for (const auto& link : links)
        if (!link.page.empty())
        {
            CreateButton(link.name, link.sprite, link.pressed, bar, { 0.23f, height, -2.5f });
            height -= 0.325f;
        }
    mButtonBackground->setActive(height < 1.2f);                // settings alone need no bar
}

void MainMenuController::CreateButtonsRight()
{
    buttonsRight = SceneObject::Create("ButtonsRightContainer", object());
    buttonsRight->transform()->setLocalPosition({});
    mBtnEnvironments =
        CreateButton("EnvironmentsButton", environmentButtonSprite, &MainMenuController::OnEnvironmentsButtonClicked, buttonsRight, {});
    // The badge starts with 0 and therefore hidden; UpdateEnvironmentBadge brings the real number.
    // It is made a child of the button, so it follows when the button gets its final place below.
    mEnvironmentBadgeUpdate = CreateBadge(mBtnEnvironments, 0.1f, -0.1f, 0);
    buttonsRightTween = buttonsRight->Add<TweenComponent>();
    // SocialButtons uses this tween again for each slide, so it must outlast the first one.
    buttonsRightTween->destroyOnFinish = false;
    UpdateButtonRightPositions();
}

// The button for environments is there as soon as the player has two of them.
void MainMenuController::UpdateButtonRightPositions()
{
    constexpr float kToEdge = 0.225f;
    constexpr float kDepth = 0.5f;                              // before what grows on the hill
    // The container may be slid out to the side by SocialButtons, while the button is placed in
    // world coordinates. So the container goes to its rest place first and back afterwards.
    // Without this the button would be fitted to the corner while the container is out, and stand
    // too far to the left once it slides in.
    Transform& container = *buttonsRight->transform();
    const Vector3 rest = container.localPosition();
    container.setLocalPosition({});
    mBtnEnvironments->setActive(GlobalGameObjects::EnvironmentsManager()->GetAmountOfUnlockedEnvironments() > 1);
    mBtnEnvironments->transform()->setPosition(
        { ScreenHelper::GetScreenUpperRightCorner(true, true).x - kToEdge, ScreenHelper::GetScreenLowerLeftCorner(true).y + kToEdge, kDepth });
    container.setLocalPosition(rest);
}

// A red dot with a number.
std::function<void(int)> MainMenuController::CreateBadge(SceneObject* parent, float offsetX, float offsetY, int initialAmount)
{
    constexpr float kStep = 0.025f;                             // towards the player
    // The offsets are in world units from the parent's present position. Badge and label are
    // scaled and placed before they get a parent, so those values aren't relative to the button.
    const Vector3 place = parent->transform()->position();
    SceneObject* badge = SceneObject::Create("Badge");
    badge->setLayer(LayerID::UI);
    badge->transform()->setLocalScale(Vector3::one() * 0.35f);
    badge->transform()->setPosition({ place.x + offsetX, place.y + offsetY, -kStep });
    badge->SetParent(parent);
    auto* renderer = badge->Add<SpriteRenderer>();
    renderer->setSprite(badgeSprite);

    SceneObject* label = SceneObject::Create("BadgeText");
    label->setLayer(LayerID::UI);
    // The 9 is only a sample to measure. The label is scaled to 45 per cent of the badge's height:
    // with a badge 0.2 high and text 1 high the factor is 0.09. The lower limit of 0.001 keeps an
    // empty mesh from causing a division by zero.
    TextBox* text = Helper::CreateText(*label, badgeTextMaterial, "9");
    const float height = std::max(text->meshBounds().size().y, 0.001f);
    label->transform()->setLocalScale(Vector3::one() * (0.45f * renderer->bounds().size().y / height));
    label->transform()->setPosition(badge->transform()->position() - Vector3(0, 0, kStep));
    label->SetParent(badge);

    // The function outlives this method, so it holds references of its own to badge and text. An
    // amount of 12 shows as 9+, 9 as 9, and 0 hides the badge.
    const auto update = [badge = Ref(badge), text = Ref(text)](int amount) {
        text->setText(amount > 9 ? "9+" : std::to_string(amount));
        badge->setActive(amount != 0);
    };
    // Replaces the sample text before anyone sees it.
    update(initialAmount);
    return update;
}

void MainMenuController::UpdateEnvironmentBadge()
{
    mEnvironmentBadgeUpdate(GlobalGameObjects::EnvironmentsManager()->GetAmountOfNewUnlockedEnvironments());
}

// ---------------------------------------------------------------- Presses

bool MainMenuController::TakesPresses() const { return mActiveTweenCount <= 0 && !mButtonPressed && !IsClosed() && mFaded; }

void MainMenuController::OnPlayButtonPressed()
{
    // TakesPresses refuses while a counted animation runs, after a press that has claimed the
    // menu, outside the menu state and before mFaded is set. Play also waits until no popup is
    // open.
    if (!TakesPresses() || PopupQueue::GetCurrentPopup())
        return;
    // Keeps a second press from starting CloseMainmenu twice. StartPlayButtonAnimation enables the
    // collider again when the button is next shown.
    mPlayButton->Get<Collider>()->setEnabled(false);
    StartRoutine(CloseMainmenu());
    mInputHandler->ReleaseInputs();
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_INGAME_SCREEN);
}

void MainMenuController::OnSettingsButtonPressed()
{
    if (TakesPresses())
        OpenSettingsMenu(true, false);
}

void MainMenuController::OnFacebookButtonPressed()
{
    // The address is read again at the press; the copy in CreateButtonBar only decides whether
    // there is a button.
    if (TakesPresses())
        kzutil::Framework::OpenURL(Config::COMPANY_FACEBOOK_URL());
}

void MainMenuController::OnYoutubeButtonPressed()
{
    if (TakesPresses())
        kzutil::Framework::OpenURL(Config::COMPANY_YOUTUBE_URL());
}

void MainMenuController::OnTwitterButtonPressed()
{
    if (TakesPresses())
        kzutil::Framework::OpenURL(Config::COMPANY_TWITTER_URL());
}

void MainMenuController::OnInstagramButtonPressed()
{
    if (TakesPresses())
        kzutil::Framework::OpenURL(Config::COMPANY_INSTAGRAM_URL());
}

void MainMenuController::OnEnvironmentsButtonClicked()
{
    GlobalGameObjects::EnvironmentsManager()->ShowEnvironmentSelectionPopup({});
    UpdateEnvironmentBadge();
}

// ---------------------------------------------------------------- Settings

void MainMenuController::OpenSettingsMenu(bool isMainmenu, bool)
{
    // A second request while the settings are open does nothing, and leaves mButtonPressed alone
    // as well.
    if (PopupQueue::IsOpenWith<PopupQueue::PopupSettingsParameters>())
        return;
    using enum PopupQueue::Visibility;
    auto settings = std::make_shared<PopupQueue::PopupSettingsParameters>();
    settings->Headline = kzutil::Language::Get("T_SETTINGS_TITLE");
    settings->Target = mPauseButton;
    settings->isMainmenu = isMainmenu;
    settings->AddBackgroundPlane = true;
    settings->XpBarVisibility = kHide;
    settings->ShopVisibility = kHide;
    settings->ResourceDisplayVisibility = kHide;
    PopupQueue::CreatePopup<PopupSettings>(settings);
    // From here on TakesPresses refuses, until the flag is cleared as in OpenMainMenu. The
    // settings opened from within the game pass false, and the |= then keeps whatever was set
    // before.
    mButtonPressed |= isMainmenu;
}

// ---------------------------------------------------------------- Out of the way

void MainMenuController::ListenToPopups(bool listen)
{
    // Always unsubscribes first, so that listening twice in a row doesn't lead to two calls for
    // one popup.
    PopupQueue::OnPopupOpened().RemoveAll(this);
    PopupQueue::OnPopupClosed().RemoveAll(this);
    if (!listen)
        return;
    PopupQueue::OnPopupOpened().Add(this, &MainMenuController::OnPopupOpened);
    PopupQueue::OnPopupClosed().Add(this, &MainMenuController::OnPopupClosed);
}

// Requests are counted, so that overlapping ones don't bring the buttons back too early. With two
// requests to hide, the count goes 1, 2 and only the first hides; of the two releases, only the
// one that reaches 0 shows them again.
void MainMenuController::HideButtons(bool hide)
{
    if (hide)
    {
        if (requestHiding++ > 0)
            return;
        DoHideButtons(true);
        return mInputHandler->ReleaseInputs();
    }
    // A release without an earlier request is ignored, so the count never drops below zero.
    if (requestHiding == 0 || --requestHiding > 0)
        return;
    DoHideButtons(false);
    mInputHandler->Activate();
    // The display can be absent. If it is there, its resources are put away again, as the menu
    // comes back without them.
    if (ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay())
        resources->HideAllResources();
}

// Each part has its own time: the play button goes in 0.1 seconds and returns in 0.4. These
// animations are counted, so TakesPresses stays false until the longest has ended, even though
// ActivateButtons lifts its block at once.
void MainMenuController::DoHideButtons(bool hide)
{
    SocialButtons(0.2f, !hide);
    if (hide)
    {
        ShowPlayButton(false, 0.1f);
        // LogoAnimation only moves the logo and doesn't switch it on, so that has to happen here
        // for the slide to be seen.
        Logo->setActive(true);
        LogoAnimation(0.25f, false);
    }
    else
    {
        ShowPlayButton(true, 0.4f);
        mLogoAnimator->SetTrigger("Reset");
        LogoAnimation(0.2f, true);
    }
    ActivateButtons(!hide);
}

void MainMenuController::ActivateButtons(bool active)
{
    // BlockInput asks the opposite question, hence the negation. Entries may be null and are
    // skipped.
    for (ModularInputHandler* handler : mInputHandlers)
        if (handler)
            handler->BlockInput(!active);
}
