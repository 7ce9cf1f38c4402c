// What the game asks of the device, and how the device answers.

#include "CoreFramework/Framework.h"
#include "CoreFramework/PluginRegistry.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Texture.h"
#include "Host/FrameworkWrapper.h"
#include "KZ.CoreFramework/Language.h"
#include "Scripts/Localization/Language.h"
#include "Tests/Engine/Assets/TestAssets.h"
#include "Tests/Engine/Basics/LocalServer.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Services/DesktopStandIn.h"

#include <chrono>

using kzutil::Framework;

namespace
{
// Runs the engine without window or sound. The pictures setting points into the test's own folder,
// so saved pictures don't land among the user's.
class DeviceServicesTest : public TemporaryFolder
{
protected:
    DeviceServicesTest()
    {
        Engine::Start({ .window = false, .sound = false });
        kzutil::PluginRegistry::Startup();
        Settings::Override("host.pictures", folder + "Pictures");
    }
    ~DeviceServicesTest() override { Engine::Stop(); }

    // What a request leads to in the next frame, but not before.
    std::string Answer()
    {
        // An answer that is already here came from inside the request. Handing it out empties it,
        // so one more call can show that nothing is answered twice.
        EXPECT_EQ(answer, "");
        Engine::Step(0.1);
        return std::exchange(answer, "");
    }
    Framework::SavedCallback Saved()
    {
        return [this](bool success, const std::string& path) { answer = (success ? "yes " : "no ") + path; };
    }

    std::string answer;
};
}

TEST_F(DeviceServicesTest, DialogsAreAnsweredByTheSettings)
{
    const auto note = [this](const char* text) { return [this, text] { answer = text; }; };
    // "host.dialog" plays the user's choice: 1 presses OK, 0 Cancel, and 2 neither, so nobody is
    // called.
    const std::pair<const char*, const char*> cases[] = { { "1", "ok" }, { "0", "cancel" }, { "2", "" } };
    for (const auto& [button, expected] : cases)
    {
        Settings::Override("host.dialog", button);
        Framework::DisplaySystemDialog("Title", "Text", "OK", note("ok"), "Cancel", note("cancel"));
        EXPECT_EQ(Answer(), expected);
        Framework::DisplaySystemDialog("Title", "Text", "OK", note("ok"));
        // Without a cancel button, 0 has no callback to run and ends like 2.
        EXPECT_EQ(Answer(), *button == '1' ? "ok" : "");
    }
    Framework::DisplaySystemDialog("Title", "Text");
    EXPECT_EQ(Answer(), "");
}

TEST_F(DeviceServicesTest, EveryRequestIsAnsweredOnceAndLater)
{
    // Adds to the answer instead of replacing it, so a request answered twice in one frame would
    // show.
    const auto permission = [this](const std::string& name, bool granted) { answer += name + (granted ? " granted" : " refused"); };
    Framework::RequestPermission("camera", "why", permission);
    EXPECT_EQ(Answer(), "camera granted");
    Settings::Override("host.permission", "false");
    Framework::RequestPermission("camera", "why", permission);
    EXPECT_EQ(Answer(), "camera refused");
    // Nobody listens to this one; it shares the next frame with the news request, whose answer
    // must come through alone.
    Framework::RequestPermission("camera", "why", nullptr);
    Framework::CheckNewsItems([this](int all, int fresh) { answer += Format("{0} {1}", all, fresh); }, "", "");
    EXPECT_EQ(Answer(), "0 0");
    Framework::ShowNewsPage([this] { answer += "closed"; }, "", "");
    EXPECT_EQ(Answer(), "closed");
    EXPECT_EQ(Answer(), "");
}

