// The services of a phone, played by this machine.

#include "CoreFramework/PluginRegistry.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/WriteGuard.h"
#include "Host/LocalCloudStorage.h"
#include "Host/NativeLibrary.h"
#include "Host/SocialGamingService.h"
#include "KZ.CoreFramework/Framework.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/Services/Listener.h"

#include <set>
#include <sys/wait.h>
#include <unistd.h>

namespace
{
// The clock of all tests here, in seconds. The time source captures nothing and reads it directly,
// and it outlives the fixture, so the constructor sets it back to 0.
double now;

// Runs the real cloud and gaming services on files in a temporary folder. They answer by messages,
// which the listener writes down as "number receiver: arguments", so "9 M: a.sav" is message 9 for
// receiver M about a.sav. A test calls a service and then compares the lines that Answers returns.
class PhoneServicesTest : public TemporaryFolder
{
protected:
    PhoneServicesTest()
    {
        now = 0;
        Time::SetSource([] { return now; });
        // Snapshots carry their time in milliseconds, so these 1000 seconds turn up as 1000000 in
        // the answers below.
        Date::SetNow(Date::FromUnix(1000));
        Engine::Start({ .window = false, .sound = false });
        kzutil::PluginRegistry::Startup();
        // Both services send their answers to this listener's id; without it the tests would hear
        // nothing from them.
        cloud.configure(listener.id);
        gaming.configure(listener.id);
    }
    ~PhoneServicesTest() override
    {
        Engine::Stop();
        Date::SetNow(Date::Min());
        Time::SetSource(nullptr);
    }

    // What is heard in the next frame, but not before.
    Lines Answers()
    {
        // An answer given within the call itself fails here. Services must wait for the next
        // frame, so that a caller is never called back before its own call has returned.
        EXPECT_EQ(listener.Take(), Lines());
        Engine::Step(0.1);
        return listener.Take();
    }

    // Members are made in this order and before the constructor's body, so the services are
    // fetched before the engine starts and hear of the listener only afterwards.
    Listener<> listener;
    CloudStorageService& cloud = PhoneService::Get<CloudStorageService>();
    SocialGamingService& gaming = PhoneService::Get<SocialGamingService>();
};
}

TEST_F(PhoneServicesTest, SnapshotsAreKept)
{
    EXPECT_TRUE(cloud.create("M", "", {}));
    EXPECT_FALSE(cloud.isCloudStorageAvailable("M"));
    // Before the login even loading fails, with 5; the same call succeeds with 4 further down.
    cloud.loadSnapshots("M", true);
    EXPECT_EQ(Answers(), Lines{ "5 M: " });
    cloud.login("M");
    EXPECT_EQ(Answers(), Lines{ "0 M: " });
    EXPECT_TRUE(cloud.isCloudStorageAvailable("M"));

    cloud.openSnapshot("M", "a.sav", false);
    EXPECT_EQ(Answers(), Lines{ "7 M: a.sav" });
    // With true a missing snapshot is made. Message 15 brings its contents (name, description,
    // seconds played, time) and 6 follows, where the 1 says that it's new. Opening it again gives
    // 0.
    cloud.openSnapshot("M", "a.sav", true);
    EXPECT_EQ(Answers(), (Lines{ "15 M: a.sav, , 0, 1000000", "6 M: a.sav, 1" }));
    // Quotes and a line break in the description, and a line break and a zero among the bytes,
    // would show a file format that doesn't escape text or that ends data at a zero.
    cloud.saveSnapshot("M", "a.sav", "55 \"sheep\"\n", 70, { '\n', 0, 3 });
    EXPECT_EQ(Answers(), Lines{ "9 M: a.sav" });
    cloud.openSnapshot("M", "a.sav", true);
    EXPECT_EQ(Answers(), (Lines{ "15 M: a.sav, 55 \"sheep\"\n, 70, 1000000 (3 bytes)", "6 M: a.sav, 0" }));
    // Saving doesn't need an open snapshot: b.sav comes into being here.
    cloud.saveSnapshot("M", "b.sav", "", 0, {});
    cloud.loadSnapshots("M", true);
    EXPECT_EQ(Answers(), (Lines{ "9 M: b.sav", "15 M: a.sav, 55 \"sheep\"\n, 70, 1000000 (3 bytes)", "15 M: b.sav, , 0, 1000000", "4 M: a.sav, b.sav" }));
    cloud.deleteSnapshot("M", "b.sav");
    // The second delete finds nothing and is answered with 12 instead of 11.
    cloud.deleteSnapshot("M", "b.sav");
    cloud.showSnapshots("M", "Title", false, true);
    EXPECT_EQ(Answers(), (Lines{ "11 M: b.sav", "12 M: b.sav", "3 M: " }));

    // A name has to stay within the cloud's folder. Otherwise the save is refused with 10, and no
    // file is written elsewhere.
    for (const char* outside : { "", "../a.sav", "/tmp/a.sav" })
    {
        cloud.saveSnapshot("M", outside, "", 0, {});
        EXPECT_EQ(Answers(), Lines{ std::string("10 M: ") + outside });
    }
    Files::WriteText(folder + "cloud/a.sav.snapshot", "damaged");
    cloud.openSnapshot("M", "a.sav", true);
    EXPECT_EQ(Answers(), Lines{ "7 M: a.sav" });               // and not made anew

    // From here on each request gets its failure number (5, 7, 10 and 12), though a.sav is still
    // there. Logging out works all the same.
    Settings::Override("host.cloud", "fail");
    cloud.loadSnapshots("M", true);
    cloud.openSnapshot("M", "c.sav", true);
    cloud.saveSnapshot("M", "c.sav", "", 0, {});
    cloud.deleteSnapshot("M", "a.sav");
    EXPECT_EQ(Answers(), (Lines{ "5 M: ", "7 M: c.sav", "10 M: c.sav", "12 M: a.sav" }));
    cloud.logout("M");
    EXPECT_EQ(Answers(), Lines{ "2 M: " });
}

