// All challenges at once: what each asks for, shows and pays. And the hours of the gem quests.
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/General/NotificationController.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/LivingPasture.h"

using EveryChallengeTest = LivingPastureTest;

// Finds the class by its name at run time and takes over the bare pointer that Make returns, so
// the challenge is freed when the test lets go of it.
static std::unique_ptr<Challenge> New(const char* name) { return std::unique_ptr<Challenge>(ClassInfo::Find<Challenge>(name).Make<Challenge>()); }

// Asks one challenge for everything the player would see of it. The amounts are read only after
// StartChallenge, and each message names the challenge, because one test runs this for all classes
// in turn.
static void ExpectComplete(Challenge& challenge)
{
    const std::string& name = challenge.ToString();
    challenge.GetPriority();                                    // whatever the pasture looks like, it can be asked
    challenge.IsAvailable();
    challenge.StartChallenge();
    // Zero passes for both amounts; only a negative one is refused.
    EXPECT_GE(challenge.targetAmount, 0) << name;
    EXPECT_GE(challenge.rewardAmount, 0) << name;
    if (name == "ChallengeDecoCategory")                        // without an environment it has nothing to ask for
        return;
    const std::string text = challenge.GetChallengeDescription();
    EXPECT_TRUE(challenge.GetChallengeIcon().Icon) << name;
    EXPECT_FALSE(text.empty() || text.starts_with("T_")) << name << ": " << text;
    // A description that speaks of a sheep or a thing by name must have filled in its placeholder
    // by now.
    EXPECT_EQ(text.find("{name}"), std::string::npos) << name << ": " << text;
}

TEST_F(EveryChallengeTest, HasItsPictureItsWordsAndItsReward)
{
    // The sheep and the three unlocked items are there before the first challenge is made, and
    // stay for both languages, so all challenges start from the same pasture.
    NewSheep({ 0, 0, 3 });
    for (const ItemEnum item : { "ItemColorBlack"_item, "ItemColorWhite"_item, "ItemHatBasecap"_item })
        GlobalGameObjects::ShopItemHolder()->GetItem(item)->Unlock(false);
    const std::vector<ClassInfo> all = ClassInfo::List<Challenge>();
    // Guards the loop below, which would pass without a word over an empty list. It's a lower
    // bound, so a new challenge needs no change here, while classes that drop out of the list are
    // noticed.
    EXPECT_GE(all.size(), 107u);
    for (const char* language : { "de", "en" })
    {
        kzutil::Language::Load("Localization", kzutil::Locale(language));
        // Made anew for each language, so no text from the language before can linger in the
        // object.
        for (const ClassInfo type : all)
            ExpectComplete(*std::unique_ptr<Challenge>(type.Make<Challenge>()));
    }
}

TEST_F(EveryChallengeTest, GrowsWithThePlayer)
{
    // Both amounts are asked for with an explicit difficulty and without starting the challenge.
    // They needn't grow together: the milk stays at 1 while its reward goes from 1 to 7, and
    // between difficulty 7 and 8 the new sheep go from 1 to 2 and their reward from 3 to 6.
    const struct
    {
        const char* name;
        int difficulty;
        int target;
        int reward;
    } rows[] = {
        { "ChallengeCollectHappystars", 1, 1, 1 }, { "ChallengeCollectHappystars", 10, 7, 3 }, { "ChallengeSheepEat", 10, 7, 7 },
        { "ChallengeBabyMilk", 2, 1, 1 }, { "ChallengeBabyMilk", 10, 1, 7 }, { "ChallengeNewSheep", 7, 1, 3 }, { "ChallengeNewSheep", 8, 2, 6 },
        { "ChallengeFarRoll", 2, 3, 1 }, { "ChallengeChainLightning", 6, 4, 3 }, { "ChallengeChainLightning", 10, 5, 3 },
        { "ChallengeBreakEasterEggs", 3, 5, 3 }, { "ChallengePlayTrampoline", 10, 42, 5 }, { "ChallengeSnowballRescue", 10, 3, 1 },
        { "ChallengeAdventureFeedParrot", 5, 2, 1 }, { "GemChallengeCollectWood", 5, 30, 10 },
    };
    for (const auto& row : rows)
    {
        const auto challenge = New(row.name);
        EXPECT_EQ(challenge->GetAmountOfRepititions(static_cast<float>(row.difficulty)), row.target) << row.name << row.difficulty;
        EXPECT_EQ(challenge->GetRewardAmount(static_cast<float>(row.difficulty)), row.reward) << row.name << row.difficulty;
    }
}

