// Players, leaderboards, achievements, gifts and quests: what the game asks, and what it hears.

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Texture.h"
#include "Host/SocialGamingService.h"
#include "SocialGamingManager/SocialGamingManager.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/Services/Listener.h"
#include "Tests/Services/TestModule.h"

using kzutil::SocialGamingManager;

namespace
{
// A phone that only writes down what it's asked.
class TestPhone : public SocialGamingService
{
public:
    using Name = const std::string&;

    // True tells the manager that this phone can be used. The receiver's name is left out of the
    // notes in all of these methods.
    bool create(Name, Name, const BackendData&) override { return true; }
    void login(Name) override { Note("login"); }
    void logout(Name) override { Note("logout"); }
    void requestImage(Name, Name whose, int kind, Name url) override { Note("image", whose, kind, url); }
    void sendScore(Name, Name leaderboard, int64_t score) override { Note("score", leaderboard, score); }
    // The bool is written as a number, so the expected line holds 0 or 1. FRIENDS, YEAR and true
    // give "scores l 1 3 1".
    void requestScores(Name, Name leaderboard, int context, int timescope, bool player) override { Note("scores", leaderboard, context, timescope, int(player)); }
    void showLeaderboard(Name, Name leaderboard, int context, int timescope) override { Note("leaderboard", leaderboard, context, timescope); }
    void requestAchievements(Name) override { Note("achievements"); }
    void unlockAchievement(Name, Name achievement, bool force) override { Note("unlock", achievement, int(force)); }
    void setAchievementProgress(Name, Name achievement, int steps, bool force) override { Note("progress", achievement, steps, int(force)); }
    void showAchievements(Name) override { Note("show achievements"); }
    void showRequests(Name) override { Note("show requests"); }
    // Notes the sizes of the data and the icon, not their bytes: { 1, 2 } and { 3 } give "send 1 2
    // 1 wool".
    void sendRequest(Name, int type, const Bytes& data, const Bytes& icon, Name text) override { Note("send", type, data.size(), icon.size(), text); }
    void getRequests(Name, bool inbox) override { Note("requests", int(inbox)); }
    void acceptRequest(Name, Name request) override { Note("accept", request); }
    void dismissRequest(Name, Name request) override { Note("dismiss", request); }
    void showQuests(Name, Name quest) override { Note("show quests", quest); }
    void loadQuests(Name) override { Note("quests"); }
    void acceptQuest(Name, Name quest) override { Note("accept quest", quest); }
    void claimQuest(Name, Name quest, Name milestone) override { Note("claim", quest, milestone); }
    // The three overloads note different words, so a test sees which one the manager has chosen
    // and not just the value.
    void sendQuestEvent(Name, Name event, int32_t value) override { Note("int event", event, value); }
    void sendQuestEvent(Name, Name event, float value) override { Note("float event", event, value); }
    void sendQuestEvent(Name, Name event, Name value) override { Note("text event", event, value); }

    // In the order of the calls. The tests empty it after each question, so a surplus call shows
    // up at the question that caused it.
    Lines calls;

private:
    // Puts a space before each value, also before an empty one: showing all quests gives "show
    // quests " with a space at its end, and the expected text has to keep it.
    template <class... Values> void Note(const char* call, const Values&... values)
    {
        std::string line = call;
        ((line += " " + Format("{0}", values)), ...);
        calls.push_back(line);
    }
};

// Turns each callback of the manager into one line of text, so that a test can compare whole
// answers at once. It's both a component in the scene and a delegate of the manager. Parameters
// that may be null are written as "-", while those that are used directly must be set, and a test
// crashes if the manager breaks this.
class TestListener : public Behaviour, public SocialGamingManager::Delegate
{
public:
    using Manager = SocialGamingManager;

