// A new game explains itself, to whoever does what it says.

#include "Engine/Core/Numbers.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Tests/Play/Newcomer.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

// Plays the game's tutorials through a simulated newcomer and checks that each one asked for is
// learned within a limit. LessonsTest turns lessons on and lets the newcomer play from a new start
// up to one given tutorial, in a plain, wilful, interrupted or lost manner that is chosen before
// Learn(). SkillsTest starts without that option, brings up single tutorials itself and counts the
// tries they take. In both, the newcomer acts through the fixture's player, which has to be
// playing first.
class TutorialCampfire;
class TutorialMushroom;
class TutorialPuddlesSmall;
class TutorialShop;
class TutorialSplitClouds;
class TutorialWood;

class LessonsTest : public testing::Test
{
protected:
    // ASSERT can't be used in a constructor, so a failed start is only noted and the test's body
    // still runs.
    explicit LessonsTest(int width = 1280) : player({ .width = width, .window = Newcomer::HasAlbum(), .lessons = true }) { EXPECT_TRUE(player.StartPlaying()); }
    // Runs while the player still exists, so a problem from any moment of the play fails the test,
    // even if the lesson was learned.
    ~LessonsTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    Player player;
    // Has to stay below player: members are built in the order of their declaration, and this one
    // is built from it.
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

class LessonsOnScreensTest : public LessonsTest, public testing::WithParamInterface<int>
{
protected:
    // GetParam() is static, so it can be read before the base that offers it is built.
    LessonsOnScreensTest() : LessonsTest(GetParam()) {}
};

// Tests with this prefix run only when gtest is told to run disabled ones, here once for each of
// the three widths below.
TEST_P(LessonsOnScreensTest, DISABLED_ArrowsLeadToTheMushroomInTwentyMinutes)
{
    newcomer.BeLost();
    EXPECT_TRUE(newcomer.Learn<TutorialMushroom>(20));
}

INSTANTIATE_TEST_SUITE_P(ScreenWidths, LessonsOnScreensTest, testing::Values(960, 1280, 1680));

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

// ---- those that need a skill

class SkillsTest : public testing::TestWithParam<int>
{
protected:
    SkillsTest() : player({ .width = GetParam(), .window = Newcomer::HasAlbum() })
    {
        EXPECT_TRUE(player.StartPlaying());
        player.Wait(2);
    }

    template <class T> void ExpectLearnedSoon(const std::function<void()>& begin)
    {
        Tutorial& lesson = *TutorialSystem::GetTutorial<T>();
        lesson.Reset();
        begin();
        // Tries and time count from here on. What the newcomer does before the lesson is active
        // and has shown its elements is not charged to it.
        const auto isAsked = [&] { return lesson.GetState() == Tutorial::TutorialState::kStateActive && !lesson.HasElementsLeft(false); };
        EXPECT_TRUE(newcomer.PlayUntil(isAsked, 5)) << lesson.name();
        // tries() goes on counting through all lessons of a test, so only the difference belongs
        // to this one: from 7 to 9 makes 2, which just passes.
        const int before = newcomer.tries();
        const Date asked = Date::Now();
        EXPECT_TRUE(newcomer.Learn<T>(5)) << lesson.name();
        const int tries = newcomer.tries() - before;
        newcomer.Write(Format("needed {0} tries and {1} seconds for {2}", tries, static_cast<int>(Date::Now().SecondsSince(asked)), lesson.name()));
        EXPECT_LE(tries, 2) << lesson.name();
        // One that wasn't learned in time may still be running and would get in the way of the
        // next.
        if (lesson.IsRunning())
            TutorialSystem::FailTutorial<T>(false);
    }
    template <class T> void ExpectLearnedSoon()
    {
        ExpectLearnedSoon<T>([] { TutorialSystem::ShowTutorial<T>(); });
    }

    Player player;
    Newcomer newcomer = Newcomer(player);
};

TEST_P(SkillsTest, WhoDoesWhatBoardsShowNeedsNoThirdTry)
{
    ExpectLearnedSoon<TutorialPuddlesSmall>();
    ExpectLearnedSoon<TutorialSplitClouds>();
    ExpectLearnedSoon<TutorialMushroom>();
    // This one isn't shown directly: it has to come up by itself once the trees can be harvested.
    // Each tree needs an ItemSpawner, since the result of Get is used at once.
    ExpectLearnedSoon<TutorialWood>([] {
        for (const SceneObject* tree : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropTree))
            tree->Get<ItemSpawner>()->AllowResourceHarvest();
    });
}

INSTANTIATE_TEST_SUITE_P(ScreenWidths, SkillsTest, testing::Values(960, 1280, 1680));