TEST_F(EveryChallengeTest, OfEverySheepsWoolCountsWhatThePastureShows)
{
    FlockSheep& first = NewSheep({ 0, 0, 3 });
    FlockSheep& second = NewSheep({ 1, 0, 3 });
    // Two white sheep set the target to 2 but the progress to 0. Once one of them is blue the
    // challenge is solved, although GetProgress says 1: here it runs one behind the number of
    // colors.
    first.Get<BaseAnimationController>()->SetSheepColor(SheepColor::kWhite, true);
    second.Get<BaseAnimationController>()->SetSheepColor(SheepColor::kWhite, true);
    const auto colors = New("ChallengeMultiColor");
    colors->StartChallenge();
    EXPECT_EQ(colors->targetAmount, 2);
    EXPECT_EQ(colors->GetProgress(), 0);
    second.Get<BaseAnimationController>()->SetSheepColor(SheepColor::kBlue, true);
    EXPECT_TRUE(colors->OnProgress(1, true, NO_ITEM));
    EXPECT_TRUE(colors->IsSolved());
    EXPECT_EQ(colors->GetProgress(), 1);
}

TEST_F(EveryChallengeTest, ATimeLimitOutlivesNoWrongClock)
{
    const auto eggs = New("ChallengeRollEasterEgg");
    const Date now = Date::Now();
    eggs->StartChallenge();
    // The hour counts from ActivateChallenge, not from StartChallenge 300 days before. Back at the
    // old date the end would be 300 days and an hour away; more than the limit itself can't be
    // right, so nothing is left.
    Date::SetNow(now.AddDays(300));
    eggs->ActivateChallenge();
    EXPECT_NEAR(eggs->GetSecondsLeft(), 3600, 1);
    Date::SetNow(now);
    EXPECT_EQ(eggs->GetSecondsLeft(), 0);
    // The clock is set for the whole program and not just for this test, so the staged date is
    // taken back at the end.
    Date::SetNow(Date::Min());
}

TEST_F(EveryChallengeTest, GemQuestsHaveTheirHours)
{
    ChallengeController& controller = *GlobalGameObjects::ChallengeController();
    const auto at = [](int day, int hour) { Date::SetNow(Date(2021, 5, day, hour)); };
    at(17, 14);
    controller.AllowGemQuests();                                // the first one at once, for ten hours
    EXPECT_TRUE(controller.IsGemQuestCurrentlyActive());
    std::vector<Notification> reminders = controller.CreateNotifications();
    ASSERT_EQ(reminders.size(), 3u);                            // its last hour; the next one, and its last hour
    // Ten hours from 14:00 end at midnight, so the last hour begins at 23:00, nine hours from now.
    // The next quest comes 43 hours from now, which is 9:00 on the 19th, the hour its message has
    // to name.
    EXPECT_EQ(reminders[0].time, 9 * 3600);
    EXPECT_EQ(reminders[1].time, 43 * 3600);
    EXPECT_NE(reminders[1].message.find("9:00"), std::string::npos) << reminders[1].message;

    // Noon on the 18th lies in the gap between midnight and 9:00 on the 19th. The first minute of
    // the new quest already counts.
    at(18, 12);
    EXPECT_FALSE(controller.IsGemQuestCurrentlyActive());
    at(19, 9);
    EXPECT_TRUE(controller.IsGemQuestCurrentlyActive());
    Date::SetNow(Date::Min());
}