    void OnLogin(Name, const Manager::Player& player) override { Note("login " + player->PlayerName); }
    void OnLoginFailed(Name) override { Note("login failed"); }
    // Asks the manager within the callback: whoever signs out must still be the active player at
    // this moment, and is forgotten only afterwards. Clearing the player first would make this a
    // null pointer.
    void OnLogout(Name module) override { Note("logout of " + Manager::Instance()->GetActivePlayer(module)->PlayerName); }
    void OnScoreSubmitted(Name, Name leaderboard, int64_t score) override { Note(Format("score {0} {1}", leaderboard, score)); }
    void OnFailedToSubmitScore(Name, Name leaderboard, int64_t score) override { Note(Format("no score {0} {1}", leaderboard, score)); }
    void OnScoresReceived(Name, Name leaderboard, const std::vector<Manager::ScoreEntry>& scores) override
    {
        // Each entry becomes " player:score", so a list without entries leaves just the name of
        // the leaderboard.
        std::string line = "scores " + leaderboard;
        for (const Manager::ScoreEntry& entry : scores)
            line += Format(" {0}:{1}", entry.Player->PlayerIdentifier, entry.Score);
        Note(line);
    }
    void OnFailedToReceiveScores(Name, Name leaderboard) override { Note("no scores " + leaderboard); }
    void OnAchievementsReceived(Name, const std::vector<Manager::Achievement>& achievements) override
    {
        std::string line = "achievements";
        // Written as "a:1/10", with a "!" at the end once it's unlocked.
        for (const Manager::Achievement& achievement : achievements)
            line += Format(" {0}:{1}/{2}{3}", achievement.AchievementIdentifier, achievement.Progress, achievement.Total, achievement.IsUnlocked ? "!" : "");
        Note(line);
    }
    void OnFailedToReceiveAchievements(Name) override { Note("no achievements"); }
    void OnAchievementUnlocked(Name, Name achievement) override { Note("unlocked " + achievement); }
    void OnAchievementSubmitted(Name, Name achievement) override { Note("submitted " + achievement); }
    void OnFailedToSubmitAchievement(Name, Name achievement) override { Note("not submitted " + achievement); }
    void OnRequestSent(Name) override { Note("sent"); }
    void OnFailedToSendRequest(Name, bool userCancelled) override { Note(userCancelled ? "cancelled" : "not sent"); }
    // For the callbacks about requests the manager passes null if it doesn't know the name,
    // instead of keeping silent. Note writes "-" then.
    void OnRequestAccepted(Name, AboutRequest request) override { Note("accepted", request); }
    void OnFailedToAcceptRequest(Name, AboutRequest request) override { Note("not accepted", request); }
    void OnRequestDismissed(Name, AboutRequest request) override { Note("dismissed", request); }
    void OnFailedToDismissRequest(Name, AboutRequest request) override { Note("not dismissed", request); }
    void OnReceivedRequests(Name, const Manager::RequestList& requests) override { Note("requests", requests); }
    void OnFailedToReceiveRequests(Name) override { Note("no requests"); }
    void OnRequestReceived(Name, AboutRequest request) override { Note("new request", request); }
    void OnRequestRemoved(Name, AboutRequest request) override { Note("removed", request); }
    void OnRequestsSelected(Name, const Manager::RequestList& requests) override { Note("selected", requests); }
    void OnQuestsLoaded(Name, const Manager::QuestList& quests) override { Note(Format("{0} quests", quests.size())); }
    void OnFailedToLoadQuests(Name) override { Note("no quests"); }
    void OnQuestAccepted(Name, AboutQuest quest) override { Note("quest accepted " + quest->QuestName); }
    // A failure brings the quest's name and not the quest itself, so it can be told about a quest
    // nobody has described. The successes need the quest and are dropped without it.
    void OnFailedToAcceptQuest(Name, Name quest) override { Note("quest not accepted " + quest); }
    void OnQuestCompleted(Name, AboutQuest quest) override { Note("quest completed " + quest->QuestName); }
    void OnQuestClaimed(Name, AboutQuest quest) override { Note("quest claimed " + quest->QuestName); }
    void OnFailedToClaimQuest(Name, Name quest) override { Note("quest not claimed " + quest); }
    void OnSocialGamingUIClosed(Name) override { Note("page closed"); }
    void OnPlayerAvatarReceived(Name, const Manager::Player& player, const Ref<Texture>& picture) override { Note("avatar " + player->PlayerName, picture); }
    void OnQuestIconReceived(Name, AboutQuest quest, const Ref<Texture>& picture) override { Note("icon " + quest->QuestName, picture); }
    void OnQuestBannerReceived(Name, AboutQuest quest, const Ref<Texture>& picture) override { Note("banner " + quest->QuestName, picture); }

