#include "Scripts/General/Config.h"

#include "AdManager/AdManager.h"
#include "AnalyticsManager/AnalyticsManager.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Xml.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/ScreenSizeController.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Tests/Engine/Basics/LocalServer.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Services/TestModule.h"

#include <chrono>

namespace
{
// On a window 1000 pixels high the banner takes a tenth, which gives the 0.9 in the screen tests.
class Banner : public kzinternal::BackendDummy<kzinternal::AdConnector>
{
public:
    Banner(const std::string& name, const std::string&, const std::string&) : BackendDummy(name) {}
    Vector2 GetAdDimension() const override { return { 640, 100 }; }
};

// Outside the class, because the tests configure the connector by type and hold no pointer to it.
std::vector<std::string> reports;
class Reports : public kzinternal::BackendDummy<kzinternal::AnalyticsConnector>
{
public:
    Reports(const std::string& name, const std::string&, const std::string&) : BackendDummy(name) {}
    // Joined with spaces, so an empty label leaves a space at the end of the report.
    void LogEventWithParameters(const std::string& category, const std::string& action, const std::string& label) override { reports.push_back(category + " " + action + " " + label); }
    void LogEventWithParameters(const std::string& category, const std::string& action, const std::string& label, int32_t value) override
    {
        reports.push_back(category + " " + action + " " + label + " " + std::to_string(value));
    }
    void EnterView(const std::string& view) override { reports.push_back(view); }
};

class ConfigTest : public TemporaryFolder
{
protected:
    ConfigTest()
    {
        Engine::Start({ .window = false, .sound = false });
        ConfigureModule<Banner, kzutil::AdManager>("Banner");
        ConfigureModule<Reports, kzutil::AnalyticsManager>("Reports");
        kzutil::AdManager::Instance()->Init();
        kzutil::AnalyticsManager::Instance()->Init();
        GlobalGameObjects::ResetAllGameObjects();               // whatever other tests left
        // Consent comes first and the list is cleared last, so whatever these calls still send is
        // not counted in the test.
        Config::SetAllowGoogleAnalytics(true);
        GoogleAnalyticsHandler::ReleaseHeldReports(false);
        reports.clear();
        Screen::SetSize(2000, 1000);
        // Makes the next counted load the first start.
        Config::SetNumberOfGameStarts(0);
        config = SceneObject::Create("Config")->Add<Config>();
    }
    ~ConfigTest() override
    {
        Config::PauseGame(false, 1000);
        // These settings are static. Left as they are, they would give the next test a border or a
        // banner.
        Config::UseTvLayout(false);
        Config::SetHasAds(false);
        Config::SetAdVisibility(false);
        Engine::Stop();
    }

    static std::string Internal() { return SaveGameFiles::GetFilePath(true) + "Config.xml"; }
    static std::string External() { return SaveGameFiles::GetFilePath(false) + "Config.xml"; }
    static std::string Xml(const std::string& content) { return "<ConfigData>" + content + "</ConfigData>"; }

    Config* config = nullptr;
};
}

TEST(ConfigData, ReadsWhatIsThereAndRefusesWhatIsBroken)
{
    // Unknown elements are skipped and spaces around a number are allowed. The negative
    // facebookTimeout0 is not an error, but it leaves the default in place, so just rateMeTimeout1
    // differs.
    const ConfigData read = ConfigData::Parse(ToBytes("<ConfigData><other>x</other><rateMeTimeout1> 7 </rateMeTimeout1><facebookTimeout0>-5</facebookTimeout0></ConfigData>"));
    ConfigData expected;
    expected.rateMeTimeout1 = 7;                // a negative time would let a dialog come at every moment
    EXPECT_EQ(read, expected);
    EXPECT_TRUE(read.ToString().starts_with("interstitialInterval: 600\ninterstitialWeightAdColony: 1\n"));

    // Unlike a negative number, these reject the file as a whole: no document, a wrong or unclosed
    // root, a value that is no number, is empty or does not fit its type, and a document type
    // declaration.
    for (const char* broken : { "", "no", "<html/>", "<ConfigData>", "<ConfigData><rateMeTimeout1>soon</rateMeTimeout1></ConfigData>",
             "<ConfigData><rateMeTimeout1/></ConfigData>", "<ConfigData><rateMeTimeout1>99999999999</rateMeTimeout1></ConfigData>",
             "<!DOCTYPE a><ConfigData/>" })
        EXPECT_THROW(ConfigData::Parse(ToBytes(broken)), XmlError) << broken;
}

