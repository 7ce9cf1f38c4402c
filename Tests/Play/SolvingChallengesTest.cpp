// Every kind of challenge is offered when its time has come, and solved by what happens on the pasture.

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Clouds/ThunderController.h"
#include "Scripts/General/Config.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"
#include "Scripts/Interact/InputHandlers/InputModules/CloudInputModule.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Items/FruitTree.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/AI/PlanTalkToSheep.h"
#include "Scripts/Sheep/AI/TalkToSheepConnector.h"
#include "Scripts/Sheep/LoveHeartController.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateFlashed.h"
#include "Scripts/Sheep/States/StateLookIntoCamera.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Tutorial/TutorialObject.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Tests/Play/ChallengePasture.h"
#include "Tests/Play/ShopInHand.h"

#include <set>

using enum ItemEnum;
using enum ObjectPool::ObjectType;
using WoolSize = WoolSizeController::WoolSize;

namespace
{
// Solves challenges from tables of rows. For each row, Solve has Prepare clear the pasture, lets
// the row arrange what it needs, asks through IsOffered whether the challenge is available,
// accepts it and hands it to Run, which repeats the row's action until enough has counted. The
// accepted challenge is kept in running, where actions look up the item it asks for or, through
// HasCounted, whether they may stop. AllOfThem compares the rows with the list of challenge
// classes, so a new class needs a row or an exception there.
class SolvingChallengesTest : public ChallengePastureTest, protected ShopInHand
{
protected:
    // One row of a table. What a challenge needs before it is offered belongs in arrange, and what
    // counts towards it belongs in happen. Rows that set a level or isOffered in place name their
    // fields, as these come after arrange, which a row may want to leave out.
    struct Task
    {
        const char* name;
        std::function<void()> happen;                           // again and again, until it's solved
        std::function<void()> arrange = [] {};                  // before it's offered
        int level = 1;
        bool isOffered = true;                                  // else a lesson, the story or an old save brings it
    };

    SolvingChallengesTest()
    {
        // Rows take items straight from the shop, so none may still be locked at the level a row
        // plays on.
        for (ShopItem* item : Shop().GetAllShopItems())
            item->Unlock(false);
        // More room in the purse, so that what a row collects or is paid isn't cut off by a low
        // limit.
        for (const Resource resource : MembersOf<Resource>())
            for (int i = 0; i < 5; ++i)
                GlobalGameObjects::ResourceManager()->IncreaseLimit(resource);
        player.Wait(2);                                         // until all buttons have slid in
    }

    // The name given to SCOPED_TRACE appears in each failure of its row. A failed ASSERT inside
    // Run leaves only Run, so the rows after it still get their turn.
    void Solve(const std::vector<Task>& tasks)
    {
        for (const Task& task : tasks)
        {
            SCOPED_TRACE(task.name);
            Prepare(task.level);
            // After Prepare, which would clear away what is arranged, and before the question
            // whether the challenge is offered.
            task.arrange();
            if (task.isOffered)
                EXPECT_TRUE(IsOffered(task.name));
            Run(Accept(task.name), task.happen);
        }
    }
    void Run(const std::shared_ptr<Challenge>& challenge, const std::function<void()>& happen)
    {
        running = challenge;
        ASSERT_TRUE(running);
        MoveBalloonAside();
        // Leaves room for tries that miss: a target of 3 gets up to 14 of them. The loop ends as
        // soon as the challenge is solved.
        for (int i = 0; i < 3 * running->targetAmount + 5 && !running->IsSolved(); ++i)
        {
            // Noted before the action, since it may count at once and HasCounted compares with
            // this number.
            mCountedBefore = running->currentAmount;
            happen();
            // Returns as soon as something has counted. If nothing does within 10 seconds, the
            // next try begins, and only the check after the loop can fail.
            player.WaitUntil([&] { return HasCounted(); }, 10);
        }
        EXPECT_TRUE(running->IsSolved()) << running->currentAmount << " of " << running->targetAmount;
        for (const Checkmark* checkmark : Scenes::All<Checkmark>())
        {
            // A checkmark further down than this passes as one that isn't shown. Otherwise it has
            // to lie between -100 and 820: 400 is fine, -500 fails.
            constexpr float kNeverShown = -10000;
            const float height = GlobalGameObjects::UICamera()->WorldToScreen(checkmark->transform()->position()).y;
            EXPECT_TRUE(height < kNeverShown || (-100 < height && height < 820)) << "a checkmark lies off the screen, at " << height;
        }
        AppEvents::Pause(true);                                 // it is paid, and nobody tells of it
        AppEvents::Pause(false);
    }
    // Tells whether the amount has changed since the current try began. A drop counts as a change
    // too.
    bool HasCounted() const { return running->currentAmount != mCountedBefore; }

    // ---- the pasture
    void Prepare(int level)
    {
        player.Wait(0.5f);
        // An open dialog would get the touches meant for the pasture. After five attempts the row
        // goes on anyway.
        for (int i = 0; i < 5 && IsDialogOpen(); ++i)           // about the day's gems, or a new place
        {
            player.Back();
            player.Wait(1);
        }
        // Has to come before the new sheep below, which would otherwise be cleared away with the
        // rest.
        Pool().PoolAllObjects();
        PlayerStats& stats = *GlobalGameObjects::PlayerStats();
        stats.MaxLevel = level;                                 // it stays there
        stats.SetLevel(level);
        stats.SetExperience(0);
        // The middle of the day. Night sets 0, and rows that need the dark call it in arrange,
        // after this.
        GlobalGameObjects::DayController()->setTimeValue(0.5f);
        FillPurse();
        // The one sheep that rows may count on: Mine and Flock().front() need a flock that isn't
        // empty.
        NewCalmSheep(0);
    }
    // Asks a throwaway object of the named class, so the challenge that Accept brings later isn't
    // touched. The cloud target is raised just for the question and goes back to 0 before the
    // answer is returned, because rows make their own clouds.
    static bool IsOffered(const char* name)
    {
        GlobalGameObjects::CloudDensityController()->setCloudTargetAmount(40);          // the weather for lightning
        const std::unique_ptr<Challenge> challenge(ClassInfo::Find<Challenge>(name).Make<Challenge>());
        const bool isAvailable = challenge->IsAvailable();
        GlobalGameObjects::CloudDensityController()->setCloudTargetAmount(0);
        return isAvailable;
    }
    // A balloon in front of the sheep could catch the taps meant for them. Does nothing if the
    // challenge has no balloon. It reads running, so Run sets that first.
    void MoveBalloonAside() const
    {
        if (SceneObject* balloon = Controller().GetBalloonObject(running->ToString()))
            balloon->transform()->setPosition({ 8, 3, 8 });
    }
    // Looks up the height of the ground at x and z. The default z of 5 is the line on which Mine
    // and the calm sheep stand.
    static Vector3 OnGround(float x, float z = 5) { return { x, GlobalGameObjects::WorldGenerator()->GetGroundHeight({ x, 0, z }), z }; }
    // By default 2.5 to the right of the sheep at x = 0, which is also where the rows aim their
    // rain and lightning when they mean a thing and not the sheep.
    static SceneObject* New(ObjectPool::ObjectType type, float x = 2.5f, float z = 5) { return ObjectPool::Spawn(type, OnGround(x, z)); }
    static void Night() { GlobalGameObjects::DayController()->setTimeValue(0); }
    // Uses up as much as is held, which leaves none. Prepare fills the purse, so this belongs
    // after it.
    static void Spend(Resource resource) { GlobalGameObjects::ResourceManager()->UseResource(resource, Held(resource), false); }
    // Unlocks and buys the place first, so the journey doesn't depend on what the player has
    // reached. Prepare doesn't travel back, so later rows of the same test stay there.
    void GoTo(Environments environment)
    {
        EnvironmentsManager& environments = *GlobalGameObjects::EnvironmentsManager();
        environments.GetEnvironmentData(environment).Unlock();
        environments.GetEnvironmentData(environment).Buy();
        EXPECT_TRUE(player.TravelTo(environment));
    }
    // Run may use the same item several times in a row, and its cooldown would hold up the second
    // try. Without the class name in front, the call below would go to this method again.
    static void Use(ItemEnum item, const FlockSheep& sheep)
    {
        Item(item).ResetCooldown();
        ShopInHand::Use(item, sheep);
    }

