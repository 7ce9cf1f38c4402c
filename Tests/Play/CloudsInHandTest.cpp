// Clouds under the player's finger: they bend, merge, rain, leave puddles, and are torn apart.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Clouds/RainController.h"
#include "Scripts/Clouds/ThunderController.h"
#include "Scripts/Clouds/WetGround.h"
#include "Scripts/Interact/InputHandlers/InputModules/CloudInputModule.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Sheep/SheepRainTarget.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"
#include "Tests/Play/CalmSky.h"

#include <numeric>

// Clouds of a chosen size are put into the pasture, a scripted finger presses, moves and lifts,
// and the outcome is read from the clouds' components and the object pool. A press holds a cloud
// until the finger is lifted, so checks between the two see a cloud in the hand and later ones a
// free cloud. Size links the tests: merging adds it up, tearing shares it out, and the larger
// clouds here rain or flash. Sizes() reads it from the pool, which outlasts a single round, so
// loops that count clouds clear the pasture before they go on.
class TutorialMergeClouds;
class TutorialPuddlesSmall;

using enum ObjectPool::ObjectType;

namespace
{
class CloudsInHandTest : public CalmSkyTest
{
protected:
    // Sorted, so that the result doesn't depend on the order in which the pool lists its clouds: a
    // 9 torn into 5 and 4 would read { 4, 5 } either way.
    static std::vector<int> Sizes()
    {
        std::vector<int> sizes;
        for (const SceneObject* cloud : Pool().GetObjectsInPasture(kCloudCloud))
            sizes.push_back(cloud->Get<Cloud::CloudData>()->size);
        std::ranges::sort(sizes);
        return sizes;
    }
};
}

TEST_F(CloudsInHandTest, TheyTrailBehindTheFinger)
{
    SceneObject* cloud = NewCloud(0, 9);
    // Measures anew at each call, whereas rest keeps the bounds from before the touch.
    const auto shape = [&] { return cloud->FindNamed("MainRenderer")->Get<MeshRenderer>()->localBounds(); };
    const Bounds rest = shape();
    Vector2 finger = player.PlaceOf(cloud) + Vector2(50, 0);
    ScriptedInput::PressFinger(0, finger);
    player.Frames(2);
    // The press alone, although it is 50 beside the middle, must not bend the cloud yet. Only the
    // movement that follows may.
    EXPECT_NEAR(shape().size().x, rest.size().x, 0.001f);
    // The second argument is the way for one step and the third the number of steps, so this goes
    // 12 * 12 = 144 to the right.
    Move(finger, { 12, 0 }, 12);
    EXPECT_LT(shape().min().x, rest.min().x - 0.1f);
    // The tail has a limit of a third of the cloud's width: one that is 3 wide at rest may reach
    // at most 1 further back, plus the tolerance.
    EXPECT_GT(shape().min().x, rest.min().x - rest.size().x / 3 - 0.01f);
    EXPECT_GT(shape().max().x - rest.max().x, shape().min().x - rest.min().x + 0.1f);      // nearer to the finger
    player.Wait(2);                                             // held still, it is round again
    EXPECT_NEAR(shape().min().x, rest.min().x, 0.001f);
    // The second pull is let go while the cloud is still bent, because lifting the finger must
    // bring back the round shape just as holding still does.
    Move(finger, { 12, 0 }, 5);
    ScriptedInput::LiftFinger(0);
    player.Wait(2);
    EXPECT_NEAR(shape().min().x, rest.min().x, 0.001f);
}

// Depth can't be seen up there: a cloud that is dropped roughly onto another one is meant for it.
TEST_F(CloudsInHandTest, TheyNeedNotMeetExactly)
{
    // The height of the cloud layer depends on z, so it is looked up for the place where the cloud
    // is to be.
    const auto newCloud = [&](float x, float z) {
        return GlobalGameObjects::CloudMaster()->CreateCloud({ x, GlobalGameObjects::WorldConstraints()->GetCloudLayerHeight(z), z }, 4);
    };
    // Offsets on the screen by which the drop misses the middle of the other cloud, above, below
    // and to both sides.
    for (const Vector2 missed : { Vector2(0, 18), Vector2(0, -18), Vector2(25, 10), Vector2(-25, -10) })
    {
        SceneObject* held = newCloud(-2.5f, 5);
        const SceneObject* other = newCloud(1, 4);
        player.Wait(1.5f);
        Vector2 finger = player.PlaceOf(held);
        // The finger starts on the middle of the held cloud and ends at the other's middle plus
        // the miss. Cut into 40 equal steps, the way adds up to exactly that.
        const Vector2 way = player.PlaceOf(other) + missed - finger;
        ScriptedInput::PressFinger(0, finger);
        player.Frames(2);
        Move(finger, way / 40, 40);
        player.Wait(0.3f);
        ScriptedInput::LiftFinger(0);
        // 4 + 4 in a single cloud. Had they stayed apart, this would be { 4, 4 }.
        EXPECT_EQ(Sizes(), std::vector{ 8 }) << missed.x << " " << missed.y;
        // Sizes() counts all clouds in the pasture, so the merged one has to go before the next
        // miss is tried.
        for (SceneObject* cloud : Pool().GetObjectsInPasture(kCloudCloud))
            Pool().TryToPoolObject(cloud, true);
        player.Frames(2);
    }
}