TEST_F(ConfigTest, CountsItsStartsAndReadsTheNearestFile)
{
    // Loading the values local to the device is neither a start of the game nor a reason to read
    // or write the configuration.
    config->OnLoad({ SaveKind::kLocalSaveGameValue });
    EXPECT_EQ(Config::NumberOfGameStarts(), 0);
    EXPECT_FALSE(Files::Exists(Internal()));

    // The external file is used as it is, and no internal copy is made of it.
    Files::WriteText(External(), Xml("<rateMeTimeout1>5</rateMeTimeout1>"));
    config->OnLoad(AttributeKinds::All());
    EXPECT_TRUE(Config::IsFirstStart());
    EXPECT_EQ(config->configData().rateMeTimeout1, 5);
    EXPECT_FALSE(Files::Exists(Internal()));

    // Without a file the shipped values return, so the 5 from before must be gone, and an internal
    // file is written. Saved values count as a start, which makes this the second.
    Files::Delete(External());
    config->OnLoad({ SaveKind::kSaveGameValue });
    EXPECT_FALSE(Config::IsFirstStart());
    EXPECT_EQ(config->configData(), ConfigData());              // as shipped
    EXPECT_TRUE(Files::Exists(Internal()));

    Files::WriteText(Internal(), Xml("<rateMeTimeout1>6</rateMeTimeout1>"));
    config->LoadConfigFile();
    Files::WriteText(Internal(), Xml("<rateMeTimeout1>soon</rateMeTimeout1>"));
    config->LoadConfigFile();
    EXPECT_EQ(config->configData().rateMeTimeout1, 6);          // a broken file changes nothing
}

TEST_F(ConfigTest, FetchesAFreshFileForTheNextLoad)
{
    LocalServer server;
    const std::string fresh = Xml("<rateMeTimeout1>9</rateMeTimeout1>");
    // Only the first answer may reach the file. A login page arrives with status 200 but is no
    // configuration, the third has valid content under an error status, and the last is
    // well-formed but far too long. The file must keep the first content each time.
    const struct { std::string response; std::string file; } cases[] = {
        { "HTTP/1.0 200 OK\r\n\r\n" + fresh, fresh },
        { "HTTP/1.0 200 OK\r\n\r\n<html>Log in to the hotel's network</html>", fresh },
        { "HTTP/1.0 500 Oh\r\n\r\n" + Xml(""), fresh },
        { "HTTP/1.0 200 OK\r\n\r\n" + Xml(std::string(100000, ' ')), fresh },
    };
    // Server and engine share this thread, so both need their turn for the request to move on. The
    // limit uses the real clock, since the engine's time advances by 0.01 a step however long the
    // network takes.
    const auto step = [&](const auto& isDone) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!isDone() && std::chrono::steady_clock::now() < end)
        {
            server.Serve();
            Engine::Step(0.01);
        }
        EXPECT_TRUE(isDone());
    };
    const auto file = [] {
        std::string text;
        Files::ReadText(Internal(), text);
        return text;
    };
    for (const auto& c : cases)
    {
        server.response = c.response;
        const RoutineHandle loading = config->StartRoutine(config->LoadConfigFileFromServer(server.address, Internal()));
        // The handle turns false when its routine has ended.
        step([&] { return !loading; });
        EXPECT_EQ(file(), c.file) << c.response.substr(0, 80);
    }

    // Loading takes the file that is already there, with its 9, and fetches the next one in the
    // background. The new file replaces the old on disk while the values in memory stay, so
    // settings do not change in the middle of a game.
    Settings::Override("configurationAddress", server.address);
    server.response = "HTTP/1.0 200 OK\r\n\r\n" + Xml("");
    config->LoadConfigFile();
    EXPECT_EQ(config->configData().rateMeTimeout1, 9);
    step([&] { return file() == Xml(""); });
    EXPECT_EQ(config->configData().rateMeTimeout1, 9);          // until the next load
}

