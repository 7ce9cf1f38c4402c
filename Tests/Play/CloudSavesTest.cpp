// One player with two devices and one cloud between them: whatever happens, he is asked before a game is replaced.

#include "Engine/Core/Date.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Text/TextBox.h"
#include "Host/LocalCloudStorage.h"
#include "Host/PhoneAccount.h"
#include "Scripts/CloudStorage/CloudStorageManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/Popups/PopupCloudStorageExtended.h"
#include "Scripts/Menu/Popups/SnapshotBox.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Play/Player.h"

#include <filesystem>
#include <optional>

using ConflictType = CloudStorageManager::ConflictType;
using Notification = CloudStorageDisplay::NotificationState;

namespace
{
// Each device is a data folder of its own, and the settings of both point to one shared cloud
// folder. Only one device runs at a time: TakeUp() ends the game on the last one and starts the
// other from its files. The days given to it matter, because a later day makes the automatic copy
// to the cloud due.
class CloudSavesTest : public testing::Test
{
protected:
    CloudSavesTest()
    {
        // The settings must lie in the folders before the first TakeUp(), as the game starts from
        // them. Folder() and the cloud's path simply append to shared.path, which therefore has to
        // end with a slash.
        for (const char* device : { "phone", "tablet" })
            Files::WriteText(Folder(device) + "settings.json", R"({"host.signIn": "auto", "host.cloud.folder": ")" + shared.path + R"(cloud"})");
    }
    std::string Folder(const std::string& device) const { return shared.path + device + "/"; }

    // The main menu of that device on that day; what it asks stands open.
    void TakeUp(const std::string& device, int day)
    {
        // The old game ends before the new one starts, and its log is checked while it still
        // exists.
        PutDown();
        player.emplace(Player::Start{ .dataFolder = Folder(device), .window = getenv("PICTURES") != nullptr });
        Date::SetNow(Date(2026, 7, day, 12));
        ASSERT_TRUE(player->WaitForMenu());
        player->Wait(2);
    }
    // A test that provokes errors on purpose has to call TakeProblems() before this, or they are
    // counted against it here. Without a running game it does nothing, so it may be called twice.
    void PutDown()
    {
        if (!player)
            return;
        EXPECT_EQ(player->TakeProblems(), std::vector<std::string>());
        player.reset();
    }
    ~CloudSavesTest() override { PutDown(); }

    void Tap(const char* name)
    {
        const SceneObject* object = Scenes::Named(name);
        ASSERT_TRUE(object) << name;
        player->Tap(object);
        player->Wait(1);
    }
    // Picks one of the two games in the comparison. The boxes come in no fixed order, so they are
    // sorted by their place: the left one is the game to keep on this device, the right one is the
    // other.
    void TapGame(bool local)
    {
        std::vector<SnapshotBox*> boxes;
        for (const Ref<SnapshotBox> box : Scenes::All<SnapshotBox>())
            boxes.push_back(box);
        ASSERT_EQ(boxes.size(), 2u);
        std::ranges::sort(boxes, {}, [](SnapshotBox* box) { return box->transform()->position().x; });
        const SnapshotBox& box = *boxes[local ? 0 : 1];
        for (int i = 0; i < box.object()->childCount(); ++i)
            if (box.object()->Child(i)->name() == "Button")
                player->Tap(box.object()->Child(i));
        player->Wait(1);
    }
    // Null when no dialog is open and also when it is one of another kind, so it serves as a
    // question, too.
    static PopupCloudStorageExtended* Comparison() { return dynamic_cast<PopupCloudStorageExtended*>(PopupQueue::GetCurrentPopup()); }
    // Local means that the game here and the one in the cloud are in conflict, Remote that the
    // cloud holds two versions, and None that the player just looks at his saved games.
    static bool Asks(ConflictType type) { return Comparison() && Comparison()->GetConflictType() == type; }
    static bool Says(const char* text)
    {
        // The whole text has to match, line breaks included.
        return std::ranges::any_of(Scenes::All<TextBox>(), [&](const Ref<TextBox>& box) { return box && box->text() == text; });
    }

