// What a sheep tells the player: its needs, its wishes, its name.
#include "Tests/Play/LivingPasture.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/Needs/SheepNeedManager.h"
#include "Scripts/Sheep/SheepNameDisplay.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/ThoughtBubble.h"

#include <set>

namespace
{
// Puts single sheep into a chosen state by writing their values directly, lets game time run
// through player, and then reads back what the scene shows: the picture in the thought bubble, the
// opacity of the name, the fumes. Most tests take their sheep from QuietSheep, whose mind is
// switched off so that it doesn't act on the need just set. Bubble searches the scene anew on each
// call, because bubbles come and go. Picture follows its pointers unchecked, so a bubble has to be
// there before it is asked.
class SheepThoughtsTest : public LivingPastureTest
{
protected:
    // Stays where it is.
    FlockSheep& QuietSheep()
    {
        FlockSheep& sheep = NewSheep();
        MindOf(sheep).setEnabled(false);
        return sheep;
    }
    static ThoughtBubble* Bubble() { return Scenes::First<ThoughtBubble>(); }
    static std::string Picture(const ThoughtBubble& bubble) { return bubble.picture()->Get<SpriteRenderer>()->sprite()->name(); }
    static float NameOpacity(const FlockSheep& sheep) { return sheep.Get<SheepNameDisplay>()->nameOpacity(); }
};
}

TEST_F(SheepThoughtsTest, AHungrySheepThinksOfFood)
{
    FlockSheep& sheep = QuietSheep();
    EXPECT_EQ(Bubble(), nullptr);
    sheep.food.setValue(-55);
    player.Wait(1);
    // An ASSERT, since the lines below dereference the bubble and would crash without one.
    ASSERT_NE(Bubble(), nullptr);
    EXPECT_TRUE(Bubble()->IsVisible());
    EXPECT_EQ(Picture(*Bubble()), "need_eat");
    EXPECT_LT(Distance(Bubble()->transform()->position(), sheep.transform()->position()), 1.2f);

    // The bubble turns with the sheep, and its picture can still be read.
    for (const float facing : { 1.f, -1.f })
    {
        sheep.transform()->setLocalScale({ facing, 1, 1 });
        player.Frames(2);
        EXPECT_EQ(Bubble()->transform()->localScale().x, facing);
        // A facing of -1 mirrors what hangs below the bubble. The picture makes up for it with a
        // negative scale of its own: -1 times -1 is above 0 again, so it reads the same way round.
        EXPECT_GT(Bubble()->picture()->transform()->localScale().x * facing, 0);
    }
    player.Wait(10);
    // Hidden, but not gone: the object has to last as long as the need does, or this line would
    // follow a null pointer. Only the filled stomach below removes it.
    EXPECT_FALSE(Bubble()->IsVisible());                    // for a while

    sheep.food.setValue(20);
    player.Frames(2);
    EXPECT_EQ(Bubble(), nullptr);
}

TEST_F(SheepThoughtsTest, ATouchedSheepTellsItsName)
{
    FlockSheep& sheep = QuietSheep();
    EXPECT_EQ(NameOpacity(sheep), 0);
    // Counted from the tap, the checks fall at about 0.5, 2.5 and 4 seconds, so the name must fade
    // out completely between the second and the third.
    player.Tap(sheep.object());
    player.Wait(0.5f);
    EXPECT_EQ(NameOpacity(sheep), 1);
    player.Wait(2);
    EXPECT_EQ(NameOpacity(sheep), 1);
    player.Wait(1.5f);
    EXPECT_EQ(NameOpacity(sheep), 0);

    // As long as it is held, and a second more.
    ScriptedInput::PressFinger(1, player.PlaceOf(sheep.object()));
    // Twice as long as the name lasted after a tap, so only the finger can keep it up. After
    // lifting, the checks fall at 0.8 and 1.8 seconds, on either side of the extra second.
    player.Wait(8);
    EXPECT_EQ(NameOpacity(sheep), 1);
    ScriptedInput::LiftFinger(1);
    player.Wait(0.8f);
    EXPECT_EQ(NameOpacity(sheep), 1);
    player.Wait(1);
    EXPECT_EQ(NameOpacity(sheep), 0);
}

TEST_F(SheepThoughtsTest, AskedItTellsItsWishAndIsHappyWhenItGetsThat)
{
    using Solution = SheepNeedSolution::Solution;
    FlockSheep& sheep = QuietSheep();
    auto& wishes = *sheep.Get<SheepNeedHandler>();
    sheep.water.setValue(-55);
    player.Frames(2);
    ASSERT_EQ(Picture(*Bubble()), "need_drink");

    player.Press(player.PlaceOf(sheep.object()), 1);
    ASSERT_NE(Bubble(), nullptr);
    EXPECT_EQ(Scenes::All<ThoughtBubble>().size(), 1u);     // in place of the need
    EXPECT_EQ(Picture(*Bubble()), "wish_puddle");           // the only drink that isn't bought
    const Vector3 name = Scenes::Named("SheepName")->transform()->position();       // below it, but not in the ground
    EXPECT_GT(name.y, GlobalGameObjects::WorldGenerator()->GetGroundHeight(name) + 0.15f);
    // The wish only stands in for a while. The water is still low, so the plain need has to come
    // back.
    player.Wait(5);
    ASSERT_NE(Bubble(), nullptr);
    EXPECT_EQ(Picture(*Bubble()), "need_drink");
    EXPECT_TRUE(Bubble()->IsVisible());

    const float mood = sheep.mood;
    // Grass isn't what it wished for and changes nothing. The first puddle fulfils the wish, the
    // second finds none open, so two calls raise the mood once.
    wishes.OnNeedSolved(Solution::kGrass);
    EXPECT_EQ(sheep.mood, mood);
    wishes.OnNeedSolved(Solution::kPuddle);
    wishes.OnNeedSolved(Solution::kPuddle);
    EXPECT_EQ(sheep.mood, mood + SheepNeedHandler::MOOD_INCREASE_PER_SOLVED_NEED);
}

