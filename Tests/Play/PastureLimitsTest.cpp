// The fence around the pasture, and how the player moves it out.
#include "Engine/Core/ClassData.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDrifting.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupSpeechbubble.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitCheck.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldConstraints.h"
#include "Tests/Play/LivingPasture.h"

#include <algorithm>

using enum ObjectPool::ObjectType;
using Side = PastureLimitter::PastureSide;

namespace
{
// Drives a running game to check where the fence stands, what moving it costs, how many sheep fit
// inside, and what survives a restart or a damaged save. The helpers fetch the game's objects anew
// at each call, so no test has to keep a pointer across player.Restart(). When land is added the
// world's limits change at once, while posts and signs may still be moving, so tests that look at
// the fence after an animated step wait for it first. In the farm a line starts at 10 and moves by
// 2.5 a step.
class PastureLimitsTest : public LivingPastureTest
{
protected:
    static PastureLimitter& Limits() { return *GlobalGameObjects::PastureLimitter(); }
    static WorldConstraints& World() { return *GlobalGameObjects::WorldConstraints(); }
    static int Wood() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Wood); }
    static void SetWood(int amount)
    {
        // Uses up whatever is there, so the result doesn't depend on what the pasture started
        // with. With 30 pieces in store, SetWood(12) goes from 30 to 0 to 12.
        GlobalGameObjects::ResourceManager()->UseResource(Resource::Wood, Wood(), false);
        GlobalGameObjects::ResourceManager()->AddResource(Resource::Wood, amount, false);
    }
    static int MaxSheep() { return GlobalGameObjects::FlockManager()->maxSheep(); }

    // How many posts stand near the line.
    static int PostsAt(float x)
    {
        // Compares x alone, so a whole row counts whatever its depth. The margin of 0.3 is far
        // below the 2.5 between two lines, so posts of a neighbouring line don't slip in.
        const auto posts = ObjectPool::GetInstance().GetObjectsInPasture(kPropPastureLimitter);
        return static_cast<int>(std::ranges::count_if(posts, [&](const SceneObject* post) { return std::abs(post->transform()->position().x - x) < 0.3f; }));
    }
    static SceneObject* SignAt(float x)
    {
        // A sign has to stand within 0.01 of the line, so one that is still on its way isn't
        // found. Null also serves as the answer that nothing is offered there.
        for (SceneObject* sign : ObjectPool::GetInstance().GetObjectsInPasture(kPropIncreasePastureSign))
            if (std::abs(sign->transform()->position().x - x) < 0.01f)
                return sign;
        return nullptr;
    }
    // Gives up after 10 and marks the test as failed, but lets it run on, since this is an EXPECT.
    void WaitForFence() { EXPECT_TRUE(player.WaitUntil([] { return !Limits().PastureGetsUpdated(); }, 10)); }
};
}

TEST_F(PastureLimitsTest, ThePlayerBuysLandAndKeepsIt)
{
    GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Game);
    EXPECT_EQ(PostsAt(10), 6);
    EXPECT_EQ(PostsAt(-10), 6);
    EXPECT_EQ(MaxSheep(), 5);
    // Read before the purchase, because afterwards the side is one step further.
    const int price = Limits().GetPriceForUpgrade(Side::kSideRight)[0].amount;
    SetWood(12);
    GlobalGameObjects::CameraController()->SetPosition({ 8, 5.25f, -12.5f });
    player.Frames(3);
    ASSERT_TRUE(SignAt(10));
    player.Tap(SignAt(10));
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::IsOpenWith<PopupQueue::PopupIncreasePastureParameters>(); }, 2));
    player.Wait(1);
    player.Tap(Scenes::Named("ButtonYes"));
    ASSERT_TRUE(player.WaitUntil([] { return Limits().PastureGetsUpdated(); }, 2));
    EXPECT_EQ(Wood(), 12 - price);
    // Limit and flock have grown already, although the posts are still moving: one step takes the
    // line from 10 to 12.5 and the room from 5 sheep to 7.
    EXPECT_EQ(World().worldMax.x, 12.5f);
    EXPECT_EQ(MaxSheep(), 7);
    // A known amount, so that a payment for the second try would show.
    SetWood(15);
    Limits().TryToIncreasePasture(Side::kSideRight);            // not while the fence still moves
    EXPECT_EQ(Wood(), 15);
    WaitForFence();
    // The row has moved as a whole: six posts at the new line, none left at 10, and the left side
    // untouched.
    EXPECT_EQ(PostsAt(12.5f), 6);
    EXPECT_EQ(PostsAt(10), 0);
    EXPECT_EQ(PostsAt(-10), 6);
    ASSERT_TRUE(SignAt(12.5f));
    EXPECT_EQ(SignAt(12.5f)->transform()->localScale(), Vector3::one());

    player.Restart();
    WaitForPasture();
    EXPECT_EQ(World().worldMax.x, 12.5f);
    EXPECT_EQ(MaxSheep(), 7);
    EXPECT_EQ(PostsAt(12.5f), 6);
    // Posts that the restart had left elsewhere would escape PostsAt, but not this total: two rows
    // of six, and one sign a side.
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(kPropPastureLimitter), 12);
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(kPropIncreasePastureSign), 2);
}

