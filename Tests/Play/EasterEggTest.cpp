// Painted eggs: when they hide, how they are found, and how they break.

#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/TossableItem.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/World/EasterEgg.h"
#include "Scripts/World/EasterEggManager.h"
#include "Scripts/World/EasterEggSpawner.h"
#include "Scripts/World/PhysicObject.h"
#include "Tests/Play/LivingPasture.h"

using enum ObjectPool::ObjectType;

namespace
{
// Plays with eggs in baskets, trees and behind stones, on a pasture where it is Easter and the
// player's level is high enough. A spawner hides eggs in its slots until it is tapped or removed;
// the manager decides by date and level whether one may hide, and limits how many there are. Tests
// either call the manager's SpawnEgg or fill a spawner directly with ShowEasterEgg, then look at
// the eggs through the object pool. The constructor's state, level and date have to be set before
// the first egg is asked for.
class EasterEggTest : public LivingPastureTest
{
protected:
    EasterEggTest()
    {
        GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Game);
        GlobalGameObjects::PlayerStats()->SetLevel(EasterEggManager::MIN_LEVEL_FOR_EASTER_EGGS);
        // Easter Sunday of that year, so the season is on however the borders are drawn.
        Date::SetNow(Date(2026, 4, 5, 12));
        basket = NewProp(kPropEasterBasket, 0);
    }
    // The height is asked for x and z first, so that the prop stands on the ground instead of at
    // 0.
    static EasterEggSpawner* NewProp(ObjectPool::ObjectType type, float x)
    {
        Vector3 place(x, 0, 3);
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        return ObjectPool::Spawn(type, place)->Get<EasterEggSpawner>();
    }
    static std::vector<SceneObject*> Eggs() { return ObjectPool::GetInstance().GetObjectsInPasture(kPropEasterEgg); }
    static EasterEggManager& Manager() { return *GlobalGameObjects::EasterEggManager(); }

    EasterEggSpawner* basket;                                   // has room for three
};
}

TEST_F(EasterEggTest, EggsHideByThemselvesAroundEaster)
{
    player.Wait(1);
    EXPECT_TRUE(Eggs().empty());
    EXPECT_TRUE(player.WaitUntil([] { return Eggs().size() == 1; }, 31));
    EXPECT_EQ(Manager().GetEggCount(), 1);
    // Two baskets make six slots, one of them taken. Ten more tries must end at the maximum, which
    // therefore can't be above six here.
    NewProp(kPropEasterBasket, 3);
    for (int i = 0; i < 10; ++i)
        Manager().SpawnEgg();
    EXPECT_EQ(static_cast<int>(Eggs().size()), EasterEggManager::MAX_SIMULTANEOUS_EASTER_EGGS);
}

TEST_F(EasterEggTest, NoneHideAtOtherTimesOrForBeginners)
{
    // One condition fails at a time: first the date with a sufficient level, then the level with a
    // good date.
    Date::SetNow(Date(2026, 6, 15));
    Manager().SpawnEgg();
    Date::SetNow(Date(2026, 4, 5));
    GlobalGameObjects::PlayerStats()->SetLevel(3);
    Manager().SpawnEgg();
    EXPECT_TRUE(Eggs().empty());

    // Both days at a border are listed, as a mistake by one day shows there. In 2026 the season
    // runs from March 15 to April 26, three weeks to either side of April 5; in 2016 it is over
    // after April 4.
    const struct { Date date; bool isSeason; } dates[] = { { Date(2026, 3, 14), false }, { Date(2026, 3, 15), true }, { Date(2026, 4, 26), true },
        { Date(2026, 4, 27), false }, { Date(2016, 3, 1), true }, { Date(2016, 4, 4), true }, { Date(2016, 4, 5), false } };
    for (const auto& c : dates)
        EXPECT_EQ(EasterEggManager::IsEasterSeason(c.date), c.isSeason) << c.date.Format("yyyy-MM-dd");
}