    // ---- sheep. They stay where they are
    FlockSheep& NewCalmSheep(float x)
    {
        FlockSheep& sheep = Calm(NewSheep({ x, 0, 5 }));
        sheep.Get<BaseAnimationController>()->SetSheepColor(SheepColor::kWhite, true);
        return sheep;
    }
    // First ends what the sheep is doing, then holds off its next plan, so it doesn't walk away
    // from where a row has put it.
    FlockSheep& Calm(FlockSheep& sheep)
    {
        MindOf(sheep).StopCurrentPlan();
        MindOf(sheep).SetMinimumDelayUntilNextPlan(60);
        return sheep;
    }
    // Can be called in each try: it brings back a sheep that rolled, fell or was led away, and
    // calms it again.
    FlockSheep& Mine()                                          // the first one, back at its place
    {
        FlockSheep& sheep = Calm(*Flock().front());
        sheep.transform()->setPosition(OnGround(0));
        return sheep;
    }
    void FallAsleep()
    {
        FlockSheep& sheep = Mine();
        // Makes the sheep tired as well as asleep, so that its energy gives it no reason to get up
        // during the wait.
        sheep.energy.setValue(-60);
        StateOf(sheep).Force<StateSleeping>();
        player.Wait(3);
    }
    void Freeze()
    {
        Night();
        FlockSheep& sheep = Mine();
        // Night and the missing wool go with the low heat, so the sheep has neither the day nor
        // its fleece against the cold.
        sheep.Get<WoolSizeController>()->SetWoolSize(WoolSize::kSizeNone, false);
        for (int i = 0; i < 2; ++i)                             // it knows of the fire once it's cold
        {
            sheep.heat.setValue(-65);
            player.Frames(5);
        }
    }
    void Feed(Consumable& meal)
    {
        FlockSheep& sheep = Mine();
        // Hunger and thirst are both set, so the same steps serve meals, drinks and fruit.
        sheep.food.setValue(-60);
        sheep.water.setValue(-60);
        meal.setConsumeValue(1);
        // GetTargetPosition fills in where the sheep has to stand. If it finds no place, no plan
        // is started, the wait below runs out and Run tries again.
        if (Vector3 place; meal.GetTargetPosition(&MindOf(sheep), place))
            MindOf(sheep).InterruptPlan(TargetedItem<::Item>(&meal, place));
        player.WaitUntil([&] { return HasCounted(); }, 15);
    }
    // Lets the sheep fall from 3 above the ground at x. With sideways at 0 it comes straight down,
    // which is how one sheep lands on another.
    void Drop(FlockSheep& sheep, float x, float sideways)
    {
        sheep.transform()->setPosition(OnGround(x) + Vector3(0, 3, 0));
        StateOf(sheep).Force<StateFalling>([=](StateFalling& fall) { fall.force = { sideways, 0, 0 }; });
    }
    // Rolls the sheep towards the middle: from -3 the force is 1, to the right, and from 2 it is
    // -1, to the left. The two frames let the new place take effect before the roll starts.
    void Roll(FlockSheep& sheep, float fromX)
    {
        sheep.transform()->setPosition(OnGround(fromX));
        player.Frames(2);
        StateOf(sheep).Force<StateRoll>([=](StateRoll& roll) { roll.force = { fromX > 0 ? -1.f : 1.f, 0, 0 }; });
    }
    void Ride(FlockSheep& sheep, SceneObject* toy)
    {
        // A sheep that is already on a toy is left alone, since a new plan with each try would
        // start its ride over.
        if (!StateOf(sheep).Is<StateUseToy>())
            MindOf(sheep).StartNewPlanWithState(toy->Get<Toy>()->UseAction(), TargetedItem<::Item>(toy->Get<Toy>()));
        player.Wait(0.2f);
    }
    // Needs two sheep or more, as it takes the first and the last of the flock. With one sheep,
    // both would be the same.
    void LetThemTalk()
    {
        FlockSheep& sheep = Mine();
        const FlockSheep& other = *Flock().back();
        other.transform()->setPosition(OnGround(1.5f));
        MindOf(sheep).StartNewInteractionPlan<PlanTalkToSheep, TalkToSheepConnector>(&MindOf(other), false);
        player.WaitUntil([&] {
            // The current plan may be of another kind, or the sheep may still be on its way. The
            // talk has begun only once the plan is an interaction and says so.
            const auto* plan = As<PlanInteraction>(MindOf(sheep).GetCurrentPlan());
            return plan && plan->interacting;
        }, 10);
    }

    // Uses the item on the first object of that type, so the row has to have put one on the
    // pasture.
    static void DropOn(ItemEnum item, ObjectPool::ObjectType target)
    {
        Item(item).ResetCooldown();
        Item(item).ActivateItem(Pool().GetObjectsInPasture(target).front()->Get<InputHandler>(), false);
    }

