/*
 * Plays a pasture in frames and checks which plans sheep choose and what comes of them. A test
 * sets down sheep, meals or a fire, pushes a need, the mood or the wool to a value that calls for
 * something, and waits until the sheep is in the expected state. MindOf gives the controller that
 * picks a plan and its target, StateOf the machine whose state shows what the sheep is doing.
 * Where results are compared, the test usually waits for the action first and then for StateIdle,
 * so that the action is over.
 */
#include "Tests/Play/LivingPasture.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Consumable/PuddleWaterController.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/AI/PlanDrinkWater.h"
#include "Scripts/Sheep/AI/PlanEatFood.h"
#include "Scripts/Sheep/AI/PlanGuessIntention.h"
#include "Scripts/Sheep/AI/PlanInvestigateObject.h"
#include "Scripts/Sheep/AI/PlanTalkToSheep.h"
#include "Scripts/Sheep/SheepNameDisplay.h"
#include "Scripts/Sheep/States/StateDrinking.h"
#include "Scripts/Sheep/States/StateEating.h"
#include "Scripts/Sheep/States/StateGrowWool.h"
#include "Scripts/Sheep/States/StateHappyStarGain.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/States/StateInvestigateObject.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Sheep/States/StateTumble.h"
#include "Scripts/Sheep/States/StateWaiting.h"
#include "Scripts/Sheep/States/StateWarmUp.h"

class PlansTest : public LivingPastureTest
{
protected:
    // Returns true as soon as the sheep is in the state, at once if it already is. That is why
    // StateIdle is asked for only after the state of the action was seen. False means that the
    // time ran out, which some tests use to show that something doesn't happen.
    template <class State> bool Does(const FlockSheep& sheep, float atMost = 30)
    {
        return player.WaitUntil([&] { return StateOf(sheep).Is<State>(); }, atMost);
    }
};

TEST_F(PlansTest, AHungrySheepEatsAndAThirstyOneDrinks)
{
    FlockSheep& hungry = NewSheep({ -5, 0, 3 });
    FlockSheep& thirsty = NewSheep({ 5, 0, 3 });
    // Held by a Ref because the meal may be eaten up and gone by the end; the last check accepts
    // either that or a small rest.
    const Ref<Consumable> grass(&NewMeal({ -7, 0, 4 }, 12, 2));
    NewMeal({ 7, 0, 4 }, 0, 40);
    hungry.food.setValue(-55);
    thirsty.water.setValue(-55);
    for (const FlockSheep* sheep : { &hungry, &thirsty })
        MindOf(*sheep).StopCurrentPlan();                       // it may be on its way already
    ASSERT_TRUE(Does<StateEating>(hungry));
    ASSERT_TRUE(Does<StateDrinking>(thirsty));
    ASSERT_TRUE(Does<StateIdle>(hungry));
    ASSERT_TRUE(Does<StateIdle>(thirsty));
    EXPECT_GT(hungry.food.value(), -45);
    EXPECT_GT(thirsty.water.value(), -45);
    EXPECT_TRUE(!grass || grass->consumeValue() < 5);
}

TEST_F(PlansTest, ANeedThatIsNotServedIsSearchedForFartherAway)
{
    FlockSheep& sheep = NewSheep();
    const Consumable& meal = NewMeal({ 5.5f, 0, 3 }, 12, 0);
    sheep.food.setValue(-30);
    PlanController& mind = MindOf(sheep);
    const auto wantsMeal = [&] { return mind.GetCurrentPlan() && mind.GetCurrentPlan()->target() == &meal; };
    // The meal is 5.5 away from the place where the sheep is set, which is beyond the radius it
    // searches at first.
    EXPECT_FALSE(PlanEatFood::FindTarget(mind, mind.GetPosition()));
    for (int i = 0; i < 10 && !wantsMeal(); ++i)
    {
        // The sheep is put back before each decision, so the distance stays 5.5 and only a growing
        // search radius can bring the meal within reach, not a walk towards it.
        sheep.transform()->setPosition({ 0, sheep.transform()->position().y, 3 });
        mind.DecideNewPlan();
    }
    EXPECT_TRUE(wantsMeal());
    EXPECT_GT(mind.searchRadius, 4.5f);
    // The casts give the list a single pointer type. With both needs at 20 the next decision has
    // to take the radius back to its minimum.
    for (SheepValue* need : { static_cast<SheepValue*>(&sheep.food), static_cast<SheepValue*>(&sheep.playValue) })
        need->setValue(20);
    mind.DecideNewPlan();
    EXPECT_EQ(mind.searchRadius, PlanController::MIN_SEARCH_RADIUS);
}