TEST_F(PhoneServicesTest, TwoVersionsAskForAChoice)
{
    // A second service on the same folder, with its own memory of which version it saw last. It
    // has no listener, so its answers don't mix with those of cloud.
    LocalCloudStorage otherDevice;
    cloud.login("M");
    cloud.saveSnapshot("M", "a.sav", "first", 0, {});
    // The other device has to know "first" before it saves over it. Then cloud saves "here"
    // without having seen "there", and that makes the two versions a conflict.
    otherDevice.openSnapshot("M", "a.sav", false);
    otherDevice.saveSnapshot("M", "a.sav", "there", 2, { 1, 2 });
    cloud.saveSnapshot("M", "a.sav", "here", 1, { 1 });
    Answers();
    cloud.openSnapshot("M", "a.sav", false);
    Engine::Step(0.1);
    const Lines heard = listener.Take();
    // The service makes up the conflict's name, so the test reads it from the end of the last
    // line, "8 M: a.sav, " and the name. Message 17 brings this device's version and 18 the other
    // one.
    const std::string conflict = Text::Split(heard.back(), ", ").back();
    EXPECT_EQ(heard, (Lines{ "15 M: a.sav, here, 1, 1000000 (1 bytes)", "17 M: " + conflict + ", a.sav, here, 1, 1000000 (1 bytes)",
                             "18 M: " + conflict + ", a.sav, there, 2, 1000000 (2 bytes)", "8 M: a.sav, " + conflict }));
    // Stores the choice and opens the snapshot in one go: 15 and 6 follow without another
    // openSnapshot.
    cloud.resolveSnapshotConflict("M", "a.sav", conflict, "chosen", 2, { 1, 2 });
    EXPECT_EQ(Answers(), (Lines{ "15 M: a.sav, chosen, 2, 1000000 (2 bytes)", "6 M: a.sav, 0" }));
    otherDevice.openSnapshot("M", "a.sav", false);              // knows what has been chosen, and may save again
    otherDevice.saveSnapshot("M", "a.sav", "later", 3, {});
    cloud.openSnapshot("M", "a.sav", false);
    EXPECT_EQ(Answers(), (Lines{ "15 M: a.sav, later, 3, 1000000", "6 M: a.sav, 0" }));
}

