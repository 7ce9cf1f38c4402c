// The newer framework's services, played by this machine.
#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Texture.h"
#include "KZ.ContentManagement/RuntimeSettings.h"
#include "KZ.ContentManagement/ServiceStart.h"
#include "KZ.ContentManagement/VersionControl.h"
#include "KZ.CoreFramework/AbstractManager.h"
#include "KZ.CoreFramework/Android/ExpansionFileManager.h"
#include "KZ.CoreFramework/Android/MoregamesManager.h"
#include "KZ.CoreFramework/Android/PermissionManager.h"
#include "KZ.CoreFramework/CloudSaveManager.h"
#include "KZ.CoreFramework/InterstitialManager.h"
#include "KZ.CoreFramework/StoreManager.h"
#include "KZ.CoreFramework/UserManager.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/Play/Player.h"

using namespace KZ;
using Code = CloudSaveManager::ResultCode;

namespace
{
// What the time source returns. It stays at 0 throughout a test, so the real clock has no part in
// the results. It can't be a member, because the function given to SetSource captures nothing.
double now;

// Has nothing of its own; routines need a behaviour to run on.
class Host : public Behaviour
{
};

// Starts the engine and the framework afresh for each test, in a temporary folder. Errors are
// gathered in a text, so a test can ask at its end whether there were any.
class NewerServicesTest : public TemporaryFolder
{
protected:
    // The time source and the way of signing in are set before the engine starts, so they hold
    // from its first step. The log is heard only after that: errors during the start aren't
    // counted.
    NewerServicesTest()
    {
        now = 0;
        Time::SetSource([] { return now; });
        Settings::Override("host.signIn", "manual");
        Start();
        listener = Logging::OnLine().Add([this](const LogLine& line) { problems += line.level >= LogLevel::kError ? line.text + "\n" : ""; });
    }
    // The listener goes first, so what is logged while stopping isn't gathered. The engine stops
    // before its time source is taken away.
    ~NewerServicesTest() override
    {
        Logging::OnLine().Remove(listener);
        Engine::Stop();
        Time::SetSource(nullptr);
        Date::SetNow(Date::Min());
    }

    // Apart from the constructor, so that a test can stop the engine and start it again. The host
    // belongs to the scene and has to be made anew each time. The first step lets the new objects
    // begin.
    void Start()
    {
        Engine::Start({ .window = false, .sound = false });
        Framework::Init();
        host = SceneObject::Create("Host")->Add<Host>();
        Engine::Step(0.1);
    }

    // Whether it ends within a second.
    bool Run(Routine routine)
    {
        const RoutineHandle running = host->StartRoutine(std::move(routine));
        // Ten steps of 0.1 seconds. A routine that hasn't ended by then isn't stopped here; it
        // goes on with later steps.
        for (int i = 0; i < 10 && running.IsRunning(); ++i)
            Engine::Step(0.1);
        return !running.IsRunning();
    }
    // Waits for an operation and gives its result. The checks are EXPECT because ASSERT can't be
    // used in a function that returns a value.
    template <class T> T ResultOf(const std::shared_ptr<ContentManagement::AssetBundles::AsyncOp<T>>& op)
    {
        EXPECT_TRUE(Run(op->Wait()));
        EXPECT_TRUE(op->IsDone);
        return op->Result();
    }
    // The setting has to be in place before SignIn() is called. UpdateProfile gives back the
    // profile to sign in.
    void SignIn(const char* how)
    {
        Settings::Override("host.signIn", how);
        UserManager::Instance().UpdateProfile("player", "Player", 0)->SignIn();
    }

    Behaviour* host;
    EventToken listener;
    std::string problems;
};
}

