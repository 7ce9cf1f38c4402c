// The stove that wants wood, and the fountain of youth.

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Scenes.h"
#include "Scripts/Items/SheepTargetProp.h"
#include "Scripts/Items/StoveDecayHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/States/StateUseFountainFinish.h"
#include "Scripts/Sheep/States/StateUseFountainStart.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/CalmSky.h"

using enum ObjectPool::ObjectType;

class StoveAndFountainTest : public CalmSkyTest
{
protected:
    static SceneObject* New(ObjectPool::ObjectType type, Vector3 place)
    {
        // The caller's height is overwritten, so the 0 in { 0, 0, 3 } only fills the slot.
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        return ObjectPool::Spawn(type, place);
    }
    static int Held(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); }
    static void Hold(Resource resource, int amount)
    {
        ResourceManager& purse = *GlobalGameObjects::ResourceManager();
        // Spending everything first makes the result exact whatever was there before: from 7 gems
        // to 9 is 7 - 7 + 9.
        purse.UseResource(resource, Held(resource), false);
        purse.AddResource(resource, amount, false);
    }
};

TEST_F(StoveAndFountainTest, MoreWoodLightsTheStoveAndGemsStandInForIt)
{
    // The rows fit a price of 5 wood, with one gem for each missing piece. With 3 wood, 2 are
    // missing, so 9 gems become 7; with 1 gem the purchase fails and nothing is spent.
    struct { int wood, gems; const char* answer; int woodLeft, gemsLeft; bool burns; } cases[] = {
        { 5, 9, "ButtonYes", 0, 9, true },
        { 3, 9, "ButtonYes", 0, 7, true },
        { 5, 9, "ButtonNo", 5, 9, false },
        { 3, 1, "ButtonYes", 3, 1, false },
    };
    for (const auto& expected : cases)
    {
        SceneObject* object = New(kPropStove, { 0, 0, 3 });
        auto& stove = *object->Get<StoveDecayHandler>();
        player.Wait(0.5f);
        player.Tap(object);
        player.Wait(0.5f);
        EXPECT_EQ(PopupQueue::GetCurrentPopup(), nullptr) << "it burns";
        // A new stove already burns, so the stage is set to OFF through its saved field, and
        // OnLoad then runs as it would after loading a save.
        ClassInfo::Of<StoveDecayHandler>().FindSaved("mCurrentStage")->read(stove, "OFF");
        stove.OnLoad({ SaveKind::kSaveGameValue });
        Hold(Resource::Wood, expected.wood);
        Hold(Resource::Gem, expected.gems);
        player.Tap(object);
        ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup() != nullptr; }, 3));
        // Up to two dialogs get the same answer. The limit also ends the loop when a popup stays
        // open.
        for (int dialogs = 0; dialogs < 2 && PopupQueue::GetCurrentPopup(); ++dialogs)
        {
            player.Wait(1);
            player.Tap(Scenes::Named(expected.answer));
            player.Wait(1.5f);
        }
        // A popup left open would still be there when the next row starts.
        if (PopupQueue::GetCurrentPopup())
            player.Back();
        player.Wait(1);
        EXPECT_EQ(Held(Resource::Wood), expected.woodLeft) << expected.wood;
        EXPECT_EQ(Held(Resource::Gem), expected.gemsLeft) << expected.wood;
        EXPECT_EQ(stove.IsBurning(), expected.burns) << expected.wood;
        ObjectPool::GetInstance().TryToPoolObject(object, true);
    }
}

TEST_F(StoveAndFountainTest, TheFountainMakesSheepYoungAndLambsGrowUp)
{
    SceneObject* fountain = New(kPropFountainOfYouth, { 0, 0, 3 });
    for (const bool isLamb : { false, true })
    {
        FlockSheep& sheep = isLamb ? NewLamb({ 3, 0, 3 }) : NewSheep({ 3, 0, 3 });
        // Copied beforehand, because later checks go through Flock().front() and not through this
        // reference, which allows for the fountain putting another object in the sheep's place.
        const std::string name = sheep.Name();
        player.Drag(player.PlaceOf(sheep.object()), player.PlaceOf(fountain), 2);
        ASSERT_TRUE(player.WaitUntil([&] { return StateOf(sheep).Is<StateUseFountainStart>(); }, 2)) << isLamb;
        ASSERT_TRUE(player.WaitUntil([] { return StateOf(*Flock().front()).Is<StateUseFountainFinish>(); }, 6)) << isLamb;
        ASSERT_EQ(Flock().size(), 1u);
        const FlockSheep& changed = *Flock().front();
        // Age must flip: a grown sheep (isLamb false) has to be a baby now, and a lamb must not
        // be.
        EXPECT_NE(changed.IsBaby(), isLamb);
        EXPECT_EQ(changed.Name(), name);
        // Accepts 74 to 226, and only for the sheep that was made young.
        if (!isLamb)
            EXPECT_NEAR(changed.GetLifeTime(), 150, 76);
        ASSERT_TRUE(player.WaitUntil([&] { return !StateOf(changed).Is<StateUseFountainFinish>(); }, 6));
        // Emptying the flock makes the lamb of the next round its front and keeps the expected
        // size at 1.
        ObjectPool::GetInstance().TryToPoolObject(changed.object(), true);
    }
    EXPECT_LT(fountain->Get<DecayHandler>()->decayValue(), 0.9f);
}

TEST_F(StoveAndFountainTest, NobodyDrinksFromAFountainThatIsGone)
{
    SceneObject* fountain = New(kPropFountainOfYouth, { 0, 0, 3 });
    FlockSheep& sheep = NewSheep({ 3, 0, 3 });
    player.Drag(player.PlaceOf(sheep.object()), player.PlaceOf(fountain), 2);
    ASSERT_TRUE(player.WaitUntil([&] { return StateOf(sheep).Is<StateUseFountainStart>(); }, 2));
    // The sheep has already entered the start state, so the fountain disappears in the middle of
    // its use.
    ObjectPool::GetInstance().TryToPoolObject(fountain, true);
    player.Wait(5);
    ASSERT_EQ(Flock().size(), 1u);
    // The one sheep left must still be grown, so the interrupted visit changed nothing about its
    // age.
    EXPECT_FALSE(Flock().front()->IsBaby());
}
