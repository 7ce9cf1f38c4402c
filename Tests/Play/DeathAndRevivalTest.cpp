// A sheep dies: it becomes a cloud, and its tombstone brings it back.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Animation/SheepAnimationController.h"
#include "Scripts/Items/Tombstone.h"
#include "Scripts/Items/TombstoneManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Hats.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/StateDying.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateRevive.h"
#include "Tests/Play/CalmSky.h"

#include <set>

using enum ObjectPool::ObjectType;
using WoolSize = WoolSizeController::WoolSize;

namespace
{
// Plays the death and revival of sheep from start to end: a sheep is killed, the pool is watched
// for the cloud and the tombstone this leaves, and the stone is tapped to buy the sheep back.
// Nothing happens at once, so the helpers act first and then let the game run until a condition
// holds or the time is up. The pool is the shared state: stones and clouds are counted there
// afresh on each call, so what one round leaves behind would be counted in the next. Reviving
// needs an empty flock and a finished death.
class DeathAndRevivalTest : public CalmSkyTest
{
protected:
    // Sets the health far below zero and returns at once. The death itself runs in the frames that
    // follow, so callers must wait for the state or the stone they need.
    static void Kill(FlockSheep& sheep) { sheep.health.setValue(-100); }
    void KillAndWait(FlockSheep& sheep)
    {
        // Older stones may still lie in the pasture. Counted beforehand, they can't be taken for
        // the new one: with 3 stones there, the wait ends at the 4th.
        const size_t before = Stones().size();
        Kill(sheep);
        // Both must hold: the stone stands and the body is back in the pool. A timeout is noted as
        // a failure, but the test goes on.
        EXPECT_TRUE(player.WaitUntil([&] { return Stones().size() > before && sheep.object()->isParked(); }, 8));
    }
    static std::vector<Tombstone*> Stones()
    {
        std::vector<Tombstone*> stones;
        // The list is ordered by type, not by age: the special stones come after the plain ones,
        // so the last entry need not be the newest stone.
        for (const ObjectPool::ObjectType type : { kPropTombstone, kPropTombstoneSpecial })
            for (SceneObject* object : Pool().GetObjectsInPasture(type))
                stones.push_back(object->Get<Tombstone>());
        return stones;
    }
    static int Gems() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); }
    void Revive(const Tombstone& stone)
    {
        // The tap opens the question, which needs a moment before its button can be found and
        // pressed.
        player.Tap(stone.object());
        player.Wait(1);
        player.Tap(Scenes::Named("ButtonYes"));
        // Waits for exactly one sheep, so the flock must be empty when this is called. A failed
        // ASSERT leaves this helper but not the test that called it.
        ASSERT_TRUE(player.WaitUntil([] { return Flock().size() == 1; }, 3));
    }
};
}

TEST_F(DeathAndRevivalTest, ADeadSheepBecomesACloudAsDarkAsItsWool)
{
    // The bounds are inclusive. A white sheep may give 8 or 9, a yellow one 8 to 19, a black one
    // exactly 32.
    struct { SheepColor color; int smallest; int largest; } cases[] = { { SheepColor::kWhite, 8, 9 }, { SheepColor::kYellow, 8, 19 }, { SheepColor::kBlack, 32, 32 } };
    for (const auto& c : cases)
    {
        FlockSheep& sheep = NewSheep({ 0, 0, 5 });
        sheep.Get<BaseAnimationController>()->SetSheepColor(c.color, true);
        Kill(sheep);
        ASSERT_TRUE(player.WaitUntil([&] { return StateOf(sheep).Is<StateDying>(); }, 3));
        // A dying sheep has already left the flock, while its cloud is still to come. The zero on
        // the next line also shows that the last round's cloud is gone.
        EXPECT_TRUE(Flock().empty());
        EXPECT_EQ(Pool().GetObjectCount(kCloudCloud), 0);
        ASSERT_TRUE(player.WaitUntil([&] { return Pool().GetObjectCount(kCloudCloud) == 1; }, 10));
        EXPECT_TRUE(sheep.object()->isParked());
        SceneObject* cloud = Pool().GetObjectsInPasture(kCloudCloud).front();
        const int size = cloud->Get<Cloud::CloudData>()->size;
        EXPECT_TRUE(c.smallest <= size && size <= c.largest) << size;
        // Without this the next round would start with one cloud, and its check for zero would
        // fail.
        Pool().TryToPoolObject(cloud, true);
    }
}