TEST_F(PlansTest, ATiredSheepSleepsUntilItIsRested)
{
    FlockSheep& sheep = NewSheep();
    sheep.energy.setValue(-65);
    ASSERT_TRUE(Does<StateSleeping>(sheep));
    // Sleeping takes longer than other actions, hence 120 instead of the usual 30.
    ASSERT_TRUE(Does<StateIdle>(sheep, 120));
    EXPECT_GT(sheep.energy.value(), -5);
}

TEST_F(PlansTest, ASheepThatWastesAwaySways)
{
    FlockSheep& sheep = NewSheep();
    sheep.food.setValue(-95);
    sheep.water.setValue(-95);
    sheep.health.setValue(-52);
    // WaitUntil asks this again and again, so it is also the place to keep the sheep alive: below
    // -75 its health goes back to -52, which leaves it in need without letting it die.
    const auto sways = [&] {
        if (sheep.health.value() < -75)                         // it only does so every other time, and would be dead by then
            sheep.health.setValue(-52);
        return StateOf(sheep).Is<StateTumble>();
    };
    EXPECT_TRUE(player.WaitUntil(sways, 90));
}

TEST_F(PlansTest, WoolGrowsByASizeAtATime)
{
    FlockSheep& sheep = NewSheep();
    const auto size = static_cast<int>(sheep.GetWoolSize());
    sheep.wool = FlockSheep::WOOL_MAX;
    ASSERT_TRUE(Does<StateGrowWool>(sheep));
    ASSERT_TRUE(Does<StateIdle>(sheep));
    // However much wool there is, one growth is one size. The wool starts again near zero; it
    // isn't compared with 0 exactly because time has passed until the sheep is idle.
    EXPECT_EQ(static_cast<int>(sheep.GetWoolSize()), size + 1);
    EXPECT_LT(sheep.wool, 1);
}

TEST_F(PlansTest, HappySheepGiveStarsNowAndThen)
{
    FlockSheep& sheep = NewSheep();
    MindOf(sheep).forceHappyStar();
    ASSERT_TRUE(Does<StateHappyStarGain>(sheep));
    ASSERT_TRUE(Does<StateIdle>(sheep));
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kDefaultResourceStarFlying).size(), 1u);

    // The pause counts from the first star, and part of it has passed before the sheep was idle
    // again. So 24 more must bring no star, while a further 20 reach beyond the half minute. The
    // mood is set again in case it has sunk meanwhile.
    sheep.mood = 100;
    EXPECT_FALSE(Does<StateHappyStarGain>(sheep, 24));          // half a minute between two stars
    sheep.mood = 100;
    EXPECT_TRUE(Does<StateHappyStarGain>(sheep, 20));
}

TEST_F(PlansTest, ALambWithFullWoolRestsBetweenItsPlans)
{
    FlockSheep& lamb = NewLamb();
    lamb.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeSmall, false);
    int resting = 0;
    for (int i = 0; i < 600; ++i)
    {
        // Filled up again before every six frames, so the reason to grow wool never goes away and
        // would take up each decision if the lamb had no pauses.
        lamb.wool = FlockSheep::WOOL_MAX;
        player.Frames(6);
        // Adds one for each of the 600 looks that finds no plan; more than 150 means that the lamb
        // rests for over a quarter of the time.
        resting += !MindOf(lamb).GetCurrentPlan();
    }
    EXPECT_GT(resting, 150);
}

