// Whatever goes wrong with the phone's services, the game goes on: they refuse, answer late, never, twice, in pieces,
// or when the pasture that asked is gone.
#include "AdManager/AdManager.h"
#include "CloudStorageManager/CloudStorageManager.h"
#include "CoreFramework/Framework.h"
#include "CoreFramework/NativeMessageHandler.h"
#include "DialogManager/DialogManager.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Host/MoreGamesService.h"
#include "Host/NativeLibrary.h"
#include "Host/PhoneMessages.h"
#include "KZ.CoreFramework/Android/ExpansionFileManager.h"
#include "KZ.CoreFramework/Android/PermissionManager.h"
#include "KZ.CoreFramework/CloudSaveManager.h"
#include "KZ.CoreFramework/StoreManager.h"
#include "KZ.CoreFramework/UserManager.h"
#include "Scripts/CloudStorage/CloudStorageManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/DailyRewardManager.h"
#include "Scripts/General/DialogSystem.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/InterstitialManagerPM2.h"
#include "Scripts/General/LeaderboardManager.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Social/RequestDisplay.h"
#include "Scripts/Social/SocialQuestManager.h"
#include "SocialGamingManager/SocialGamingManager.h"
#include "Tests/Play/Player.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace kzinternal;

namespace
{
// Each run of the tests picks one of these. Only some of them change what Line does with a
// message: a refusal comes from the host's settings and passes through Line untouched, and the two
// held cases differ only in when the test calls TellTheRest.
enum class Fault
{
    kNone,
    kRefused,
    kLate,
    kNever,
    kTwice,
    kInPieces,
    kWhenThePastureIsGone,
};

// Stands between the services and the game. What is held back is told later.
struct Line
{
    // Both are static because the receivers below are registered as plain function pointers, which
    // carry no object with them. Cut resets the two together, so no answer from one fault is told
    // under the next.
    static inline Fault fault = Fault::kNone;
    static inline std::vector<std::function<void()>> held;