TEST_F(PastureLimitsTest, WhatIsOverBoughtLandIsStillThereAtTheNextStart)
{
    // With false as second argument a step is done when the call returns, so worldMax can be read
    // straight after the loop. Seven steps lead from 10 to the last line at 27.5, which puts x at
    // 25.5, far outside the first fence.
    while (Limits().CanIncreasePasture(Side::kSideRight))
        Limits().IncreasePasture(Side::kSideRight, false);
    const float x = World().worldMax.x - 2;
    constexpr int kSize = 77;                                   // like no other's
    SceneObject* cloud = GlobalGameObjects::CloudMaster()->CreateCloud({ x, World().GetCloudLayerHeight(5), 5 }, kSize);
    // Else the cloud would drift during the waits.
    cloud->Get<Cloud::CloudDrifting>()->SetVelocity(0);
    ObjectPool::Spawn(kDefaultResourceStarFlying, Vector3(x, 0, 4));
    player.Wait(2);

    player.Restart();
    WaitForPasture();
    const auto clouds = ObjectPool::GetInstance().GetObjectsInPasture(kCloudCloud);
    // Other clouds may be about, so the odd size picks out this one. Exactly 1 also rules out a
    // copy.
    EXPECT_EQ(std::ranges::count_if(clouds, [](const SceneObject* each) { return each->Get<Cloud::CloudData>()->size == kSize; }), 1);
    const auto stars = ObjectPool::GetInstance().GetObjectsInPasture(kDefaultResourceStarFlying);
    // Has to stop the test on failure, because front() of an empty list is undefined.
    ASSERT_EQ(stars.size(), 1u);
    EXPECT_NEAR(stars.front()->transform()->position().x, x, 0.1f);
}

// A damaged save, or one of another game: what is missing is 0, and nothing else is lost with it.
TEST_F(PastureLimitsTest, SavedStepsAreTakenAsFarAsTheyGo)
{
    // A saved n puts the line at 12.5 + 2.5 * n, so 2||1 gives -17.5 on the left and 15 on the
    // right, and a missing number counts as 0. Numbers out of range stop at its ends: the largest
    // int gives 27.5, as n = 6 would, and the smallest gives 10, as n = -1 would.
    const struct
    {
        const char* saved;
        float left;
        float right;
    } cases[] = {
        { "kFarm,2||1\n", -17.5f, 15 },
        { "kFarm,||\n", -12.5f, 12.5f },
        { "kFarm,2||\n", -17.5f, 12.5f },
        { "kMoon,3||3\nkFarm,2||1\n", -17.5f, 15 },
        { "kFarm,2147483647||-2147483648\n", -27.5f, 10 },
    };
    for (const auto& [saved, left, right] : cases)
    {
        // The text goes into the saved field first; OnEnvironmentChanged then sets the limits by
        // it, so the order matters.
        Limits().classInfo().FindSaved("CurrentLimitsPerEnvironment")->read(Limits(), saved);
        GlobalGameObjects::EnvironmentsManager()->OnEnvironmentChanged(false);
        EXPECT_EQ(World().worldMin.x, left) << saved;
        EXPECT_EQ(World().worldMax.x, right) << saved;
    }
}

