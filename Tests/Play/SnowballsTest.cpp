// Sheep that roll through the snow, and the snowmen that the player makes of them.

#include "Engine/Graphics/Camera.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/General/ScreenshotManager.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Hats.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/World/Environments/Environments.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/ThunderTargets/SnowballThunderTarget.h"
#include "Tests/Play/LivingPasture.h"

using enum ObjectPool::ObjectType;

// Plays with sheep inside snowballs: how they get in, what frees them, how two balls make a
// snowman, and what a restart keeps of it. NewBall makes a ball without rolling, and Stack carries
// one ball onto another. Balls looks at the pasture anew with each call, so its result tells of
// that moment and has to be fetched again after balls came or went.
class SnowballsTest : public LivingPastureTest
{
protected:
    SnowballsTest()
    {
        EXPECT_TRUE(player.TravelTo(Environments::kWinter));
        // With no well on the pasture, none can stand in the way of a rolling ball.
        for (SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(kPropWell))
            ObjectPool::GetInstance().TryToPoolObject(object, true);
    }
    static std::vector<SnowballController*> Balls()
    {
        std::vector<SnowballController*> balls;
        for (const SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(kSheepSnowball))
            balls.push_back(object->Get<SnowballController>());
        return balls;
    }
    // Fills a spawned ball from a new sheep and then puts that sheep away, so that just the ball
    // is left. The sheep may go only after InitWithSheep has been given it. The height in place is
    // replaced by that of the ground, so callers pass 0.
    SnowballController& NewBall(Vector3 place)
    {
        FlockSheep& sheep = NewSheep(place);
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        auto* ball = ObjectPool::Spawn(kSheepSnowball, place)->Get<SnowballController>();
        ball->InitWithSheep(sheep.object());
        ObjectPool::GetInstance().TryToPoolObject(sheep.object(), true);
        player.Wait(0.3f);
        return *ball;
    }
    // Carried over the other one and dropped.
    void Stack(const SnowballController& top, const SnowballController& bottom)
    {
        const Vector2 place = Camera::Game()->WorldToScreen(bottom.transform()->position() + Vector3(0, 1.2f, 0));
        player.Drag(player.PlaceOf(top.object()), place, 1);
        // Gives the drop a few frames to take effect before a test reads the stack states.
        player.Frames(3);
    }
    static int FlockSize() { return GlobalGameObjects::FlockManager()->GetSheepCount(); }
};

TEST_F(SnowballsTest, ARollingSheepIsASnowballForAWhileAndComesOutAsItWas)
{
    FlockSheep& sheep = NewSheep({ -5, 0, 3 });
    sheep.SetName("T_NAME_FEMALE_03");
    sheep.setGender(FlockSheep::SheepGender::Female);
    sheep.statisticsLifeTime = 500;
    sheep.Get<BaseAnimationController>()->SetSheepColor(SheepColor::kPink, true);
    sheep.Get<BaseAnimationController>()->SetHatSprite(HatSpriteProvider::Hat::kHatViking, AnimatedSprite::HatType::kHelmet);
    // Counted while the sheep is on foot. The number has to be the same while it is in the ball
    // and after it came out.
    const int flock = FlockSize();
    StateOf(sheep).Force<StateRoll>([](StateRoll& roll) { roll.force = { 7, 0, 0 }; });

    ASSERT_TRUE(player.WaitUntil([] { return Balls().size() == 1; }, 3));
    const SnowballController& ball = *Balls().front();
    const float size = ball.transform()->localScale().y;
    EXPECT_EQ(FlockSize(), flock);
    player.Wait(1);
    ASSERT_EQ(Balls().size(), 1u);
    EXPECT_GT(ball.transform()->localScale().y, size + 0.03f) << "it grows";
    // It set off at x = -5, so it has come more than 4 units.
    EXPECT_GT(ball.transform()->position().x, -1);

    ASSERT_TRUE(player.WaitUntil([] { return Balls().empty(); }, 12));
    ASSERT_EQ(Flock().size(), 1u);
    const FlockSheep& again = *Flock().front();
    EXPECT_EQ(again.Name(), "T_NAME_FEMALE_03");
    EXPECT_EQ(again.gender(), FlockSheep::SheepGender::Female);
    // It was set to 500, so it must have gone on growing instead of starting over when the sheep
    // came out.
    EXPECT_GT(again.statisticsLifeTime, 509);
    EXPECT_EQ(again.Get<BaseAnimationController>()->GetWoolColorType(), SheepColor::kPink);
    EXPECT_EQ(again.Get<BaseAnimationController>()->GetHatSprite(), HatSpriteProvider::Hat::kHatViking);
    EXPECT_EQ(FlockSize(), flock);
}