    // Takes the same message twice over, whole and stripped, as closures that can run at any later
    // time. One of them runs at once, runs twice, is stored or is dropped, depending on the fault.
    static void Pass(const std::function<void()>& tell, const std::function<void()>& tellPart)
    {
        switch (fault)
        {
        case Fault::kNone:
        case Fault::kRefused:
            return tell();
        case Fault::kTwice:
            tell();
            return tell();
        case Fault::kInPieces:
            return tellPart();
        case Fault::kNever:
            return;
        case Fault::kLate:
        case Fault::kWhenThePastureIsGone:
            // Only the whole message is kept. Nothing here releases it, so without a later
            // TellTheRest it is dropped by the next Cut.
            held.push_back(tell);
        }
    }
    static void TellTheRest()
    {
        // The list is emptied before the first answer is told. An answer can make the game ask
        // again, and while the fault still holds messages back, the new one lands in the fresh
        // list instead of growing the one being walked through. It then stays there, as this makes
        // a single pass.
        for (const auto& tell : std::exchange(held, {}))
            tell();
    }
    // The closures copy their arguments, since they may run long after the caller's have gone. In
    // pieces means that receiver, number and module arrive, but neither arguments nor data.
    static void Older(int receiver, int number, const std::string& module, const MessageArguments& arguments, const Bytes& data)
    {
        Pass([=] { NativeMessageHandler::FireNativeCallback(receiver, number, module, arguments, data); },
            [=] { NativeMessageHandler::FireNativeCallback(receiver, number, module); });
    }
    static void Newer(int receiver, int number, const char* module, int moduleSize, const char* arguments, int size, int count, const uint8_t* data, int dataSize)
    {
        // This receiver gets bare pointers with sizes, so the bytes are copied into strings and
        // Bytes that the closure owns. A held message would otherwise point into memory of a call
        // that has returned. The sizes are captured beside the copies and still fit them.
        const auto tell = [=, m = std::string(module, static_cast<size_t>(moduleSize)), a = std::string(arguments, static_cast<size_t>(size)), d = Bytes(data, data + dataSize)](int texts) {
            // With texts at 0 the data size becomes 0 too, while the argument text keeps its full
            // size. A message with 3 arguments and 10 bytes of data thus arrives in pieces as 0
            // arguments and 0 bytes.
            MessageHandler<NewerFramework>::NativeMessageReceivedCallback(receiver, number, m.data(), moduleSize, a.data(), size, texts, d.data(), texts ? dataSize : 0);
        };
        Pass([=] { tell(count); }, [=] { tell(0); });
    }
    // Sets the fault, forgets what was held and puts Line in front of both frameworks' receivers.
    // After Cut with kNone the receivers stay in place and simply pass everything on, so this call
    // also serves to end a fault.
    static void Cut(Fault newFault)
    {
        fault = newFault;
        held.clear();
        PhoneMessages::registerMessageReceiver(&Older);
        NativeFunction<void(NativeLibrary::Callback, int, bool)>{ "NativeMessageHandler_RegisterCallbackObject" }(&Newer, 32768, true);
    }
};

// Fires the requests one after another without waiting for an answer, so that many are open at
// once when the fault strikes. Logging out first leaves the login something to ask for. The ids
// "unknown" are made up here, which adds answers about things the game doesn't have.
void AskForEverything()
{
    using kzutil::SocialGamingManager;
    SocialGamingManager& gaming = *SocialGamingManager::Instance();
    gaming.Logout();
    gaming.Login();
    gaming.ShowRequests();
    gaming.LoadRequests(true);
    gaming.AcceptRequest("unknown");
    gaming.DismissRequest("unknown");
    gaming.SendRequest(SocialGamingManager::RequestType::WISH, { 0, 1 }, {}, "");
    gaming.LoadQuests();
    gaming.AcceptQuest("unknown");
    gaming.RequestScores("level", SocialGamingManager::LeaderboardContext::GLOBAL, SocialGamingManager::LeaderboardTimescope::COMPLETE, true);
    GlobalGameObjects::LeaderboardManager()->UpdateLeaderboard();
    LeaderboardManager::ShowLeaderboardPopup();
    AchievementManager::ShowAchievementPopup();
    AchievementManager::AddProgress(Achievements::GOD_OF_THUNDER, 1);
    SocialQuestManager::CallEvent(SocialQuestManager::CollectWoolEvent(30));
    kzutil::CloudStorageManager::Instance()->LoadSnapshots(true, Config::CLOUD_STORAGE_MODULE_IDENTIFIER);
    kzutil::DialogManager::Instance()->RequestDialog(kzutil::DialogManager::RequestType::DIALOG_REQUEST_TYPE_FORCED, Config::RATE_ME_DIALOG_MODULE_IDENTIFIER);
    kzutil::AdManager::Instance()->RequestAd();
    // The callbacks here and in the next call do nothing, because it only matters that an answer
    // can arrive, be missing or come twice.
    kzutil::Framework::DisplaySystemDialog("Title", "Text", "Yes", [] {}, "No", [] {});
    kzutil::Framework::RequestPermission("storage", "", [](const std::string&, bool) {});
    InterstitialManagerPM2& films = *GlobalGameObjects::InterstitialManager();
    // Four films are asked for in a row, with no wait for one to end before the next is wanted.
    films.ShowXpBoostInterstitial();
    films.ShowDoubleDailyInterstitial();
    films.ShowRewardedInterstitial();
    films.ShowInterstitial();
}

// The newer framework's services, which the game itself only begins.
void AskTheNewerOnes()
{
    KZ::UserManager& users = KZ::UserManager::Instance();
    users.OpenUserSelector(1, true);
    // There may be no default user, and then everything about the profile is left out, while the
    // cloud, store and permission requests below are still made.
    if (KZ::UserManager::Profile* player = users.DefaultUser())
    {
        player->SignOut();
        player->SignIn();
        player->RequestAvatarImage();
        player->RequestAchievements();
        player->ShowAchievementUI();
        player->ResetAchievements();
    }
    KZ::CloudSaveManager& saves = KZ::CloudSaveManager::Instance();
    saves.Refresh();
    saves.GetAccountStatus();
    // Slot 0 is filled, saved, read and deleted without a pause, so the answers to these steps can
    // overlap or find the slot already changed.
    saves.SetSlotData(0, { 1, 2 });
    saves.SaveSlot(0);
    saves.GetSlotMetaData(0);
    saves.GetSlotData(0);
    saves.DeleteSlot(0);
    KZ::StoreManager::Instance().LoadDlc("Meadow");
    KZ::StoreManager::Instance().UnloadDlc("Meadow");
    KZ::Android::ExpansionFileManager::Instance().CheckExpansionFiles([] {});
    KZ::Android::PermissionManager::Instance().RequestPermissions({ KZ::Android::PermissionManager::READ_STORAGE }, nullptr);
}

// An answer that is in pieces, or that nobody waits for any more, is worth a line in the log.
bool IsAboutAnAnswer(const std::string& problem)
{
    // These are compared with the beginning of a problem, so details may follow but nothing may
    // stand before them. A problem that starts in another way fails the run.
    const char* const lines[] = { "Failed to process message", "Invalid arguments for", "No callback with id", "A check of the expansion files has ended" };
    return std::any_of(std::begin(lines), std::end(lines), [&](const char* line) { return problem.starts_with(line); });
}

// Time passes, and the player can still do what he likes.
void ExpectThatItGoesOn(Player& player, const std::string& what)
{
    using State = StateHandler::State;
    player.LookAway(200);
    // Closes whatever popups the answers have left, at most five. The limit keeps a popup that
    // refuses to close from hanging the test: the check after the loop then fails and names the
    // fault.
    for (int i = 0; i < 5 && PopupQueue::GetCurrentPopup(); ++i)
    {
        player.Back();
        player.Wait(1.5f);
    }
    EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << what;
    // The scale is 0 while a film runs, as the test of the endless film shows, so a film that
    // never let go of the game is caught here.
    EXPECT_EQ(Time::Scale(), 1) << what;
    EXPECT_EQ(GlobalGameObjects::StateHandler()->GetState(), State::Game) << what;
    // The tap below needs the button, hence an ASSERT. It leaves only this function, so the
    // calling test goes on to its next fault.
    ASSERT_TRUE(Scenes::Named("PauseButton")) << what;
    player.Tap(Scenes::Named("PauseButton"));
    player.Wait(1.5f);
    EXPECT_TRUE(PopupQueue::IsOpenWith<PopupQueue::PopupSettingsParameters>()) << what;
    player.Back();
    player.Wait(1.5f);
    for (const std::string& problem : player.TakeProblems())
        EXPECT_TRUE(IsAboutAnAnswer(problem)) << what << ": " << problem;
}
}