// Another device has saved meanwhile, and this one is killed at each of its writes: there's always a game to take, and
// never an empty one.
TEST_F(PhoneServicesTest, AKillWhileSavingLeavesNoEmptyVersion)
{
    cloud.login("M");
    // Round 0 stops the save at its first write, round 1 at its second, and so on. Once the save
    // needs fewer writes than the round allows, it runs to its end.
    for (int writes = 0; writes < 10; ++writes)
    {
        std::filesystem::remove_all(folder + "cloud");
        cloud.saveSnapshot("M", "a.sav", "first", 0, { 1 });
        LocalCloudStorage otherDevice;
        otherDevice.openSnapshot("M", "a.sav", false);
        otherDevice.saveSnapshot("M", "a.sav", "there", 2, { 1, 2 });
        // The child gets a copy of the service's memory, including that it last saw "first", but
        // works on the same files as its parent.
        const pid_t killed = fork();
        if (killed == 0)
        {
            // Counts down on each write: with writes = 2 two of them pass and the third ends the
            // process. _exit runs no destructors and flushes no buffers, which comes close to
            // being killed. The false after the comma is never reached and just gives the
            // expression its type.
            WriteGuard::Set([left = writes](const std::string&) mutable { return left-- > 0 || (_exit(0), false); });
            cloud.saveSnapshot("M", "a.sav", "here", 1, { 1, 2, 3 });
            // If the save came through, the child must still end here, or it would run the
            // remaining tests a second time.
            _exit(0);
        }
        // The files may be read only once the child has stopped writing them.
        waitpid(killed, nullptr, 0);
        // Throws away the answer to the first save. Those of the child died with it.
        Answers();
        cloud.openSnapshot("M", "a.sav", true);
        Engine::Step(0.1);
        // A conflict names the same version in more than one line, and the set counts it once. An
        // empty version contains ", , 0" and would enter the set as an empty name, which fails the
        // check below.
        std::set<std::string> versions;
        for (const std::string& line : listener.Take())
            for (const char* version : { "there, 2, 1000000 (2 bytes)", "here, 1, 1000000 (3 bytes)", ", , 0" })
                if (Text::Contains(line, version))
                    versions.insert(Text::Split(version, ",")[0]);
        // "there" was saved before the kill and must survive in any case. "here" may be missing if
        // the kill came early, but "here" alone would mean that the other device's game was lost.
        EXPECT_TRUE(versions == std::set<std::string>{ "there" } || versions == (std::set<std::string>{ "here", "there" })) << writes << " " << Text::Join({ versions.begin(), versions.end() }, "|");
    }
}

// Whoever has edited the files may have written 1e99.
TEST_F(PhoneServicesTest, NumbersBeyondAllBoundsAreTheLargest)
{
    // Written before the first request, so that the services find the files. 1e99 fits no 64-bit
    // integer, and converting it unchecked is undefined in C++. It has to come out as
    // 9000000000000000, which a double still holds exactly.
    Files::WriteText(folder + "cloud/a.sav.snapshot", R"({"description": "", "seconds": 1e99, "time": -1e99})" "\n");
    Files::WriteText(folder + "gaming.json", R"({"scores": {"level": 1e99}})");
    Files::WriteText(folder + "quests.json", R"({"wool-0": {"state": 3, "progress": 1e99}, "stars-0": {"state": 1e99}})");
    gaming.login("M");
    Answers();
    cloud.openSnapshot("M", "a.sav", false);
    EXPECT_EQ(Answers().front(), "15 M: a.sav, , 9000000000000000, -9000000000000000");
    gaming.requestScores("M", "level", 0, 4, true);
    EXPECT_EQ(Answers(), (Lines{ "8 M: level, local-player, 9000000000000000" }));
    gaming.loadQuests("M");
    Answers();
    // One more on top of the largest progress must not overflow into a negative number: the quest
    // is completed.
    gaming.sendQuestEvent("M", "CollectWoolEvent", 1);
    Engine::Step(0.1);
    EXPECT_EQ(listener.Take().back(), "35 M: wool-0");
}

