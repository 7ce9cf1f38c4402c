/*
 * Builds the settings page and leads from it to other pages. Create lays out two columns of
 * buttons, the volume sliders between them and, with the Google Play module, a bar of service
 * buttons below. There are two ways out: dialogs of the game replace the settings through
 * OpenInstead, while leaderboard and achievements open over them through OpenServicePage. The
 * exits that remove the popup first ask Leave, which lets one of them through, so two quick
 * presses can't open two pages. isMainmenu decides which buttons exist, where they stand and what
 * closing does.
 */
#include "Scripts/Menu/Popups/PopupSettings.h"

#include "CloudStorageManager/CloudStorageManager.h"
#include "CoreFramework/Framework.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/CloudStorage/CloudStorageManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/LeaderboardManager.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/PauseButtonController.h"
#include "Scripts/Menu/PauseHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/World/CustomMeshGeneration/Slider.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "SocialGamingManager/SocialGamingManager.h"

using Look = PopupConfiguration;
using kzutil::SocialGamingManager;
using enum PopupQueue::Visibility;

const ComponentClass<PopupSettings> PopupSettings::registered = ComponentClass<PopupSettings>("PopupSettings").Base<PopupSettingsPage>();
static const PopupClass<PopupSettings> dialog(&PopupSettings::Create);

static constexpr float WIDTH = 2.25f;
static constexpr float BUTTON_SCALE = 0.125f * WIDTH;
static constexpr Vector2 SLIDERS = { 1.125f, 0.65f };

static constexpr char SERVICE[] = "DefaultModule";          // of social gaming

static constexpr Color FromBytes(int red, int green, int blue) { return { red / 255.f, green / 255.f, blue / 255.f }; }

static bool HasService() { return SocialGamingManager::Instance()->GetModuleType(SERVICE) == "googleplay"; }
// The page is 0.3 higher when it has to hold the service bar. The parts are placed by shares of
// this height, so they move along with it.
static float Height() { return HasService() ? 1.75f : 1.45f; }

// ---------------------------------------------------------------- Building it

Popup* PopupSettings::Create(const PopupQueue::PopupSettingsParameters& parameters)
{
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_SETTINGS_POPUP);
    const Frame frame = { { WIDTH, Height() }, Look::SettingsHeadlineSize(), Look::IconSettingsGear(), Look::CloseButton(), FromBytes(174, 218, 255) };
    auto* popup = NewPage<PopupSettings>("Popup_Settings", frame, parameters.Headline, parameters.Target);
    // Has to be set before CreateButtons, which chooses and places the buttons by it.
    popup->isMainmenu = parameters.isMainmenu;
    popup->CreateButtons();
    popup->CreateSliders();
    if (HasService())
        popup->CreateServiceBar();
    popup->PlaceInMiddle();
    return popup;
}