    // ---- clouds
    void ClearSky()
    {
        for (SceneObject* cloud : Pool().GetObjectsInPasture(kCloudCloud))
            Pool().TryToPoolObject(cloud, true);
        player.Frames(2);
    }
    void LetItRain(float x)
    {
        ClearSky();
        // The finger stays on the cloud until something counts or 25 seconds are over. It has to
        // be lifted afterwards, or it would still be down when the next touch begins.
        ScriptedInput::PressFinger(0, player.PlaceOf(NewCloud(x, 24)));
        player.WaitUntil([&] { return HasCounted(); }, 25);
        ScriptedInput::LiftFinger(0);
        ClearSky();
    }
    void Flash(float x)
    {
        // Several tries mean several strikes, so the health is set back before each of them and
        // the harm doesn't add up.
        for (FlockSheep* sheep : Flock())
            sheep->health.setValue(50);
        ClearSky();
        player.Tap(NewCloud(x, 32));
        player.Wait(1);
        // The rest of the cloud goes away, so it can't do anything after the strike that was
        // meant.
        ClearSky();
    }
    // Of a heart and a cloud.
    void Birth(float x, int cloud)
    {
        ClearSky();
        auto* heart = ObjectPool::Spawn(kSheepHeart, Vector3(x, 1, 5))->Get<LoveHeartController>();
        // The heart has to outlast the five seconds before the cloud gets there.
        heart->autoRemove = false;
        player.Wait(5);
        // The cloud starts 2.5 to the left of the heart and is dragged onto it. The table in
        // Flocks passes 5 for a new sheep and 40 for a black one.
        const SceneObject* dragged = NewCloud(x - 2.5f, cloud);
        player.Drag(player.PlaceOf(dragged), player.PlaceOf(heart->object()), 0.7f);
    }

    // ---- photos
    void Photo(const std::function<void()>& arrange)
    {
        // Takes away even the sheep from Prepare, so the picture shows just what arrange puts
        // there. A row that wants sheep on its photo has to make them in arrange.
        Pool().PoolAllObjects();
        arrange();
        player.Frames(2);
        TakePhoto();
        CloseDialog();
    }
    template <class State> void PhotoOfState()
    {
        Photo([&] {
            LetDo<State>(NewSheep({ 0, 0, 3 }));
            player.Wait(0.3f);
        });
    }

    // These build the rows and do nothing on the pasture yet. The functions in the rows work on
    // this fixture, so they may run only while it exists.
    std::vector<Task> Care();
    std::vector<Task> Earnings();
    std::vector<Task> Flocks();
    std::vector<Task> Games();
    std::vector<Task> Weather();
    std::vector<Task> Snow();
    std::vector<Task> Islands();
    std::vector<Task> Easter();
    std::vector<Task> Photos();
    std::vector<Task> Story();