    // Filled while a frame runs, and emptied by Answer, so each answer is compared on its own.
    Lines heard;

private:
    void Note(const std::string& line) { heard.push_back(line); }
    void Note(const std::string& line, AboutRequest request) { Note(line + " " + (request ? request->RequestIdentifier : "-")); }
    // Takes its line by value because it grows with the list. Unknown requests keep their place as
    // "-", so "requests r -" shows that the second one was null.
    void Note(std::string line, const Manager::RequestList& requests)
    {
        for (const auto& request : requests)
            line += " " + (request ? request->RequestIdentifier : "-");
        Note(line);
    }
    // Writes the size of the texture, which proves that the picture was decoded and not merely
    // passed on.
    void Note(const std::string& line, const Ref<Texture>& picture) { Note(line + (picture ? Format(" {0}x{1}", picture->width(), picture->height()) : " -")); }
};

// Tests the manager from both sides. Questions go from the manager to TestPhone, which notes them.
// Answers are sent in as native messages through Answer, pass through the manager, and end up as
// lines in TestListener. No real service takes part, so each answer is just what the test has
// written.
class SocialGamingTest : public EngineTest
{
protected:
    SocialGamingTest()
    {
        Logging::SetQuiet(true);
        kzutil::PluginRegistry::Startup();
        // Added before Init, so that nothing the manager tells from then on is missed.
        manager->AddDelegate(listener);
        manager->Init();
    }
    ~SocialGamingTest() override
    {
        SocialGamingManager::DestroyInstance();                 // before the phone
        Logging::SetQuiet(false);
    }

    // What is heard of one answer.
    Lines Answer(int number, const MessageArguments& arguments = {}, const Bytes& data = {}, const std::string& module = "DefaultModule")
    {
        // Goes the way of a real answer: to the manager's receiver id, with a number, a module and
        // arguments as text. It's delivered with the next frame, hence the step before the lines
        // are taken.
        kzinternal::NativeMessageHandler::FireNativeCallback(manager->GetReceiverId(), number, module, arguments, data);
        Steps(1);
        // Returns the lines and leaves an empty list behind for the next answer.
        return std::exchange(listener->heard, {});
    }

    TestPhone phone;
    // Stands before the manager, since members are made in this order: whatever the manager asks
    // for finds this phone and not a real one.
    PhoneService::Provider<SocialGamingService> provider{ phone };
    SocialGamingManager* manager = SocialGamingManager::Instance();
    TestListener* listener = SceneObject::Create("Listener")->Add<TestListener>();
};
}