// Runs 6 faults with both kinds of films, 12 games in all, each with a Player of its own. Every
// run starts undisturbed, brings in the fault, asks for everything, releases held answers where
// the fault calls for it and then checks that the game can still be played.
TEST(ServicesFail, TheGameGoesOn)
{
    const struct
    {
        Fault fault;
        const char* name;
    } faults[] = {
        { Fault::kRefused, "refused" }, { Fault::kLate, "late" }, { Fault::kNever, "never" }, { Fault::kTwice, "twice" }, { Fault::kInPieces, "in pieces" },
        { Fault::kWhenThePastureIsGone, "when the pasture is gone" },
    };
    for (const char* olderFilms : { "false", "true" })
        for (const auto& [fault, name] : faults)
        {
            Config::SetCloudStoragePopupShown(true);
            Player player({ .settings = { { "services.dialogs", "true" }, { "services.gifts", "true" }, { "services.quests", "true" }, { "services.banner", "true" },
                { "services.analytics", "true" }, { "services.runtime", "true" }, { "services.interstitials", olderFilms }, { "host.signIn", "auto" }, { "host.videos", "simulate" } } });
            // The result of the wait is not looked at, since StartPlaying is asserted below. The
            // question is answered only if it is there, so the run works with or without it.
            if (player.WaitForMenu(); const SceneObject* no = Scenes::Named("ButtonNo"))       // to reports
            {
                player.Tap(no);
                player.Wait(2);
            }
            ASSERT_TRUE(player.StartPlaying());
            player.Wait(2);
            // The line is cut only after play has begun. The services that are asked during the
            // start still answer normally, and the fault meets just the requests made below.
            Line::Cut(fault);
            // The refusals are switched on in the host now and not in the Player's settings, so
            // the sign-in at the start isn't refused as well.
            if (fault == Fault::kRefused)
                for (const auto& [key, value] : { std::pair("host.signIn", "refuse"), { "host.cloud", "fail" }, { "host.videos", "fail" }, { "host.permission", "false" } })
                    Settings::Override(key, value);
            AskForEverything();
            AskTheNewerOnes();
            player.Wait(5);
            if (fault == Fault::kWhenThePastureIsGone)
            {
                // The Ref is kept because it turns empty when its object is destroyed, which shows
                // that the old pasture is gone. Asking GlobalGameObjects again could return the
                // manager of the next one. Only after that wait are the answers told, and before
                // the new game starts, so they find nobody who asked.
                const Ref<SaveGameManager> before = GlobalGameObjects::SaveGameManager();
                before->ReloadGame();
                ASSERT_TRUE(player.WaitUntil([&] { return !before; }));
                Line::TellTheRest();
                ASSERT_TRUE(player.StartPlaying());
            }
            // Here the answers come after the five seconds, but the pasture that asked still
            // stands.
            if (fault == Fault::kLate)
                Line::TellTheRest();
            ExpectThatItGoesOn(player, std::string(name) + (*olderFilms == 't' ? ", older films" : ""));
            // Drops what was held back during the checks and lets messages through again before
            // this Player ends and the next one starts.
            Line::Cut(Fault::kNone);
        }
}

