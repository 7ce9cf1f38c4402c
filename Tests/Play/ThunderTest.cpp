// Thunder clouds: when they throw lightning, and what it strikes.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Clouds/Thunder.h"
#include "Scripts/Clouds/ThunderController.h"
#include "Scripts/Clouds/ThunderGroundHitController.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateAvoidFlash.h"
#include "Scripts/Sheep/States/StateCrashed.h"
#include "Scripts/Sheep/States/StateDying.h"
#include "Scripts/Sheep/States/StateFlashed.h"
#include "Scripts/Sheep/States/StateLanding.h"
#include "Scripts/Sheep/States/StateLaughing.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"
#include "Scripts/World/ThunderTargets/ThunderTarget.h"
#include "Tests/Play/CalmSky.h"

using enum ObjectPool::ObjectType;
using Cloud::ThunderController;

namespace
{
// Keeps one thunder cloud over the point x 0, z 5 and hands its controller to the tests. They put
// things or calmed sheep near that point, let Flash() strike, and then read states, health, pool
// counts and statistics. Sheep that should be struck stand at z 5 themselves, while NewThing()
// takes its place relative to that point.
class ThunderTest : public CalmSkyTest
{
protected:
    ThunderTest() : cloud(NewCloud(0, 32)), thunder(cloud->Get<ThunderController>()) {}

    // A thing on the ground, so far from the point below the cloud.
    static SceneObject* NewThing(ObjectPool::ObjectType type, float x, float z)
    {
        // A z of 0.6 becomes 5.6 in the world. The ground height is asked for afterwards, because
        // it depends on the finished x and z.
        Vector3 place(x, 0, 5 + z);
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        return ObjectPool::Spawn(type, place);
    }
    // The mark on the ground is an object of its own that is there only for a while, so this has
    // to be asked soon after the strike.
    static bool IsScorched() { return Scenes::First<Cloud::ThunderGroundHitController>() != nullptr; }
    // It stays where it is.
    FlockSheep& Calm(FlockSheep& sheep)
    {
        MindOf(sheep).StopCurrentPlan();
        MindOf(sheep).SetMinimumDelayUntilNextPlan(60);
        // A start at zero makes damage readable: a strike shows as about -25, and a value above -1
        // counts as unhurt.
        sheep.health.setValue(0);
        return sheep;
    }
    static float Record(StatisticsManager::StatisticsTokenIdentifier token)
    {
        return GlobalGameObjects::StatisticsManager()->GetStatisticsTokenByIdentifier(token)->number();
    }
    // Taps the cloud, waits for the bolt to appear and then for the flashing to end, so the strike
    // has taken effect when this returns. The bolt itself may still be in the scene. A timeout is
    // reported, but the test goes on.
    void Flash()
    {
        player.Tap(cloud);
        EXPECT_TRUE(player.WaitUntil([&] { return Scenes::First<Cloud::Thunder>() != nullptr; }, 0.3f));
        EXPECT_TRUE(player.WaitUntil([&] { return !thunder->IsFlashing(); }, 0.5f));
    }

    // Must stay before the controller: members are initialised in the order of their declaration,
    // and the controller is fetched from this cloud.
    SceneObject* cloud;
    ThunderController* thunder;
};
}

// Half a collider counts towards the reach. The mushroom at x 0.8 begins at 0.55 and is missed,
// while the one at z 0.6 begins at 0.45 and is struck.
TEST_F(ThunderTest, ATapStrikesWhatStandsRightBelow)
{
    // Their colliders are 0.5 wide and 0.3 deep.
    struct { float x; float z; bool isStruck; } cases[] = { { 0.1f, -0.2f, true }, { 0.8f, 0, false }, { -0.8f, 0, false }, { 0, 0.6f, true }, { 0, -1.2f, false } };
    std::vector<SceneObject*> mushrooms;
    for (const auto& c : cases)
        mushrooms.push_back(NewThing(kConsumableMushroom, c.x, c.z));
    player.Wait(1);
    Flash();
    EXPECT_TRUE(IsScorched());                                  // they don't show it themselves
    player.Wait(1);
    EXPECT_FALSE(IsScorched());
    EXPECT_EQ(Scenes::First<Cloud::Thunder>(), nullptr);
    // A struck mushroom is gone from the pasture, so being absent from this list must agree with
    // the isStruck of the same index.
    const std::vector<SceneObject*> left = Pool().GetObjectsInPasture(kConsumableMushroom);
    for (size_t i = 0; i < mushrooms.size(); ++i)
        EXPECT_EQ(std::ranges::find(left, mushrooms[i]) == left.end(), cases[i].isStruck) << cases[i].x << ' ' << cases[i].z;
}