TEST_F(SocialGamingTest, ThePhoneIsAsked)
{
    using Manager = SocialGamingManager;
    // Describes a quest, since the manager can ask for its pictures or claim it only when it knows
    // it. The arguments are name, title, description, milestone, progress, total, icon, banner,
    // start, end and state.
    Answer(32, { "q", "Quest", "", "m", "0", "1", "icon.png", "banner.png", "0", "0", "2" });
    const auto quest = manager->GetQuest("q");
    // One row for each question. A module that isn't known, a missing player and a quest never
    // heard of lead to no call at all. The score 1 << 40 is 1099511627776 and would be cut off in
    // 32 bits. Claiming "q" passes on the milestone "m" from the description above, which the
    // caller doesn't have to know.
    const struct
    {
        std::function<void()> ask;
        const char* call;                       // "": none
    } cases[] = {
        { [&] { manager->Login(); }, "login" },
        { [&] { manager->Login("unknown"); }, "" },
        { [&] { manager->Logout(); }, "logout" },
        { [&] { manager->RequestPlayerAvatar(std::make_shared<Manager::PlayerProfile>(Manager::PlayerProfile{ "p", "Ann", "a.png" })); }, "image p 0 a.png" },
        { [&] { manager->RequestPlayerAvatar(nullptr); }, "" },
        { [&] { manager->RequestQuestIcon(quest); }, "image q 1 icon.png" },
        { [&] { manager->RequestQuestBanner(quest); }, "image q 2 banner.png" },
        { [&] { manager->ShowUserProfile("p"); }, "" },
        { [&] { manager->SendScore("l", 1LL << 40); }, "score l 1099511627776" },
        { [&] { manager->RequestScores("l", Manager::LeaderboardContext::FRIENDS, Manager::LeaderboardTimescope::YEAR, true); }, "scores l 1 3 1" },
        { [&] { manager->ShowLeaderboard("l", Manager::LeaderboardContext::USER_ONLY, Manager::LeaderboardTimescope::COMPLETE); }, "leaderboard l 2 4" },
        { [&] { manager->RequestAchievements(); }, "achievements" },
        { [&] { manager->UnlockAchievement("a", true); }, "unlock a 1" },
        { [&] { manager->SetAchievementProgress("a", 3, false); }, "progress a 3 0" },
        { [&] { manager->ShowAchievements(); }, "show achievements" },
        { [&] { manager->ShowRequests(); }, "show requests" },
        { [&] { manager->SendRequest(Manager::RequestType::WISH, { 1, 2 }, { 3 }, "wool"); }, "send 1 2 1 wool" },
        { [&] { manager->LoadRequests(true); }, "requests 1" },
        { [&] { manager->AcceptRequest("r"); }, "accept r" },
        { [&] { manager->DismissRequest("r"); }, "dismiss r" },
        { [&] { manager->ShowQuests(); }, "show quests " },
        { [&] { manager->ShowQuest("q"); }, "show quests q" },
        { [&] { manager->LoadQuests(); }, "quests" },
        { [&] { manager->AcceptQuest("q"); }, "accept quest q" },
        { [&] { manager->ClaimQuest("q"); }, "claim q m" },
        { [&] { manager->ClaimQuest("never heard of"); }, "" },
        { [&] { manager->SendQuestEvent("e", 5); }, "int event e 5" },
        { [&] { manager->SendFloatQuestEvent("e", 0.5f); }, "float event e 0.5" },
        { [&] { manager->SendQuestEvent("e", "five"); }, "text event e five" },
    };
    for (const auto& [ask, call] : cases)
    {
        ask();
        // A row with an empty text expects that the phone isn't asked. Taking the calls out with
        // exchange keeps them from being counted for the next row.
        EXPECT_EQ(std::exchange(phone.calls, {}), *call ? Lines{ call } : Lines()) << call;
    }
}

TEST_F(SocialGamingTest, WhoeverIsKnownCanSignIn)
{
    // A login names just the player, and without a description there's nothing to give to the
    // game: it's dropped, and nobody becomes active.
    EXPECT_EQ(Answer(0, { "ann" }), Lines());                   // nobody has described her
    EXPECT_FALSE(manager->GetActivePlayer());
    EXPECT_EQ(Answer(3, { "ann", "Ann", "a.png" }), Lines());
    // The first description stays. The login below still says "Ann", so players already handed out
    // don't change their names.
    EXPECT_EQ(Answer(3, { "ann", "Somebody else", "" }), Lines());
    // Meant for a module the manager doesn't have, so it must not sign anybody in.
    EXPECT_EQ(Answer(0, { "ann" }, {}, "unknown"), Lines());
    EXPECT_EQ(Answer(0, { "ann" }), Lines{ "login Ann" });
    EXPECT_EQ(manager->GetActivePlayer(), manager->GetPlayer("ann"));
    EXPECT_EQ(Answer(2), Lines{ "logout of Ann" });
    EXPECT_FALSE(manager->GetActivePlayer());
    // Sets a player by hand, because the failed login that follows has to clear whoever is active.
    manager->SetActivePlayer(manager->GetPlayer("ann"));
    EXPECT_TRUE(manager->GetActivePlayer());
    EXPECT_EQ(Answer(1), Lines{ "login failed" });
    EXPECT_FALSE(manager->GetActivePlayer());
}