TEST_F(PlansTest, ALambGrowsUpAndStaysWhoItIs)
{
    FlockSheep& lamb = NewLamb();
    lamb.SetName("T_NAME_FEMALE_03");
    lamb.setGender(FlockSheep::SheepGender::Female);
    lamb.food.setValue(-12);
    lamb.Get<BaseAnimationController>()->SetSheepColor(SheepColor::kPink, true);
    lamb.SetLifeTime(FlockSheep::BABY_TIME_UNTIL_GROW_UP);
    // The adult is looked up in the flock and not through lamb, which may no longer stand for a
    // living sheep. Asking for one sheep that isn't a baby leaves out any moment in between.
    ASSERT_TRUE(player.WaitUntil([] { return Flock().size() == 1 && !Flock()[0]->IsBaby(); }));

    const FlockSheep& adult = *Flock()[0];
    EXPECT_EQ(adult.Name(), "T_NAME_FEMALE_03");
    EXPECT_EQ(adult.gender(), FlockSheep::SheepGender::Female);
    // A little below the -12 of the lamb, as hunger goes on during the change. A need that started
    // afresh wouldn't be this close.
    EXPECT_NEAR(adult.food.value(), -13, 2);
    EXPECT_EQ(adult.Get<BaseAnimationController>()->GetWoolColorType(), SheepColor::kPink);
    EXPECT_TRUE(Does<StateIdle>(adult));
}

TEST_F(PlansTest, ASheepWithoutHealthDies)
{
    FlockSheep& sheep = NewSheep();
    sheep.health.setValue(-90);
    EXPECT_TRUE(player.WaitUntil([] { return Flock().empty(); }, 5));
    // The sheep leaves the flock first and its object is parked later. As it is parked and not
    // destroyed, the reference to it can still be used here.
    EXPECT_TRUE(player.WaitUntil([&] { return sheep.object()->isParked(); }, 10));
    // Its object serves the next one.
    FlockSheep& next = NewSheep();
    // The dead sheep had a health of -90 or less, and none of that may be left over for the next
    // one.
    EXPECT_GT(next.health.value(), SheepValue::LIMIT_LOW);
    EXPECT_TRUE(Does<StateMove>(next, 120));
}

TEST_F(PlansTest, ADroppedSheepTakesWhatIsNearest)
{
    FlockSheep& sheep = NewSheep();
    FlockSheep& friendly = NewSheep({ 2, 0, 3 });
    PlanController& mind = MindOf(sheep);
    for (const FlockSheep* idle : { &sheep, &friendly })        // whatever they have begun
        MindOf(*idle).StopCurrentPlan();
    // The friend is two units away and within the radius of 3. The sheep that asks is at the
    // centre of the search and must not find itself.
    EXPECT_EQ(mind.FindAvailableController(3, mind.GetPosition()), (std::vector{ &MindOf(friendly) }));
    mind.StartGuessIntention();
    EXPECT_TRUE(As<PlanTalkToSheep>(mind.GetCurrentPlan()));

    // From x 0 and z 3 the meal is about 1.1 away and the friend 2, so the same call that chose a
    // talk before has to choose the meal now.
    Consumable& meal = NewMeal({ -1, 0, 3.5f }, 12, 0);
    player.Frames(1);
    mind.StartGuessIntention();
    ASSERT_TRUE(As<PlanGuessIntention>(mind.GetCurrentPlan()));
    EXPECT_EQ(mind.GetCurrentPlan()->target(), &meal);
    EXPECT_TRUE(Does<StateEating>(sheep));

    // Who does something important isn't asked.
    StateOf(friendly).Force<StateWaiting>();
    // Searched from the friend's own place, so the distance can't be what excludes it, only its
    // state.
    EXPECT_TRUE(mind.FindAvailableController(3, friendly.transform()->position()).empty());
}

// At noon a shorn sheep gets neither warmer nor colder by itself.
TEST_F(PlansTest, AFireWarmsWhoIsSetDownThereUntilItGoesOut)
{
    SceneObject* fire = ObjectPool::Spawn(ObjectPool::ObjectType::kPropCampfire, Vector3(0, 0, 3));
    FlockSheep& sheep = NewSheep({ 1, 0, 3 });
    sheep.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeNone, false);
    sheep.heat.setValue(-90);
    MindOf(sheep).StartGuessIntention();
    ASSERT_TRUE(Does<StateWarmUp>(sheep, 5));
    fire->Get<FireController>()->DeactivateFire();
    EXPECT_TRUE(Does<StateIdle>(sheep, 20));
    // Fire and sheep are where they were, but a fire that is out no longer warms: the same request
    // now ends in a look at it.
    MindOf(sheep).StartGuessIntention();
    EXPECT_TRUE(Does<StateInvestigateObject>(sheep, 5));
}