TEST_F(PastureLimitsTest, BehindTheLastStepNothingIsSold)
{
    // Raises the limit before filling the store, so that there is room for the wood, and lets the
    // fence arrive before asking for the next step.
    while (Limits().CanIncreasePasture(Side::kSideLeft))
    {
        GlobalGameObjects::ResourceManager()->IncreaseLimit(Resource::Wood);
        SetWood(100);
        Limits().IncreasePastureSize(Side::kSideLeft);
        WaitForFence();
    }
    EXPECT_EQ(PostsAt(World().worldMin.x), 6);
    // The last line keeps its posts but loses its sign, while the right side, still at 10, goes on
    // offering.
    EXPECT_FALSE(SignAt(World().worldMin.x));
    EXPECT_TRUE(SignAt(10));
    const int wood = Wood();
    Limits().IncreasePastureSize(Side::kSideLeft);
    EXPECT_EQ(Wood(), wood);
    // Asks about both sides together. The left is at its end already, so steps to the right are
    // enough to end the loop.
    while (Limits().CanIncreasePasture())
        Limits().IncreasePasture(Side::kSideRight, false);
    EXPECT_EQ(MaxSheep(), Limits().GetNumberOfMaxSheepForMaxPasture());
    EXPECT_FALSE(Limits().signsVisible());
}

TEST_F(PastureLimitsTest, AnOfferStaysBesideTheThingThatHasNoRoom)
{
    GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Game);
    SceneObject* stone = ObjectPool::Spawn(kPropStone, Vector3(-4, 0, 3));
    Limits().OpenPastureIncreasePopup(Side::kSideRight, stone);
    player.Wait(1);
    ASSERT_TRUE(PopupQueue::GetCurrentPopup());
    // Measured anew at each call: positive while the popup is to the right of the stone, negative
    // when it is to the left.
    const auto distance = [&] { return player.PlaceOf(Scenes::Named("GraphicsRoot")).x - player.PlaceOf(stone).x; };
    EXPECT_GT(distance(), 200);
    // The stone crosses from the left half to the right, so the popup has to change sides.
    stone->transform()->setPosition({ 4, 0, 3 });
    player.Frames(2);
    EXPECT_LT(distance(), -200);
    ObjectPool::GetInstance().TryToPoolObject(stone, true);
    player.Wait(1);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());
}

TEST_F(PastureLimitsTest, WhoTapsTheSignWhileSomebodySpeaksIsAskedOnce)
{
    auto words = std::make_shared<PopupQueue::PopupSpeechbubbleParameters>();
    words->Target = ObjectPool::Spawn(kPropStone, Vector3(0, 0, 3));
    PopupQueue::CreatePopup<PopupSpeechbubble>(words);
    player.Wait(1);
    ASSERT_TRUE(PopupQueue::GetCurrentPopup());
    // The speech bubble is still open, so the offer has to wait. If each tap were queued, two more
    // would follow the one that is closed below.
    for (int tap = 0; tap < 3; ++tap)
        Limits().OpenPastureIncreasePopup(Side::kSideRight);
    PopupQueue::CloseCurrentPopup();
    player.Wait(1);
    ASSERT_TRUE(PopupQueue::IsOpenWith<PopupQueue::PopupIncreasePastureParameters>());
    PopupQueue::CloseCurrentPopup();
    player.Wait(2);
    EXPECT_FALSE(PopupQueue::IsOpenWith<PopupQueue::PopupIncreasePastureParameters>());
}