TEST_F(SocialGamingTest, EveryAnswerIsHeard)
{
    // A real picture of 3 by 2 pixels, so that the decoding is tested as well.
    const Bytes picture = Image(3, 2).ToPng();
    // The rows below speak of this player, this request and this quest; "bob" and "x" are left
    // unknown on purpose.
    Answer(3, { "ann", "Ann", "" });
    Answer(15, { "r", "ann", "1" }, { 1, 2 });
    Answer(32, { "q", "Quest", "", "m", "0", "1", "", "", "0", "0", "2" });
    // All rows run on one manager and in this order, so what one changes remains for the next.
    // Arguments that can't be read ("five" as a score), a list that stops in the middle of an
    // entry, and number 36 are ignored and don't reach the game.
    const struct
    {
        // For number 4, the second argument says what the picture is for: 0 a player, 1 a quest's
        // icon, 2 its banner. "ann" with 1 is nothing, as no quest has that name. A width of 0 or
        // bytes that are no picture still get an answer, but with a null texture, so the game
        // needn't wait on.
        int number;
        // Lists are flat: scores are pairs after the leaderboard, achievements groups of four.
        // "bob" is left out of the scores because nobody has described him, while the two entries
        // of "ann" both stay. Lists of requests begin with a number, and a selection (27) that
        // begins with 1 isn't told.
        MessageArguments arguments;
        const char* heard;                      // "": nothing
        // Last and with a default, so that the many rows without data can leave it out.
        Bytes data = {};
    } cases[] = {
        { 4, { "ann", "0", "3", "2" }, "avatar Ann 3x2", picture },
        { 4, { "ann", "0", "0", "2" }, "avatar Ann -", picture },
        { 4, { "ann", "0", "3", "2" }, "avatar Ann -", { 1, 2, 3 } },
        { 4, { "ann", "1", "3", "2" }, "", picture },
        { 4, { "q", "1", "3", "2" }, "icon Quest 3x2", picture },
        { 4, { "q", "2", "3", "2" }, "banner Quest 3x2", picture },
        { 5, {}, "page closed" },
        { 6, { "l", "5" }, "score l 5" },
        { 7, { "l", "5" }, "no score l 5" },
        { 7, { "l", "five" }, "" },
        { 8, { "l", "ann", "5", "bob", "4", "ann", "3" }, "scores l ann:5 ann:3" },
        { 8, { "l" }, "scores l" },
        { 8, { "l", "ann" }, "" },
        { 9, { "l" }, "no scores l" },
        { 10, { "a", "1", "10", "0", "b", "1", "1", "1" }, "achievements a:1/10 b:1/1!" },
        { 10, {}, "achievements" },
        { 11, {}, "no achievements" },
        { 12, { "a" }, "unlocked a" },
        { 13, { "a" }, "submitted a" },
        { 14, { "a" }, "not submitted a" },
        { 17, {}, "sent" },
        { 18, { "1" }, "cancelled" },
        { 18, { "0" }, "not sent" },
        { 19, { "r" }, "accepted r" },
        { 20, { "x" }, "not accepted -" },
        { 21, { "r" }, "dismissed r" },
        { 22, { "r" }, "not dismissed r" },
        { 23, { "0", "r", "x" }, "requests r -" },
        { 24, {}, "no requests" },
        { 25, { "r" }, "new request r" },
        { 26, { "r" }, "removed r" },
        { 27, { "0", "r" }, "selected r" },
        { 27, { "1", "r", "x" }, "" },
        { 28, { "q" }, "quest accepted Quest" },
        { 28, { "x" }, "" },
        { 29, { "x" }, "quest not accepted x" },
        { 30, { "q" }, "quest claimed Quest" },
        { 31, { "x" }, "quest not claimed x" },
        { 33, {}, "1 quests" },
        { 34, {}, "no quests" },
        { 35, { "q" }, "quest completed Quest" },
        { 36, {}, "" },
    };
    for (const auto& [number, arguments, heard, data] : cases)
        EXPECT_EQ(Answer(number, arguments, data), *heard ? Lines{ heard } : Lines()) << number << " " << heard;
    // Counts what all rows together have left behind, so a new row about requests may change it.
    // It has to be an ASSERT, since the next line takes the first element.
    ASSERT_EQ(manager->GetPendingRequests().size(), 2u);
    EXPECT_EQ(manager->GetPendingRequests()[0], manager->GetRequest("r"));
}

