// What the player gets from trees, wells and fires, and how broken ones are repaired.

#include "Engine/Core/Scenes.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Items/FruitTree.h"
#include "Scripts/Items/GrowingObject.h"
#include "Scripts/Items/RandomizableObject.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/LivingPasture.h"

// Tests what trees, wells and fires give, and how worn things are repaired, moved, thrown away and
// saved. New puts a prop straight from the object pool onto the ground; the tests then tap and
// press it like a player, and set its timers and wear directly where waiting would take too long.
// Results are read from the objects in the pasture and the resources held. The waits between the
// steps are needed, because growth, popups and repairs go on in game time. The tutorials are only
// declared, for use as template arguments.
class TutorialFireWood;
class TutorialWell;

using enum ObjectPool::ObjectType;

class GivingPropsTest : public LivingPastureTest
{
protected:
    static ObjectPool& Pool() { return ObjectPool::GetInstance(); }
    static SceneObject* New(ObjectPool::ObjectType type, Vector3 place = { 0, 0, 3 })
    {
        // The height given by the caller is replaced, so only x and z of a place matter.
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        return ObjectPool::Spawn(type, place);
    }
    static int Held(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); }
    // Not the one that a new pasture has, far from the middle.
    static SceneObject* InTheMiddle(ObjectPool::ObjectType type)
    {
        // Finds a prop again after a restart, when pointers from before must not be used. It
        // returns the first one with x between -1 and 1 and z below 4, so a test should put only
        // one of a kind there. The default place of New lies within.
        for (SceneObject* object : Pool().GetObjectsInPasture(type))
            if (std::abs(object->transform()->position().x) < 1 && object->transform()->position().z < 4)
                return object;
        return nullptr;
    }
};

TEST_F(GivingPropsTest, TapsOnAGlitteringTreeGiveWood)
{
    SceneObject* tree = New(kPropTree);
    player.Wait(1);
    player.Tap(tree);
    EXPECT_EQ(Pool().GetObjectCount(kDefaultResourceWood), 0);      // it has none yet
    tree->Get<ItemSpawner>()->setTimeUntilAvailable(0);
    player.Wait(1);
    // Held for 0.4 seconds, this is too long for a tap and must not set any wood free.
    player.Press(player.PlaceOf(tree), 0.4f);
    EXPECT_EQ(Pool().GetObjectCount(kDefaultResourceWood), 0);      // that was no tap
    for (int tap = 0; tap < 4; ++tap)
    {
        player.Tap(tree);
        player.Wait(0.5f);
    }
    EXPECT_FALSE(tree->Get<ItemSpawner>()->canBeHarvested());
    player.Wait(5);
    // A new pasture begins with 5 wood, and the tree gave 6. The wait before lets what lies on the
    // ground get into the store.
    EXPECT_EQ(Held(Resource::Wood), 5 + 6);
}

TEST_F(GivingPropsTest, FruitFallsDownFromItsTree)
{
    const struct { ObjectPool::ObjectType tree; ObjectPool::ObjectType fruit; } kinds[] = { { kPropAppleTree, kFruitApple }, { kPropBananaTree, *FromName<ObjectPool::ObjectType>("kFruitBanana") },
        { kPropBlackberryBush, *FromName<ObjectPool::ObjectType>("kFruitBlackberry") } };
    for (const auto& [kind, fruit] : kinds)
        for (int round = 0; round < 5; ++round)
        {
            // Five depths from 0 to 2.8, as fruit must stay within reach wherever its tree stands.
            SceneObject* tree = New(kind, { 0, 0, 0.7f * static_cast<float>(round) });
            player.Frames(2);
            tree->Get<FruitTree>()->GrowAll();
            // Calls the handler directly, three times without a frame between, so that each call
            // throws one fruit and all three are in the air together.
            for (int i = 0; i < 3; ++i)
                tree->Get<FruitTree>()->OnTapSuccess({}, false, ActivatedByInputMethod::kTouch);
            const std::vector<SceneObject*> thrown = Pool().GetObjectsInPasture(fruit);
            ASSERT_EQ(thrown.size(), 3u);
            float highest = 0;
            // The height is looked at in every frame, since the top of the flight is short and the
            // end alone wouldn't show it.
            for (int frame = 0; frame < 150; ++frame)
            {
                player.Frames(1);
                for (const SceneObject* one : thrown)
                    highest = std::max(highest, one->transform()->position().y);
            }
            EXPECT_LT(highest, 2.5f) << NameOf(fruit);
            for (SceneObject* one : thrown)
            {
                EXPECT_LT(one->transform()->position().y, 0.5f) << NameOf(fruit);
                EXPECT_GT(one->transform()->position().z, -1) << NameOf(fruit) << ": no sheep's mouth gets there";
                // The next round counts all fruit of this kind in the pasture and expects only its
                // own three.
                Pool().TryToPoolObject(one, true);
            }
            Pool().TryToPoolObject(tree, true);
        }
}