    // Shared, so the challenge can still be asked for its amounts after it has been solved.
    std::shared_ptr<Challenge> running;

private:
    int mCountedBefore = 0;
};

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Care()
{
    // Poisons a second sheep besides the first, and lets three frames pass before the challenge is
    // asked whether it is available.
    const auto poison = [&] {
        for (FlockSheep* sheep : { &Mine(), &NewCalmSheep(-2) })
            sheep->poison.setValue(-70);
        player.Frames(3);
    };
    const auto growPlants = [&] {
        // Twelve puddles in two lines of six, from x = -4 to 3.5 at z = 3 and 6. The division cuts
        // off: the puddle with i = 7 lies at x = -2.5, z = 6.
        for (int i = 0; i < 12; ++i)
            New(kPuddlePuddle, static_cast<float>(i % 6) * 1.5f - 4, 3 + 3 * static_cast<float>(i / 6))->Get<PuddleMeshGenerator>()->SetSize(0.3f);
        player.LookAway(90);
    };
    return {
        { "ChallengeSheepEat", [&] { Feed(NewMeal(OnGround(1), 10, 0)); } },
        { "ChallengeSheepDrink", [&] { Feed(NewMeal(OnGround(1), 0, 10)); } },
        { "ChallengeFeedApples", [&] {
                Feed(*New(kFruitApple)->Get<Consumable>());     // one that lies there, and one from the shop
                Use(ItemApple, Mine());
            } },
        { "ChallengePickApples",
            [&] {
                SceneObject* tree = Pool().GetObjectsInPasture(kPropAppleTree).front();
                // The fruit is grown afresh for each try, since the tap before may have emptied
                // the tree.
                tree->Get<FruitTree>()->GrowAll();
                player.Tap(tree);
            },
            [] { New(kPropAppleTree); } },
        { "ChallengeFetchWater",
            [&] {
                SceneObject* well = Pool().GetObjectsInPasture(kPropWell).front();
                // Skips the wait until the well has water again. The second that follows lets it
                // notice.
                well->Get<ItemSpawner>()->setTimeUntilAvailable(0);
                player.Wait(1);
                player.Tap(well);
            },
            [] { New(kPropWell); } },
        { "ChallengePuddles", [&] { LetItRain(Random::Float(-3, 3)); } },
        { "ChallengeGrowGrass", growPlants },
        { "ChallengeGrowFlowers", growPlants },
        { "ChallengeBabyMilk", [&] { Use(ItemMilkBottle, *Flock().back()); }, [&] { NewLamb({ 2, 0, 5 }); } },
        { "ChallengeInjection", [&] { Use(ItemInjection, Mine()); }, poison },
        { "ChallengeEatHerbs", [&] { Feed(*New(kConsumableHerb, 1)->Get<Consumable>()); }, poison },
        { "ChallengeUseHotWaterBottle", [&] { Use(ItemHotWaterBottle, Mine()); }, [&] { Freeze(); } },
        { "ChallengeMorningCoffee", [&] { Use(ItemCoffee, *Flock().front()); },
            [&] { FallAsleep(); } },
        { "ChallengeSheepWish",
            [&] {
                using Solution = SheepNeedSolution::Solution;
                const std::map<Solution, ItemEnum> food = { { Solution::kApple, ItemApple }, { Solution::kBanana, ItemBanana }, { Solution::kBlackberry, ItemBlackberry } };
                // What a sheep wishes for isn't up to the test. So hungry sheep are made one after
                // another until one wants a fruit from the list above, and the others are put
                // away. If none of the 30 does, the try ends with nothing used.
                for (int i = 0; i < 30; ++i)
                {
                    FlockSheep& sheep = NewCalmSheep(-1);
                    sheep.food.setValue(-60);
                    player.Frames(2);
                    player.Press(player.PlaceOf(sheep.object()), 1);
                    // There may be no wish at all, so that is checked before its solution is read.
                    const auto& wish = sheep.Get<SheepNeedHandler>()->currentNeed();
                    if (wish && food.contains(wish->solution))
                        return Use(food.at(wish->solution), sheep);
                    Pool().TryToPoolObject(sheep.object(), true);
                }
            } },
        { "ChallengeBuyCampfire", [&] { PutDown(ItemCampFire, OnGround(2.5f)); }, Night },
    };
}

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Earnings()
{
    // Returns the action for a row. The resource is copied into it, since it runs long after
    // collect has returned.
    const auto collect = [](Resource resource) { return [=] { ResourceManager::SpawnResources(resource, 1, OnGround(2, 3) + Vector3(0, 1, 0), 0.1f); }; };
    // Prepare has filled the purse, so these rows empty it of their resource before the challenge
    // is asked for.
    const auto empty = [](Resource resource) { return [=] { Spend(resource); }; };
    // A new random place with each try, so that several things don't all end up on the same spot.
    const auto putDown = [](ItemEnum item) { return [=] { PutDown(item, OnGround(Random::Float(-3, 3), 3)); }; };
    return {
        { "ChallengeCollectHappystars", collect(Resource::HappyStars), empty(Resource::HappyStars) },
        { "ChallengeCollectWool", collect(Resource::Wool), empty(Resource::Wool) },
        { "ChallengeCollectWood", collect(Resource::Wood), empty(Resource::Wood) },
        { "ChallengeCollectPetals", collect(Resource::Petal), empty(Resource::Petal) },
        { .name = "ChallengeCollectHappystarSingle", .happen = collect(Resource::HappyStars), .arrange = empty(Resource::HappyStars), .isOffered = false },
        { "ChallengeWaterFlowers", [&] { LetItRain(2.5f); },
            [] {
                Spend(Resource::Petal);
                // Stands at x = 2.5, right where this row lets it rain.
                New(kConsumableFlowerSeedling);
            } },
        { "ChallengePlantRandom", putDown(ItemGrassSeedling) },
        { "ChallengeBuyTree", putDown(ItemTreeSeedling) },
        { "ChallengeDecoItems", putDown(ItemFence001) },
        { "ChallengeRemoveObject",
            [&] {
                // Held 0.3 seconds longer than a long press takes, so it can't be mistaken for a
                // tap. Only then is the dustbin looked for, and the question it brings is answered
                // with yes.
                player.Press(player.PlaceOf(Pool().GetObjectsInPasture(kPropTree).front()), Config::LongPressDuration() + 0.3f);
                player.Tap(Scenes::Named("Button_DustBin"));
                player.Wait(1);
                player.Tap(Scenes::Named("ButtonYes"));
            },
            [] { New(kPropTree); } },
        { "ChallengeBird", [&] { player.Tap(Pool().GetObjectsInPasture(kPropBirdhouse).front()); }, [] { New(kPropBirdhouse); } },
        { "ChallengeDiscount",
            [&] {
                const DiscountManager& discounts = *GlobalGameObjects::DiscountManager();
                // Lets time pass in steps of 1 until something is on offer, 600 of them at most.
                for (int i = 0; i < 600 && !discounts.currentDiscountItem(); ++i)
                    player.LookAway(1);
                ShopItem* item = discounts.currentDiscountItem();
                // Ends just this try if nothing is on offer, before the item is read below.
                ASSERT_TRUE(item);
                if (item->itemType == ShopItem::ShopItemType::kTypePlaceableItem)
                    return PutDown(item->itemIdentifier, OnGround(2.5f));
                // Used on a grown sheep and on a lamb, so it gets its chance with either age. Both
                // have some wool, in case the item is one that takes it.
                for (FlockSheep* sheep : { &Mine(), &NewLamb({ 2, 0, 5 }) })
                {
                    sheep->Get<WoolSizeController>()->SetWoolSize(WoolSize::kSizeMinimum, false);
                    Use(item->itemIdentifier, *sheep);
                }
            } },
        { "ChallengeIncreasePasture", [] { GlobalGameObjects::PastureLimitter()->TryToIncreasePasture(PastureLimitter::PastureSide::kSideRight); },
            [&] {
                // Together with the sheep from Prepare, four stand on the pasture.
                for (const float x : { -2.f, -1.f, 1.f })
                    NewCalmSheep(x);
            } },
    };
}

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Flocks()
{
    const auto another = [&] { NewCalmSheep(2); };
    const auto useOnAll = [](ItemEnum item) {
        return [=] {
            // The flock is asked for when the action runs, not when the table is built, so sheep
            // added by arrange are included.
            for (const FlockSheep* sheep : Flock())
                Use(item, *sheep);
        };
    };
    return {
        { "ChallengeNewSheep", [&] { Birth(0, 5); } },
        { "ChallengeBlackSheep", [&] { Birth(0, 40); }, another },
        { "ChallengePerfumeSheep", useOnAll(ItemPerfume), another },
        { "ChallengeReviveSheep",
            [&] {
                // The grave may be of either type. The special one is taken only if there is no
                // common one, and one of the two has to be there.
                player.Tap(Pool().GetObjectsInPasture(Pool().GetObjectCount(kPropTombstone) ? kPropTombstone : kPropTombstoneSpecial).front());
                player.Wait(1);
                player.Tap(Scenes::Named("ButtonYes"));
            },
            [&] {
                NewCalmSheep(2.5f).health.setValue(-100);
                // The sheep needs time to die and leave its stone, which happen looks for right
                // away.
                player.Wait(8);
                ClearSky();
            } },
        { .name = "ChallengeFlockSize", .happen = [&] { NewLamb({ 2, 0, 3 }); },
            .arrange = [&] {
                // Leaves exactly one place free: with room for 8 it stops at 7 sheep, and the lamb
                // in happen fills the last one.
                while (GlobalGameObjects::FlockManager()->GetSheepCount() + 1 < GlobalGameObjects::FlockManager()->maxSheep())
                    NewCalmSheep(-2);
            },
            .level = 10 },
        { "ChallengeShearAllSheep", useOnAll(ItemScissors),
            [=] {
                // There are two sheep now, and both get wool, so the scissors have something to
                // take from each.
                another();
                for (const FlockSheep* sheep : Flock())
                    sheep->Get<WoolSizeController>()->SetWoolSize(WoolSize::kSizeMinimum, false);
            } },
        { "ChallengeMultiColor", [&] { Use(ItemColorBlue, Mine()); }, another },
        { "ChallengeColorRandom", [=] { useOnAll(Flock().front()->Get<BaseAnimationController>()->GetWoolColorType() == SheepColor::kBlue ? ItemColorYellow : ItemColorBlue)(); } },
        { "ChallengeColorSpecific", [&] { Use(running->mItem, Mine()); } },
        { "ChallengeHatRandom", [&] { Use(ItemHatViking, Mine()); } },
        { "ChallengeHatSpecific", [&] { Use(running->mItem, Mine()); }, [&] { Use(ItemHatNone, Mine()); } },
    };
}

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Games()
{
    const auto toy = [](ObjectPool::ObjectType type) { return [=] { New(type); }; };
    // Each try rides the first toy of that type and waits up to 45 seconds. A sheep that is still
    // riding goes on with it, as Ride doesn't start it over.
    const auto rideUntilItCounts = [&](ObjectPool::ObjectType type) {
        return [=, this] {
            Ride(*Flock().front(), Pool().GetObjectsInPasture(type).front());
            player.WaitUntil([&] { return HasCounted(); }, 45);
        };
    };
    const auto tap = [&] {
        player.Tap(Mine().object());
        player.Wait(1);
    };
    return {
        { "ChallengeThrowSheep", [&] { Drop(Mine(), 0, 2); } },
        { "ChallengeSheepRoll", [&] { Roll(Mine(), -3); } },
        { "ChallengeFarRoll", [&] { Roll(Mine(), -3); } },
        { "ChallengeHitSheep", [&] { Roll(*Flock().back(), -3); }, [&] { NewCalmSheep(-3); } },
        { "ChallengeSheepImpact",
            [&] {
                // Puts the first sheep back at x = 0, right under the place from which the other
                // one is dropped.
                Mine();
                Drop(*Flock().back(), 0, 0);
            },
            [&] { NewCalmSheep(-3); } },
        { .name = "ChallengeTurnSheep", .happen = tap, .isOffered = false },
        { .name = "ChallengeTurnSheepSingle", .happen = tap, .isOffered = false },
        { "ChallengePlayTrampoline", rideUntilItCounts(kPropTrampoline), toy(kPropTrampoline) },
        { .name = "ChallengeSomersault",
            .happen = [&] {
                const FlockSheep& sheep = *Flock().front();
                // Measured from the ground under the trampoline, so the limits below don't depend
                // on how high the pasture lies.
                const auto height = [&] { return sheep.transform()->position().y - OnGround(2.5f).y; };
                Ride(*Flock().front(), Pool().GetObjectsInPasture(kPropTrampoline).front());
                for (int jump = 0; jump < 10 && !HasCounted(); ++jump)
                {
                    // Waits until the sheep is above 0.9 and then until it has sunk below 0.6, so
                    // the tap comes on the way down, shortly before the next jump. A tap at any
                    // low height could also hit it while it rises.
                    player.WaitUntil([&] { return height() > 0.9f; }, 3);
                    player.WaitUntil([&] { return height() < 0.6f; }, 3);
                    player.Tap(sheep.object());
                }
            },
            .arrange = toy(kPropTrampoline), .level = 4 },
        { .name = "ChallengeBabyTrampoline", .happen = [&] { Birth(2.5f, 5); }, .arrange = toy(kPropTrampoline), .level = 6 },
        { "ChallengePlaySwing", rideUntilItCounts(kPropSwing), toy(kPropSwing) },
        { .name = "ChallengeFullLoop",
            .happen = [&] {
                SceneObject* swing = Pool().GetObjectsInPasture(kPropSwing).front();
                const FlockSheep& sheep = *Flock().front();
                const Transform* seat = swing->FindNamed("SwingRoot")->transform();
                // The distance from hanging straight down, whichever side the swing is on: 350
                // degrees gives 10.
                const auto angle = [&] { return std::abs(DeltaAngle(0, seat->localEulerAngles().z)); };
                float last = 0;
                // True once the swing has turned and is still more than 30 degrees out. After 50,
                // a 45 is true, a 55 is not. Each call stores the angle for the next one, also
                // when the answer is no.
                const auto comesBack = [&] { return angle() < std::exchange(last, angle()) && angle() > 30; };
                Ride(*Flock().front(), swing);
                for (int i = 0; i < 50 && !HasCounted(); ++i)
                {
                    player.WaitUntil([&] { return HasCounted() || comesBack(); }, 3);
                    // The push comes at the start of the way back, so it adds to the swing. Up to
                    // 50 of them build up the loop.
                    player.Tap(sheep.object());
                }
            },
            .arrange = toy(kPropSwing), .level = 6 },
        { "ChallengePlaySeesaw", rideUntilItCounts(kPropSeesaw), toy(kPropSeesaw) },
    };
}

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Weather()
{
    // Two plants, one on each side of x = 2.5, where flashAside strikes.
    const auto plants = [](ObjectPool::ObjectType type) {
        return [=] {
            New(type, 2.4f);
            New(type, 2.6f);
        };
    };
    // Builds the arrange step for a campfire that is lit or out. Night comes only with the one
    // that is out.
    const auto fire = [&](bool burns) {
        return [=, this] {
            auto* campfire = New(kPropCampfire)->Get<FireController>();
            // Lets the new campfire get going before it is told to burn or not, so that its own
            // start doesn't come after that.
            player.Wait(1);
            burns ? campfire->ActivateFire() : campfire->DeactivateFire();
            if (!burns)
                Night();
        };
    };
    const auto flashAside = [&] { Flash(2.5f); };
    // Reads the sheep's place at the moment of the strike, because it need not stand at x = 0 any
    // more.
    const auto flashMine = [&] { Flash(Flock().front()->transform()->position().x); };
    return {
        { "ChallengeMergeClouds",
            [&] {
                // Each try begins with two fresh clouds of 3, so one that drifted off or has
                // merged already doesn't matter.
                ClearSky();
                const SceneObject* held = NewCloud(-2, 3);
                const SceneObject* other = NewCloud(1, 3);
                player.Drag(player.PlaceOf(held), player.PlaceOf(other), 1);
            } },
        { "ChallengeSplitClouds",
            [&] {
                ClearSky();
                // A new cloud for each try. The one from arrange is there for the question whether
                // the challenge is offered.
                NewCloud(2.5f, 20)->Get<CloudInputModule>()->Split();
            },
            [&] { NewCloud(2.5f, 20); } },
        { "ChallengeDrenchSheep",
            [&] {
                // Brings the sheep back to x = 0, where the rain falls.
                Mine();
                LetItRain(0);
            } },
        { "ChallengeExtinguishCampfire", [&] { LetItRain(2.5f); }, fire(true) },
        { "ChallengeReigniteCampfire", flashAside, fire(false) },
        { "ChallengeBabyLightning",
            [&] {
                // The lamb was added after the sheep from Prepare, so it is the last of the flock.
                // It is put back under the cloud each time.
                Calm(*Flock().back()).transform()->setPosition(OnGround(2.5f));
                Flash(2.5f);
            },
            [&] { NewLamb({ 2.5f, 0, 5 }); } },
        { "ChallengeChainLightning",
            [&] {
                // Sets the three sheep at 0, 1.8 and 3.6 and strikes the first, so the lightning
                // has to jump on to reach the others.
                for (size_t i = 0; i < Flock().size(); ++i)
                    Calm(*Flock()[i]).transform()->setPosition(OnGround(1.8f * static_cast<float>(i)));
                Flash(0);
            },
            [&] {
                NewCalmSheep(1.8f);
                NewCalmSheep(3.6f);
            } },
        { "ChallengeFreezingLightning", flashMine, [&] { Freeze(); } },
        { "ChallengeSleepLightning", flashMine, [&] { FallAsleep(); } },
        { "ChallengeInterruptTalk",
            [=, this] {
                // The talk has to be going on before the lightning strikes, or there would be
                // nothing to interrupt.
                LetThemTalk();
                flashMine();
            },
            [&] { NewCalmSheep(1.5f); } },
        { "ChallengeDestroyFlower", flashAside,
            [=] {
                // Spent before the flowers are set down. Prepare has filled the purse with petals
                // too.
                Spend(Resource::Petal);
                plants(kConsumableFlower)();
            } },
        { "ChallengeDestroyMushrooms", flashAside, plants(kConsumableMushroom) },
        { "ChallengeDestroyTree", flashAside,
            [] {
                Spend(Resource::Wood);
                New(kPropTree);
            } },
    };
}

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Snow()
{
    // Puts a sheep into a ball at x and takes the sheep itself away. The short wait lets the ball
    // settle before a finger reaches for it.
    const auto newBall = [&](float x) {
        FlockSheep& sheep = NewCalmSheep(x);
        auto* ball = New(kSheepSnowball, x)->Get<SnowballController>();
        ball->InitWithSheep(sheep.object());
        Pool().TryToPoolObject(sheep.object(), true);
        player.Wait(0.3f);
        return ball;
    };
    // Carries the ball from x = 3 to 1.2 above the one at 0 and drops it there. The three frames
    // let the two become a snowman before anything else happens to them.
    const auto newSnowman = [=, this] {
        const SnowballController* bottom = newBall(0);
        const SnowballController* top = newBall(3);
        player.Drag(player.PlaceOf(top->object()), Camera::Game()->WorldToScreen(bottom->transform()->position() + Vector3(0, 1.2f, 0)), 1);
        player.Frames(3);
    };
    // Takes away balls and grown sheep but leaves things such as ramps. The flock is empty
    // afterwards, so a row has to make its own sheep before it asks for one.
    const auto clear = [] {
        for (const auto type : { kSheepSnowball, kSheepAdult })
            for (SceneObject* object : Pool().GetObjectsInPasture(type))
                Pool().TryToPoolObject(object, true);
    };
    const auto ramp = [] { New(kPropRamp, 0); };
    const auto slide = [&] {
        SceneObject* sledge = Pool().GetObjectsInPasture(kPropSledge).front();
        // The sheep may still be on the sledge from the try before, and the sledge must not be
        // moved from under it.
        player.WaitUntil([&] { return !StateOf(*Flock().front()).Is<StateUseToy>(); }, 20);
        sledge->transform()->setPosition(OnGround(4));          // it looks to the left
        player.Wait(1);
        Ride(Mine(), sledge);
    };
    // The journey to the winter stands first because the rows after it are played there. Moved
    // further down, it would leave the rows before it without snow.
    return {
        { .name = "ChallengeChangeEnvironment",
            .happen = [&] { GoTo(Environments::kWinter); },
            .arrange = [] { GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(Environments::kWinter).Unlock(); }, .level = 8 },
        { "ChallengeRampStart", [&] { Drop(Mine(), 0.3f, 0); }, ramp },
        { "ChallengeRamp", [&] { Roll(Mine(), -2); }, ramp },
        { "ChallengeSled", slide, [] { New(kPropSledge, 4); } },
        { "ChallengeSledRamp", slide,
            [=] {
                // The sledge starts at x = 4 and slides to the left, so it meets the ramp at 0 on
                // its way.
                New(kPropSledge, 4);
                ramp();
            } },
        { "ChallengeSnowball",
            [=, this] {
                clear();
                // Starts far to the left, which gives the sheep a long way to gather snow.
                Roll(NewCalmSheep(-5), -5);
            } },
        { "ChallengeSnowballRescue", [=, this] { player.Tap(newBall(2)->object()); } },
        { "ChallengeSnowman",
            [=] {
                clear();
                newSnowman();
            } },
        { "ChallengeSnowmanRoll",
            [=, this] {
                clear();
                newSnowman();
                // The snowman stands at x = 0, and the sheep rolls into it from -3.
                Roll(NewCalmSheep(-3), -3);
            } },
        { "ChallengePhotoSnowman", [=, this] { Photo(newSnowman); } },
    };
}

// What only the pirates have, and the Wild West.
std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Islands()
{
    const auto parrot = [&] {
        // Travels just once for the table. The pasture has to be prepared again after the journey,
        // since the rows need an empty place and a calm sheep there as well.
        if (GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment() != Environments::kPirate)
        {
            GoTo(Environments::kPirate);
            Prepare(1);
        }
        // Stands at x = 2.5. The rolling sheep starts at -1 and comes towards it.
        New(kPropParrot);
    };
    return {
        { "ChallengeParrotRoll", [&] { Roll(Mine(), -1); }, parrot },
        { .name = "ChallengeAdventureFeedParrot", .happen = [] { DropOn(ItemBlackberry, kPropParrot); }, .arrange = parrot, .isOffered = false },
        { "ChallengeDecoCategory",
            [&] {
                running->SetItem(ItemParrot);                   // else it may send the player to another place first
                PutDown(ItemParrot, OnGround(-2.5f));
            } },
        { .name = "ChallengeAdventureBuildStake", .happen = [] { PutDown(ItemStake, OnGround(2.5f)); }, .arrange = [&] { GoTo(Environments::kWildWest); }, .isOffered = false },
    };
}

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Easter()
{
    // Sets the clock to noon on an Easter Sunday. It is part of arrange, so that it's Easter
    // before the challenge is asked whether it is available.
    const auto begin = [] { Date::SetNow(Date(2026, 4, 5, 12)); };
    // Puts things at z = 3, while the calm sheep stand at 5.
    const auto put = [](ObjectPool::ObjectType type, float x) { ObjectPool::Spawn(type, OnGround(x, 3)); };
    return {
        { .name = "ChallengeBreakEasterEggs",
            .happen = [&] {
                const Ref<SceneObject> egg = New(kPropEasterEgg, 2.5f, 3);
                player.Wait(0.5f);
                // One tap need not be enough to break the egg. The loop stops once the break has
                // counted, so no tap goes to an egg that is gone.
                for (int i = 0; i < 5 && !HasCounted(); ++i)
                {
                    player.Tap(egg);
                    player.Wait(0.3f);
                }
            },
            .arrange = begin, .level = 4 },
        { .name = "ChallengeBreakEasterEggFall",
            .happen = [&] {
                SceneObject* egg = New(kPropEasterEgg, 2.5f, 3);
                for (int i = 0; i < 3 && !HasCounted(); ++i)
                {
                    // Lifts the same egg to a height of 6 again for each of up to three falls. It
                    // is woken up because a resting body could stay where it was put.
                    egg->transform()->setPosition({ 2.5f, 6, 3 });
                    egg->Get<PhysicObject>()->WakeUp();
                    player.Wait(3);
                }
            },
            .arrange = begin, .level = 4 },
        { .name = "ChallengeRollEasterEgg",
            .happen = [&] {
                SceneObject* egg = New(kPropEasterEgg, -3, 3);
                // The egg may come to rest first, so the push alone sets it rolling.
                player.Wait(0.5f);
                egg->Get<PhysicObject>()->AddForce({ 4, 0, 0 });
            },
            .arrange = begin, .level = 4 },
        { .name = "ChallengePhotoEasterDeco",
            .happen = [=, this] {
                Photo([=] {
                    put(kPropBunnyTree, -1.5f);
                    put(kPropEasterBasket, 1.5f);
                });
            },
            .arrange = begin },
        { .name = "ChallengePhotoMoaiSelfie",
            .happen = [=, this] {
                Photo([=, this] {
                    // The statue stands next to the sheep, so both are in the picture while the
                    // sheep looks into the camera.
                    put(kPropEasterIslandStatue, 2);
                    LetDo<StateLookIntoCamera>(NewSheep({ 0, 0, 3 }));
                    player.Wait(0.3f);
                });
            },
            .arrange = begin },
        { .name = "ChallengePhotoShareEasterEgg",
            .happen = [=, this] {
                put(kPropEasterEgg, 0);
                // Not done through Photo, which closes the dialog right after the picture. The
                // share button has to be tapped while it is still open.
                TakePhoto();
                player.Tap(Scenes::Named("ShareButton"));
                player.Wait(0.5f);
                CloseDialog();
            },
            .arrange = begin, .level = 4 },
    };
}

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Photos()
{
    const auto another = [&] { NewCalmSheep(2); };
    return {
        { "ChallengePhotoCameraLook", [&] { PhotoOfState<StateLookIntoCamera>(); } },
        { .name = "ChallengePhotoLightningSheep", .happen = [&] { PhotoOfState<StateFlashed>(); }, .level = 5 },
        { "ChallengePhotoRoll", [&] { Photo([&] { StateOf(NewSheep()).Force<StateRoll>([](StateRoll& roll) { roll.force = { 0.1f, 0, 0 }; }); }); } },
        { "ChallengePhotoFly", [&] { Photo([&] { NewSheep().transform()->setPosition({ 0, 3, 3 }); }); } },
        { "ChallengePhotoNaked", [&] { Photo([&] { NewSheep().Get<WoolSizeController>()->SetWoolSize(WoolSize::kSizeNone, false); }); } },
        { "ChallengePhotoConversation",
            [&] {
                Photo([&] {
                    // Photo has just cleared the pasture, so the two that talk are made here.
                    // LetThemTalk takes them as the first and the last of the flock.
                    NewCalmSheep(0);
                    NewCalmSheep(1.5f);
                    LetThemTalk();
                });
            } },
        { "ChallengePhotoCountSheep",
            [&] {
                Photo([&] {
                    // Four new sheep for the picture. The one that arrange adds is there for the
                    // offer only, as Photo clears it away.
                    for (const float x : { -3.f, -1.f, 1.f, 3.f })
                        NewCalmSheep(x);
                });
            },
            another },
        { "ChallengePhotoDecoVariations",
            [&] {
                Photo([] {
                    // Spreads the things by their type number: a remainder of 0 goes to x = -3, 2
                    // to 0, and 4 to 3.
                    for (const auto type : { kPropFence, kPropStone, kPropBarrow, kPropPinwheel, kPropHeylevers })
                        New(type, static_cast<float>(static_cast<int>(type) % 5) * 1.5f - 3);
                });
            } },
        { "ChallengePhotoSilence", [&] { Photo([] {}); },
            [=] {
                another();
                PastureLimitter& fence = *GlobalGameObjects::PastureLimitter();
                // Widens the pasture step by step until its right limit is at 2 or more. Nothing
                // happens if it's already that far.
                while (fence.GetCurrentLimitRight() < 2)
                    fence.IncreasePasture(PastureLimitter::PastureSide::kSideRight, false);
            } },
        { "ChallengePhotoShare",
            [&] {
                TakePhoto();
                player.Tap(Scenes::Named("ShareButton"));
                player.Wait(0.5f);
                CloseDialog();
            } },
    };
}

std::vector<SolvingChallengesTest::Task> SolvingChallengesTest::Story()
{
    // Just puts a piece of the map on the pasture. No touch follows, so lying there has to be
    // enough to count.
    const auto find = [] { New(kPropMapPiece); };
    std::vector<Task> tasks = {
        { "ChallengeAdventurePirateHat", [&] { Use(ItemHatPirate, Mine()); }, [&] { Use(ItemHatNone, Mine()); } },
        { "ChallengeAdventurePaintScarecrow", [] { DropOn(ItemColorTurquois, kPropScarecrow); }, [] { New(kPropScarecrow); } },
        { "ChallengeAdventureBuildFountain", [] { PutDown(ItemFountainOfYouth, OnGround(2.5f)); } },
        { "ChallengeAdventureMapParrot", find },
        { "ChallengeAdventureMapScarecrow", find },
        { "ChallengeAdventureMapStake", find },
        { "ChallengeAdventureMapSanta", [&] { Use(ItemScissors, Mine()); }, [&] { Mine().Get<WoolSizeController>()->SetWoolSize(WoolSize::kSizeMaximum, false); } },
        { "ChallengeAdventureFindGhost",
            [&] {
                Night();
                // Stands in for the ghost of the story. It has no picture of its own, just a box
                // for rays to hit and the name by which the challenge can know it.
                SceneObject* ghost = SceneObject::Create("Ghost");
                ghost->setLayer(Layers::Number("RaycastOnly"));
                ghost->transform()->setPosition({ 0, 1, 6 });
                ghost->Add<BoxCollider>();
                ghost->Add<TutorialObject>()->setTutorialName("Ghost");
                // Two frames for the new object to be ready before the photo looks for it.
                player.Frames(2);
                TakePhoto();
                CloseDialog();
            } },
    };
    // Holds for the whole table, so it's set here once and no row has to say it.
    for (Task& task : tasks)
        task.isOffered = false;
    return tasks;
}
}