TEST_F(SocialGamingTest, GiftsAndQuestsChange)
{
    using Manager = SocialGamingManager;
    Answer(3, { "ann", "Ann", "" });
    Answer(15, { "r", "ann", "1" }, { 1, 2 });
    // The same request again with another sender and type. The first description stays: below, the
    // sender is still ann, the type WISH and the data two bytes long.
    Answer(15, { "r", "bob", "0" });
    Answer(16, { "r", "bob", "0", "0" });
    // The state of a recipient does change: bob goes from 0, 0 to accepted and consumed, and isn't
    // added a second time. So the recipients are bob and cat, in the order of their first message.
    Answer(16, { "r", "bob", "1", "1" });
    Answer(16, { "r", "cat", "0", "0" });
    const auto request = manager->GetRequest("r");
    ASSERT_TRUE(request);
    // The very object that GetPlayer returns, and not a copy of it.
    EXPECT_EQ(request->Sender, manager->GetPlayer("ann"));
    EXPECT_EQ(request->Type, Manager::RequestType::WISH);
    EXPECT_EQ(request->Data, (Bytes{ 1, 2 }));
    EXPECT_EQ(request->Recipients(), (Lines{ "bob", "cat" }));
    EXPECT_TRUE(request->IsConsumed("bob"));
    EXPECT_EQ(request->GetRecipientStatus("bob"), Manager::RecipientStatus::RECIPIENT_STATUS_ACCEPTED);
    // Somebody who never got the request is answered with false and not with an error.
    EXPECT_FALSE(request->IsConsumed("nobody"));

    Answer(32, { "q", "Old", "old", "m1", "1", "10", "icon", "banner", "100", "200", "2" }, { 1 });
    // Taken before the second description, to show that a quest the game already holds is brought
    // up to date in place.
    const auto quest = manager->GetQuest("q");
    // Unlike players and requests, a quest takes over most of a new description: title, text,
    // milestone, progress, state and reward. Its pictures and its times stay as they were first
    // told, which the lines below check one after the other.
    Answer(32, { "q", "New", "new", "m2", "10", "20", "other", "other", "1", "2", "4" }, { 2, 3 });
    ASSERT_TRUE(quest);
    // Three fields in one comparison: "New", "new" and "m2".
    EXPECT_EQ(quest->QuestName + quest->QuestDescription + quest->MilestoneIdentifier, "Newnewm2");
    EXPECT_EQ(Format("{0}/{1}", quest->CurrentProgress, quest->TotalProgress), "10/20");
    EXPECT_EQ(Format("{0} {1} {2}-{3}", quest->IconImageUrl, quest->BannerImageUrl, quest->StartTimestamp, quest->EndTimestamp), "icon banner 100-200");
    EXPECT_EQ(quest->QuestState, Manager::Quest::State::STATE_COMPLETED);
    EXPECT_EQ(quest->RewardData, (Bytes{ 2, 3 }));
    // Still a single quest, and the same object as before: the update has neither added a second
    // one nor replaced the first.
    EXPECT_EQ(manager->GetQuests(), Manager::QuestList{ quest });
}