TEST_F(SnowballsTest, TapsLightningBumpsAndJourneysFreeTheSheep)
{
    // Each row names a way out of the ball and takes it. The rows share one pasture, so a sheep or
    // ball left behind by one would spoil the counts of the next.
    struct { const char* how; std::function<void(SnowballController&)> free; } cases[] = {
        { "tap", [&](SnowballController& ball) { player.Tap(ball.object()); } },
        { "lightning", [&](SnowballController& ball) { ball.Get<SnowballThunderTarget>()->OnHitByThunder(7); } },
        { "bump", [&](SnowballController& ball) {
            // Starts at x = -3 and rolls to the right, into the ball at 0. It is put away
            // afterwards, so that the one sheep counted below is the freed one.
            FlockSheep& other = NewSheep({ -3, 0, 3 });
            StateOf(other).Force<StateRoll>([](StateRoll& roll) { roll.force = { 7, 0, 0 }; });
            player.WaitUntil([&] { return ball.object()->isParked(); }, 2);
            ObjectPool::GetInstance().TryToPoolObject(other.object(), true);
        } },
        { "journey", [&](SnowballController&) { player.TravelTo(Environments::kFarm); } },
    };
    for (auto& [how, free] : cases)
    {
        SnowballController& ball = NewBall({ 0, 0, 3 });
        free(ball);
        player.Wait(0.2f);
        EXPECT_TRUE(Balls().empty()) << how;
        EXPECT_EQ(Flock().size(), 1u) << how;
        player.Wait(1);
        for (const FlockSheep* sheep : Flock())
            ObjectPool::GetInstance().TryToPoolObject(sheep->object(), true);
    }
}

TEST_F(SnowballsTest, SheepLikeToFlyOverARampInsideThem)
{
    ObjectPool::Spawn(kPropRamp, Vector3(3, GlobalGameObjects::WorldGenerator()->GetGroundHeight(3, 3), 3));
    const SnowballController& ball = NewBall({ 0, 0, 3 });
    // Read before the push, as the flight over the ramp is what has to add the 5.
    const float mood = ball.sheepData()->mood;
    ball.Get<PhysicObject>()->AddForce({ 8, 0, 0 });
    // The ramp stands at x = 3, so beyond 4 the ball has left it behind, and it must still be a
    // ball high in the air.
    ASSERT_TRUE(player.WaitUntil([&] { return ball.transform()->position().x > 4; }, 3));
    EXPECT_FALSE(ball.object()->isParked());
    EXPECT_GT(ball.transform()->position().y, 1);
    EXPECT_EQ(ball.sheepData()->mood, mood + 5);

    SnowballController& falling = NewBall({ 3, 0, 1.5f });
    // Made beside the ramp and then lifted to a height of 4 right above it, because NewBall would
    // put it on the ground.
    falling.transform()->setPosition({ 3, 4, 3 });
    // Moving the transform alone could leave a resting body asleep in the air.
    falling.Get<PhysicObject>()->WakeUp();
    const float moodBefore = falling.sheepData()->mood;
    EXPECT_TRUE(player.WaitUntil([&] { return falling.sheepData()->mood == moodBefore + 5; }, 4)) << "also when it falls onto one";
}

TEST_F(SnowballsTest, AreSheepOnAPhotoAndTwoOfThemASnowman)
{
    SnowballController& bottom = NewBall({ 0, 0, 3 });
    SnowballController& top = NewBall({ 3, 0, 3 });
    // First the two balls lie apart, then the same two are stacked.
    for (const bool stacked : { false, true })
    {
        if (stacked)
            Stack(top, bottom);
        player.Tap(GlobalGameObjects::ScreenshotDisplay()->GetButton());
        ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3));
        const ScreenshotManager::Findings& seen = GlobalGameObjects::ScreenshotManager()->findings();
        EXPECT_EQ(seen.sheepQuarter, 2);
        // The bool compares as 0 or 1: no snowman while they lie apart, one once stacked. The
        // sheep inside count as two both times.
        EXPECT_EQ(seen.snowmen, stacked);
        player.Back();
        ASSERT_TRUE(player.WaitUntil([] { return !PopupQueue::GetCurrentPopup(); }, 3));
        player.Wait(0.7f);
    }
}