// GoogleTest makes a new fixture for each of these, so every table begins with the constructor
// above and without a running challenge.
TEST_F(SolvingChallengesTest, ByCaringForTheFlock) { Solve(Care()); }
TEST_F(SolvingChallengesTest, ByEarningAndSpending) { Solve(Earnings()); }
TEST_F(SolvingChallengesTest, ByMoreAndPrettierSheep) { Solve(Flocks()); }
TEST_F(SolvingChallengesTest, ByPlaying) { Solve(Games()); }
TEST_F(SolvingChallengesTest, ByCloudsAndLightning) { Solve(Weather()); }
TEST_F(SolvingChallengesTest, InTheSnow) { Solve(Snow()); }
TEST_F(SolvingChallengesTest, WithPiratesAndCowboys) { Solve(Islands()); }
TEST_F(SolvingChallengesTest, AtEaster) { Solve(Easter()); }
TEST_F(SolvingChallengesTest, ByPhotos) { Solve(Photos()); }
TEST_F(SolvingChallengesTest, OfTheStory) { Solve(Story()); }

TEST_F(SolvingChallengesTest, ThatPayGems)
{
    for (const Resource resource : { Resource::HappyStars, Resource::Wool, Resource::Petal, Resource::Wood })
    {
        Prepare(1);
        // Three days ahead in each round, so that the next quest is due and not still waiting.
        Date::SetNow(Date::Now().AddHours(72));
        // The comma has the gems spent first and the rest counted after that. This leaves room for
        // the reward, and the number is the one that the reward is added to.
        const int gems = (GlobalGameObjects::ResourceManager()->UseResource(Resource::Gem, 50, false), Held(Resource::Gem));
        GlobalGameObjects::ResourceManager()->UseResource(resource, Held(resource), false);
        const std::shared_ptr<Challenge> quest = Accept("GemChallengeCollectHappystars");       // whichever has its turn
        Run(quest, [&] { ResourceManager::SpawnResources(resource, 10, OnGround(2, 3) + Vector3(0, 1, 0), 0.1f); });
        // The payment has to be exact, so a reward that is paid twice would fail as well.
        EXPECT_EQ(Held(Resource::Gem), gems + quest->rewardAmount) << quest->ToString();
    }
}