TEST_F(CloudsInHandTest, ItsLessonShowsHowLargeTheyHaveGrown)
{
    Tutorial& lesson = *TutorialSystem::GetTutorial<TutorialMergeClouds>();
    lesson.Reset();
    // The lesson is made active by hand and given its balloon before the clouds meet, so that the
    // merge finds a balloon whose text it can change.
    lesson.SetState(Tutorial::TutorialState::kStateActive);
    TutorialSystem::CreateBalloon(lesson, {});
    SceneObject* held = NewCloud(-2.5f, 4);
    const SceneObject* other = NewCloud(1, 4);
    player.Drag(player.PlaceOf(held), player.PlaceOf(other), 1);
    EXPECT_EQ(Sizes(), std::vector{ 8 });
    const SceneObject* balloon = GlobalGameObjects::ChallengeController()->GetBalloonObject(lesson.name());
    EXPECT_EQ(balloon->InChildren<TextBox>()->text(), "50 %");
}

TEST_F(CloudsInHandTest, OneThatTouchesAnotherAlreadyNeedsOnlyANudge)
{
    // The two are only 0.25 apart and overlap from the start.
    const SceneObject* held = NewCloud(0, 3);
    NewCloud(0.25f, 3);
    Vector2 finger = player.PlaceOf(held);
    ScriptedInput::PressFinger(0, finger);
    player.Wait(0.5f);
    // Holding still must not merge them, even though they touch. It takes the 9 * 4 = 36 of
    // movement towards the neighbour below.
    EXPECT_EQ(Sizes(), (std::vector{ 3, 3 }));
    Move(finger, { 4, 0 }, 9);
    player.Wait(0.2f);
    ScriptedInput::LiftFinger(0);
    EXPECT_EQ(Sizes(), std::vector{ 6 });
}

TEST_F(CloudsInHandTest, TwoBecomeARainCloudThatLeavesAPuddle)
{
    SceneObject* held = NewCloud(-2.5f, 10);
    NewCloud(1, 9);
    Vector2 finger = player.PlaceOf(held);
    ScriptedInput::PressFinger(0, finger);
    player.Frames(2);
    Move(finger, { 5, 0 }, 80);
    // 10 + 9, checked with the finger still down: the merge happens during the drag and doesn't
    // wait for the drop. The held cloud is the one that survives, so the pointer to it stays good
    // for the rest of the test.
    ASSERT_EQ(Sizes(), std::vector{ 19 });
    EXPECT_EQ(held->Get<Cloud::CloudData>()->category, Cloud::SizeCategory::kRain);
    EXPECT_TRUE(held->Get<Cloud::RainController>()->IsRaining());
    ScriptedInput::LiftFinger(0);
    player.Wait(4);
    EXPECT_FALSE(held->Get<Cloud::RainController>()->IsRaining());

    // Another touch makes it rain as long as it is held. The sheep below gets wet.
    const FlockSheep& sheep = NewSheep({ held->transform()->position().x, 0, 5 });
    // A sheep with plans of its own could walk out of the rain. It drops the current plan and gets
    // no new one for longer than the wait below can last.
    MindOf(sheep).StopCurrentPlan();
    MindOf(sheep).SetMinimumDelayUntilNextPlan(60);
    finger = player.PlaceOf(held);
    ScriptedInput::PressFinger(0, finger);
    float wettest = 0;
    // The condition also acts each time it is asked. It keeps the highest rain amount, since the
    // sheep may dry once it is out of the rain, and from above 3 on it holds the sheep 3 to the
    // side, which clears the ground for the puddle.
    ASSERT_TRUE(player.WaitUntil(
        [&] {
            wettest = std::max(wettest, sheep.Get<SheepRainTarget>()->rainAmount());
            if (wettest > 3)
                sheep.transform()->setPosition({ held->transform()->position().x + 3, 0, 5 });     // there's no puddle where a sheep stands
            return Pool().GetObjectCount(kPuddlePuddle) > 0;
        },
        20));
    EXPECT_TRUE(held->Get<Cloud::RainController>()->IsRaining());
    // Also shows that the sheep was soaked before the puddle came, not merely moved out of its
    // way.
    EXPECT_GT(wettest, 3);
    ScriptedInput::LiftFinger(0);
    player.Wait(4);
    EXPECT_FALSE(held->Get<Cloud::RainController>()->IsRaining());
}