TEST_F(SnowballsTest, OneBallOnAnotherIsASnowmanUntilSomebodyTakesItApart)
{
    SnowballController& bottom = NewBall({ 0, 0, 3 });
    SnowballController& top = NewBall({ 3, 0, 3 });
    // Adds up the active children under "Snowman", so 0 means that the ball looks like a plain
    // one.
    const auto partsShown = [](const SnowballController& ball) {
        int shown = 0;
        for (int i = 0; i < ball.object()->Find("Snowman")->childCount(); ++i)
            shown += ball.object()->Find("Snowman")->Child(i)->active();
        return shown;
    };
    Stack(top, bottom);
    ASSERT_EQ(top.stackState(), SnowballController::StackState::kStateStackedTop);
    EXPECT_EQ(bottom.stackState(), SnowballController::StackState::kStateStackedBottom);
    EXPECT_GT(top.transform()->position().y, bottom.transform()->position().y + 0.6f);
    EXPECT_GT(partsShown(top), 0);
    EXPECT_GT(partsShown(bottom), 0);

    player.Drag(player.PlaceOf(top.object()), player.PlaceOf(top.object()) + Vector2(300, 0), 0.6f);
    ASSERT_EQ(Balls().size(), 2u);
    for (const SnowballController* ball : Balls())
    {
        EXPECT_EQ(ball->stackState(), SnowballController::StackState::kStateNotStacked);
        EXPECT_EQ(partsShown(*ball), 0);
        // From 1.1 to 1.4 is accepted. The world scale is taken, so a scale inherited from a
        // parent would show up too.
        EXPECT_NEAR(ball->transform()->worldScale().y, 1.25f, 0.15f);
    }
    // Stack works out its start and goal once, before the drag. A ball that still rolls would slip
    // away from the finger.
    ASSERT_TRUE(player.WaitUntil([&] { return top.Get<PhysicObject>()->isSleeping(); }, 4));

    Stack(top, bottom);
    ASSERT_EQ(top.stackState(), SnowballController::StackState::kStateStackedTop);
    // A tap on the lower half alone has to free both sheep.
    player.Tap(bottom.object());
    player.Frames(3);
    EXPECT_TRUE(Balls().empty());
    EXPECT_EQ(Flock().size(), 2u);
}

TEST_F(SnowballsTest, ASnowmanSurvivesARestart)
{
    // The first argument is the upper one, so the ball from x = 3 is carried onto the one at 0.
    // Which of them is made first doesn't matter.
    Stack(NewBall({ 3, 0, 3 }), NewBall({ 0, 0, 3 }));
    player.Restart();
    WaitForPasture();
    // The balls are looked up again, as those from before the restart are no longer the ones on
    // the pasture.
    ASSERT_EQ(Balls().size(), 2u);
    for (const SnowballController* ball : Balls())
    {
        // Either half will do here, as the list doesn't tell which ball is the upper one.
        EXPECT_NE(ball->stackState(), SnowballController::StackState::kStateNotStacked);
        EXPECT_TRUE(ball->sheepData() && !ball->sheepData()->name.empty());
    }
}

TEST_F(SnowballsTest, WithoutItsOtherHalfALoadedSnowmanIsABall)
{
    SnowballController& bottom = NewBall({ 0, 0, 3 });
    SnowballController& top = NewBall({ 3, 0, 3 });
    Stack(top, bottom);
    // Leaves the lower half out of the save, so the restart brings back a top with nothing under
    // it.
    bottom.Get<SaveGameObjectPool>()->save = false;
    player.Restart();
    WaitForPasture();
    ASSERT_EQ(Balls().size(), 1u);
    EXPECT_EQ(Balls().front()->stackState(), SnowballController::StackState::kStateNotStacked);
    // The same 12 seconds as for the sheep that rolled itself into a ball: being loaded must not
    // keep it inside for good.
    EXPECT_TRUE(player.WaitUntil([] { return Balls().empty(); }, 12)) << "its sheep comes out";
}
