// A new game explains itself, to whoever does what it says.

#include "Tests/Play/Newcomer.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

TEST(LessonsTest, WhoDoesWhatTheGameSaysLearnsIt)
{
    Player player({ .window = Newcomer::HasAlbum(), .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    Newcomer newcomer(player);
    EXPECT_TRUE(newcomer.Learn<TutorialRollSheep>(5));
    EXPECT_TRUE(newcomer.Learn<TutorialPlay>(5));
    EXPECT_TRUE(newcomer.Learn<TutorialLongpressItem>(5));
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

// Not with every flock of chance yet: who has no heart in reach, or no stars left, waits for long.
TEST(LessonsTest, DISABLED_TheWayLeadsToTheCampfire)
{
    Player player({ .window = Newcomer::HasAlbum(), .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_TRUE(Newcomer(player).Learn<TutorialCampfire>(60));
}

TEST(LessonsTest, DISABLED_TheWayLeadsToTheMushroom)
{
    Player player({ .window = Newcomer::HasAlbum(), .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_TRUE(Newcomer(player).Learn<TutorialMushroom>(60));
}