TEST_F(SolvingChallengesTest, ThatAnOldSaveStillHolds)
{
    const std::pair<const char*, Resource> quests[] = { { "ItemChallengeCollectHappystars", Resource::HappyStars }, { "ItemChallengeCollectWool", Resource::Wool },
        { "ItemChallengeCollectPetals", Resource::Petal }, { "ItemChallengeCollectWood", Resource::Wood } };
    for (const auto& [name, resource] : quests)
    {
        Prepare(1);
        GlobalGameObjects::ResourceManager()->UseResource(resource, Held(resource), false);
        // Writes the saved members by name, as if they came from a save, so the controller holds a
        // quest that was never accepted here.
        const ClassInfo controller = ClassInfo::Of<ChallengeController>();
        controller.FindSaved("currentItemQuestReward")->read(Controller(), "ItemApple");
        controller.FindSaved("saveCurrentItemQuest")->read(Controller(), std::string(name) + "; 3; 1; 5; 2; 30; null; Vector3(1|3|3); PlaceHolder; 10; 2026,6,1,9,0,0,");
        // Read after the quest is in place and before anything is collected. Two pieces have to
        // finish it, and the reward is two more charges.
        const int charges = Item(ItemApple).charges();
        for (int i = 0; i < 2; ++i)
            ResourceManager::SpawnResources(resource, 1, OnGround(2, 3) + Vector3(0, 1, 0), 0.1f);
        EXPECT_TRUE(player.WaitUntil([&] { return Item(ItemApple).charges() == charges + 2; }, 20)) << name;
    }
}