TEST_F(CloudsInHandTest, ItsRainDarkensTheGroundBeforeThereIsAPuddle)
{
    const SceneObject* cloud = NewCloud(0, 20);
    ScriptedInput::PressFinger(0, player.PlaceOf(cloud));
    // Without a wet spot the size counts as 0, so the same measure serves for the growing spot and
    // for the one that has vanished.
    const auto size = [] {
        const auto* spot = Scenes::First<Cloud::WetGround>();
        return spot ? spot->Get<PuddleMeshGenerator>()->shadowSize.x : 0;
    };
    player.Wait(1);
    const float soon = size();
    EXPECT_GT(soon, 0.1f);
    player.Wait(1);
    // Growth is asked for in proportion to the first reading: a spot of 0.5 has to be wider than
    // 0.6 by now.
    EXPECT_GT(size(), 1.2f * soon);
    ScriptedInput::LiftFinger(0);
    player.Wait(1);
    EXPECT_EQ(size(), 0) << "it's dry again";
}

TEST_F(CloudsInHandTest, HeldOverAWellItLeavesThePuddleInFrontOfIt)
{
    const SceneObject* well = Pool().GetObjectsInPasture(kPropWell).at(0);
    SceneObject* cloud = NewCloud(0, 20);
    const Vector3 place = well->transform()->position();
    // The cloud is set straight above the well, with the height that belongs to the well's z, and
    // gets two frames before the finger looks for it.
    cloud->transform()->setPosition({ place.x, GlobalGameObjects::WorldConstraints()->GetCloudLayerHeight(place.z), place.z });
    player.Frames(2);
    ScriptedInput::PressFinger(0, player.PlaceOf(cloud));
    ASSERT_TRUE(player.WaitUntil([&] { return Pool().GetObjectCount(kPuddlePuddle) > 0; }, 10));
    ScriptedInput::LiftFinger(0);
    const Vector3 away = Pool().GetObjectsInPasture(kPuddlePuddle)[0]->transform()->position() - place;
    // Measured from the well, a smaller z is in front. The puddle must be clear of the well by 0.3
    // but still within 1.3 of it.
    EXPECT_LT(away.z, -0.3f);
    EXPECT_LT(away.magnitude(), 1.3f);
}

TEST_F(CloudsInHandTest, HeldOverAFlowerItLeavesOneBesideIt)
{
    SceneObject* cloud = NewCloud(0, 20);
    Vector3 place = cloud->transform()->position();
    // The flower stands on the ground right below the cloud, where the puddle would otherwise go.
    place.y = 0;
    ObjectPool::Spawn(kConsumableFlower, place);
    player.Frames(2);
    ScriptedInput::PressFinger(0, player.PlaceOf(cloud));
    EXPECT_TRUE(player.WaitUntil([&] { return Pool().GetObjectCount(kPuddlePuddle) > 0; }, 15));
    ScriptedInput::LiftFinger(0);
}

// Beside a soaked flower a puddle gets more than its share.
TEST_F(CloudsInHandTest, InTheLessonAboutGrassItGrowsHoweverLongTheCloudIsHeld)
{
    Tutorial& lesson = *TutorialSystem::GetTutorial<TutorialPuddlesSmall>();
    lesson.Reset();
    lesson.SetState(Tutorial::TutorialState::kStateActive);
    const SceneObject* cloud = NewCloud(0, 20);
    const Vector3 place = cloud->transform()->position();
    auto* flower = ObjectPool::Spawn(kConsumableFlower, Vector3(place.x + 0.7f, 0, place.z))->Get<RainTarget>();
    // Filled to its maximum from the start, so the flower can take up no more of the rain.
    flower->setRainAmount(flower->maxRainAmount());
    ScriptedInput::PressFinger(0, player.PlaceOf(cloud));
    // The finger stays down all the while, so the grass has to appear during the rain and not
    // after it.
    EXPECT_TRUE(player.WaitUntil([] { return Pool().GetObjectCount(kConsumableGrass) > 0; }, 12));
    ScriptedInput::LiftFinger(0);
}