    static int Gems() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); }
    // Adds the difference, which may be negative: from 111 to 60 it adds -51.
    static void SetGems(int gems) { GlobalGameObjects::ResourceManager()->AddResource(Resource::Gem, gems - Gems(), false); }
    // Of the game that lies in the cloud.
    int GemsInCloud() const
    {
        // The file begins with one line of its own, and the game follows after the first line
        // break. Without a line break, as with no bytes at all, the result is -1, which no test
        // takes for a number of gems.
        Bytes bytes;
        Files::Read(shared.path + "cloud/pellmoor2.sav.snapshot", bytes);
        const auto line = std::ranges::find(bytes, '\n');
        return line == bytes.end() ? -1 : CloudSnapshot::GetSnapshotData({ line + 1, bytes.end() }).gems;
    }
    // A reload destroys the old manager, which empties the reference. Call this right after the
    // step that starts the reload; once it is over, the reference would hold the new manager and
    // the wait would run out.
    bool WaitForReload()
    {
        const Ref<SaveGameManager> before = GlobalGameObjects::SaveGameManager();
        return player->WaitUntil([&] { return !before; }) && player->WaitForMenu();
    }
    void Picture(const char* name)
    {
        if (const char* folder = getenv("PICTURES"))
            player->SavePicture(std::string(folder) + "/" + name + ".png");
    }

    // A game on the phone with that many gems, and its copy in the cloud.
    void PlayOnPhone(int gems)
    {
        TakeUp("phone", 1);
        Picture("first");
        Tap("ok");
        SetGems(gems);
        // Taking up the same phone again ends the game, which saves it, and starts it on a later
        // day, when the copy is due. The phone stays in use after this, with the same gems here
        // and in the cloud.
        TakeUp("phone", 3);
        player->Wait(3);
        ASSERT_EQ(GemsInCloud(), gems);
    }

    // Declared before the player, so that it is destroyed after him and the folders outlast the
    // game that uses them.
    OwnDataFolder shared;
    std::optional<Player> player;
};
}

TEST_F(CloudSavesTest, AGameFollowsItsPlayerAndComesBack)
{
    PlayOnPhone(111);
    TakeUp("tablet", 3);
    // A new device shows its first dialog before it asks about the cloud.
    EXPECT_FALSE(Comparison());
    Tap("ok");
    ASSERT_TRUE(Asks(ConflictType::Local));
    Picture("conflict");
    TapGame(false);
    Picture("prompt");
    Tap("ButtonYes");
    ASSERT_TRUE(WaitForReload());
    EXPECT_EQ(Gems(), 111);
    player->Wait(2);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << "it has just been asked";

    // The game that it came from may be renewed without a question.
    SetGems(222);
    TakeUp("tablet", 5);
    EXPECT_FALSE(Comparison());
    player->Wait(2);
    EXPECT_EQ(GemsInCloud(), 222);

    // The phone still has its own, until the player says otherwise.
    TakeUp("phone", 7);
    ASSERT_TRUE(Asks(ConflictType::Local));
    EXPECT_EQ(Gems(), 111);
    TapGame(true);
    // No leads back to the comparison instead of closing it, and nothing has been written by then.
    Tap("ButtonNo");
    ASSERT_TRUE(Asks(ConflictType::Local)) << "not decided yet";
    EXPECT_EQ(GemsInCloud(), 222);
    TapGame(true);
    Tap("ButtonYes");
    player->Wait(2);
    // The phone's 111 replaces the tablet's 222, because the player has now confirmed it.
    EXPECT_EQ(GemsInCloud(), 111);
    ASSERT_TRUE(Asks(ConflictType::None));
    Picture("plain");
    Tap("Back-Button");
    EXPECT_TRUE(Scenes::Named("Popup_Settings"));
    Picture("settings");
}

TEST_F(CloudSavesTest, TheDaysCopyIsMadeAtOnce)
{
    PlayOnPhone(111);
    EXPECT_TRUE(std::ranges::none_of(player->log(), [](const LogLine& line) { return line.text.find("can't be packed") != std::string::npos; }));

    // Who signs in late gets it, too.
    SetGems(130);
    // Signed out, the phone can't make the day's copy at its start. It has to be made up for as
    // soon as the player signs in, without another start.
    PhoneAccount::SignOut();
    TakeUp("phone", 5);
    player->Wait(2);
    EXPECT_EQ(GemsInCloud(), 111);
    PhoneAccount::SignIn();
    player->Wait(1);
    EXPECT_EQ(GemsInCloud(), 130);
}

TEST_F(CloudSavesTest, WhoSignsInWithinTheSettingsIsAskedOnce)
{
    PlayOnPhone(111);
    TakeUp("tablet", 3);
    Tap("ok");
    Tap("Back-Button");                                         // undecided
    PhoneAccount::SignOut();
    TakeUp("tablet", 5);
    EXPECT_FALSE(Comparison());
    Tap("SettingsButton");
    Tap("button_saved_games");
    EXPECT_FALSE(Comparison()) << "the first tap signs in";
    Tap("button_saved_games");
    EXPECT_TRUE(Asks(ConflictType::Local));
    // Not by this class's Tap(), which waits a second. The comparison must not open again in the
    // plain form, and the watch for that begins at once and lasts two seconds.
    player->Tap(Scenes::Named("Back-Button"));
    EXPECT_FALSE(player->WaitUntil([] { return Asks(ConflictType::None); }, 2));
}