// Room for 13 sheep at home, for 12 with the pirates, and for 7 in the snow.
TEST_F(SolvingChallengesTest, ATaskAboutTheFlocksSizeFollowsItsPasture)
{
    using Side = PastureLimitter::PastureSide;
    PastureLimitter& pasture = *GlobalGameObjects::PastureLimitter();
    Prepare(10);
    // One step to the left and two to the right. The expected numbers below depend on this exact
    // width.
    for (const Side side : { Side::kSideLeft, Side::kSideRight, Side::kSideRight })
        pasture.IncreasePasture(side, false);
    // This is a copy, so the change for the pirates takes effect only once it is set again.
    PastureLimitter::Limits limits = pasture.CurrentLimitsPerEnvironment();
    limits[Environments::kPirate] = { -1, 2 };
    pasture.SetCurrentLimitsPerEnvironment(limits);
    while (GlobalGameObjects::FlockManager()->GetSheepCount() < 10)
        NewCalmSheep(-2);
    running = Accept("ChallengeFlockSize");
    // Joins the target and the text on the balloon, so one comparison checks both. Without a
    // balloon nothing follows the colon, and the comparison fails with a readable text.
    const auto shown = [&] {
        auto* balloon = Controller().GetBalloon<ChallengeBalloon>("ChallengeFlockSize");
        return std::to_string(running->targetAmount) + ": " + (balloon ? balloon->InChildren<TextBox>()->text() : "");
    };
    // Ten sheep out of 11 are 90.9 percent, shown as 91.
    EXPECT_EQ(shown(), "11: 91 %");
    pasture.IncreasePasture(Side::kSideLeft, false);
    // One more step of pasture raises the target while the challenge is running: 10 of 13 are 76.9
    // percent.
    EXPECT_EQ(shown(), "13: 77 %");
    GoTo(Environments::kPirate);                                // neither side alone has room for ten
    // The journey alone changes the target again: 10 of 12 are 83.3 percent.
    EXPECT_EQ(shown(), "12: 83 %");
    EXPECT_FALSE(running->IsSolved());
    player.Restart();
    WaitForPasture();
    Controller().setEnabled(false);
    // The old object is good only for telling its type. The challenge that counts from here on is
    // the one that was loaded.
    running = Controller().GetChallenge(running->GetTypeOfChallenge());
    ASSERT_TRUE(running);
    EXPECT_EQ(shown(), "12: 83 %");
    // Empties the purse of stars, so that the reward alone makes up the 3 expected below.
    Spend(Resource::HappyStars);
    GoTo(Environments::kWinter);
    // Ten sheep are more than the snow has room for, so the smaller target is met on arrival,
    // without a new sheep.
    EXPECT_TRUE(running->IsSolved());
    EXPECT_TRUE(player.WaitUntil([] { return Held(Resource::HappyStars) == 3; }, 20)) << Held(Resource::HappyStars);
    EXPECT_FALSE(Controller().GetBalloonObject("ChallengeFlockSize"));
}