// Every environment has a pasture of its own; what stands outside waits.
TEST_F(PastureLimitsTest, AThingOutsideTheFenceWaitsForIt)
{
    // The environment is set first, so that OnEnvironmentChanged finds the new one when it applies
    // the limits.
    const auto moveTo = [](Environments environment) {
        GlobalGameObjects::EnvironmentsManager()->SetCurrentEnvironment(environment);
        GlobalGameObjects::EnvironmentsManager()->OnEnvironmentChanged(false);
    };
    // Two steps from 10 bring the line to 15, which takes in the stone at 13, while a line at 12.5
    // leaves it outside. The test turns on that gap.
    for (int i = 0; i < 2; ++i)
        Limits().IncreasePasture(Side::kSideRight, false);
    SceneObject* stone = ObjectPool::Spawn(kPropStone, Vector3(13, 0, 3));
    ASSERT_TRUE(stone);
    int unlocks = 0;
    stone->Get<PastureLimitCheck>()->OnUnlock.Add([&] { ++unlocks; });
    EXPECT_TRUE(stone->Get<Item>()->enabled());

    Limits().IncreasePasture(Side::kSideRight, true);           // cut short by the move
    player.Wait(1);
    moveTo(Environments::kPirate);
    EXPECT_EQ(World().worldMax.x, 12.5f);
    EXPECT_EQ(MaxSheep(), 7);
    EXPECT_EQ(PostsAt(12.5f), 6);
    // The move interrupted a fence in motion, and whatever size its posts had then must not be
    // carried over.
    for (const SceneObject* post : ObjectPool::GetInstance().GetObjectsInPasture(kPropPastureLimitter))
        EXPECT_EQ(post->transform()->localScale(), Vector3::one());
    EXPECT_FALSE(stone->Get<Item>()->enabled());

    Limits().IncreasePasture(Side::kSideRight, false);
    EXPECT_TRUE(stone->Get<Item>()->enabled());
    Limits().IncreasePasture(Side::kSideRight, false);
    // The line passes the stone between 12.5 and 15. The step to 17.5 changes nothing for a stone
    // that is inside already, so the count stays at 1.
    EXPECT_EQ(unlocks, 1);
    moveTo(Environments::kFarm);
    // The farm had three steps from 10, and the one that was cut short counts in full.
    EXPECT_EQ(World().worldMax.x, 17.5f);
}

TEST_F(PastureLimitsTest, OneNumberIsTheLeftSide)
{
    // Without the separator there is a single number: the left goes to -12.5 - 2 * 2.5 = -17.5,
    // and the right counts as 0.
    ClassInfo::Of<PastureLimitter>().FindSaved("CurrentLimitsPerEnvironment")->read(Limits(), "kFarm,2\n");
    Limits().OnLoad(AttributeKinds::All());
    EXPECT_EQ(World().worldMin.x, -17.5f);
    EXPECT_EQ(World().worldMax.x, 12.5f);
}

TEST_F(PastureLimitsTest, ADamagedSaveMakesNoEndlessPasture)
{
    // The left stays at -12.5 in both cases, so a bad number on one side doesn't spoil the other.
    struct { const char* saved; float right; } cases[] = { { "kFarm,0||2147483647\n", 27.5f }, { "kFarm,0||-7\n", 10 } };
    for (const auto& c : cases)
    {
        ClassInfo::Of<PastureLimitter>().FindSaved("CurrentLimitsPerEnvironment")->read(Limits(), c.saved);
        Limits().OnLoad(AttributeKinds::All());
        EXPECT_EQ(World().worldMin.x, -12.5f) << c.saved;
        EXPECT_EQ(World().worldMax.x, c.right) << c.saved;
    }
}

TEST_F(PastureLimitsTest, AWideScreenSeesNoEndOfTheGround)
{
    // 99 is more than there are steps, so both sides go to their last line and the ground is
    // measured against the widest pasture.
    ClassInfo::Of<PastureLimitter>().FindSaved("CurrentLimitsPerEnvironment")->read(Limits(), "kFarm,99||99\n");
    Limits().OnLoad(AttributeKinds::All());
    constexpr float kHorizon = 48;                              // from the camera
    // Distance times the tangent of half the angle is half the height of the view, and 21 / 9
    // turns it into half the width of a very wide screen. The product runs from left to right in
    // float; 21 / 9 in brackets would be cut down to 2.
    const float halfOfView = kHorizon * std::tan(Camera::Game()->fieldOfView() / 2 * Maths::kDegreesToRadians) * 21 / 9;
    EXPECT_GT(World().groundMax.x, World().worldMax.x + halfOfView + 2);
    constexpr float kMenu = -41;                                // the main menu looks at the left part of it, from further away
    // The view widens with the distance, so from 66 it is 66 / 48 = 1.375 times as wide as at the
    // horizon above.
    EXPECT_LT(World().groundMin.x, kMenu - halfOfView * 66 / kHorizon - 2);
}