TEST_F(PhoneServicesTest, OnePlayerPlaysForHimself)
{
    gaming.create("M", "",
        { { "googleplay.achievement.0.gameId", "first" }, { "googleplay.achievement.0.steps", "1" }, { "googleplay.achievement.1.gameId", "many" }, { "googleplay.achievement.1.steps", "10" } });
    // Nobody is signed in yet, so the four requests below are answered with their failures 7, 9,
    // 11 and 14.
    gaming.init("M");
    EXPECT_EQ(Answers(), Lines());
    gaming.sendScore("M", "level", 5);
    gaming.requestScores("M", "level", 0, 4, true);
    gaming.requestAchievements("M");
    gaming.unlockAchievement("M", "first", true);
    EXPECT_EQ(Answers(), (Lines{ "7 M: level, 5", "9 M: level", "11 M: ", "14 M: first" }));

    Settings::Override("host.signIn", "refuse");
    gaming.login("M");
    EXPECT_EQ(Answers(), Lines{ "1 M: " });
    Settings::Override("host.signIn", "manual");
    gaming.login("M");
    // The player is described by 3 before 0 signs him in. SocialGamingManager ignores a login of
    // somebody it doesn't know, so this order matters.
    EXPECT_EQ(Answers(), (Lines{ "3 M: local-player, Shepherd, ", "0 M: local-player" }));
    EXPECT_FALSE(Files::FolderExists(folder + "friends")) << "he hasn't asked for letters";
    gaming.sendScore("M", "level", 5);
    // Both scores are confirmed, but the best one stays: 5 is what requestScores returns. In the
    // same way the progress of "many" stays at 4 after the 3.
    gaming.sendScore("M", "level", 4);
    gaming.requestScores("M", "level", 0, 4, true);
    gaming.setAchievementProgress("M", "many", 4, true);
    gaming.setAchievementProgress("M", "many", 3, true);
    gaming.unlockAchievement("M", "first", true);
    gaming.unlockAchievement("M", "unknown", true);
    gaming.requestAchievements("M");
    EXPECT_EQ(Answers(), (Lines{ "6 M: level, 5", "6 M: level, 4", "8 M: level, local-player, 5", "13 M: many", "13 M: many", "12 M: first", "14 M: unknown",
                             "10 M: first, 1, 1, 1, many, 4, 10, 0" }));

    // Whoever opens a page waits until it's closed.
    gaming.showLeaderboard("M", "level", 0, 4);
    // No page exists here, so each of the four is reported as closed with 5. The calls after them
    // are answered too, if only with an empty list, a failure or a picture of size 0, because the
    // game would wait for a missing answer.
    gaming.showAchievements("M");
    gaming.showRequests("M");
    gaming.showQuests("M", "");
    gaming.getRequests("M", true);
    gaming.sendRequest("M", 0, {}, {}, "");
    gaming.acceptRequest("M", "r");
    gaming.dismissRequest("M", "r");
    gaming.acceptQuest("M", "q");
    gaming.claimQuest("M", "q", "m");
    gaming.requestImage("M", "local-player", 0, "");
    gaming.logout("M");
    EXPECT_EQ(Answers(), (Lines{ "5 M: ", "5 M: ", "5 M: ", "5 M: ", "23 M: 0", "18 M: 0", "20 M: r", "22 M: r", "29 M: q", "31 M: q", "4 M: local-player, 0, 0, 0", "2 M: " }));

    Settings::Override("host.signIn", "auto");
    gaming.init("M");
    EXPECT_EQ(Answers(), Lines());                              // he has signed out
}

TEST_F(PhoneServicesTest, AdvertsAreStillPictures)
{
    Listener<kzinternal::NewerFramework> videos;
    KZ::Framework::Init();
    // Sets the clock first and then runs one frame, so the services see exactly this time. Returns
    // what was heard in that frame.
    const auto at = [&](double time) {
        now = time;
        Engine::Step(0.1);
        return videos.Take();
    };
    // Looks the function up by its name on each call, as the game does with a native library. An
    // unknown name throws, which the last line of this test relies on.
    const auto call = [](const char* name, const char* item) { NativeFunction<void(const char*)>{ name }(item); };
    NativeFunction<void(int)>{ "InterstitialManager_init" }(videos.id);
    NativeFunction<void(const char*, const char*)>{ "InterstitialManager_addBackendData" }("interstitialmanager.item.rewarded", "1");
    NativeFunction<void(const char*, const char*)>{ "InterstitialManager_createBackend" }("Gems", "class");
    EXPECT_EQ(videos.Take(), Lines());
    EXPECT_EQ(at(0), Lines{ "0 : " });

    call("InterstitialManager_requestInterstitial", "Gems");
    call("InterstitialManager_requestInterstitial", "Plain");
    call("InterstitialManager_showInterstitial", "Gems");      // too early
    EXPECT_EQ(at(0.9), Lines{ "5 : Gems, 5, There's no advert for Gems" });
    // Loading takes one second, so nothing is ready at 0.9. "Gems" was announced by createBackend
    // and gets its advert, "Plain" wasn't and fails.
    EXPECT_EQ(at(1), (Lines{ "2 : Gems", "3 : Plain, 5, There's no advert for Plain" }));
    call("InterstitialManager_showInterstitial", "Gems");
    EXPECT_EQ(at(3.9), Lines{ "4 : Gems" });
    int frames = 0;
    Lines end;
    // Gives up after 100 frames, so a missing end fails the test instead of hanging it.
    while (end.empty() && ++frames < 100)
        end = at(now + 0.1);
    EXPECT_EQ(end, Lines{ "6 : Gems, 1" });
    // 30 frames of 0.1 are about three seconds, counted from the frame at 3.9 that first showed
    // the picture and not from the call at 1. Adding up 0.1 isn't exact, hence the tolerance.
    EXPECT_NEAR(frames, 30, 2);

    Settings::Override("host.videos", "fail");
    call("InterstitialManager_requestInterstitial", "Gems");
    EXPECT_EQ(at(now + 1), Lines{ "3 : Gems, 5, There's no advert for Gems" });
    EXPECT_THROW(call("InterstitialManager_missing", ""), std::runtime_error);
}