TEST_F(SolvingChallengesTest, AllOfThem)
{
    // The story leads to these, and ends each when the player has found what it shows. Nobody sets the last one.
    std::set<std::string> left = { "ChallengeAdventureFindBook", "ChallengeAdventureFindShip", "ChallengeAdventureFindParrot", "ChallengeAdventureFindScarecrow",
        "ChallengeAdventureFindTrain", "ChallengeAdventureFindSanta", "ChallengeAdventureFindTribe", "ChallengeAdventureFindWaterfall",
        "ChallengeAdventureLevelUp", "ChallengeAdventureMapRail" };
    // Goes through the names without running a row. The insert fails if a name is there already,
    // so a challenge with two rows, or one that is also listed above, is reported.
    for (const std::vector<Task>& tasks : { Care(), Earnings(), Flocks(), Games(), Weather(), Snow(), Islands(), Easter(), Photos(), Story() })
        for (const Task& task : tasks)
            EXPECT_TRUE(left.insert(task.name).second) << task.name;
    // Looks from the other side: a class without a row is reported by name. Those with
    // ChallengeCollect in their names pass even without one, as the gem quests and those from old
    // saves have tests of their own.
    for (const ClassInfo type : ClassInfo::List<Challenge>())
        EXPECT_TRUE(left.contains(type.name()) || type.name().find("ChallengeCollect") != std::string::npos) << "no row solves " << type.name();
}