TEST_F(ThunderTest, AStruckTreeTurnsBlackForAMoment)
{
    SceneObject* tree = NewThing(kPropAppleTree, 0, 0);
    player.Wait(1);
    const auto* picture = tree->Find("Complete")->Get<SpriteRenderer>();
    // Copied before the strike, since the renderer's own colour changes. With a usual red of 0.8,
    // black means a red below 0.16 here.
    const Color usual = picture->color();
    Flash();
    EXPECT_TRUE(player.WaitUntil([&] { return picture->color().r < 0.2f * usual.r; }, 0.75f));
    player.Wait(1);
    EXPECT_NEAR(picture->color().r, usual.r, 0.01f);
}

TEST_F(ThunderTest, ItFlashesByItselfButNotWhileItIsHeld)
{
    EXPECT_TRUE(player.WaitUntil([&] { return thunder->GetState() == ThunderController::ThunderState::kCharging; }, 11));
    ScriptedInput::PressFinger(0, player.PlaceOf(cloud));
    // Longer than the 11 seconds in which the cloud had to begin charging by itself, so only the
    // finger can be what holds it back.
    player.Wait(12);
    EXPECT_EQ(thunder->GetState(), ThunderController::ThunderState::kIdle);
    EXPECT_EQ(cloud->transform()->localScale(), Vector3::one());
    ScriptedInput::LiftFinger(0);
    player.Frames(3);
    EXPECT_FALSE(thunder->IsFlashing());                        // too long for a tap
    EXPECT_TRUE(player.WaitUntil([&] { return thunder->IsFlashing(); }, 8));
}

TEST_F(ThunderTest, ACloudThatGoesTakesItsBoltAlong)
{
    player.Tap(cloud);
    // The bolt must exist before the cloud is put away, or its absence afterwards would prove
    // nothing.
    ASSERT_TRUE(player.WaitUntil([&] { return Scenes::First<Cloud::Thunder>() != nullptr; }, 0.5f));
    Pool().TryToPoolObject(cloud, true);
    player.Frames(2);
    EXPECT_EQ(Scenes::First<Cloud::Thunder>(), nullptr);
}

TEST_F(ThunderTest, AStruckSheepIsStunnedLosesWoolAndGetsWarm)
{
    using WoolSize = WoolSizeController::WoolSize;
    FlockSheep& sheep = Calm(NewSheep({ 0, 0, 5 }));
    auto* wool = sheep.Get<WoolSizeController>();
    // Medium leaves a size to lose: the strike takes it to small and drops one piece of wool.
    wool->SetWoolSize(WoolSize::kSizeMedium, false);
    // Both start at -40, so heat has to gain more than 40 to get above zero, and energy about 50
    // to reach 10.
    sheep.heat.setValue(-40);
    sheep.energy.setValue(-40);
    Flash();
    EXPECT_FALSE(IsScorched());                                 // the sheep shows it
    ASSERT_TRUE(StateOf(sheep).Is<StateFlashed>());
    EXPECT_EQ(wool->GetWoolSize(), WoolSize::kSizeSmall);
    EXPECT_EQ(Pool().GetObjectCount(kDefaultResourceWool), 1);
    EXPECT_NEAR(sheep.health.value(), -25, 1);
    EXPECT_GT(sheep.heat.value(), 0);
    EXPECT_NEAR(sheep.energy.value(), 10, 2);
    player.Wait(1);
    EXPECT_TRUE(StateOf(sheep).Is<StateLanding>());
    EXPECT_TRUE(sheep.object()->Find("body")->active());
}

TEST_F(ThunderTest, AStunnedSheepCanBeKnockedOver)
{
    FlockSheep& sheep = Calm(NewSheep({ 0, 0, 5 }));
    Flash();
    ASSERT_TRUE(StateOf(sheep).Is<StateFlashed>());
    // The stun may be cut short from outside. Leaving it this way must also bring the body back
    // and remove the lightning object, which the checks below look at.
    EXPECT_TRUE(StateCrashed::KnockOver(sheep.object()));
    player.Frames(2);
    EXPECT_TRUE(StateOf(sheep).Is<StateCrashed>());
    EXPECT_TRUE(sheep.object()->Find("body")->active());
    EXPECT_EQ(Pool().GetObjectCount(kSheepLightning), 0) << "its bones are still seen";
}