TEST_F(DeathAndRevivalTest, ADyingSheepLiesOnTheGroundHoweverMuchWoolItHas)
{
    // The two ends of the range: a naked body and the thickest wool both have to touch the ground.
    for (const WoolSize size : { WoolSize::kSizeNone, WoolSize::kSizeMaximum })
    {
        const FlockSheep& sheep = NewSheep({ 0, 0, 5 });
        sheep.Get<WoolSizeController>()->SetWoolSize(size, false);
        // Goes straight into dying, without touching the health.
        MindOf(sheep).StartNewPlanWithState(ClassInfo::Of<StateDying>());
        player.Wait(2.2f);
        // Starts well above the ground. If no part were enabled it would stay 10, and the check
        // below would fail instead of passing on nothing.
        float lowest = 10;
        // Disabled parts are skipped, as they have bounds too though nobody sees them.
        for (const SpriteRenderer* part : sheep.object()->Only<SheepPartBody>()->object()->AllInChildren<SpriteRenderer>())
            if (part->enabled())
                lowest = std::min(lowest, part->bounds().min().y);
        EXPECT_NEAR(lowest, sheep.transform()->position().y, 0.01f);
        // Lets this death run on before the next sheep appears at the same place.
        player.Wait(5);
    }
}

TEST_F(DeathAndRevivalTest, ATombstoneGivesBackTheSheepForMoreGemsEachTime)
{
    // A pointer, not a reference, because it's set anew to the sheep in the flock after each
    // revival.
    FlockSheep* sheep = &NewSheep({ 1, 0, 4 });
    const std::string name = sheep->Name();
    auto* look = sheep->Get<BaseAnimationController>();
    look->SetSheepColor(SheepColor::kBeige, true);
    look->SetHatSprite(HatSpriteProvider::Hat::kHatBeret, AnimatedSprite::HatType::kHat);
    sheep->Get<WoolSizeController>()->SetWoolSize(WoolSize::kSizeBig, false);
    // The price rises by 10 with each death until it stays at 25; the fourth round is there to
    // show that it stops.
    for (const int price : { 5, 15, 25, 25 })
    {
        // 30 covers the highest price, so no round fails for want of gems.
        GlobalGameObjects::ResourceManager()->AddResource(Resource::Gem, 30, false);
        const int gems = Gems();
        KillAndWait(*sheep);
        // This holds in later rounds because the stone of the round before has vanished, which is
        // checked at the end of the loop.
        ASSERT_EQ(Stones().size(), 1u);
        const Tombstone& stone = *Stones().front();
        EXPECT_EQ(stone.sheepName, name);
        EXPECT_EQ(stone.GetReviveCosts(), price);
        player.Wait(1);
        Revive(stone);
        EXPECT_EQ(Gems(), gems - price);

        // It's complete from the first moment on: the game may be saved now.
        sheep = Flock().front();
        // Belongs to the sheep object, so it has to be fetched again along with it.
        look = sheep->Get<BaseAnimationController>();
        EXPECT_TRUE(StateOf(*sheep).Is<StateRevive>());
        EXPECT_EQ(sheep->Name(), name);
        EXPECT_EQ(look->GetWoolColorType(), SheepColor::kBeige);
        EXPECT_EQ(look->GetHatSprite(), HatSpriteProvider::Hat::kHatBeret);
        EXPECT_EQ(sheep->GetWoolSize(), WoolSize::kSizeBig);
        player.Tap(stone.object());                             // once is enough
        // The second tap on the stone must not disturb the revival: the sheep still goes on from
        // reviving to falling.
        ASSERT_TRUE(player.WaitUntil([&] { return StateOf(*sheep).Is<StateFalling>(); }, 3));
        player.Wait(6);
        EXPECT_LT(sheep->Get<SheepMover>()->groundDistance(), 0.1f);
        EXPECT_TRUE(Stones().empty());
        EXPECT_EQ(Pool().GetObjectCount(kPropResurrection), 0);
    }
}