TEST_F(GivingPropsTest, ASeedlingCanBeMovedAndWaitsMeanwhile)
{
    const SceneObject* seedling = New(kPropTreeSeedling);
    player.Wait(1);
    player.Press(player.PlaceOf(seedling), 1.5f);
    // The long press has picked the seedling up, and from here on it is being placed.
    ASSERT_EQ(PlaceablePropInputHandler::currentlyPlaced(), seedling);
    const float progress = seedling->Get<GrowingObject>()->Progress();
    player.Wait(30);
    // Exactly equal, not nearly: no growth at all is allowed during the 30 seconds in the hand.
    EXPECT_EQ(seedling->Get<GrowingObject>()->Progress(), progress);
    // Ends the moving, after which the seedling grows on.
    player.Back();
    player.Wait(1);
    EXPECT_GT(seedling->Get<GrowingObject>()->Progress(), progress);
}

TEST_F(GivingPropsTest, AWellGivesWaterThatSheepDrink)
{
    SceneObject* well = New(kPropWell);
    well->Get<ItemSpawner>()->setTimeUntilAvailable(0);
    player.Wait(1);
    player.Tap(well);
    player.Wait(1);
    EXPECT_EQ(Pool().GetObjectCount(kDefaultWaterBucket), 0);       // it's on its way up
    player.Wait(3);
    ASSERT_EQ(Pool().GetObjectCount(kDefaultWaterBucket), 1);
    const SceneObject* bucket = Pool().GetObjectsInPasture(kDefaultWaterBucket)[0];
    FlockSheep& sheep = NewSheep(bucket->transform()->position() + Vector3(1.5f, 0, 0));
    // Needs can be below 0. At -60 the sheep is thirsty, and it can only get above -40 by
    // drinking, as water otherwise just falls.
    sheep.water.setValue(-60);
    EXPECT_TRUE(player.WaitUntil([&] { return sheep.water.value() > -40; }, 60));
}

TEST_F(GivingPropsTest, ABurntDownFireAlsoAsksWhoHasNoWood)
{
    // A tutorial that is already done wouldn't start again without this.
    TutorialSystem::GetTutorial<TutorialFireWood>()->Reset();
    GlobalGameObjects::ResourceManager()->UseResource(Resource::Wood, Held(Resource::Wood), false);
    SceneObject* fire = New(kPropCampfire);
    player.Wait(1);
    // 0 is fully worn, which for a fire means burnt down; 1 is whole.
    fire->Get<DecayHandler>()->setDecayValue(0);
    player.Wait(2);
    EXPECT_TRUE(TutorialSystem::IsTutorialActive<TutorialFireWood>());
}

// Else it would take presses that are meant for sheep behind it.
TEST_F(GivingPropsTest, AWellThatHasNothingIsNoMoreImportantThanBeforeItsLesson)
{
    TutorialSystem::GetTutorial<TutorialWell>()->Reset();
    SceneObject* well = New(kPropWell);
    player.Frames(2);
    // Asked anew at each call, so that the values before, during and after the lesson can be
    // compared.
    const auto importance = [&] { return well->Get<InputHandler>()->GetPriority(); };
    const float before = importance();
    well->Get<ItemSpawner>()->setTimeUntilAvailable(0);
    player.Wait(4);
    EXPECT_TRUE(TutorialSystem::IsTutorialActive<TutorialWell>());
    EXPECT_GT(importance(), before);
    player.Tap(well);
    EXPECT_TRUE(player.WaitUntil([] { return TutorialSystem::IsTutorialFinished<TutorialWell>(); }, 8));
    player.Wait(1);
    // What the lesson added must be taken away completely, hence the exact comparison.
    EXPECT_EQ(importance(), before);
}

TEST_F(GivingPropsTest, ABrokenThingIsRepairedWhenThePlayerWantsIt)
{
    for (const auto& [type, item] : { std::pair(kPropWell, "ItemWell"_item), std::pair(kPropBirdhouse, "ItemBirdhouse"_item) })
    {
        SceneObject* thing = New(type);
        auto* wear = thing->Get<DecayHandler>();
        // The repair costs what the shop asks for the item. With a price of 2 the test doesn't
        // depend on the shop's own list, and the 5 wood of a new pasture are enough for both
        // things.
        ShopItemHolder::GetInstance()->GetItem(item)->itemPrice = { { Resource::Wood, 2 } };
        const int wood = Held(Resource::Wood);
        player.Wait(1.5f);
        wear->setDecayValue(0);
        player.Wait(2);
        // First no, then yes: the refusal must cost nothing and leave the thing broken, so that
        // the next tap asks again. In the end just 2 wood are gone.
        for (const char* answer : { "ButtonNo", "ButtonYes" })
        {
            player.Tap(thing);
            ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup() != nullptr; }, 3)) << answer;
            player.Wait(1);
            // As long as the question is open, nothing is repaired yet.
            EXPECT_TRUE(wear->isDecayed());
            player.Tap(Scenes::Named(answer));
            player.Wait(2);
        }
        player.Wait(3);
        EXPECT_EQ(Held(Resource::Wood), wood - 2);
        EXPECT_EQ(wear->decayValue(), 1);
        EXPECT_TRUE(thing->Find("Complete")->active());
        // A whole thing has nothing to ask, so a tap on it opens no popup.
        player.Tap(thing);
        player.Wait(1);
        EXPECT_EQ(PopupQueue::GetCurrentPopup(), nullptr);
        Pool().TryToPoolObject(thing, true);
    }
}