TEST_F(ThunderTest, LightningJumpsFromSheepToSheep)
{
    std::vector<FlockSheep*> flock;
    // The gaps are 1.8, 1.8 and 3.4. Only the first sheep is under the cloud; the next two are
    // reached by jumps and the last is too far from its neighbour.
    for (const float x : { 0.f, 1.8f, 3.6f, 7.f })
        flock.push_back(&Calm(NewSheep({ x, 0, 5 })));
    Flash();
    // Time enough for the jumps, yet short enough that the first sheep is still stunned. A single
    // struck sheep is already landing after a second.
    player.Wait(0.6f);
    for (size_t i = 0; i < flock.size(); ++i)
        EXPECT_EQ(StateOf(*flock[i]).Is<StateFlashed>(), i < 3) << i;
    EXPECT_EQ(Record(StatisticsManager::StatisticsTokenIdentifier::LongestChainLightning), 3);
}

TEST_F(ThunderTest, ASheepThatIsMissedGoesOnWithWhatItDoes)
{
    // 1.6 is less than lightning jumps between sheep, but nobody stands below the cloud, so there
    // is no struck sheep to jump from.
    FlockSheep& near = Calm(NewSheep({ 1.6f, 0, 5 }));
    LetDo<StateLaughing>(near);
    player.Frames(2);
    Flash();
    player.Frames(2);
    EXPECT_TRUE(StateOf(near).Is<StateLaughing>());
}

TEST_F(ThunderTest, AWeakSheepDiesOfLightning)
{
    FlockSheep& sheep = Calm(NewSheep({ 0, 0, 5 }));
    // A strike costs about 25, which would bring this sheep to about -90.
    sheep.health.setValue(-65);
    Flash();
    player.Wait(0.1f);
    player.Tap(sheep.object());                                 // too late to call it away
    EXPECT_FALSE(StateCrashed::KnockOver(sheep.object()));      // or to save it by running into it
    // Together with the wait before, about 0.55 seconds have passed and the stun still holds.
    // Dying follows only after it, within the next 0.4 seconds.
    player.Wait(0.45f);
    EXPECT_TRUE(StateOf(sheep).Is<StateFlashed>());
    player.Wait(0.4f);
    EXPECT_TRUE(StateOf(sheep).Is<StateDying>());
    EXPECT_EQ(Record(StatisticsManager::StatisticsTokenIdentifier::DeathLightning), 1);
}

TEST_F(ThunderTest, ASheepInThePlayersHandIsSafe)
{
    FlockSheep& sheep = Calm(NewSheep({ 0, 0, 5 }));
    StateOf(sheep).Force<StateUserInputLook>();
    Flash();
    EXPECT_TRUE(StateOf(sheep).Is<StateUserInputLook>());
    EXPECT_GT(sheep.health.value(), -1);
}

TEST_F(ThunderTest, ALambJumpsAway)
{
    FlockSheep& lamb = Calm(NewLamb({ 0, 0, 5 }));
    Flash();
    // A lamb answers the same strike with a jump instead of the stun, and without losing health.
    ASSERT_TRUE(StateOf(lamb).Is<StateAvoidFlash>());
    EXPECT_GT(lamb.health.value(), -1);
    player.Wait(2);
    EXPECT_FALSE(StateOf(lamb).Is<StateAvoidFlash>());
    EXPECT_TRUE(lamb.Get<SheepMover>()->isGrounded());
}

TEST_F(ThunderTest, NoLambJumpsOffThePasture)
{
    FlockSheep& lamb = Calm(NewLamb({ 0, 0, 5 }));
    for (int flash = 1000; flash < 1006; ++flash)
    {
        lamb.transform()->setPosition({ 0, 0, 0.2f });
        // The hit is given directly, without a cloud, and with a different number in each of the
        // six passes.
        lamb.Get<ThunderTarget>()->OnHitByThunder(flash);
        player.Wait(2);
        const Vector3 place = lamb.transform()->position();
        // Clamping leaves a place inside the bounds as it is, so a distance above 0.01 means that
        // the lamb landed outside.
        EXPECT_LT(Distance(place, GlobalGameObjects::WorldConstraints()->ClampToBounds(place)), 0.01f) << place.z;
    }
}