// In the middle of a film the service falls silent.
TEST(ServicesFail, AFilmWithoutAnEndIsLeft)
{
    for (const char* olderFilms : { "false", "true" })
    {
        Player player({ .settings = { { "services.interstitials", olderFilms }, { "host.videos", "simulate" } } });
        ASSERT_TRUE(player.StartPlaying());
        // The film has to start properly, so messages pass at first. Once the time scale is 0 the
        // film is running, and from then on its end is never reported: the game must find its own
        // way out.
        Line::Cut(Fault::kNone);
        GlobalGameObjects::InterstitialManager()->ShowXpBoostInterstitial();
        ASSERT_TRUE(player.WaitUntil([] { return Time::Scale() == 0; }, 10));
        Line::Cut(Fault::kNever);
        ExpectThatItGoesOn(player, olderFilms);
        Line::Cut(Fault::kNone);
    }
}

// What the game says about the cloud goes away again, whether the service has fallen silent or the player signs out.
TEST(ServicesFail, NobodyWaitsForASilentCloud)
{
    using Notification = CloudStorageDisplay::NotificationState;
    Config::SetCloudStoragePopupShown(true);
    Player player({ .settings = { { "host.signIn", "auto" } } });
    ASSERT_TRUE(player.StartPlaying());
    Config::SetAllowCloudStorage(true);
    const CloudStorageManager& cloud = *GlobalGameObjects::CloudStorageManager();
    // The first round lets time clear the notice, the second the sign-out. That is why the second
    // looks away for 5 instead of 130: the short absence leaves the credit to the sign-out.
    for (const bool signsOut : { false, true })
    {
        Line::Cut(Fault::kNever);
        CloudStorageManager::Synchronize();
        player.Wait(10);
        EXPECT_EQ(cloud.Notification(), Notification::Pending);
        // Messages swallowed under kNever were not kept, so opening the line doesn't bring the
        // missing answer back. It only lets the sign-out through.
        Line::Cut(Fault::kNone);
        if (signsOut)
            kzutil::SocialGamingManager::Instance()->Logout();
        player.LookAway(signsOut ? 5 : 130);
        EXPECT_EQ(cloud.Notification(), Notification::None) << signsOut;
    }
    // After two unanswered attempts and a sign-out, an ordinary synchronization must still
    // succeed, which shows that nothing is left waiting.
    kzutil::SocialGamingManager::Instance()->Login();
    player.Wait(1);
    CloudStorageManager::Synchronize();
    player.Wait(2);
    EXPECT_EQ(cloud.Notification(), Notification::Succeeded);
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    Config::SetAllowCloudStorage(false);
}

// Already the first scene asks services.
TEST(ServicesFail, ATapEndsTheWaitForAPageOfOtherGames)
{
    // Claims that the page was created and then tells nothing more, so the first scene waits for
    // news that doesn't come.
    class SilentPage : public MoreGamesService
    {
    public:
        bool create(const std::string&, const std::string&, const BackendData&) override { return true; }
    } page;
    // Declared before the Player, so that the service is in place when the first scene asks for it
    // and is removed only after the game has ended. The page is declared earlier still and
    // outlives both.
    const PhoneService::Provider<MoreGamesService> provider(page);
    Player player({ .settings = { { "services.moregames", "true" } } });
    player.Wait(20);
    // No SaveGameManager after 20 seconds means that the game hasn't moved on by itself. Without
    // this check, the menu could have come without the tap.
    EXPECT_FALSE(GlobalGameObjects::SaveGameManager());
    player.Tap(Vector2(640, 360));
    EXPECT_TRUE(player.WaitForMenu());
}