// On the way into the menu, or to another land.
TEST_F(GivingPropsTest, APressIsNoTapWhenNobodyMayTouchAnythingAnyMore)
{
    SceneObject* well = New(kPropWell);
    player.Wait(1);
    // A tap on a broken well asks about its repair, so a popup would show that the press was taken
    // for a tap.
    well->Get<DecayHandler>()->setDecayValue(0);
    player.Wait(1);
    ScriptedInput::PressFinger(0, player.PlaceOf(well));
    player.Frames(2);
    // Blocking ends the press while the finger is still down. This end must not be treated like
    // lifting the finger.
    GlobalGameObjects::InputMaster()->BlockAllInputs(true);
    player.Wait(1);
    EXPECT_EQ(PopupQueue::GetCurrentPopup(), nullptr);
}

TEST_F(GivingPropsTest, ARepairThatIsPaidIsDoneAlsoWhenTheGameIsClosedMeanwhile)
{
    SceneObject* well = New(kPropWell);
    ShopItemHolder::GetInstance()->GetItem("ItemWell"_item)->itemPrice = { { Resource::Wood, 2 } };
    player.Wait(0.5f);
    well->Get<DecayHandler>()->setDecayValue(0);
    player.Wait(2);
    player.Tap(well);
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup() != nullptr; }, 3));
    player.Wait(1);
    player.Tap(Scenes::Named("ButtonYes"));
    player.Wait(1);
    // One second after the yes the price is paid, 5 - 2, but the well is still broken. The game is
    // closed in just this moment.
    ASSERT_EQ(Held(Resource::Wood), 3);
    ASSERT_TRUE(well->Get<DecayHandler>()->isDecayed());
    player.Restart();
    WaitForPasture();
    player.Wait(1);
    ASSERT_TRUE(InTheMiddle(kPropWell));
    // The repair must be finished by the restart, as the wood is already gone.
    EXPECT_FALSE(InTheMiddle(kPropWell)->Get<DecayHandler>()->isDecayed());
}

TEST_F(GivingPropsTest, AFireThatIsThrownAwayHisses)
{
    SceneObject* fire = New(kPropCampfire);
    player.Wait(1);
    // A little longer than the limit, so that it surely counts as a long press and the button for
    // throwing away can be used.
    player.Press(player.PlaceOf(fire), Config::LongPressDuration() + 0.3f);
    player.Wait(0.5f);
    player.Tap(Scenes::Named("Button_DustBin"));
    player.Wait(1.5f);
    player.Tap(Scenes::Named("ButtonYes"));
    // Kept short, because the sound is asked for below while it still plays.
    player.Wait(0.2f);
    EXPECT_TRUE(fire->isParked());
    EXPECT_EQ(Sound::Playing("Fire").variation(), "sfx_fire_extinguish");
}

TEST_F(GivingPropsTest, PlantsAndWearSurviveARestart)
{
    // All four props stand where InTheMiddle looks for them, and apart from each other.
    New(kPropTreeSeedling, { 0, 0, 2 })->Get<GrowingObject>()->GrowBy(30);
    New(kPropAppleTree)->Get<FruitTree>()->GrowAll();
    New(kPropCampfire, { 0.5f, 0, 1 })->Get<DecayHandler>()->setDecayValue(0);
    SceneObject* white = New(kPropFence, { -0.5f, 0, 3 });
    // Looks are counted from 0 here, while their objects are named from 1: index 1 is Look_2. The
    // fence must keep both its look and its wear.
    white->Get<RandomizableObject>()->ActivateObjectByIndex(1);
    white->Get<DecayHandler>()->setDecayValue(0);
    player.Wait(2);
    player.Restart();
    WaitForPasture();
    player.Wait(1);
    const SceneObject* seedling = InTheMiddle(kPropTreeSeedling);
    const SceneObject* tree = InTheMiddle(kPropAppleTree);
    const SceneObject* fire = InTheMiddle(kPropCampfire);
    const SceneObject* fence = InTheMiddle(kPropFence);
    ASSERT_TRUE(seedling && tree && fire && fence);
    // Only a lower limit, since the seedling goes on growing before and after the restart.
    EXPECT_GT(seedling->Get<GrowingObject>()->Progress(), 0.25f);
    EXPECT_EQ(tree->Get<FruitTree>()->GetFruitsWithState(Fruit::FruitState::kGrown).size(), 3u);
    EXPECT_FALSE(fire->Get<FireController>()->fireIsActive());
    EXPECT_TRUE(fire->Find("Broken")->active());
    EXPECT_TRUE(fence->Find("Broken/Look_2")->activeInTree());
}