TEST_F(PhoneServicesTest, PlayersOfOneMachineWriteToEachOther)
{
    const auto play = [&](const char* name) {                   // and hear what there is to read: only readers are written to
        Settings::Override("host.player", name);
        gaming.login("M");
        Answers();
        gaming.getRequests("M", true);
        return Answers();
    };
    // Ben has to read his letters once before Ann writes, or he wouldn't be among those who get
    // one.
    play("Ben/..");                                             // any name will do
    play("Ann");
    gaming.sendRequest("M", 1, { 0, 1, 3, 2 }, {}, "");
    const Lines sent = Answers();
    // The lines below take the list apart and need all six, so the test stops here if some are
    // missing.
    ASSERT_EQ(sent.size(), 6u);
    // The service makes up the request's name, so it's cut from the last line, after "25 M: ".
    const std::string wish = sent.back().substr(std::string("25 M: ").size());
    // How a letter is told: its sender, the request with type and size of data, its recipient, and
    // his state. Players are described before the message that names them. Ann and Ben hear the
    // same four lines.
    const Lines letter = { "3 M: Ann, Ann, ", "15 M: " + wish + ", Ann, 1 (4 bytes)", "3 M: Ben/.., Ben/.., ", "16 M: " + wish + ", Ben/.., 0, 0" };
    const auto with = [](Lines lines, const std::string& last) {
        lines.push_back(last);
        return lines;
    };
    EXPECT_EQ(sent.front(), "17 M: ");
    EXPECT_EQ(Lines(sent.begin() + 1, sent.end()), with(letter, "25 M: " + wish)) << "she hears who got it";
    EXPECT_EQ(play("Ben/.."), with(letter, "23 M: 0, " + wish));
    for (const char* answer : { "19 M: ", "20 M: " })           // only once
    {
        gaming.acceptRequest("M", wish);
        EXPECT_EQ(Answers(), Lines{ answer + wish });
    }
    // Accepting made a new request for Ann, named after her wish and whoever answered it.
    EXPECT_EQ(play("Ann").back(), "23 M: 0, " + wish + ", " + wish + "_Ben/..") << "a gift has come back";
    gaming.dismissRequest("M", wish + "_Ben/..");
    EXPECT_EQ(Answers(), Lines{ "21 M: " + wish + "_Ben/.." });
}

TEST_F(PhoneServicesTest, QuestsAreCountedAndPaidOnce)
{
    gaming.login("M");
    gaming.loadQuests("M");
    Answers();
    // Only the last line of a frame counts here, because a change of a quest may be preceded by
    // its description.
    const auto last = [&] {
        Engine::Step(0.1);
        const Lines heard = listener.Take();
        return heard.empty() ? "" : heard.back();
    };
    gaming.sendQuestEvent("M", "CollectWoolEvent", 20);
    EXPECT_EQ(last(), "") << "not taken up yet";
    gaming.acceptQuest("M", "wool-0");
    EXPECT_EQ(last(), "28 M: wool-0");
    gaming.claimQuest("M", "wool-0", "");
    EXPECT_EQ(last(), "31 M: wool-0");
    // The 20 from before must not count: with them this would make 39 and complete the quest. 19
    // isn't enough, but 19 + 2 = 21 is.
    gaming.sendQuestEvent("M", "CollectWoolEvent", 19);
    EXPECT_EQ(last(), "");
    gaming.sendQuestEvent("M", "CollectWoolEvent", 2);
    EXPECT_EQ(last(), "35 M: wool-0");
    gaming.claimQuest("M", "wool-0", "");
    EXPECT_EQ(last(), "30 M: wool-0");
    // The reward has been paid, so a second claim fails just like the one before the quest was
    // complete.
    gaming.claimQuest("M", "wool-0", "");
    EXPECT_EQ(last(), "31 M: wool-0");
}