TEST_F(EasterEggTest, ATapBringsThemAllOutAndMoreTapsBreakOne)
{
    // ShowEasterEgg returns false once no slot is left, which ends the loop.
    while (basket->ShowEasterEgg()) {}
    ASSERT_EQ(Eggs().size(), 3u);
    EXPECT_EQ(basket->GetEmptySlots(), 0);
    EXPECT_FALSE(Eggs()[0]->Get<TossableItem>()->enabled());
    player.Tap(basket->object());
    player.Wait(2);
    EXPECT_EQ(basket->GetEmptySlots(), 3);
    // Eggs that came out still count, though their slots are empty again.
    EXPECT_EQ(Manager().GetEggCount(), 3);
    for (const SceneObject* egg : Eggs())
    {
        EXPECT_LT(egg->transform()->position().y, 0.35f);
        EXPECT_TRUE(egg->Get<TossableItem>()->enabled());
    }

    Ref<SceneObject> egg = Eggs()[0];
    for (SceneObject* other : Eggs())                           // they may lie before it
        if (other != egg)
            ObjectPool::GetInstance().TryToPoolObject(other, true);
    for (int cracks = 1; cracks <= 3; ++cracks)
    {
        player.Tap(egg);
        player.Wait(0.5f);
        EXPECT_EQ(egg->Get<EasterEgg>()->crackProgress(), cracks);
        EXPECT_TRUE(egg->FindNamed("Crack_" + std::to_string(cracks))->active());
    }
    // The fourth tap breaks it, as the three before left one crack each.
    player.Tap(egg);
    player.Wait(0.1f);
    EXPECT_TRUE(Eggs().empty());
    int pickups = 0;
    // Whichever of the five kinds comes out, the sum has to be one.
    for (const auto type : { kDefaultResourceStarFlying, kDefaultResourcePetal, kDefaultResourceWood, kDefaultResourceWool, kDefaultResourceGem })
        pickups += ObjectPool::GetInstance().GetObjectCount(type);
    EXPECT_EQ(pickups, 1);
}

TEST_F(EasterEggTest, AnEggThatIsSeenCanBeTappedItself)
{
    NewProp(kPropStone, 3)->ShowEasterEgg();
    player.Wait(0.5f);
    player.Press(player.PlaceOf(Eggs()[0]) + Vector2(0, 15), 1);    // where it looks out behind the stone
    EXPECT_EQ(Manager().GetEggCount(), 1);
    EXPECT_LT(Eggs()[0]->transform()->position().z, 2.5f);          // it jumped out and didn't stick to the finger
    player.Wait(0.1f);
    EXPECT_TRUE(Eggs()[0]->Get<TossableItem>()->enabled());
}

TEST_F(EasterEggTest, AFallCracksItTheMoreTheHigherItWas)
{
    int previous = 0;
    for (const float height : { 0.2f, 1.f, 5.f })
    {
        SceneObject* egg = ObjectPool::Spawn(kPropEasterEgg, Vector3(3, height, 3));
        player.Wait(5);
        const int cracks = egg->Get<EasterEgg>()->crackProgress();
        // Equal counts pass, so low falls may both leave it whole; just the highest has to reach
        // three.
        EXPECT_GE(cracks, previous) << height;
        previous = cracks;
    }
    EXPECT_EQ(previous, 3);
}

TEST_F(EasterEggTest, AHiddenEggStaysHidden)
{
    // These go back to the pool before the tree asks for eggs, so that it can get used ones, with
    // whatever turn they had.
    for (int i = 0; i < 3; ++i)                                 // eggs that were used before lie differently
        ObjectPool::Spawn(kPropEasterEgg, Vector3(0, 0, 5));
    player.Wait(1);
    for (SceneObject* egg : Eggs())
        ObjectPool::GetInstance().TryToPoolObject(egg, true);
    EasterEggSpawner* tree = NewProp(kPropBunnyTree, 4);
    std::vector<std::pair<SceneObject*, Vector3>> eggs;
    // Relies on the newest egg being the last in the pool's list.
    while (tree->ShowEasterEgg())
        eggs.emplace_back(Eggs().back(), Eggs().back()->transform()->position());
    ASSERT_EQ(eggs.size(), 3u);
    player.Wait(5);
    for (const auto& [egg, place] : eggs)
        EXPECT_EQ(egg->transform()->position(), place);
}

TEST_F(EasterEggTest, WhatHidesNowhereAnyMoreStaysThere)
{
    EasterEggSpawner* tree = NewProp(kPropBunnyTree, 4);
    while (tree->ShowEasterEgg()) {}
    // Removing the tree must let go of its eggs, or they would hang in the air, untouchable.
    ObjectPool::GetInstance().TryToPoolObject(tree->object(), true);
    player.Wait(2);
    ASSERT_EQ(Eggs().size(), 3u);
    for (const SceneObject* egg : Eggs())
    {
        EXPECT_TRUE(egg->Get<TossableItem>()->enabled());
        EXPECT_LT(egg->transform()->position().y, 0.4f) << "it fell down";
    }
}