TEST_F(ConfigTest, OnlyAnEqualPriorityEndsAPause)
{
    Config::PauseGame(true, 0);
    Config::PauseGame(true, 100);               // a second pause asks for no second stop
    // The pause now has priority 100, so ending one of priority 0 leaves the time standing still.
    Config::PauseGame(false, 0);
    EXPECT_EQ(Time::Scale(), 0);
    Config::PauseGame(false, 100);
    EXPECT_EQ(Time::Scale(), 1);

    Config::PauseGame(true, 100);
    // The reset has to forget the priority too. If 100 were kept, the pair of calls with 0 below
    // could not start the time again.
    GlobalGameObjects::ResetAllGameObjects();   // a reload while the news were open
    Config::PauseGame(true, 0);
    Config::PauseGame(false, 0);
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(ConfigTest, VolumesFollowThePlayersChoice)
{
    Config::setMusicVolume(0.5f);
    Config::setSoundVolume(0.25f);
    // The bus named "Music" follows the music volume and the others follow the sound volume. The
    // player's choice scales the designed volume and does not replace it.
    for (const std::unique_ptr<SoundBus>& bus : Sound::Buses())
        EXPECT_FLOAT_EQ(bus->volume(), bus->designedVolume() * (bus->name() == "Music" ? 0.5f : 0.25f)) << bus->name();
    Config::setMusicVolume(1);
    Config::setSoundVolume(1);
}

// Players' files and other devices know them by these names.
TEST_F(ConfigTest, KeepsTheNamesOfSavedSettings)
{
    const ClassInfo& saved = ClassInfo::Of<Config>();
    for (const char* name : { "uniqueId", "NumberOfGameStarts", "AllowGoogleAnalytics", "AnalyticsAnswered", "AllowNotifications", "AllowCloudStorage",
             "CloudStoragePopupShown", "ShowShop", "musicVolume", "soundVolume" })
        EXPECT_TRUE(saved.FindSaved(name) && saved.FindSaved(name)->kind == SaveKind::kSaveGameValue) << name;
    // Local values belong to one device: the bundles chosen for it and its ads must not travel
    // with a saved game.
    for (const char* name : { "CurrentAssetBundleDefinition", "HasAds" })
        EXPECT_TRUE(saved.FindSaved(name) && saved.FindSaved(name)->kind == SaveKind::kLocalSaveGameValue) << name;
    const SavedProperty* id = ClassInfo::Of<Config>().FindSaved("uniqueId");
    // The number counts up with each use: 41 is read, the getter hands out 42, and writing stores
    // 43. An id given out before saving is therefore not given out again after loading.
    id->read(*config, "41");
    EXPECT_EQ(Config::uniqueId(), 42);
    EXPECT_EQ(id->write(*config), "43");
}

// ---------------------------------------------------------------- Reports

TEST_F(ConfigTest, NothingIsReportedBeforeThePlayerAgrees)
{
    PlayerStats* player = SceneObject::Create("Player")->Add<PlayerStats>();
    // The fixture has already given consent, so the question is set back to unanswered through the
    // saved property, the way a file would do it.
    ClassInfo::Of<Config>().FindSaved("AnalyticsAnswered")->read(*config, "False");
    config->OnLoad(AttributeKinds::All());
    GoogleAnalyticsHandler::LogView("LOADING_SCENE");
    GoogleAnalyticsHandler::LogEvent("ENVIRONMENT", "WildWest", 1);
    EXPECT_TRUE(reports.empty());
    // Reports from before the answer were held and now arrive in their old order. A new player's
    // level puts TUTORIAL in front of the event, while a view goes without it.
    Config::SetAllowGoogleAnalytics(true);
    EXPECT_EQ(reports, (std::vector<std::string>{ "LOADING_SCENE", "TUTORIAL ENVIRONMENT WILD_WEST 1" }));

    reports.clear();
    // After a refusal reports are dropped and not held, so agreeing later must not bring them
    // back.
    Config::SetAllowGoogleAnalytics(false);
    GoogleAnalyticsHandler::LogView("HELP_POPUP");
    GoogleAnalyticsHandler::LogEvent("ENVIRONMENT", "Farm", 1);
    Config::SetAllowGoogleAnalytics(true);
    EXPECT_TRUE(reports.empty());
    // The event's category depends on the player's level, so without a player nothing is sent,
    // even with consent.
    DestroyNow(player);
    GoogleAnalyticsHandler::LogEvent("ENVIRONMENT", "Farm", 1);
    EXPECT_TRUE(reports.empty());
}

TEST_F(ConfigTest, RidesAreReportedInPartsOfAHundred)
{
    struct Ride : Toy
    {
        bool HasFreeSeat() const override { return true; }
    };
    using enum Toy::TapState;
    SceneObject::Create("Player")->Add<PlayerStats>();
    auto* ride = SceneObject::Create("Toy")->Add<Ride>();
    // Each inner list is one ride. Three have only failures, two have both results, and one has
    // only successes. The ride with a success and kNoInput counts as one without input, like the
    // empty ride.
    const std::vector<Toy::TapState> cycles[] = { { kSuccess, kSuccess }, { kFail }, { kFail }, { kFail, kFail }, { kSuccess, kFail, kSuccess },
        { kFail, kSuccess }, { kSuccess, kNoInput }, {} };
    for (const auto& taps : cycles)
    {
        for (const Toy::TapState tap : taps)
            ride->SetTapState(tap);
        // Closes the ride: the taps since the last call become one result, and the next ride
        // starts without them.
        ride->CaptureAnalyticsState();
    }
    const auto take = [] {
        // With the underscores gone, the comparison checks results and shares but not how the
        // labels are divided.
        for (std::string& report : reports)
            std::erase(report, '_');                            // labels get some
        return std::exchange(reports, {});
    };
    ride->LogAnalyticsEvents("SWING", false);
    // Shares of eight rides, with halves rounded to the even number: 1 of 8 is 12.5 and becomes
    // 12, 3 of 8 is 37.5 and becomes 38. The parts still add up to 100.
    EXPECT_EQ(take(), (std::vector<std::string>{ "TUTORIAL SWING SUCCESS 12", "TUTORIAL SWING FAIL 38", "TUTORIAL SWING SUCCESSANDFAIL 25",
                          "TUTORIAL SWING NOINPUT 25" }));
    ride->LogAnalyticsEvents("SWING", false);                   // nothing has happened since
    EXPECT_TRUE(take().empty());
    ride->CaptureAnalyticsState();
    // A cancelled ride reports just that, without a share, although one more ride was captured.
    ride->LogAnalyticsEvents("SWING", true);
    EXPECT_EQ(take(), std::vector<std::string>{ "TUTORIAL SWING CANCEL" });
}

TEST_F(ConfigTest, ReportsHaveOneForm)
{
    PlayerStats* player = SceneObject::Create("Player")->Add<PlayerStats>();
    Config::SetAllowGoogleAnalytics(true);
    // The levels sit at the edges of their groups: 200 still belongs to 101-200, and 1001 is the
    // first without an upper end. Labels get an underscore before each capital but the first
    // letter, even when one is already there, so "A_B" becomes A__B. A value of 0 is left out.
    const struct { int level; const char* label; int value; const char* report; } cases[] = {
        { 1, "music on", 0, "TUTORIAL X MUSIC_ON" },
        { 3, "a", 1, "TUTORIAL X A 1" },
        { 4, "NO", 0, "EARLY_GAME X N_O" },
        { 11, "A_B", 0, "MID_GAME X A__B" },
        { 50, "wool2Dye", 0, "LATE_GAME X WOOL2_DYE" },
        { 51, "", 0, "LEVEL_51-100 X " },
        { 200, "a", 0, "LEVEL_101-200 X A" },
        { 1000, "a", 0, "LEVEL_901-1000 X A" },
        { 1001, "a", 0, "LEVEL_OVER_1000 X A" },
    };
    for (const auto& c : cases)
    {
        player->SetLevel(c.level);
        GoogleAnalyticsHandler::LogEvent("X", c.label, c.value);
        // Looks at the last report only, so anything the change of level might send does not
        // disturb the check.
        EXPECT_EQ(reports.back(), c.report);
    }
}

TEST_F(ConfigTest, LeavingTheGamePausesItAndReportsTheVolumes)
{
    SceneObject::Create("Player")->Add<PlayerStats>();
    Config::SetAllowGoogleAnalytics(true);
    Config::setMusicVolume(0.125f);
    Config::setSoundVolume(0.004f);
    AppEvents::Pause(true);
    // Volumes are sent as whole percentages: 0.125 gives 12. A volume of 0.004 comes to 0 percent
    // and is reported as off, without a number.
    EXPECT_EQ(reports, (std::vector<std::string>{ "TUTORIAL MUSIC_SETTINGS MUSIC_ON 12", "TUTORIAL SOUND_SETTINGS SOUND_OFF",
                           "TUTORIAL CLOUD_STORAGE_SETTINGS CLOUDSAVE_OFF" }));
    EXPECT_EQ(Time::Scale(), 0);
    AppEvents::Pause(false);
    EXPECT_EQ(Time::Scale(), 1);
    // The volumes are static as well and go back to full for the tests that follow.
    Config::setMusicVolume(1);
    Config::setSoundVolume(1);
}

// ---------------------------------------------------------------- Screen

namespace
{
class ScreenTest : public ConfigTest
{
protected:
    ScreenTest()
    {
        interface = AddCamera("UI_Camera");
        game = AddCamera("MainCamera");
    }

    // The two cameras differ only in name and tag, yet the banner shrinks the view of "MainCamera"
    // alone. The border of 0.25 widens a camera of size 1 to 1.25 in the TV layout. The check at
    // the end fits the camera at once, without waiting for a frame.
    static Camera* AddCamera(const std::string& tag)
    {
        SceneObject* object = SceneObject::Create(tag);
        object->setTag(tag);
        Camera* camera = object->Add<Camera>();
        camera->setOrthographic(true);
        ScreenSizeController* controller = object->Add<ScreenSizeController>();
        controller->tvLayoutBorder = 0.25f;
        controller->CheckForResize(false);
        return camera;
    }
    Camera* interface = nullptr;
    Camera* game = nullptr;
};
}

TEST_F(ScreenTest, TheGameEndsBelowTheBanner)
{
    // An orthographic size of 1 is half the height, so the view is 2 high and, at 2000 by 1000, 4
    // wide.
    EXPECT_FLOAT_EQ(ScreenHelper::GetScreenWorldWidth(), 4);
    EXPECT_FLOAT_EQ(ScreenHelper::GetScreenWorldHeight(false), 2);

    Config::ToggleAds();
    // The banner covers 100 of 1000 pixels. The game keeps the lower 0.9, the interface still
    // fills the window, and a camera of its own takes the band above.
    EXPECT_EQ(game->viewport(), Rect(0, 0, 1, 0.9f));
    EXPECT_EQ(interface->viewport(), Rect(0, 0, 1, 1));
    const Ref<SceneObject> band = Scenes::Named("BannerCamera");
    ASSERT_TRUE(band);
    EXPECT_NEAR(band->Get<Camera>()->viewport().y, 0.9f, 0.0001f);
    // 0.9 of 2 units is 1.8, and the upper edge moves from 1 down to 0.8.
    EXPECT_FLOAT_EQ(ScreenHelper::GetScreenWorldHeight(true), 1.8f);
    EXPECT_FLOAT_EQ(ScreenHelper::GetScreenUpperRightCorner(true, true).y, 0.8f);
    EXPECT_FLOAT_EQ(ScreenHelper::GetScreenUpperRightCornerWithoutAds(true).y, 1);

    // A hidden banner has no height when only a visible one counts, but its place stays reserved:
    // the available height is still 0.9 when asked with false.
    Config::SetAdVisibility(false);
    EXPECT_FLOAT_EQ(Config::GetAdHeight(true), 0);
    EXPECT_FLOAT_EQ(Config::GetAvailableScreenHeight(false), 0.9f);
    EXPECT_FLOAT_EQ(ScreenHelper::GetScreenUpperRightCorner(true, true).y, 1);

    Config::ToggleAds();
    // The band's camera goes with the next frame, not within the call.
    Engine::Step(0.1);
    EXPECT_FALSE(band);
    EXPECT_EQ(game->viewport(), Rect(0, 0, 1, 1));
    EXPECT_FLOAT_EQ(ScreenHelper::GetScreenWorldHeight(false), 2);
}

TEST_F(ScreenTest, TheTelevisionKeepsABorderFree)
{
    int changes = 0;
    Config::OnLayoutChanged.Add(interface, [&] { ++changes; });
    EXPECT_EQ(ScreenHelper::GetScreenLowerLeftCorner(true), Vector3(-2, -1, 0));
    // With false the corner includes the border even before the layout is switched on: 1.25 times
    // the plain corner.
    EXPECT_EQ(ScreenHelper::GetScreenLowerLeftCorner(false), Vector3(-2.5f, -1.25f, 0));
    Config::UseTvLayout(true);
    // Asking for the layout that is already in use must not tell the listeners again.
    Config::UseTvLayout(true);
    EXPECT_EQ(changes, 1);
    EXPECT_FLOAT_EQ(interface->size(), 1.25f);
    EXPECT_FLOAT_EQ(ScreenHelper::GetScreenWorldWidth(), 5);
    // The view is now 5 wide and reaches from -2.5 to 2.5. The outer corner at 2.5 lands on pixel
    // 2000, the inner one at 2 on (2 + 2.5) / 5 * 2000 = 1800.
    EXPECT_FLOAT_EQ(interface->WorldToScreen(ScreenHelper::GetScreenUpperRightCorner(false, true)).x, 2000);
    EXPECT_FLOAT_EQ(interface->WorldToScreen(ScreenHelper::GetScreenUpperRightCorner(true, true)).x, 1800);

    DestroyNow(game->object());
    Config::UseTvLayout(false);                 // the one that is gone hears nothing
    EXPECT_FLOAT_EQ(interface->size(), 1);
}

TEST(ScreenData, ScalesForFineScreens)
{
    // A density of 0 is read as 160. The height counts in units of 1/160 inch: 360 gives 320 / 360
    // = 0.888889. The third case has 240 such units and stays at 1 instead of growing, and the
    // second has 640 and gets 0.75.
    const struct { int height; float dpi; float expectedDpi; float scale; } cases[] = {
        { 320, 160, 160, 1 }, { 1920, 480, 480, 0.75f }, { 480, 320, 320, 1 }, { 360, 0, 160, 0.888889f },
    };
    for (const auto& c : cases)
    {
        Screen::SetSize(1000, c.height, c.dpi);
        EXPECT_FLOAT_EQ(ScreenData::dpi(), c.expectedDpi);
        EXPECT_FLOAT_EQ(ScreenData::densityScale(), c.scale);
    }
    // The window is shared with other tests, so it does not keep the last case's size.
    Screen::SetSize(1280, 720);
}