// The left column is the mirror of the right one, also in its pictures.
void PopupSettings::CreateButton(const char* name, Sprite* icon, Pressed pressed, Side side, float height)
{
    constexpr float kMargin = 0.25f - 0.05f * BORDER;
    // Without a handler the button gets an empty callback, as IfThereIs intends for a missing
    // page.
    const Action callback = pressed ? Action([this, pressed] { (this->*pressed)(); }) : nullptr;
    SceneObject* button = BasicButton::CreateButton(name, icon, callback, object(), InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    const float fromEdge = BUTTON_SCALE * icon->size().x / 2 + kMargin;
    const bool isLeft = side == Side::kLeft;
    button->transform()->setLocalScale({ isLeft ? -BUTTON_SCALE : BUTTON_SCALE, BUTTON_SCALE, BUTTON_SCALE });
    // The height is measured downwards from three quarters of the page. On a page 1.75 high, 0.3
    // puts the button at 1.3125 - 0.3 = 1.0125.
    button->transform()->setLocalPosition({ isLeft ? fromEdge : WIDTH - fromEdge, 0.75f * Height() - height, -0.1f });
}

void PopupSettings::CreateButtons()
{
    const float button = BUTTON_SCALE * Look::ButtonInfo()->size().y;
    const float half = button / 2;
    // During a game the info button stands lower, which leaves room for the cheats button above
    // it. With an icon 1 high, button is 0.28125: info is then at about 0.42 and cheats at about
    // 0.105, against 0.24 for info in the main menu.
    const float info = button * (isMainmenu ? 0.85f : 1.5f);
    CreateButton("button_info", Look::ButtonInfo(), IfThereIs<PopupInfo>(&PopupSettings::OpenInfoPopup), Side::kRight, info);
    CreateButton("button_help", Look::ButtonHelp(), IfThereIs<PopupHelpBoard>(&PopupSettings::OpenHelpPopup), Side::kRight,
        info + half + (isMainmenu ? 0.2f : 0.175f));
    if (!isMainmenu && Engine::options().development)
        CreateButton("button_cheats", Look::LockIcon(), &PopupSettings::OpenCheats, Side::kRight, 0.375f * button);

    const float home = 0.3f * button;
    const float toMessages = half + (isMainmenu ? 0.19375f : 0.175f);
    const bool hasMessages = kzutil::Framework::CanNotify();
    // In the main menu this lines up with the info button. Without the notifications button it
    // moves down by half a step, to the middle of the two places: with button at 0.28, from 0.238
    // to about 0.405, where notifications would be at about 0.572. During a game it follows the
    // home button.
    const float statistics = isMainmenu ? 0.85f * button + (hasMessages ? 0 : toMessages / 2) : home + half + 0.175f;
    if (!isMainmenu)
        CreateButton("button_home", Look::ButtonHome(), &PopupSettings::OpenMainMenu, Side::kLeft, home);
    CreateButton("button_stats", Look::ButtonStats(), IfThereIs<PopupStatistics>(&PopupSettings::OpenStatisticsPopup), Side::kLeft, statistics);
    if (hasMessages)
        CreateButton("button_notify", Look::ButtonNotifications(), IfThereIs<PopupNotifications>(&PopupSettings::OpenNotificationsPopup), Side::kLeft,
            statistics + toMessages);
}

void PopupSettings::CreateSliders()
{
    SceneObject* box = SceneObject::Create("Sliders", object());
    box->transform()->setLocalPosition({ 0.5625f, 0.75f * Height() - 0.65f, -0.075f });
    StretchBox::Create(SLIDERS.x, SLIDERS.y, 0.1f, Look::SettingsSliderBackground(), Look::PopupBackgroundMaterial(), true)
        ->PlaceOn(box, {})
        ->SetColor(CREAM);
    CreateSlider(*box, "MusicSlider", Look::SettingsProgressbarMusicIcon(), 0.675f, &Config::setMusicVolume, Config::musicVolume());
    Slider* sound = CreateSlider(*box, "SoundSlider", Look::SettingsProgressbarSoundIcon(), 0.265f, &Config::setSoundVolume, Config::soundVolume());
    // The sound slider is the handler that the popup starts from.
    defaultInputHandler = sound->Get<InputHandler>();
}

Slider* PopupSettings::CreateSlider(SceneObject& box, const char* name, Sprite* icon, float height, void (*setVolume)(float), float volume)
{
    // Track and filled part share one sprite and differ in colour.
    const Slider::Look look = {
        .backgroundSprite = Look::SettingsProgressbarBackground(), .backColor = TRACK,
        .foregroundSprite = Look::SettingsProgressbarBackground(), .frontColor = FromBytes(110, 159, 202),
        .thumbSprite = Look::SettingsProgressbarThumb(), .thumbIcon = icon,
    };
    SceneObject* object = SceneObject::Create(name, &box);
    auto* slider = object->Add<Slider>();
    // Place and size are shares of the box. The slider is 0.9 * 1.125 = 1.0125 wide and begins at
    // 0.05625, which leaves the same margin on the right. A height of 0.675 puts it at about 0.44
    // of the box's 0.65.
    slider->Init({ 0.05f * SLIDERS.x, height * SLIDERS.y, -0.05f }, { 0.9f * SLIDERS.x, 0.065f * SLIDERS.y }, InputHandler::PRIORITY_HUD_POPUPS,
        0.05f, look, 0.24f, 0, 1, 0.5f, Look::SettingsProgressbarMaterial(), setVolume,
        setVolume == &Config::setMusicVolume ? "MusicSliderSound" : "SoundEffectsSliderSound");
    slider->SetValue(volume);
    return slider;
}

void PopupSettings::CreateServiceBar()
{
    struct Button
    {
        const char* name;
        Sprite* icon;
        Pressed pressed;
    };
    std::vector<Button> buttons = {
        { "button_leaderboard", Look::ButtonGoogleLeaderboard(), &PopupSettings::OpenLeaderboard },
        { "button_achievements", Look::ButtonGoogleAchievements(), &PopupSettings::OpenAchievements },
    };
    // Saved games depend on the cloud storage module, which is asked separately from the one for
    // social gaming.
    if (kzutil::CloudStorageManager::Instance()->GetModuleType(Config::CLOUD_STORAGE_MODULE_IDENTIFIER) == "googleplay")
        buttons.push_back({ "button_saved_games", Look::ButtonGoogleSavedGames(), &PopupSettings::OpenCloudStorage });
    constexpr float kSign = 0.1f * WIDTH;
    constexpr float kStep = kSign + 0.2f;
    // The bar grows by one step for each button. With kSign at 0.225 and kStep at 0.425, two
    // buttons make it 0.1125 + 0.2 + 0.85 = 1.1625 wide, and three 1.5875.
    const Vector2 size = { kSign / 2 + 0.2f + static_cast<float>(buttons.size()) * kStep, 0.115f * Height() };
    StretchBox* bar = StretchBox::Create(size.x, size.y, 0.1f, Look::SettingsSliderBackground(), Look::PopupBackgroundMaterial(), true);
    bar->PlaceOn(object(), { (WIDTH - size.x) / 2, 0.14f * Height() - 0.05f, -0.05f })->SetColor(CREAM);
    bar->AddIcon(Look::IconGooglePlayServices(), { 0.06f, size.y / 2, -0.1f }, kSign);
    float place = 0;
    for (const auto& [name, icon, pressed] : buttons)
    {
        const Action callback = [this, pressed] { (this->*pressed)(); };
        SceneObject* button = BasicButton::CreateButton(name, icon, callback, bar->object(), InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
        button->transform()->setLocalScale(Vector3::one() * BUTTON_SCALE);
        // The step is added before use, which keeps the first place free for the service's icon.
        // The centres are at 0.36875, 0.79375 and so on; in a bar of two, the last is as far from
        // the right edge as the first is from the left.
        button->transform()->setLocalPosition({ (place += kStep) - kSign / 4, size.y / 2, -0.15f });
    }
}

// ---------------------------------------------------------------- Pages of the social-gaming service

// Only a player who has signed in sees them; the others are asked to do that. The settings stay open.
void PopupSettings::OpenServicePage(void (*show)())
{
    SocialGamingManager* service = SocialGamingManager::Instance();
    // Signing in doesn't lead on to the page: show isn't called on this path, and the gamepad
    // isn't blocked.
    if (!service->GetActivePlayer(SERVICE))
        return service->Login(SERVICE);
    GlobalGameObjects::InputMaster()->BlockGamePadInput(true);          // until the page is closed
    mIsPageOpen = true;
    show();
}

// Back from a page that the service never says it has closed.
void PopupSettings::AppFocus(bool focused)
{
    // Getting the focus back is taken as the sign that the page was closed. The exchange clears
    // the flag, so a later return to the game without such a page starts nothing.
    if (focused && std::exchange(mIsPageOpen, false))
        StartRoutine(GivePadBack());
}

Routine PopupSettings::GivePadBack()
{
    co_await Helper::WaitForRealSeconds(1);
    // The block may have been lifted by someone else during the wait, so it is looked at again.
    if (GlobalGameObjects::InputMaster()->IsGamePadInputBlocked())
        GlobalGameObjects::InputMaster()->BlockGamePadInput(false);
}

void PopupSettings::OpenLeaderboard() { OpenServicePage(&LeaderboardManager::ShowLeaderboardPopup); }

void PopupSettings::OpenAchievements()
{
    LogInfo("OpenAchievements");
    LogInfo(SocialGamingManager::Instance()->GetActivePlayer(SERVICE) ? "OpenAchievements Has Active Player" : "OpenAchievements NO Active Player");
    OpenServicePage(&AchievementManager::ShowAchievementPopup);
}

// The dialog that compares the saved games brings the settings back.
void PopupSettings::OpenCloudStorage()
{
    CloudStorageManager* cloud = GlobalGameObjects::CloudStorageManager();
    // The flag is reset before the sign-in check, so that happens even if the player has to sign
    // in first.
    cloud->SetManualSynchronizationFlag(CloudStorageManager::ManualSyncFlag::None);
    if (!SocialGamingManager::Instance()->GetActivePlayer(SERVICE))
        return SocialGamingManager::Instance()->Login(SERVICE);
    // Leave comes last because it uses up the one exit. If it were asked while the popup takes no
    // input, the settings could no longer be left by the other buttons.
    if (!CanProcessInputs() || !Leave())
        return;
    cloud->OpenPopup(true, false);
    RemovePopup(object());
}

// ---------------------------------------------------------------- Leaving

// A page that the game doesn't have yet leaves its button grey.
template <class Dialog> PopupSettings::Pressed PopupSettings::IfThereIs(Pressed pressed) const
{
    return PopupQueue::ClassOf<Dialog>()->Create ? pressed : nullptr;
}

// Returns true to the first caller and false to later ones, since buttonPress stays set. Call it
// just when the popup is really about to go.
bool PopupSettings::Leave() { return !std::exchange(buttonPress, true); }

void PopupSettings::ClosePopup()
{
    if (!CanProcessInputs() || !Leave())
        return;
    // The main menu has to be told that its settings are closed; during a game, removing the popup
    // is enough.
    if (isMainmenu)
        GlobalGameObjects::MainMenuController()->CloseSettingsMenu();
    RemovePopup(object());
}

void PopupSettings::OpenMainMenu()
{
    if (!Leave())
        return;
    GlobalGameObjects::MainMenuController()->OpenMainMenu();
    RemovePopup(object());
}

void PopupSettings::OpenCheats()
{
    if (!Leave())
        return;
    GlobalGameObjects::PauseHandler()->Pause();
    RemovePopup(object());
}

template <class Dialog> void PopupSettings::OpenInstead(std::shared_ptr<PopupQueue::PopupParameters> parameters)
{
    if (!Leave())
        return;
    // These settings hold for each page opened from here and overwrite what the caller has put
    // into them. The new page is created before the settings are removed.
    parameters->AddBackgroundPlane = true;
    parameters->XpBarVisibility = parameters->ShopVisibility = parameters->ResourceDisplayVisibility = kHide;
    PopupQueue::CreatePopup<Dialog>(std::move(parameters));
    RemovePopup(object());
}

template <class Parameters> static std::shared_ptr<Parameters> Page(const char* headline)
{
    auto parameters = std::make_shared<Parameters>();
    parameters->Headline = kzutil::Language::Get(headline);
    // Without a pause button, Target keeps its default.
    if (const PauseButtonController* button = GlobalGameObjects::PauseButtonController())
        parameters->Target = button->object();
    return parameters;
}

void PopupSettings::OpenStatisticsPopup()
{
    OpenInstead<PopupStatistics>(Page<PopupQueue::PopupStatisticsParameters>("T_STATISTICS_TITLE"));
}

void PopupSettings::OpenNotificationsPopup()
{
    OpenInstead<PopupNotifications>(Page<PopupQueue::PopupNotificationsParameters>("T_NOTIFICATION_TITLE"));
}

void PopupSettings::OpenInfoPopup()
{
    auto parameters = Page<PopupQueue::PopupInfoParameters>("T_INFO_TITLE");
    parameters->Text = kzutil::Framework::GetDefaultInfoText(CombineTexts(2, { "T_INFO_FONT_TITAN_ONE", "T_INFO_FONT_LUCKIEST_GUY",
        "T_INFO_FONT_M_PLUS_2P", "T_INFO_FONT_BM_HANNA", "T_INFO_FONT_SOURCE_HAN_SANS", "T_INFO_FONT_CHONBURI" }));
    // The flag is captured by value, since the settings popup has been removed by the time the
    // info page closes. Closing that page opens the settings again in the same mode.
    parameters->CallbackClose = [isMainmenu = isMainmenu] { GlobalGameObjects::MainMenuController()->OpenSettingsMenu(isMainmenu, true); };
    OpenInstead<PopupInfo>(parameters);
}

void PopupSettings::OpenHelpPopup()
{
    // Doesn't go through Page, so it gets no headline or target here, but is told where it was
    // opened from.
    auto parameters = std::make_shared<PopupQueue::PopupHelpBoardParameters>();
    parameters->isMainMenu = isMainmenu;
    OpenInstead<PopupHelpBoard>(parameters);
}

std::string PopupSettings::CombineTexts(int lineBreaks, const std::vector<std::string>& keys)
{
    std::string texts;
    // The breaks go in front of a text once there is something before it: two texts with
    // lineBreaks 2 become "a", an empty line, "b", with nothing at the end. No keys give an empty
    // string. lineBreaks must not be negative, because the cast would turn it into a huge count.
    for (const std::string& key : keys)
        texts += (texts.empty() ? "" : std::string(static_cast<size_t>(lineBreaks), '\n')) + kzutil::Language::Get(key);
    return texts;
}