// Goes through the life of one slot: empty, saved, read, changed and deleted. The player signs in
// first, since saving is refused otherwise.
TEST_F(NewerServicesTest, ASaveComesBackAsItWas)
{
    CloudSaveManager& manager = CloudSaveManager::Instance();
    SignIn("auto");
    Code code = Code::UNKNOWN_ERROR;
    ASSERT_TRUE(Run(manager.InitAsync(2, [&](CloudSaveManager::Result result) { code = result.ResultCode; })));
    EXPECT_EQ(code, Code::SUCCESS);
    ASSERT_EQ(manager.Slots().size(), 2u);

    Date::SetNow(Date::FromUnix(1'000'000));
    // The slot is a copy made while it was empty, yet it knows about the save later on: it asks
    // for the current state each time rather than keeping one.
    const CloudSaveSlot slot = manager.Slots()[1];
    EXPECT_FALSE(slot.Exists());
    // An empty value must come back as an empty value, not be left out.
    const CloudSaveSlot::MetaData facts = { { "level", "12" }, { "name", "" } };
    const Bytes save(100'000, 7);
    ASSERT_TRUE(Run(slot.Save(facts, save, [&](CloudSaveSlot::Result result) { code = result.ResultCode; })));
    EXPECT_EQ(code, Code::SUCCESS);
    EXPECT_TRUE(slot.Exists());
    // 1,000,000 seconds are 11 days and 49,600 seconds, and those are 13 hours, 46 minutes and 40
    // seconds. Counted from 1 January 1970, that is the 12th at 13:46:40.
    EXPECT_EQ(slot.ModifiedTime(), Date(1970, 1, 12, 13, 46, 40));

    // Optional, so that no answer at all can be told from an empty one.
    std::optional<CloudSaveSlot::MetaData> gotFacts;
    std::optional<Bytes> gotSave;
    EXPECT_TRUE(Run(slot.GetMetaData([&](auto, const auto& data) { gotFacts = data; })));
    EXPECT_TRUE(Run(slot.GetSaveData([&](auto, const auto& data) { gotSave = data; })));
    EXPECT_EQ(gotFacts, facts);
    EXPECT_EQ(gotSave, save);

    // This changes the facts only here; SaveSlotAsync sends them off. The save itself isn't given
    // again and has to survive.
    ASSERT_TRUE(manager.SetSlotMetaData(1, { { "level", "13" } }));
    EXPECT_TRUE(Run(manager.SaveSlotAsync(1)));
    // Without this, the earlier answer would pass for the new one.
    gotSave.reset();
    EXPECT_TRUE(Run(slot.GetSaveData([&](auto, const auto& data) { gotSave = data; })));
    EXPECT_EQ(gotSave, save) << "only the facts were changed";

    EXPECT_TRUE(Run(manager.DeleteSlotAsync(1)));
    EXPECT_FALSE(slot.Exists());
    EXPECT_EQ(problems, "");
}

// A failure is reported by a code, and the routine still ends. The code is put back to SUCCESS
// after most checks, so that each error has to come from the call before it.
TEST_F(NewerServicesTest, WhatGoesWrongWithASaveIsSaid)
{
    CloudSaveManager& manager = CloudSaveManager::Instance();
    Code code = Code::SUCCESS;
    // Takes whatever follows the result, so it suits callbacks with one argument as well as those
    // with more.
    const auto take = [&](auto result, const auto&...) { code = result.ResultCode; };
    // No slots at all is an error. A later start with one slot still works.
    EXPECT_TRUE(Run(manager.InitAsync(0, take)));
    EXPECT_EQ(std::exchange(code, Code::SUCCESS), Code::UNKNOWN_ERROR);
    EXPECT_TRUE(Run(manager.InitAsync(1, take)));

    // A name with an equals sign or a value with a line break is refused at once, before anything
    // is saved.
    EXPECT_FALSE(manager.SetSlotMetaData(0, { { "a=b", "" } }));
    EXPECT_FALSE(manager.SetSlotMetaData(0, { { "a", "two\nlines" } }));
    EXPECT_TRUE(Run(manager.SaveSlotAsync(-1, take)));
    EXPECT_EQ(std::exchange(code, Code::SUCCESS), Code::UNKNOWN_ERROR);
    // Signed in first, so that the next error is due to the empty slot and not to a missing
    // player.
    SignIn("auto");
    EXPECT_TRUE(Run(manager.GetSlotDataAsync(0, take)));
    EXPECT_EQ(std::exchange(code, Code::SUCCESS), Code::UNKNOWN_ERROR) << "an empty slot";
    // A slot out of range has the earliest date instead of throwing.
    EXPECT_EQ(manager.GetCreatedTime(-5), Date::Min());

    UserManager::Instance().UpdateProfile("player", "Player", 0)->SignOut();
    EXPECT_TRUE(Run(manager.SaveSlotAsync(0, take)));
    EXPECT_EQ(code, Code::NOT_AUTHENTICATED);

    // What isn't packed, or has too few arguments, is heard by nobody.
    code = Code::SUCCESS;
    const EventToken token = manager.SlotDataReceived.Add(take);
    // Both messages throw before the event is raised: the first has bytes that can't be unpacked,
    // the second too few arguments. The code therefore stays at SUCCESS.
    EXPECT_ANY_THROW(manager.OnNativeMessageReceived(6, "", { "0", "0", "", "0" }, { 1, 2, 3 }));
    EXPECT_ANY_THROW(manager.OnNativeMessageReceived(6, "", { "1" }, {}));
    manager.SlotDataReceived.Remove(token);
    EXPECT_EQ(code, Code::SUCCESS);
}

// Progress belongs to the player and outlasts signing out. What the profile holds in memory
// doesn't: it's empty until the achievements are requested again.
TEST_F(NewerServicesTest, PlayersKeepTheirAchievements)
{
    UserManager& manager = UserManager::Instance();
    EXPECT_FALSE(manager.DefaultUser());
    // "A" takes 7 steps and "B" just one, so 5 leaves "A" locked while a single step unlocks "B".
    EXPECT_TRUE(ResultOf(UserManagerExtensions::InitAsync(manager, { { "A", { "P1", 7 } }, { "B", { "P2", 1 } } })));
    EXPECT_TRUE(ResultOf(UserManagerExtensions::InitAsync(manager, {}))) << "it has begun already";
    UserManager::Profile* player = manager.DefaultUser();
    ASSERT_TRUE(player);
    Settings::Override("host.signIn", "refuse");
    player->SignOut();
    // Signing out takes effect with a step, so one is made before the next attempt to sign in.
    Engine::Step(0.1);
    EXPECT_FALSE(ResultOf(UserManagerExtensions::SignInAsync(*player)));
    Settings::Override("host.signIn", "manual");
    EXPECT_TRUE(ResultOf(UserManagerExtensions::SignInAsync(*player)));
    EXPECT_TRUE(player->IsSignedIn());

    EXPECT_EQ(ResultOf(UserManagerExtensions::RequestAchievementsAsync(*player)).size(), 2u);
    player->UpdateAchievement("A", 5);
    // Progress never goes back: after 5, a report of 4 changes nothing.
    player->UpdateAchievement("A", 4);
    EXPECT_EQ(player->GetAchievement("A")->Progress, 5u);
    player->UpdateAchievement("B", 1);
    EXPECT_TRUE(player->GetAchievement("B")->IsUnlocked);
    EXPECT_TRUE(ResultOf(UserManagerExtensions::SignOutAsync(*player)));
    EXPECT_FALSE(player->GetAchievement("A"));

    // The player is still signed out here, and the stored progress is given all the same.
    const UserManager::AchievementMap known = ResultOf(UserManagerExtensions::RequestAchievementsAsync(*player));
    EXPECT_EQ(known.at("A").Progress, 5u);
    EXPECT_TRUE(known.at("B").IsUnlocked);
    EXPECT_TRUE(ResultOf(UserManagerExtensions::ShowAchievementsUIAsync(*player)));
    EXPECT_TRUE(ResultOf(UserManagerExtensions::ResetAchievementsAsync(*player)));
    // The reset also reaches the achievements the profile holds, without another request.
    EXPECT_EQ(player->GetAchievement("A")->Progress, 0u);
    EXPECT_EQ(ResultOf(UserManagerExtensions::RequestAvatarImageAsync(*player))->width(), 128);
    EXPECT_EQ(problems, "");
}

// Built without the class above, because Player runs the whole game itself. The services may take
// longer than the menu, so they are waited for separately.
TEST(NewerServices, BeginWithTheGameWhenOneSettingSaysSo)
{
    Player player({ .settings = { { "services.runtime", "true" } } });
    ASSERT_TRUE(player.WaitForMenu());
    EXPECT_TRUE(player.WaitUntil(&ContentManagement::ServiceStart::IsDone));
    EXPECT_TRUE(UserManager::Instance().DefaultUser());
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

// The message carries the controller, then the new user's number and name, then those of the user
// before.
TEST_F(NewerServicesTest, AControllerChangesHands)
{
    UserManager& manager = UserManager::Instance();
    UserManager::Profile* ann = manager.UpdateProfile("u1", "Ann", UINT64_MAX);
    UserManager::Profile* newUser = nullptr;
    // Here "now" is the new user and hides the clock of the same name.
    const EventToken token = manager.ControllerPairingChanged.Add([&](uint64_t, UserManager::Profile* now, UserManager::Profile* before) {
        newUser = now;
        EXPECT_EQ(before, ann);
    });
    // The first text is UINT64_MAX, 2^64 - 1, so the number has to be read as unsigned and with
    // all 64 bits. "u2" was unknown until now; the message itself brings its profile into being.
    manager.OnNativeMessageReceived(7, "", { "18446744073709551615", "u2", "Bea", "u1", "Ann" }, {});
    // Removed before the ASSERT below, which would leave the function early and the event with a
    // reference to its locals.
    manager.ControllerPairingChanged.Remove(token);
    ASSERT_TRUE(newUser);
    EXPECT_TRUE(newUser->IsControllerAssigned(UINT64_MAX));
    EXPECT_FALSE(ann->IsControllerAssigned(UINT64_MAX));
}

// Package 0 comes with the program. It counts as installed when any kind will do, but not as
// downloaded, and there is no package 1.
TEST_F(NewerServicesTest, PackagesComeFromTheProgramOrTheStore)
{
    using Type = StoreManagerExtensions::DLCInstallationType;
    StoreManager& store = StoreManager::Instance();
    EXPECT_TRUE(ResultOf(StoreManagerExtensions::InitAsync(store)));
    EXPECT_EQ(StoreManagerExtensions::GetDlcInstallState(store, 0, Type::ANY), DlcInstallState::INSTALLED);
    EXPECT_EQ(StoreManagerExtensions::GetDlcInstallState(store, 0, Type::DOWNLOADED), DlcInstallState::NOT_INSTALLED);
    EXPECT_TRUE(StoreManagerExtensions::GetDlcDataPath(store, 0, Type::ANY).ends_with("/AssetBundles/BaseGame"));
    EXPECT_THROW(StoreManagerExtensions::GetDlcInstallState(store, 1, Type::ANY), std::out_of_range);
    // 7 is none of the kinds, and it's refused rather than treated as one of them.
    EXPECT_THROW(StoreManagerExtensions::GetDlcDataPath(store, 0, static_cast<Type>(7)), std::invalid_argument);

    EXPECT_EQ(store.GetDlcInstallState("Meadow"), DlcInstallState::NOT_INSTALLED);
    // A file in the package's folder is enough for it to count as installed. Its size is that of
    // its files: "green" has 5 bytes.
    Files::WriteText(Files::DataFolder() + "packages/Meadow/grass.txt", "green");
    EXPECT_EQ(store.GetDlcInstallState("Meadow"), DlcInstallState::INSTALLED);
    EXPECT_EQ(store.GetDlcDownloadSize("Meadow"), 5);
    store.LoadDlc("Meadow");
    EXPECT_EQ(store.GetDlcLoadState("Meadow"), DlcLoadState::LOADED);
    // A name that leads out of the packages' folder never counts as installed.
    EXPECT_EQ(store.GetDlcInstallState("../saves"), DlcInstallState::NOT_INSTALLED);
}

TEST_F(NewerServicesTest, PhonesAreAskedForFilesAndPermissions)
{
    Android::ExpansionFileManager::Instance().Init();
    EXPECT_TRUE(Run(Android::ExpansionFileManager::Instance().CheckExpansionFiles()));
    int played = 0;
    Android::MoregamesManager::Instance().DisplayMoregames([&] { ++played; });
    // With no page to show, the callback runs at once, before any step.
    EXPECT_EQ(played, 1) << "there is no such page";

    Android::PermissionManager& permissions = Android::PermissionManager::Instance();
    permissions.Init();
    std::optional<std::map<std::string, bool>> granted;
    permissions.RequestPermissions({ permissions.READ_STORAGE, permissions.WRITE_STORAGE }, [&](const auto& answer) { granted = answer; });
    // 4294967296 is 2^32. Cut down to 32 bits it would be 0 and might pass for the number of a
    // real request, so the whole number has to be compared.
    permissions.OnNativeMessageReceived(0, "", { "4294967296", "0" }, {});
    EXPECT_FALSE(granted) << "the answer to another question";
    // The proper answer was already on its way and arrives with this step.
    Engine::Step(0.1);
    ASSERT_TRUE(granted);
    EXPECT_EQ(granted->size(), 2u);
    EXPECT_TRUE(granted->at(permissions.READ_STORAGE));
}

// The managers live through a stop of the engine, so they have to drop their users, requests and
// callbacks by themselves.
TEST_F(NewerServicesTest, TheNextStartFindsNothingOfTheLast)
{
    ASSERT_TRUE(ResultOf(UserManagerExtensions::InitAsync(UserManager::Instance(), {})));
    ASSERT_TRUE(UserManager::Instance().DefaultUser());
    Android::ExpansionFileManager::Instance().Init();
    // The engine stops before this can be answered. If the callback were kept, it would run after
    // the new start and fail the test.
    Android::ExpansionFileManager::Instance().CheckExpansionFiles([] { ADD_FAILURE() << "an answer from before"; });
    Engine::Stop();
    Start();
    EXPECT_FALSE(UserManager::Instance().DefaultUser());
    Android::ExpansionFileManager::Instance().Init();
    // The first check is left running on purpose. The second must not wait for ever or be lost
    // because of it.
    host->StartRoutine(Android::ExpansionFileManager::Instance().CheckExpansionFiles());
    EXPECT_TRUE(Run(Android::ExpansionFileManager::Instance().CheckExpansionFiles())) << "while another check is running";
}

// Number 1 says that a film couldn't begin. Its first argument is the reason and its second a text
// added directly to the reason's name. Without arguments the reason is unknown, and nothing is
// thrown.
TEST_F(NewerServicesTest, FilmsThatCantBeginSayWhy)
{
    InterstitialManager::Instance().OnNativeMessageReceived(1, "", { "4", ", sorry" }, {});
    InterstitialManager::Instance().OnNativeMessageReceived(1, "", {}, {});
    EXPECT_EQ(problems, "InterstitialManager init_failed    INTERSTITIAL_ERROR_NO_FILL, sorry\nInterstitialManager init_failed    INTERSTITIAL_ERROR_UNKNOWN\n");
}

TEST_F(NewerServicesTest, ThePlatformSaysWhatItKnows)
{
    const ContentManagement::Runtime::IPlatform& platform = ContentManagement::Runtime::RuntimeSettings::Platform();
    // Each call gives the same object, so the reference above stays good.
    EXPECT_EQ(&platform, &ContentManagement::Runtime::RuntimeSettings::Platform());
    ContentManagement::Runtime::BackendData data;
    platform.SetUserManagerBackendData(data);
    EXPECT_EQ(data, (ContentManagement::Runtime::BackendData{ { "android.playservices.enable", "0" } }));
    EXPECT_NO_THROW(ContentManagement::VersionControl::GetVersionControlInfo().Branch());
}

namespace
{
// Empty: the manager only needs a type for its listeners.
struct WeatherListener
{
};
// Passes its own type to the base, so that Instance() returns a WeatherService and not just a
// manager.
class WeatherService : public AbstractManager<WeatherService, AbstractBackendConnector, WeatherListener>
{
public:
    void OnNativeMessageReceived(int number, const std::string&, const MessageArguments&, const Bytes&) override { heard = number; }
    // -1 until a message arrives, so that message 0 could be told from none.
    int heard = -1;
};
}

TEST_F(NewerServicesTest, AServiceOfOnesOwnHearsTheLibrary)
{
    WeatherService* service = WeatherService::Instance();
    EXPECT_EQ(service, WeatherService::Instance());
    WeatherListener listener;
    service->AddDelegate(&listener);
    // Adding the same listener again doesn't count twice.
    service->AddDelegate(&listener);
    EXPECT_EQ(service->GetDelegates().size(), 1u);
    service->Init();
    // The message is only queued here. The service hears it during the step, with no further code
    // than its own OnNativeMessageReceived.
    NativeMessageHandler::FireNativeCallback(service->GetReceiverId(), 5, "");
    Engine::Step(0.1);
    EXPECT_EQ(service->heard, 5);
}