TEST_F(CloudSavesTest, ALostGameComesBackFromTheCloud)
{
    PlayOnPhone(111);
    PutDown();
    // The game is ended first, so that it can't write its files again. With the preferences left,
    // the cloud's copy comes from this very installation, and still the new game may not replace
    // it unasked.
    for (const std::string& path : Files::List(Folder("phone") + "files/", "", false))
        if (!path.ends_with("preferences.json"))                // the installation stays the same
            Files::Delete(path);
    TakeUp("phone", 5);
    EXPECT_NE(Gems(), 111);
    Tap("ok");
    ASSERT_TRUE(Asks(ConflictType::Local));
    EXPECT_TRUE(Says("Welcome back! Your flock is waiting in the cloud.\nShall we fetch it down?"));
    Picture("welcome");
    Tap("Back-Button");                                         // not now
    TakeUp("phone", 7);
    ASSERT_TRUE(Asks(ConflictType::Local)) << "nor does the new game replace it by and by";
    EXPECT_EQ(GemsInCloud(), 111);
    TapGame(false);
    Tap("ButtonYes");
    ASSERT_TRUE(WaitForReload());
    EXPECT_EQ(Gems(), 111);
    EXPECT_TRUE(player->WaitUntil([] { return Says("Your flock is back!"); }, 5));
    player->Wait(1);
    Picture("back");
}

// The disk loses it, and the tablet's own game is back: that one doesn't take the other's place in the cloud.
TEST_F(CloudSavesTest, AFetchedGameThatIsLostIsStillInTheCloud)
{
    PlayOnPhone(111);
    TakeUp("tablet", 3);
    Tap("ok");
    // Decides without the dialog, so that the fetched file can be damaged after it was written and
    // before the reload reads it.
    GlobalGameObjects::CloudStorageManager()->ResolveLocalConflictWithCloud();
    Files::WriteText(Files::InternalFolder() + "plm2_Manager.xml", "damaged");
    ASSERT_TRUE(WaitForReload());
    // Takes the complaints about the damaged file out of the log, or PutDown() would count them as
    // failures.
    player->TakeProblems();
    EXPECT_NE(Gems(), 111);
    TakeUp("tablet", 5);
    EXPECT_TRUE(Asks(ConflictType::Local));
    EXPECT_EQ(GemsInCloud(), 111);

    // Nor does a new one, when the tablet's is lost, too.
    GlobalGameObjects::CloudStorageManager()->ResolveLocalConflictWithCloud();
    // With the previous file damaged as well, there is nothing left to fall back on, and the
    // tablet starts a new game.
    for (const char* ending : { "", ".last" })
        Files::WriteText(Files::InternalFolder() + "plm2_Manager.xml" + ending, "damaged");
    ASSERT_TRUE(WaitForReload());
    player->TakeProblems();
    player->Wait(2);
    EXPECT_EQ(GemsInCloud(), 111);
}

TEST_F(CloudSavesTest, TheFirstGameInTheCloudReplacesNone)
{
    TakeUp("phone", 1);
    Tap("ToggleBox");                                           // no copy by itself
    Tap("ok");
    Tap("SettingsButton");
    Tap("button_saved_games");
    Tap("ToggleBox");
    player->Wait(2);
    ASSERT_TRUE(Says("Nothing saved here yet"));
    // The first round finds the cloud empty and the second finds the game that the first has put
    // there, so the question has to change between them.
    for (const char* question : { "Put this game into the cloud? There's plenty of room up there.", "Put this game into the cloud? It replaces the one up there." })
    {
        TapGame(true);
        EXPECT_TRUE(Says(question)) << question;
        Tap("ButtonYes");
        player->Wait(2);
    }
}

TEST_F(CloudSavesTest, AnOlderCopyOfAGameAsksFirst)
{
    PlayOnPhone(111);
    PutDown();
    // Copied while no game runs, so the files are complete. The copy includes the installation's
    // identity, so that alone can't tell it from the phone: it has 111 gems while the phone goes
    // on to 150.
    std::filesystem::copy(Folder("phone"), Folder("copy"), std::filesystem::copy_options::recursive);
    TakeUp("phone", 5);
    SetGems(150);
    TakeUp("phone", 7);
    player->Wait(2);
    ASSERT_EQ(GemsInCloud(), 150);
    TakeUp("copy", 9);
    EXPECT_TRUE(Asks(ConflictType::Local));
    EXPECT_EQ(GemsInCloud(), 150);
}

