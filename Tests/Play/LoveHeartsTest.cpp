// Love hearts, and the lambs that clouds make of them.

#include "Engine/Core/ClassData.h"
#include "Engine/Graphics/Renderer.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Sheep/LoveHeartController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Tests/Play/CalmSky.h"

using enum ObjectPool::ObjectType;

namespace
{
// Brings hearts and clouds together under a calm sky. NewHeart() and NewCloud() put them at the
// same depth, DragToHeart() moves a cloud with a finger, and the counts of the object pool tell
// what has become of them.
class LoveHeartsTest : public CalmSkyTest
{
protected:
    // The height of the clouds depends on the depth z, so a heart that moves to the front has to
    // change its height too.
    static float SkyAt(float z) { return GlobalGameObjects::WorldConstraints()->GetCloudLayerHeight(z); }
    static SceneObject* NewCloud(float x, int size) { return GlobalGameObjects::CloudMaster()->CreateCloud({ x, SkyAt(5), 5 }, size); }

    // One that has arrived among the clouds.
    LoveHeartController& NewHeart(bool waitsForEver = true)
    {
        auto* heart = ObjectPool::Spawn(kSheepHeart, Vector3(0, 1, 5))->Get<LoveHeartController>();
        // By default the heart doesn't dissolve, so a test can take its time with it.
        heart->autoRemove = !waitsForEver;
        EXPECT_TRUE(player.WaitUntil([&] { return heart->transform()->position().y > SkyAt(5) - 0.011f; }, 5));
        return *heart;
    }
    // beside is an offset on the screen, not in the world: the cloud is let go that far from the
    // heart's middle.
    void DragToHeart(const SceneObject* cloud, const LoveHeartController& heart, Vector2 beside = {})
    {
        player.Frames(2);
        player.Drag(player.PlaceOf(cloud), player.PlaceOf(heart.object()) + beside, 0.7f);
    }
    // One enabled renderer is enough, so a lamb counts as hidden only if all its parts are off.
    static bool IsSeen(const FlockSheep& sheep)
    {
        return std::ranges::any_of(sheep.object()->AllInChildren<Renderer>(), [](const Renderer* part) { return part->enabled(); });
    }
};
}

TEST_F(LoveHeartsTest, ACloudThatIsBroughtToOneBecomesALamb)
{
    struct { int cloud; SheepColor color; Vector2 beside; } cases[] = {
        { 5, SheepColor::kWhite, {} }, { 5, SheepColor::kWhite, { 25, -40 } },          // covers only a part of it, further in front
        { 20, SheepColor::kBrightGrey, {} }, { 40, SheepColor::kBlack, {} },
    };
    // Lambs of earlier cases stay in the flock, so each case waits for one more and takes the one
    // at the next position: 0 for the first, 1 for the second.
    size_t lambs = 0;
    for (const auto& c : cases)
    {
        const LoveHeartController& heart = NewHeart();
        DragToHeart(NewCloud(-2.5f, c.cloud), heart, c.beside);
        ASSERT_TRUE(player.WaitUntil([&] { return Flock().size() > lambs; }, 1)) << c.cloud;
        FlockSheep& lamb = *Flock()[lambs++];
        int waiting = 0;
        // The lamb is in the flock before it can be seen. Until it falls it has to stay hidden and
        // high up, and the count of more than 10 frames shows that there was such a time. The
        // limit of 100 ends the loop if it never falls.
        for (; !StateOf(lamb).Is<StateFalling>() && waiting < 100; ++waiting)
        {
            ASSERT_FALSE(IsSeen(lamb)) << waiting;
            ASSERT_GT(lamb.transform()->position().y, 3);
            player.Frames(1);
        }
        EXPECT_GT(waiting, 10);
        EXPECT_TRUE(IsSeen(lamb));
        // Cloud and heart are both used up, and the heart hasn't left petals as one that dissolves
        // does.
        EXPECT_EQ(Pool().GetObjectCount(kCloudCloud), 0);
        EXPECT_EQ(Pool().GetObjectCount(kSheepHeart), 0);
        EXPECT_EQ(Pool().GetObjectCount(kDefaultResourcePetal), 0);
        EXPECT_EQ(Pool().GetObjectCount(kSheepBabyBirth), 0);
        EXPECT_EQ(lamb.Get<BaseAnimationController>()->GetWoolColorType(), c.color);
        player.Wait(4);
        EXPECT_TRUE(lamb.Get<SheepMover>()->isGrounded());
        // Once it has landed, the player can take hold of it.
        EXPECT_TRUE(StateOf(lamb).GetCurrentState()->CanBeAborted(ISheepState::AbortType::kAbortByInput));
    }
}

TEST_F(LoveHeartsTest, OneThatIsLeftAloneBecomesPetals)
{
    SceneObject* heart = NewHeart(false).object();
    NewCloud(0.5f, 5);                                          // nobody holds it
    // It dissolves between 2.8 and 3.3 seconds after its arrival. The cloud half a unit away makes
    // no lamb of it, since no finger holds either.
    player.Wait(2.8f);
    EXPECT_EQ(Pool().GetObjectCount(kDefaultResourcePetal), 0);
    player.Wait(0.5f);
    EXPECT_EQ(Pool().GetObjectCount(kDefaultResourcePetal), LoveHeartController::PETALS_ON_DISSOLVE);
    EXPECT_EQ(Pool().GetObjectCount(kSheepHeart), 0);
    EXPECT_EQ(Pool().GetObjectCount(kCloudCloud), 1);

    // The next one in its place is as new.
    while (ObjectPool::Spawn(kSheepHeart, Vector3(0, 1, 2)) != heart)
        ASSERT_LT(Pool().GetObjectCount(kSheepHeart), 100);
    EXPECT_EQ(heart->transform()->localScale(), Vector3::one());
    player.Wait(5);
    // It has to rise to the sky above its new place at z 2, not to the height it had at z 5.
    EXPECT_NEAR(heart->transform()->position().y, SkyAt(2), 0.011f);
}

