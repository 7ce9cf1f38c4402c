// A new game explains itself, to whoever does what it says.

#include "Tests/Play/Newcomer.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

class TutorialCampfire;
class TutorialMushroom;
class TutorialShop;
class TutorialSplitClouds;

class LessonsTest : public testing::Test
{
protected:
    LessonsTest() : player({ .window = Newcomer::HasAlbum(), .lessons = true }) { EXPECT_TRUE(player.StartPlaying()); }
    ~LessonsTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    Player player;
    Newcomer newcomer = Newcomer(player);
};

TEST_F(LessonsTest, WhoDoesWhatTheGameSaysLearnsItInHalfAnHour)
{
    EXPECT_TRUE(newcomer.Learn<TutorialCampfire>(30));
}

TEST_F(LessonsTest, WhoDoesThingsEarlyAndTwiceLearnsThemToo)
{
    newcomer.BeWilful();
    EXPECT_TRUE(newcomer.Learn<TutorialSplitClouds>(30));
}

TEST_F(LessonsTest, TheyGoOnWhereverTheGameWasClosed)
{
    newcomer.BeInterrupted();
    EXPECT_TRUE(newcomer.Learn<TutorialShop>(30));
}

// ---- the whole way, for whoever changes lessons

TEST_F(LessonsTest, DISABLED_TheWayLeadsToTheMushroom)
{
    EXPECT_TRUE(newcomer.Learn<TutorialMushroom>(90));
}

TEST_F(LessonsTest, DISABLED_TheyGoOnToTheMushroomWhereverTheGameWasClosed)
{
    newcomer.BeInterrupted();
    EXPECT_TRUE(newcomer.Learn<TutorialMushroom>(120));
}

TEST_F(LessonsTest, DISABLED_WhoDoesThingsEarlyAndTwiceGetsToTheMushroom)
{
    newcomer.BeWilful();
    EXPECT_TRUE(newcomer.Learn<TutorialMushroom>(120));
}