TEST_F(CloudSavesTest, AFullDiskIsNoNetworkError)
{
    PlayOnPhone(111);
    // A folder bears the name of the file that the game wants to write first, so saving fails as
    // it would on a full disk.
    const std::string inTheWay = Files::InternalFolder() + "plm2_GlobalObjects.xml.new";
    Files::MakeFolder(inTheWay);
    SetGems(130);
    Tap("SettingsButton");
    Tap("button_saved_games");
    ASSERT_TRUE(Asks(ConflictType::None));
    TapGame(true);
    Tap("ButtonYes");
    EXPECT_TRUE(Says("The game could not be put into the cloud."));
    Picture("notup");
    // The upload has to stop when the game can't be saved before it. Fetching is refused below for
    // the same reason, and the running game keeps its 130.
    EXPECT_EQ(GemsInCloud(), 111) << "not the old game under new figures";
    Tap("Back-Button");
    Tap("button_saved_games");
    TapGame(false);
    Tap("ButtonYes");
    EXPECT_TRUE(Says("The game can't be saved!\nIs the disk full?"));
    Picture("notdown");
    EXPECT_EQ(Gems(), 130);
    std::filesystem::remove(inTheWay);
    player->TakeProblems();
}

TEST_F(CloudSavesTest, ACopyThatFailedIsMadeTheSameDay)
{
    PlayOnPhone(111);
    SetGems(130);
    // Here the folder blocks the cloud's own temporary file, so that saving works on the phone and
    // just the upload fails.
    const std::string inTheWay = shared.path + "cloud/pellmoor2.sav.snapshot.tmp";
    Files::MakeFolder(inTheWay);
    TakeUp("phone", 5);
    player->Wait(26);
    EXPECT_TRUE(Says("The game could not be put into the cloud."));
    EXPECT_EQ(GemsInCloud(), 111);
    std::filesystem::remove(inTheWay);
    player->TakeProblems();
    // Half an hour past noon the failed copy isn't tried again yet, two hours later it is, still
    // on the same day.
    for (const auto& [hour, gems] : { std::pair(12, 111), std::pair(14, 130) })         // but not at each return
    {
        Date::SetNow(Date(2026, 7, 5, hour, 30));
        AppEvents::Pause(true);
        AppEvents::Pause(false);
        player->Wait(2);
        EXPECT_EQ(GemsInCloud(), gems);
    }
}

TEST_F(CloudSavesTest, WithoutANetworkTheGameGoesOn)
{
    PlayOnPhone(111);
    SetGems(120);
    TakeUp("phone", 5);                                         // and has looked at the cloud
    const auto& cloud = *GlobalGameObjects::CloudStorageManager();
    EXPECT_EQ(GemsInCloud(), 120);
    // Noted before the failure. An attempt that fails must leave this time as it is, or the next
    // one would wait as if a copy had been made.
    const int64_t last = cloud.LastAutoSyncTime();

    Settings::Override("host.cloud", "fail");
    SetGems(130);
    Date::SetNow(Date(2026, 7, 8));
    AppEvents::Pause(true);
    AppEvents::Pause(false);
    // After 24 seconds the game still tries, and two seconds later it has given up. The two checks
    // enclose that limit and have to move with it.
    player->Wait(24);
    EXPECT_EQ(cloud.Notification(), Notification::Pending);
    player->Wait(2);
    EXPECT_EQ(cloud.Notification(), Notification::Failed);
    EXPECT_TRUE(Says("The cloud is out of reach right now."));
    Picture("failed");
    EXPECT_EQ(cloud.LastAutoSyncTime(), last);
    Tap("SettingsButton");
    Tap("button_saved_games");
    EXPECT_TRUE(Says("No connection to the cloud"));
    Picture("offline");
    Tap("Back-Button");
    Tap("Back-Button");

    Settings::Override("host.cloud", "");
    Date::SetNow(Date(2026, 7, 10));
    AppEvents::Pause(true);
    AppEvents::Pause(false);
    player->Wait(2);
    EXPECT_EQ(GemsInCloud(), 130);
}

TEST_F(CloudSavesTest, WhoLeavesMeanwhileComesBackToAnotherTry)
{
    PlayOnPhone(111);
    SetGems(130);
    Settings::Override("host.cloud", "fail");
    Date::SetNow(Date(2026, 7, 8));
    AppEvents::Pause(true);
    AppEvents::Pause(false);
    player->Wait(1);
    // Leaves one second after the return, while the attempt is still pending. The cloud works
    // again before the player is back, so a new try must succeed where the old one would have run
    // out.
    AppEvents::Pause(true);
    Settings::Override("host.cloud", "");
    AppEvents::Pause(false);
    Engine::Step(300);                                          // no frames pass in the background
    player->Wait(1);
    EXPECT_EQ(GemsInCloud(), 130);
}