TEST_F(SheepThoughtsTest, AskedWithoutAWishItTellsHowItIs)
{
    const std::set<std::string> games = { "wish_throw", "wish_roll", "wish_color" };     // what needs no toy
    const std::set<std::string> content = { "need_mood_1", "need_mood_2", "need_mood_3" };
    // With no poison the mood decides: 10 gives a content picture, -10 a game. Poison at -70 goes
    // before the good mood of 10 and asks for a cure. Any picture of the set will do, as the test
    // doesn't control which one is picked.
    const struct
    {
        float poison;
        float mood;
        std::set<std::string> pictures;
    } cases[] = { { 0, 10, content }, { 0, -10, games }, { -70, 10, { "wish_herb", "wish_injection" } } };
    for (const auto& c : cases)
    {
        FlockSheep& sheep = QuietSheep();
        // Wool and play are the same in each case, so that only poison and mood make the
        // difference.
        sheep.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeSmall, false);
        sheep.playValue.setValue(50);
        sheep.poison.setValue(c.poison);
        sheep.mood = c.mood;
        sheep.Get<SheepNeedHandler>()->DisplayMostUrgentNeed();
        EXPECT_TRUE(c.pictures.contains(Picture(*Bubble()))) << Picture(*Bubble());

        // The next sheep in this object starts without it.
        ObjectPool::GetInstance().TryToPoolObject(sheep.object(), true);
        player.Frames(2);
        EXPECT_EQ(Bubble(), nullptr);
        EXPECT_FALSE(sheep.Get<SheepNeedHandler>()->currentNeed());
    }
}

TEST_F(SheepThoughtsTest, WishesOfLateAreRare)
{
    int counts[4] = {};
    // The expected counts fit weights that are the square of the index: 0, 1, 4 and 9 add up to
    // 14, so 14000 draws give about 0, 1000, 4000 and 9000. The margins are some five standard
    // deviations (about 30 and 53), so chance hardly ever fails the test.
    for (int i = 0; i < 14000; ++i)
        ++counts[SheepNeedManager::GetWeightedRandomIndex(4)];
    EXPECT_EQ(counts[0], 0);
    EXPECT_NEAR(counts[1], 1000, 150);
    EXPECT_NEAR(counts[2], 4000, 300);
    // A single entry has only the weight 0 to draw from, and index 0 must come back all the same.
    EXPECT_EQ(SheepNeedManager::GetWeightedRandomIndex(1), 0);
}

TEST_F(SheepThoughtsTest, WhoHasSomethingToSayWaitsInView)
{
    const Vector3 start = { 0, 0, 3 };
    const auto isAway = [&](const FlockSheep& sheep) { return Vector2(sheep.transform()->position() - start).magnitude() > 0.5f; };
    const FlockSheep& one = NewSheep(start);
    // The counter-check: a sheep with nothing to say does walk off in time. Without it, the
    // stillness of the next one would prove little. Both need their minds running, so QuietSheep
    // won't do here.
    EXPECT_TRUE(player.WaitUntil([&] { return isAway(one); }, 200));
    ObjectPool::GetInstance().TryToPoolObject(one.object(), true);

    const FlockSheep& awaited = NewSheep(start);
    awaited.Get<SheepChallengeHandler>()->setHasTutorial(true);
    // False means that the full 40 seconds went by without it leaving.
    EXPECT_FALSE(player.WaitUntil([&] { return isAway(awaited); }, 40));
}

TEST_F(SheepThoughtsTest, FumesRiseFromAPoisonedSheep)
{
    FlockSheep& sheep = QuietSheep();
    // The fumes may be switched off at this point, and a search that leaves out inactive objects
    // would not find them.
    const SceneObject* fumes = sheep.object()->InChildren<SheepPartPoisonFX>(Inactive::Include)->object();
    auto& animations = *sheep.Get<BaseAnimationController>();
    // The order matters, as each case starts from the one before. At -45 the fumes stay because
    // they were already there at -60, and only -30 ends them.
    const struct
    {
        float poison;
        const AnimationData& clip;
        bool fumes;
    } cases[] = {
        { 0, Animations::FullEating, false },
        { -60, Animations::BodyIdleSeparated, true },
        { -45, Animations::FullEating, true },          // not clearly better yet
        { -30, Animations::BodyIdleSeparated, false },
    };
    for (const auto& c : cases)
    {
        sheep.poison.setValue(c.poison);
        animations.PlayAnimation(c.clip);
        // No frame runs in between, so the fumes have to be right as soon as PlayAnimation
        // returns.
        EXPECT_EQ(fumes->active(), c.fumes) << c.poison;
    }
}