TEST_F(LoveHeartsTest, OneThatIsCarriedToTheFrontStaysAmongTheCloudsThere)
{
    const LoveHeartController& heart = NewHeart();
    const Vector2 place = player.PlaceOf(heart.object());
    // Down on the screen is towards the front: the heart starts at z 5 and has to end below 4.
    player.Drag(place, place - Vector2(0, 90));
    player.Wait(3);
    const Vector3 position = heart.transform()->position();
    EXPECT_LT(position.z, 4);
    EXPECT_NEAR(position.y, SkyAt(position.z), 0.011f);
}

TEST_F(LoveHeartsTest, ADamagedSaveDoesNotKeepOneForEver)
{
    // A height that is never reached, or a time that never runs out, would keep the heart. Both
    // values are read as from a save, once far too large and once far too small, and it still has
    // to go within 8 seconds.
    for (const char* number : { "1e9", "-1e9" })
    {
        LoveHeartController& heart = NewHeart(false);
        for (const char* property : { "destinationHeight", "timeToRemove" })
            ClassInfo::Of<LoveHeartController>().FindSaved(property)->read(heart, number);
        EXPECT_TRUE(player.WaitUntil([] { return Pool().GetObjectCount(kSheepHeart) == 0; }, 8)) << number;
    }
}

TEST_F(LoveHeartsTest, AHeldOnePullsTheNearestCloud)
{
    const LoveHeartController& heart = NewHeart();
    const SceneObject* near = NewCloud(3, 5);
    const SceneObject* far = NewCloud(-4.5f, 5);
    player.Frames(2);
    ScriptedInput::PressFinger(0, player.PlaceOf(heart.object()));
    player.Frames(3);
    ASSERT_TRUE(heart.Get<InputHandler>()->HasUserInput());
    const auto distance = [&](const SceneObject* cloud) { return (cloud->transform()->position() - heart.transform()->position()).magnitude(); };
    const float before = distance(near);
    // The pull fades with the square of the distance and ends at 4. At a distance of 3 it's 1 -
    // 9/16, about 0.44, so the cloud comes about 0.044 nearer in a tenth of a second. The other
    // one is 4.5 away and stays where it is.
    const float pull = 1 - before * before / 16;
    player.Wait(0.1f);
    EXPECT_NEAR(before - distance(near), 0.1f * pull, 0.01f);
    EXPECT_NEAR(far->transform()->position().x, -4.5f, 0.001f);
    // The finger stays down until the cloud has come all the way, since the pull needs a held
    // heart.
    EXPECT_TRUE(player.WaitUntil([&] { return Flock().size() == 1; }, 10));
    ScriptedInput::LiftFinger(0);
}

TEST_F(LoveHeartsTest, AFullFlockGetsNoLambAndThePlayerIsToldOnce)
{
    NewSheep();
    GlobalGameObjects::FlockManager()->setMaxSheep(1);
    const LoveHeartController& heart = NewHeart();
    const SceneObject* cloud = NewCloud(-2.5f, 5);
    // Waits up to 2 seconds for a popup, so a false answer means that none came in all that time.
    const auto isTold = [&] { return player.WaitUntil([] { return PopupQueue::GetCurrentPopup() != nullptr; }, 2); };
    DragToHeart(cloud, heart);
    ASSERT_TRUE(isTold());
    PopupQueue::CloseCurrentPopup();
    // The cloud still lies at the heart here, which alone must not bring the message again.
    player.Wait(3);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());

    const Vector2 place = player.PlaceOf(cloud);
    player.Drag(place, place - Vector2(250, 0));
    EXPECT_FALSE(isTold()) << "it's only carried away";
    // Bringing it anew is a new attempt, so the player is told again.
    DragToHeart(cloud, heart);
    EXPECT_TRUE(isTold());
    PopupQueue::CloseCurrentPopup();
    EXPECT_EQ(Flock().size(), 1u);
    // Heart and cloud are both kept for when there's room in the flock.
    EXPECT_TRUE(heart.object()->active());
    EXPECT_EQ(Pool().GetObjectCount(kCloudCloud), 1);
}

TEST_F(LoveHeartsTest, ALambWhoseBirthIsCutShortIsThereAllTheSame)
{
    DragToHeart(NewCloud(-2.5f, 5), NewHeart());
    ASSERT_TRUE(player.WaitUntil([] { return Flock().size() == 1; }, 1));
    player.Frames(10);
    // Takes away the birth while it's still going on. The lamb is hidden until then, so it would
    // stay so for ever if only the end of the birth could show it.
    Pool().TryToPoolObject(Pool().GetObjectsInPasture(kSheepBabyBirth).front(), true);
    player.Wait(4);
    EXPECT_TRUE(IsSeen(*Flock()[0]));
    EXPECT_TRUE(Flock()[0]->Get<SheepMover>()->isGrounded());
}