TEST_F(PlansTest, AMealThatWasMovedIsLeftAlone)
{
    FlockSheep& sheep = NewSheep();
    Consumable& meal = NewMeal({ -2.5f, 0, 3 }, 12, 0);
    player.Frames(1);
    // The target is recorded here, before the meal is moved. The sheep must already be walking
    // when the meal shifts, and 0.2 is enough for it to give up.
    MindOf(sheep).InterruptPlan(TargetedItem<Item>(&meal));
    ASSERT_TRUE(Does<StateMove>(sheep, 1));
    meal.transform()->Translate({ 0, 0, 0.2f });
    EXPECT_FALSE(Does<StateEating>(sheep, 4));
}

TEST_F(PlansTest, APuddleDriesOnlyWhenNobodyComesToDrink)
{
    FlockSheep& sheep = NewSheep();
    Consumable& puddle = NewMeal({ 3, 0, 3 }, 0, 12);
    const auto* water = puddle.object()->Add<PuddleWaterController>();
    player.Frames(1);
    MindOf(sheep).StartNewPlan<PlanDrinkWater>();
    player.Frames(3);
    EXPECT_FALSE(water->CanRemovePuddle());
    FlockSheep& second = NewSheep({ 0, 0, 4 });
    MindOf(second).StartNewPlan<PlanDrinkWater>();
    player.Frames(3);
    // Two sheep want the puddle now. A plan that is cut off has to release it just like one that
    // ends by itself, but the second sheep still keeps it from drying up.
    MindOf(sheep).StartNewPlan<PlanInvestigateObject>();        // cut off by whatever it is
    EXPECT_FALSE(water->CanRemovePuddle());
    MindOf(second).StartNewPlan<PlanInvestigateObject>();
    // No frame passes before this check, so replacing the plan must release the puddle at once.
    EXPECT_TRUE(water->CanRemovePuddle());
}

TEST_F(PlansTest, SheepComeBackFromASavedGame)
{
    FlockSheep& sheep = NewSheep({ 4, 0, 2 });
    sheep.SetName("T_NAME_FEMALE_31");
    sheep.setGender(FlockSheep::SheepGender::Female);
    sheep.Get<BaseAnimationController>()->SetSheepColor(SheepColor::kBlue, true);
    sheep.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeBig, false);
    sheep.water.setValue(-30);
    sheep.mood = 33;
    sheep.statisticsLifeTime = 1234;
    NewLamb({ -4, 0, 2 }).SetName("T_NAME_MALE_11");
    // Copied before the restart, since afterwards the sheep is another object and the old
    // reference must not be used.
    const Vector3 place = sheep.transform()->position();

    player.Restart();
    WaitForPasture();
    player.Frames(3);
    ASSERT_EQ(Flock().size(), 2u);
    // The order of the loaded flock isn't relied upon: the one that isn't a baby is the adult, the
    // other the lamb.
    FlockSheep* back = Flock()[Flock()[0]->IsBaby() ? 1 : 0];
    EXPECT_EQ(back->Name(), "T_NAME_FEMALE_31");
    EXPECT_EQ(back->gender(), FlockSheep::SheepGender::Female);
    EXPECT_EQ(back->Get<BaseAnimationController>()->GetWoolColorType(), SheepColor::kBlue);
    EXPECT_EQ(back->GetWoolSize(), WoolSizeController::WoolSize::kSizeBig);
    // Life goes on in the frames after loading, so values that change by themselves get a
    // tolerance, while name, gender, colour and wool size must be equal.
    EXPECT_NEAR(back->water.value(), -30, 1);
    EXPECT_NEAR(back->mood, 33, 1);
    EXPECT_NEAR(back->statisticsLifeTime, 1234, 5);
    EXPECT_LT(Distance(back->transform()->position(), place), 2);      // a few steps since then
    EXPECT_EQ(Flock()[Flock()[0]->IsBaby() ? 0 : 1]->Name(), "T_NAME_MALE_11");
}