TEST_F(DeviceServicesTest, PicturesGoToTheGallery)
{
    Image image(4, 2);
    const Ref<Texture> picture = new Texture(image);
    const std::string album = folder + "Pictures/Pellmoor/";
    // Order matters: the second name gets ".jpg" added and becomes the file that the third
    // collides with, so that one is saved with " 2". Endings that already mark a JPEG stay as
    // written, and slashes become underscores, which keeps "../../a.jpeg" in the album.
    const std::pair<const char*, const char*> cases[] = {
        { "IMG.JPG", "IMG.JPG" }, { "photo_12-00-00", "photo_12-00-00.jpg" }, { "photo_12-00-00.jpg", "photo_12-00-00 2.jpg" }, { "../../a.jpeg", ".._.._a.jpeg" } };
    for (const auto& [name, file] : cases)
    {
        Framework::SaveToGallery(picture, "Pellmoor", name, Saved());
        EXPECT_EQ(Answer(), "yes " + album + file);
        Bytes bytes;
        EXPECT_TRUE(Files::Read(album + file, bytes) && Image::Decode(bytes)) << file;
    }
    // A texture without pixels is refused like a null one.
    const Ref<Texture> nothing = new Texture(Image());
    for (const Texture* missing : { static_cast<const Texture*>(nullptr), static_cast<const Texture*>(nothing) })
    {
        Framework::SaveToGallery(missing, "Pellmoor", "none", Saved());
        EXPECT_EQ(Answer(), "no ");
    }
    EXPECT_FALSE(Files::Exists(album + "none.jpg"));
    Framework::SaveToGallery(nullptr, "Pellmoor", "none");

    // This overload copies an existing file and reports a path below the shared storage folder
    // instead of the "host.pictures" one.
    Framework::SaveToGallery(album + "IMG.JPG", "Old", "copy.jpg", Saved());
    EXPECT_EQ(Answer(), "yes " + Framework::GetExternalStorageDirectory() + "/Kelzaro/Old/copy.jpg");
    EXPECT_TRUE(Files::Exists(Files::SharedFolder() + "Kelzaro/Old/copy.jpg"));
    Framework::SaveToGallery(album + "missing.jpg", "Old", "copy2.jpg", Saved());
    EXPECT_EQ(Answer(), "no ");

    const auto shared = [] { return Files::List(Files::InternalFolder() + "kzutil_shared", ".jpg", false).size(); };
    Framework::Share("Title", "Text", picture);
    EXPECT_EQ(shared(), 1u);
    Engine::Step(0.1);
    EXPECT_EQ(shared(), 0u);                // it was only for the one who got it
    DestroyNow(picture);
}

TEST_F(DeviceServicesTest, TheGalleryIsWhereTheDesktopKeepsPictures)
{
    // Drops the override made in the constructor, so the folder is looked up in the desktop's own
    // settings.
    Settings::Reload();
    const Ref<Texture> picture = new Texture(Image(4, 2));
    const std::string home = std::getenv("HOME");
    // The first file names only a music folder, so "Pictures" in the home folder is used. The
    // others cover a comment line, $HOME within the value and a last line without a line break.
    const std::pair<const char*, std::string> cases[] = { { "XDG_MUSIC_DIR=\"$HOME/Musik\"\n", home + "/Pictures" },
        { "# Bilder\nXDG_PICTURES_DIR=\"$HOME/Bilder\"\n", home + "/Bilder" }, { "XDG_PICTURES_DIR=\"$HOME/Disk/Photos\"", home + "/Disk/Photos" } };
    for (const auto& [settings, expected] : cases)
    {
        // Rewritten each round, so the folder has to be looked up anew for a save and not
        // remembered from the one before.
        Files::WriteText(home + "/.config/user-dirs.dirs", settings);
        Framework::SaveToGallery(picture, "Pellmoor", "a.jpg", Saved());
        EXPECT_EQ(Answer(), "yes " + expected + "/Pellmoor/a.jpg");
        // Left behind, it would make a later run get "a 2.jpg".
        Files::Delete(expected + "/Pellmoor/a.jpg");
    }
    Files::Delete(home + "/.config/user-dirs.dirs");
    DestroyNow(picture);
}

TEST_F(DeviceServicesTest, FetchesSmallFiles)
{
    LocalServer server;
    server.response = "HTTP/1.0 404 No\r\n\r\nsorry";
    // An error status passes through with its body; an address that isn't HTTP gives status 0 and
    // an empty body, hence "0 ".
    for (const std::string& address : { server.address, std::string("file:///etc/passwd") })
    {
        Framework::HttpGetRequest(address, [this](int status, const Bytes& body) { answer = std::to_string(status) + " " + ToText(body); });
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        // Server and engine share this thread, so they take turns; 20 seconds bound the wait for
        // an answer that never comes.
        while (answer.empty() && std::chrono::steady_clock::now() < end)
        {
            server.Serve();
            Engine::Step(0.01);
        }
        EXPECT_EQ(std::exchange(answer, ""), address == server.address ? "404 sorry" : "0 ");
    }
}

TEST_F(DeviceServicesTest, NotificationsWaitForTheirTime)
{
    Date::SetNow(Date(2026, 6, 15));
    Framework::ScheduleNotification("Soon", "", 60);
    Framework::ScheduleNotification("Late", "Text", "sound", "icon", true, 3600);
    Date::SetNow(Date(2026, 6, 15, 0, 1));
    // "Soon" was due at 00:01, which is exactly now, and is already gone: a notification whose
    // time has come no longer counts as waiting.
    ASSERT_EQ(FrameworkWrapper::notifications().size(), 1u);
    const FrameworkWrapper::Notification& late = FrameworkWrapper::notifications()[0];
    EXPECT_EQ(late.title, "Late");
    EXPECT_EQ(late.due, Date(2026, 6, 15, 1));
    Framework::RemoveAllNotifications();
    EXPECT_TRUE(FrameworkWrapper::notifications().empty());
    Date::SetNow(Date::Min());
}