TEST_F(CloudsInHandTest, AThundercloudBehindTheBarOfExperienceIsPulledOutBeforeItCanBeTapped)
{
    const SceneObject* bar = GlobalGameObjects::ExperienceDisplay()->object();
    SceneObject* cloud = NewCloud(Camera::Game()->transform()->position().x, 36);
    // Ends with the cloud and the bar at the same place on the screen, so the tap that follows
    // could be meant for either.
    player.Drag(player.PlaceOf(cloud), player.PlaceOf(bar), 1);
    player.Wait(1);
    player.Tap(bar);
    player.Wait(1);
    EXPECT_TRUE(PopupQueue::GetCurrentPopup()) << "a tap on the bar is for the bar";
    EXPECT_FALSE(cloud->Get<Cloud::ThunderController>()->IsFlashing());
    player.Back();
    player.Wait(1);
    // A drag that begins on the bar does reach the cloud behind it. Once that is 200 away from the
    // bar, a tap makes it flash.
    player.Drag(player.PlaceOf(bar), player.PlaceOf(bar) - Vector2(0, 200), 1);
    player.Tap(player.PlaceOf(cloud));
    EXPECT_TRUE(cloud->Get<Cloud::ThunderController>()->IsFlashing());
}

TEST_F(CloudsInHandTest, TheSmallestThatCanBeTornFallsIntoTwo)
{
    for (int i = 0; i < 8; ++i)
    {
        // Splits directly, without a gesture. A 2 has just one way to fall into two whole sizes, 1
        // + 1, and every round must give it.
        NewCloud(0, 2)->Get<CloudInputModule>()->Split();
        EXPECT_EQ(Sizes(), std::vector({ 1, 1 }));
        for (SceneObject* cloud : Pool().GetObjectsInPasture(kCloudCloud))
            Pool().TryToPoolObject(cloud, true);
    }
}

TEST_F(CloudsInHandTest, AQuickZigZagTearsThemApart)
{
    SceneObject* cloud = NewCloud(0, 9);
    Vector2 finger = player.PlaceOf(cloud);
    ScriptedInput::PressFinger(0, finger);
    player.Frames(2);
    // Each stroke is 2 * 10 = 20 long. The slow ones after it are 20 * 5 = 100 long, so neither
    // speed nor length is enough by itself.
    for (const float step : { 10.f, -10.f, 10.f, -10.f })       // too short
        Move(finger, { step, 0 }, 2);
    for (const float step : { 5.f, -5.f, 5.f, -5.f })           // too slow
        Move(finger, { step, 0 }, 20);
    EXPECT_EQ(Sizes(), std::vector{ 9 });
    // 6 * 12 = 72 for each stroke: shorter than the slow ones, but with more than twice their
    // step. This is the same touch as before, so the failed attempts must not spoil it.
    for (const float step : { 12.f, -12.f, 12.f, -12.f })
        Move(finger, { step, 0 }, 6);
    ScriptedInput::LiftFinger(0);
    const std::vector<int> sizes = Sizes();
    EXPECT_GE(sizes.size(), 2u);
    // Into how many pieces it falls is left open, but together they must still make up the 9.
    EXPECT_EQ(std::accumulate(sizes.begin(), sizes.end(), 0), 9);
}

TEST_F(CloudsInHandTest, OneThatTurnsIntoALambInTheHandIsFreeWhenItComesBack)
{
    SceneObject* cloud = NewCloud(0, 9);
    // Gripped beside the middle on purpose. With an offset of zero from the start, the last check
    // would prove nothing.
    ScriptedInput::PressFinger(0, player.PlaceOf(cloud) + Vector2(50, 0));
    player.Frames(2);
    ASSERT_NE(cloud->Get<CloudInputModule>()->GetInputOffset(), Vector2());
    cloud->Get<Cloud::CloudSizeController>()->OnBirth(0.4f);
    player.Wait(1);
    ScriptedInput::LiftFinger(0);
    player.Frames(2);
    ASSERT_TRUE(cloud->isParked());
    // The pool decides which parked object it hands out, so clouds are made until this very one is
    // in use again, at most 100 of them.
    for (int i = 0; i < 100 && cloud->isParked(); ++i)
        GlobalGameObjects::CloudMaster()->CreateCloud({ 0, 4, 5 }, 1);
    ASSERT_FALSE(cloud->isParked());
    // An offset left over from the old touch would show here, as no finger has touched the cloud
    // since it came back.
    EXPECT_EQ(cloud->Get<CloudInputModule>()->GetInputOffset(), Vector2());
}