TEST_F(DeathAndRevivalTest, ALambComesBackGrownUp)
{
    FlockSheep& lamb = NewLamb();
    MindOf(lamb).StartNewPlanWithState(ClassInfo::Of<StateDying>());        // they don't die by themselves
    player.Wait(0.1f);
    EXPECT_TRUE(Sound::Playing("BabyVocals_death").IsPlaying());
    player.Wait(5);
    ASSERT_EQ(Stones().size(), 1u);
    Revive(*Stones().front());
    EXPECT_FALSE(Flock().front()->IsBaby());
    // The dead lamb is still asked for its name, though it has left the flock.
    EXPECT_EQ(Flock().front()->Name(), lamb.Name());
}

TEST_F(DeathAndRevivalTest, ASheepComesDownAlsoWhenItsTombstoneWasLeftInAnotherLand)
{
    KillAndWait(NewSheep());
    player.Wait(1);
    Revive(*Stones().front());
    // Takes the stone away while the sheep is still being revived, as Revive() returns as soon as
    // the flock has one member.
    Pool().TryToPoolObject(Stones().front()->object(), true);
    const FlockSheep& sheep = *Flock().front();
    EXPECT_TRUE(player.WaitUntil([&] { return !StateOf(sheep).Is<StateRevive>() && sheep.Get<SheepMover>()->groundDistance() < 0.1f; }, 8));
}

TEST_F(DeathAndRevivalTest, AFullFlockTakesNobodyBack)
{
    KillAndWait(NewSheep());
    player.Wait(1);
    // The flock is empty after the death, so a limit of 0 makes it full without any other sheep.
    GlobalGameObjects::FlockManager()->setMaxSheep(0);
    player.Tap(Stones().front()->object());
    player.Wait(1);
    EXPECT_FALSE(PopupQueue::IsOpenWith<PopupQueue::PopupYesNoPriceTextParameters>());
    // The refused stone stays, so the sheep isn't lost.
    EXPECT_EQ(Stones().size(), 1u);
}

TEST_F(DeathAndRevivalTest, TombstonesLookDifferentAndKeepTheirDistance)
{
    // A set, so a look met twice counts once. The type belongs to the key because both kinds of
    // stone number their variations.
    std::set<std::pair<ObjectPool::ObjectType, int>> looks;
    const auto* manager = GlobalGameObjects::TombstoneManager();
    for (int i = 0; i < 10; ++i)                                // one more than there are looks
    {
        KillAndWait(NewSheep({ 0, 0, 5 }));
        const auto* mark = Stones().back()->Get<SaveGameObjectPool>();
        looks.insert({ mark->type, mark->variation });
    }
    // Goes through all the stones again, since the last entry taken in the loop above need not
    // have been the newest.
    for (const Tombstone* stone : Stones())
    {
        const auto* mark = stone->Get<SaveGameObjectPool>();
        looks.insert({ mark->type, mark->variation });
        EXPECT_TRUE(GlobalGameObjects::WorldConstraints()->IsInWorldBounds(stone->transform()->position()));
        // A stone is at distance 0 from itself, so it's left out of the comparison.
        for (const Tombstone* other : Stones())
            EXPECT_TRUE(other == stone || Distance(stone->transform()->position(), other->transform()->position()) > 0.7f);
    }
    EXPECT_EQ(looks.size(), 9u);
    // -1 means that no look is free, here for both kinds of stone.
    EXPECT_EQ(manager->GetAvailableVariant(), -1);
    EXPECT_EQ(manager->GetAvailableSpecialVariant(), -1);

    // Stones() returns a list of its own, so pooling the stones doesn't upset the loop over it.
    for (Tombstone* stone : Stones())
        Pool().TryToPoolObject(stone->object(), true);
    EXPECT_NE(manager->GetAvailableVariant(), -1);
}