// The desktop keeps them when the game has ended, and gives them back at the next start.
TEST_F(DeviceServicesTest, NotificationsAreHandedToTheDesktop)
{
    EXPECT_FALSE(Framework::CanNotify());
    Framework::ScheduleNotification("Nobody", "hears", 60);
    // Without a desktop to take it, the notification isn't remembered for later either.
    EXPECT_EQ(Preferences::GetText("reminders"), "");

    DesktopStandIn desktop;
    EXPECT_TRUE(Framework::CanNotify());
    Date::SetNow(Date::FromUnix(1'000'000));
    Framework::ScheduleNotification("Soon", "", 60);
    // 1,000,000 plus 60 seconds. The space after the number keeps a longer one from matching.
    EXPECT_NE(desktop.TakeLines(1).find("--on-calendar=@1000060 "), std::string::npos);
    Framework::ScheduleNotification("Late", "For 5 $HOME", 3600);
    const std::string asked = desktop.TakeLines(1);
    EXPECT_TRUE(asked.starts_with("systemd-run --user ")) << asked;
    // systemd would replace $HOME by the variable's value, so the dollar is doubled. The "--" ends
    // the options, so a title that begins with a dash is still a title.
    EXPECT_TRUE(asked.ends_with(" notify-send --app-name=Pellmoor 2 -- Late For 5 $$HOME\n")) << asked;

    Date::SetNow(Date::FromUnix(1'000'060));                    // the first one has rung
    // Leaves only what was saved, as after a new start.
    Preferences::Reload();
    Framework::RemoveAllNotifications();
    const std::string takenBack = desktop.TakeLines(1);
    EXPECT_TRUE(takenBack.starts_with("systemctl --user --quiet stop pellmoor2-")) << takenBack;
    // Only the second one, due at 1,000,000 + 3600 = 1003600, is stopped; the first has rung and
    // has no timer left to stop.
    EXPECT_TRUE(takenBack.ends_with("-1003600.timer\n")) << takenBack;
    EXPECT_EQ(takenBack.find("1000060"), std::string::npos);
    Framework::RemoveAllNotifications();
    EXPECT_EQ(Preferences::GetText("reminders"), "");
    Date::SetNow(Date::Min());
}

TEST_F(DeviceServicesTest, KnowsTheDevice)
{
    EXPECT_GT(Framework::GetMemorySize(), 1 << 20);
    EXPECT_FALSE(Framework::GetDeviceName().empty());
    const std::string installation = Framework::GetUniqueInstallationID();
    // After the reload the ID can only match if it was stored, while a random UUID differs from
    // call to call.
    Preferences::Reload();
    EXPECT_EQ(Framework::GetUniqueInstallationID(), installation);
    EXPECT_NE(Framework::GetRandomUUID(), Framework::GetRandomUUID());
    EXPECT_FALSE(Framework::FormatTimestampToLocalizedDate(Date(2026, 6, 15)).empty());
    EXPECT_NE(Framework::FormatTimestampToLocalizedDateLong(Date(2026, 6, 15)), Framework::FormatTimestampToLocalizedDateLong(Date(2026, 6, 16)));

    const std::string about = Framework::GetDefaultInfoText("");
    EXPECT_TRUE(about.ends_with("v." + Framework::GetVersionNumber() + "\n\n")) << about;
    EXPECT_EQ(Framework::GetDefaultInfoText("Thanks"), about + "Thanks\n\n");
}

class LibraryTextsTest : public AssetsTest
{
};

TEST_F(LibraryTextsTest, TheNewerFrameworkHasItsOwn)
{
    Write("Resources/A/en.txt", "\"KEY\" = \"{name} of A, {name}\";");
    Write("Resources/B/en.txt", "\"KEY\" = \"of B\";");
    kzutil::Language::Load("B", kzutil::Locale::US);
    const auto locale = std::make_shared<const KZ::Locale>("en_US");
    KZ::Language::Load("A", locale);
    KZ::Language::Load("B", locale);
    // With a locale given, the first library to bring KEY keeps it, so A's text stands though B
    // came later. Loading B without a locale further down puts B's text in its place.
    EXPECT_EQ(KZ::Language::GetStringWithParams({ "KEY", "name", "text" }), "text of A, text");
    // The older framework has loaded only B, so A's text here would mean that the two share one
    // table.
    EXPECT_EQ(kzutil::Language::Get("KEY"), "of B");
    KZ::Language::Load("B");
    EXPECT_EQ(KZ::Language::Get("KEY"), "of B");
    EXPECT_GT(KZ::Platform::GetDetailedMemoryReport().at("Resident"), 1u << 20);
}