TEST_F(CloudSavesTest, TwoAtTheSameTimeLoseNothing)
{
    PlayOnPhone(111);
    // Somebody plays on the tablet while the phone has the cloud's game open.
    const Bytes phones = [&] { Bytes bytes; return Files::Read(shared.path + "cloud/pellmoor2.sav.snapshot", bytes), bytes; }();
    // The phone's own copy serves as a pattern for the tablet's game, with other gems and another
    // installation.
    SnapshotData tablets = CloudSnapshot::GetSnapshotData({ std::ranges::find(phones, '\n') + 1, phones.end() });
    tablets.gems = 222;
    tablets.installationID = "tablet";
    LocalCloudStorage tablet;
    tablet.openSnapshot("M", CloudStorageManager::SNAPSHOT_NAME, false);
    tablet.saveSnapshot("M", CloudStorageManager::SNAPSHOT_NAME, "", 1, CloudSnapshot::CreateSnapshot(tablets));
    SetGems(130);
    GlobalGameObjects::CloudStorageManager()->RequestSnapshots();       // sees the tablet's
    player->Wait(1);
    tablet.saveSnapshot("M", CloudStorageManager::SNAPSHOT_NAME, "", 1, CloudSnapshot::CreateSnapshot(tablets));
    Tap("SettingsButton");
    Tap("button_saved_games");
    ASSERT_TRUE(Asks(ConflictType::None));
    Picture("twogames");
    // The comparison on the phone already shows the version with 222. This newer one comes in
    // behind its back, so the upload meets a cloud that has changed and has to ask which version
    // counts.
    tablets.gems = 223;
    tablet.saveSnapshot("M", CloudStorageManager::SNAPSHOT_NAME, "", 1, CloudSnapshot::CreateSnapshot(tablets));
    TapGame(true);
    Tap("ButtonYes");
    ASSERT_TRUE(Asks(ConflictType::Remote));
    Picture("versions");
    TapGame(false);
    player->Wait(1);
    ASSERT_TRUE(Asks(ConflictType::None));
    // The player chose the tablet's version in the cloud, so 223 stays there. His running game
    // isn't touched by that and keeps its 130.
    EXPECT_EQ(GemsInCloud(), 223);
    EXPECT_EQ(Gems(), 130);
    Tap("Back-Button");
    EXPECT_TRUE(Scenes::Named("Popup_Settings"));
}

TEST_F(CloudSavesTest, EitherGameMayWinWithoutAnotherQuestion)
{
    PlayOnPhone(111);
    TakeUp("tablet", 3);
    Tap("ok");
    ASSERT_TRUE(Asks(ConflictType::Local));
    SetGems(60);
    // Decides without a tap while the question is still open. The dialog has to go by itself, and
    // the tablet's game replaces the phone's copy.
    GlobalGameObjects::CloudStorageManager()->ResolveLocalConflictWithLocal();
    player->Wait(2);
    EXPECT_EQ(GemsInCloud(), 60);
    EXPECT_FALSE(Comparison());

    TakeUp("phone", 5);
    ASSERT_TRUE(Asks(ConflictType::Local));
    GlobalGameObjects::CloudStorageManager()->ResolveLocalConflictWithCloud();
    ASSERT_TRUE(WaitForReload());
    EXPECT_EQ(Gems(), 60);
}

TEST_F(CloudSavesTest, ADamagedGameInTheCloudChangesNothing)
{
    PlayOnPhone(111);
    const std::string path = shared.path + "cloud/pellmoor2.sav.snapshot";
    Bytes bytes;
    Files::Read(path, bytes);
    // The end of the game is missing, while its beginning can still be read for the comparison.
    bytes.resize(bytes.size() - 100);
    Files::Write(path, bytes);
    SetGems(130);
    Tap("SettingsButton");
    Tap("button_saved_games");
    ASSERT_TRUE(Asks(ConflictType::None));
    TapGame(false);
    Tap("ButtonYes");
    player->Wait(3);
    EXPECT_TRUE(Says("The game could not be fetched from the cloud."));
    Tap("Back-Button");
    Tap("Back-Button");
    // Starts once more, which shows that the failed attempt has damaged nothing in the saved files
    // either.
    TakeUp("phone", 4);
    EXPECT_EQ(Gems(), 130);
}
