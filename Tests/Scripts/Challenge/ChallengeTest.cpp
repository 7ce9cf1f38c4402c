/*
 * Makes challenges out of saved text and checks that the text survives reading and writing, which
 * reports change the amount, and how long a challenge has been active. The fixture stops the clock
 * at a fixed date, so seconds pass only when a test sets a later one.
 */
#include "Scripts/Challenge/Challenge.h"

#include "Engine/Core/SavedText.h"
#include "Scripts/Shop/NoItem.h"
#include "Tests/ItemNames.h"

#include <gtest/gtest.h>

namespace
{
class ChallengeTest : public testing::Test
{
protected:
    ChallengeTest() { Date::SetNow(Date(2021, 5, 17, 14, 3, 9)); }
    ~ChallengeTest() override { Date::SetNow(Date::Min()); }

    // It starts with 4 done of 20. The text ends before the place, the item and the times, which
    // then get their defaults.
    static std::shared_ptr<Challenge> New() { return Challenge::CreateChallengeFromSaveString("ChallengeSheepEat; 4; 6; 20; 12"); }
};
}

TEST_F(ChallengeTest, IsSavedAsText)
{
    const std::string text = "ChallengeSheepEat; 4; 6; 20; 12; 36; null; Vector3(1.2500|3.0000|-0.5000); ItemApple; 310; 2021,5,17,14,3,9,";
    const std::shared_ptr<Challenge> read = Challenge::CreateChallengeFromSaveString(text);
    EXPECT_EQ(read->targetAmount, 20);
    EXPECT_EQ(read->mItem, "ItemApple"_item);
    // The place isn't taken from the challenge but handed over by the caller, so the one that was
    // read goes back in.
    EXPECT_EQ(read->SaveToString(read->balloonPosition), text);

    const std::shared_ptr<Challenge> older = New();             // from when less was saved
    EXPECT_EQ(older->balloonPosition, Vector3(0, 3, 0));
    EXPECT_EQ(older->mItem, NO_ITEM);
    EXPECT_EQ(older->activeSeconds(), 0);

    for (const char* damaged : { "", "; ", "Challenge; 1", "PlayerStats; 1; 2", "ChallengeSheepEat; many" })
        EXPECT_THROW(Challenge::CreateChallengeFromSaveString(damaged), SavedTextError) << damaged;
}

TEST_F(ChallengeTest, CountsWhatFits)
{
    const std::shared_ptr<Challenge> challenge = New();
    // Each report goes on from the amount that the one before left. Adding 3 to 4 gives 7; adding
    // 0 or setting 7 changes nothing; setting 5 lowers it; bananas don't count; and 5 + 30 stays
    // 35 although the target is 20.
    const struct
    {
        int amount;
        bool increment;
        ItemEnum item;
        bool changes;
        int now;
    } reports[] = {
        { 3, true, "ItemApple"_item, true, 7 }, { 0, true, "ItemApple"_item, false, 7 }, { 7, false, "ItemApple"_item, false, 7 },
        { 5, false, "ItemApple"_item, true, 5 }, { 9, true, "ItemBanana"_item, false, 5 }, { 30, true, "ItemApple"_item, true, 35 },
    };
    challenge->SetItem("ItemApple"_item);
    for (const auto& r : reports)
    {
        EXPECT_EQ(challenge->OnProgress(r.amount, r.increment, r.item), r.changes) << r.amount;
        EXPECT_EQ(challenge->currentAmount, r.now);
    }
    EXPECT_TRUE(challenge->IsSolved());

    // 0 of 0 would pass for reached, and the share done would be a division by zero.
    challenge->targetAmount = challenge->currentAmount = 0;     // what it was about is gone
    EXPECT_FALSE(challenge->IsSolved());
    EXPECT_EQ(challenge->GetProgress(), 0);
}

TEST_F(ChallengeTest, ClockStandsWhileTheGameIsClosed)
{
    const std::shared_ptr<Challenge> challenge = New();
    Date::SetNow(Date::Now().AddSeconds(2.5));
    EXPECT_EQ(challenge->activeSeconds(), 2);
    const std::string text = challenge->SaveToString({});
    Date::SetNow(Date::Now().AddSeconds(5000));
    const std::shared_ptr<Challenge> loaded = Challenge::CreateChallengeFromSaveString(text);
    // The 2.5 seconds before saving count as 2, the 5000 between saving and loading not at all,
    // and these 4 make it 6.
    Date::SetNow(Date::Now().AddSeconds(4));
    EXPECT_EQ(loaded->activeSeconds(), 6);
}
