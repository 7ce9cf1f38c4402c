// The first lessons, played by somebody who only taps what the game points at.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateDying.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/States/StateTutorialTalk.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldGenerator.h"
#include "Tests/Play/Newcomer.h"
#include "Tests/Play/Player.h"

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

// The lessons stay incomplete types in these tests. They serve only as template arguments, and
// everything is asked through the base class Tutorial, which is why their class info comes from
// OfDeclared.
class TutorialDrinkWater;
class TutorialFeedSheep;
class TutorialFlower;
class TutorialHappyStars;
class TutorialHeat;
class TutorialHint;
class TutorialIncreasePasture;
class TutorialIncreaseStorage;
class TutorialMergeClouds;
class TutorialMoreSheep;
class TutorialMushroom;
class TutorialPartnerFemale;
class TutorialPartnerMale;
class TutorialPoison;
class TutorialThunderCloud;
class TutorialTurnSheep;
class TutorialWell;
class TutorialWood;

using State = Tutorial::TutorialState;

static bool IsShown(const char* name)
{
    // An object may exist and still be switched off, itself or through a parent, so finding it
    // isn't enough. One that doesn't exist counts as not shown.
    const SceneObject* object = Scenes::Named(name);
    return object && object->activeInTree();
}

// Taps whatever waits for a tap, as the player sees it. False: nothing does.
static bool TapWhatTheGameShows(Player& player)
{
    // Dialogs come before the arrow, and a call makes one tap at most, so callers repeat it until
    // the game has moved on.
    for (const char* dialog : { "Popup_TutorialBoard", "Popup_Speechbubble" })
        if (IsShown(dialog))
        {
            // The comparison needs a std::string, since two char pointers would be compared by
            // address. A speech bubble is tapped on its box, a board on its button.
            player.Tap(Scenes::Named(dialog)->FindNamed(dialog == std::string("Popup_Speechbubble") ? "StretchBox" : "ButtonConfirm"));
            player.Wait(0.5f);
            return true;
        }
    if (!IsShown("TutorialHighlight"))
        return false;
    player.Tap(Scenes::Named("Arrow"));
    player.Wait(0.5f);
    return true;
}

template <class T> static bool PlayUntilItWaitsFor(Player& player)
{
    // A lesson waits for the player once it is active and has no more elements to show. Until then
    // each check taps whatever is shown, which lets game time pass too. After 120 seconds without
    // success the result is false.
    return player.WaitUntil([&] {
        const Tutorial* tutorial = TutorialSystem::GetTutorial<T>();
        if (tutorial->GetState() == State::kStateActive && !tutorial->HasElementsLeft(false))
            return true;
        TapWhatTheGameShows(player);
        return false;
    }, 120);
}

// Needs at least one sheep in the flock, as front() of an empty list is undefined.
static SceneObject* FirstSheep() { return GlobalGameObjects::FlockManager()->mSheeps.front()->object(); }

TEST(TutorialTest, TapsLeadThroughTheFirstLessons)
{
    // With lessons on, the game begins at the very first one. A player without this option has
    // feeding behind him already, as WhoLostWhatWasLearnedIsTaughtAnew checks.
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    ASSERT_TRUE(PlayUntilItWaitsFor<TutorialFeedSheep>(player));
    EXPECT_TRUE(IsShown("TutorialHighlight")) << "on the grass";
    ASSERT_TRUE(Newcomer::Pointed("TutorialFeedSheep"));
    player.Wait(3);
    Newcomer newcomer(player);
    // One carry may not be enough, so there are up to ten. The place is asked for anew each time,
    // because the lesson may point at other grass by then.
    for (int time = 0; time < 10 && !TutorialSystem::IsTutorialFinished<TutorialFeedSheep>(); ++time)
        newcomer.CarrySheepTo(Newcomer::Pointed("TutorialFeedSheep"));
    EXPECT_TRUE(player.WaitUntil([] { return TutorialSystem::IsTutorialFinished<TutorialFeedSheep>(); }, 60));

    ASSERT_TRUE(PlayUntilItWaitsFor<TutorialTurnSheep>(player));
    for (int turn = 0; turn < 40 && !TutorialSystem::IsTutorialFinished<TutorialTurnSheep>(); ++turn)
    {
        player.Tap(newcomer.SheepInView());                 // it may have been on its way to drink, out of view
        player.Wait(2);
    }
    EXPECT_TRUE(TutorialSystem::IsTutorialFinished<TutorialTurnSheep>());
    EXPECT_TRUE(player.TakeProblems().empty());
}

// At 4:3 the screen shows half of the pasture.
TEST(TutorialTest, TheHungrySheepAndItsGrassAreInViewTogether)
{
    Player player({ .width = 1024, .height = 768, .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    ASSERT_TRUE(PlayUntilItWaitsFor<TutorialFeedSheep>(player));
    const Tutorial& lesson = *TutorialSystem::GetTutorial<TutorialFeedSheep>();
    SceneObject* sheep = FirstSheep();
    // Without a plan and in StateIdle the sheep stays where the loop puts it. Otherwise it could
    // walk off or eat the grass that is to be judged.
    sheep->Get<PlanController>()->setEnabled(false);
    sheep->Get<SheepStateMachine>()->Force<StateIdle>();
    const auto isInView = [](const SceneObject* thing) {
        const float x = Camera::Game()->WorldToScreen(thing->transform()->position()).x;
        // Leaves a margin of 40 at both sides of the 1024 wide screen: 1024 - 40 = 984.
        return x > 40 && x < 984;
    };
    int seen = 0;
    for (const float x : { -6.f, -4.f, -2.f, 0.f, 2.f, 4.f, 6.f })
        for (const float depth : { 2.5f, 4.f, 5.5f })
        {
            sheep->transform()->setPosition({ x, GlobalGameObjects::WorldGenerator()->GetGroundHeight({ x, 0, depth }), depth });
            // All grass goes, so for this place of the sheep the lesson has to find a new one to
            // point at.
            for (SceneObject* grass : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kConsumableGrass))
                ObjectPool::GetInstance().TryToPoolObject(grass, true);
            player.Wait(6);                             // another one comes up
            ASSERT_TRUE(lesson.GetHighlightedObject());
            // Counts only when both are in view. Seven places at three depths make 21 cases, and
            // two of them may fail.
            seen += isInView(sheep) && isInView(lesson.GetHighlightedObject());
        }
    EXPECT_GE(seen, 19) << "of 21: sometimes only a place farther away is free";

    const float middle = Camera::Game()->transform()->position().x;
    std::vector<const SceneObject*> others;
    // The distances from the middle are 4, 0.5 and 3, so the second is the nearest. Being neither
    // first nor last in the list, it can't be chosen merely by its order.
    for (const float x : { 4.f, 0.5f, -3.f })
        others.push_back(ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableGrass, Vector3(middle + x, 0, 3)));
    // The three already stand there when the highlighted grass goes, and no time passes before the
    // check, so the lesson must choose among them at once.
    ObjectPool::GetInstance().TryToPoolObject(lesson.GetHighlightedObject(), true);
    EXPECT_EQ(lesson.GetHighlightedObject(), others[1]) << "when it was eaten up";
}

TEST(TutorialTest, ArrowsWaitOnThePastureWhileThePlayerIsInTheMainMenu)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    // Gives 0 both for an arrow that is switched off and for one shrunk to nothing, so the checks
    // below needn't tell them apart.
    const auto arrow = [] { return IsShown("TutorialHighlight") ? Scenes::Named("TutorialHighlight")->transform()->localScale().x : 0; };
    ASSERT_TRUE(player.WaitUntil([&] { return arrow() > 0; }));
    player.Back();
    player.Wait(1);
    player.Tap(Scenes::Named("button_home"));
    player.Wait(1.5f);
    EXPECT_EQ(arrow(), 0) << "on the way";
    ASSERT_TRUE(player.WaitForMenu());
    EXPECT_EQ(arrow(), 0);
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_TRUE(player.WaitUntil([&] { return arrow() > 0; }, 2));
}

TEST(TutorialTest, AnArrowEndsOnlyWithItsOwnTutorial)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    TutorialDisplay& display = *GlobalGameObjects::TutorialDisplay();
    const auto show = [&](SceneObject* target) { return display.ShowHighlight(target, "", TutorialDisplay::Direction::kDown, 1); };
    SceneObject* gone = SceneObject::Create("Gone");
    const int first = show(gone);
    // The target is gone, but nobody has hidden its highlight yet, so the number of the first one
    // has to stay taken.
    Destroy(gone);
    player.Wait(1);
    const int second = show(FirstSheep());
    EXPECT_NE(second, first) << "whoever showed the first one will still hide it";
    display.HideHighlight(first);
    player.Wait(1);
    // Only after HideHighlight, and a second to let the arrow go, is the number given out again.
    // The second one is still in use, so the first is expected.
    EXPECT_EQ(show(FirstSheep()), first);
}

TEST(TutorialTest, ArrowsShowTheWayToWhatIsBesideTheScreen)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    SceneObject* place = SceneObject::Create("Place");
    GlobalGameObjects::TutorialDisplay()->ShowHighlight(place, "", TutorialDisplay::Direction::kDown, 1);
    // Where the tail lies as seen from the tip, in the order of the places below. Straight ahead
    // it is above, for x = 100 it is at the left, so the arrow points right, and for -100 it is
    // the other way round.
    const Vector2 tails[] = { { 0, 1 }, { -1, 0 }, { 1, 0 } };
    const float places[] = { 0, 100, -100 };
    for (size_t i = 0; i < std::size(places); ++i)
    {
        place->transform()->setPosition({ places[i], 0, 3 });
        player.Wait(0.5f);
        // Divided by its length below, this leaves only the direction, so the size of the arrow
        // has no influence.
        const Vector3 tail = Scenes::Named("Arrow")->transform()->position() - Scenes::Named("ArrowRoot")->transform()->position();
        EXPECT_NEAR(tail.x / tail.magnitude(), tails[i].x, 0.01f) << places[i];
        EXPECT_NEAR(tail.y / tail.magnitude(), tails[i].y, 0.01f) << places[i];
    }
}

// What they point at from below stays in view.
TEST(TutorialTest, ArrowsThatPointUpwardsHideNothing)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    const auto highestTip = [] {
        // Stays at -1000 when no arrow is large enough to count. The comparison with EXPECT_NEAR
        // below then fails, so a missing arrow isn't taken for a low one.
        float top = -1000;
        // Arrows with a scale up to 0.2 are left out, as they are still growing or nearly gone.
        // The upper end of the sprite goes through its own transform, so a turned arrow is
        // measured as it is seen.
        for (const SpriteRenderer* part : GlobalGameObjects::TutorialDisplay()->object()->AllInChildren<SpriteRenderer>())
            if (part->object()->name() == "Arrow" && part->transform()->worldScale().x > 0.2f)
                top = std::max(top, GlobalGameObjects::UICamera()->WorldToScreen(part->transform()->Point({ 0, part->localBounds().max().y, 0 })).y);
        return top;
    };
    // The comma makes the right side tap and then yield false, so only the bubble ends the wait.
    // It is looked for first, and therefore isn't tapped away before it can be measured.
    ASSERT_TRUE(player.WaitUntil([&] { return IsShown("Popup_Speechbubble") || (TapWhatTheGameShows(player), false); }, 30));
    player.Wait(1);
    const SceneObject* words = Scenes::Named("Popup_Speechbubble")->FindNamed("StretchBox");
    const float under = GlobalGameObjects::UICamera()->WorldToScreen(words->Get<BoxCollider>()->bounds().min()).y;
    // Together with the next line: the tip has to lie below the lower edge of the words, but by no
    // more than 25.
    EXPECT_NEAR(highestTip(), under, 25) << "who hears a sheep for the first time sees where to tap";
    EXPECT_LT(highestTip(), under);

    player.Tap(words);
    player.Wait(1);
    SceneObject* heart = SceneObject::Create("Heart");
    // Placed at the x of the camera, because for a target beside the screen the arrow would turn
    // sideways.
    heart->transform()->setPosition({ Camera::Game()->transform()->position().x, 2, 3 });
    GlobalGameObjects::TutorialDisplay()->ShowHighlight(heart, "", TutorialDisplay::Direction::kUp, -0.2f);
    player.Wait(1);
    EXPECT_LT(highestTip(), Camera::Game()->WorldToScreen(heart->transform()->position()).y);
}

TEST(TutorialTest, OnlyALargerStoreEndsItsLesson)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    GlobalGameObjects::ResourceDisplay()->ShowTutorial(Resource::HappyStars);
    ASSERT_TRUE(player.WaitUntil([] { return IsShown("Popup_TutorialBoard"); }, 5));
    player.Wait(1);
    // Taps through all that the lesson shows, up to eight times. Should that finish the lesson,
    // the loop ends early and the check after it fails.
    for (int taps = 0; taps < 8 && !TutorialSystem::IsTutorialFinished<TutorialIncreaseStorage>(); ++taps)
    {
        TapWhatTheGameShows(player);
        player.Wait(1);
    }
    player.Back();
    player.Wait(1);
    EXPECT_FALSE(TutorialSystem::IsTutorialFinished<TutorialIncreaseStorage>());
    // The lesson has to end within this very call, since no time passes before it is asked.
    GlobalGameObjects::ResourceManager()->IncreaseLimit(Resource::HappyStars);
    EXPECT_TRUE(TutorialSystem::IsTutorialFinished<TutorialIncreaseStorage>());
}

// The lesson before it opens the shop, which lies over the clouds.
TEST(TutorialTest, TheSkyIsFreeWhenCloudsAreToBeMerged)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    // Without the lessons option it counts as learned already. Reset makes it available again, as
    // in the other tests that need a single lesson.
    TutorialSystem::GetTutorial<TutorialMergeClouds>()->Reset();
    ShopHud* shop = GlobalGameObjects::ShopHud();
    // Opened before the lesson is queued, so that the lesson finds the shop in its way. The test
    // never closes it on purpose.
    shop->OpenShop();
    TutorialSystem::EnqueueTutorial<TutorialMergeClouds>();
    ASSERT_TRUE(PlayUntilItWaitsFor<TutorialMergeClouds>(player));
    player.Wait(2);
    EXPECT_FALSE(shop->shopVisible);
}

// Only their lessons wait, and then begin where something glitters already.
TEST(TutorialTest, TreesAndWellsGiveBeforeTheirLessons)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    // Each row names what gives something, the lesson about it, and the one that has to be
    // finished before that lesson may begin.
    const struct { ObjectPool::ObjectType type; Tutorial* lesson; Tutorial* before; } kinds[] = {
        { ObjectPool::ObjectType::kPropTree, TutorialSystem::GetTutorial<TutorialWood>(), TutorialSystem::GetTutorial<TutorialIncreasePasture>() },
        { ObjectPool::ObjectType::kPropWell, TutorialSystem::GetTutorial<TutorialWell>(), TutorialSystem::GetTutorial<TutorialDrinkWater>() },
    };
    for (const auto& [type, lesson, before] : kinds)
    {
        lesson->Reset();
        // With this one open again, the lesson after it is held back, although its trees or wells
        // are ready a moment later.
        before->Reset();
        const std::vector<SceneObject*> givers = ObjectPool::GetInstance().GetObjectsInPasture(type);
        for (const SceneObject* giver : givers)
            giver->Get<ItemSpawner>()->setTimeUntilAvailable(0);
        player.Wait(1);
        for (const SceneObject* giver : givers)
            EXPECT_TRUE(giver->Get<ItemSpawner>()->canBeHarvested()) << lesson->name();
        EXPECT_FALSE(lesson->IsRunning()) << lesson->name();

        // The lesson before the well's is given a well as its target, so there must be at least
        // one. The other gets none and has to manage by itself.
        TutorialSystem::ShowTutorial(before->classInfo(), type == ObjectPool::ObjectType::kPropWell ? givers[0] : nullptr);
        ASSERT_TRUE(player.WaitUntil([&] {
            // FinishTutorial is tried again at every check and counts once it returns true. In
            // between, taps carry the lesson further.
            return TutorialSystem::FinishTutorial(before->classInfo()) || (TapWhatTheGameShows(player), false);
        }, 60)) << before->name();
        EXPECT_TRUE(player.WaitUntil([&] { return lesson->IsRunning(); }, 30)) << lesson->name();
        // The list was made before the lesson began, so its target has to be one of those that
        // were ready already. A lesson without a target fails here too.
        EXPECT_NE(std::ranges::find(givers, lesson->GetTarget()), givers.end()) << lesson->name();
    }
}

TEST(TutorialTest, WoodIsLearnedAtTheNearestTreeThatGlitters)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    std::vector<SceneObject*> trees = ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropTree);
    ASSERT_GT(trees.size(), 1u);
    // Takes readiness from all trees, so that only the two chosen below can be harvested.
    for (const SceneObject* tree : trees)
        tree->Get<ItemSpawner>()->Reset();
    // Sorted by distance from x = 640 on the screen: a tree at 700 is 60 away and comes before one
    // at 500, which is 140 away.
    std::ranges::sort(trees, {}, [&](const SceneObject* tree) { return std::abs(player.PlaceOf(tree).x - 640); });
    trees.front()->Get<ItemSpawner>()->AllowResourceHarvest();
    Tutorial& lesson = *TutorialSystem::GetTutorial<TutorialWood>();
    lesson.Reset();
    // The farthest tree becomes ready last and so sets off the lesson, which was reset just
    // before. Its target must be the nearest one all the same, not the tree that woke it.
    trees.back()->Get<ItemSpawner>()->AllowResourceHarvest();
    ASSERT_TRUE(lesson.IsRunning());
    EXPECT_EQ(lesson.GetTarget(), trees.front());
}

// Not by waiting until the sheep feels better by itself.
TEST(TutorialTest, WhoHelpsASheepLearnsHowTo)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    Newcomer newcomer(player);
    FlockSheep& sheep = *FirstSheep()->Get<FlockSheep>();
    sheep.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeNone, false);      // others don't freeze
    for (Tutorial* lesson : { TutorialSystem::GetTutorial<TutorialHeat>(), TutorialSystem::GetTutorial<TutorialPoison>() })
    {
        lesson->Reset();
        // Heat and poison are run through the same steps. The cast gives both branches one common
        // type, so that a single reference can stand for either.
        SheepValue& need = lesson->classInfo() == ClassInfo::OfDeclared<TutorialHeat>() ? static_cast<SheepValue&>(sheep.heat) : sheep.poison;
        need.setValue(-70);
        TutorialSystem::ShowTutorial(lesson->classInfo(), sheep.object());
        ASSERT_TRUE(newcomer.PlayUntil([&] { return lesson->GetState() == State::kStateActive && !lesson->HasElementsLeft(false); }, 2)) << lesson->name();
        // The need is gone without any help from the player. For the next ten seconds that must
        // not end the lesson; only what the newcomer does afterwards may.
        need.setValue(SheepValue::LIMIT_MAX);
        player.Wait(10);
        EXPECT_EQ(lesson->GetState(), State::kStateActive) << lesson->name();
        EXPECT_TRUE(newcomer.PlayUntil([&] { return lesson->GetState() == State::kStateDone; }, 10)) << lesson->name();
    }
}

TEST(TutorialTest, WhatASheepMayDieOfIsExplainedWhateverElseItShows)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    FlockSheep& sheep = *FirstSheep()->Get<FlockSheep>();
    sheep.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeNone, false);
    sheep.love.setValue(-90);
    // Love has to hold its attention slot before the other needs arise, or the test wouldn't show
    // that they get their lesson beside it.
    ASSERT_TRUE(player.WaitUntil([&] { return sheep.love.hasAttentionSlot; }));
    for (Tutorial* lesson : { TutorialSystem::GetTutorial<TutorialHeat>(), TutorialSystem::GetTutorial<TutorialPoison>() })
    {
        lesson->Reset();
        sheep.Get<SheepChallengeHandler>()->setHasTutorial(true);          // another lesson has it first
        (lesson->classInfo() == ClassInfo::OfDeclared<TutorialHeat>() ? static_cast<SheepValue&>(sheep.heat) : sheep.poison).setValue(-70);
        // The need is already low enough in this second, so the mark set above is all that holds
        // the lesson back. Once it is taken off, one more second is enough.
        player.Wait(1);
        EXPECT_FALSE(lesson->IsRunning()) << lesson->name();
        sheep.Get<SheepChallengeHandler>()->setHasTutorial(false);
        player.Wait(1);
        EXPECT_EQ(lesson->GetTarget(), sheep.object()) << lesson->name();
        EXPECT_TRUE(lesson->IsRunning() && sheep.love.hasAttentionSlot) << lesson->name();
        // Puts the lesson away, so that the next one in the loop doesn't find the sheep taken by
        // it.
        TutorialSystem::FailTutorial(lesson->classInfo(), false);
        lesson->CleanUp(false);
    }
}

TEST(TutorialTest, TheCloudsThatItBringsDontThunderBeforeThePlayerMakesThem)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    Tutorial& lesson = *TutorialSystem::GetTutorial<TutorialThunderCloud>();
    lesson.Reset();
    TutorialSystem::ShowTutorial<TutorialThunderCloud>();
    ASSERT_TRUE(PlayUntilItWaitsFor<TutorialThunderCloud>(player));
    // At most 60 rounds of 2.6 seconds, which is 156 seconds. If a cloud thunders by itself and
    // ends the lesson, the loop stops and the check after it fails.
    for (int i = 0; i < 60 && lesson.IsRunning(); ++i)
    {
        // Removing the clouds in every round keeps them from being merged and makes the lesson
        // bring new ones, each of which might thunder.
        for (SceneObject* cloud : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud))
            ObjectPool::GetInstance().TryToPoolObject(cloud, true);
        player.Wait(2.6f);                              // until the next one comes
    }
    EXPECT_TRUE(lesson.IsRunning());
}

TEST(TutorialTest, CloudsToLearnWithComeSoonAlsoInAFaintWind)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    for (SceneObject* cloud : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud))
        ObjectPool::GetInstance().TryToPoolObject(cloud, true);
    // The sky is empty, no clouds are wanted and CloudMaster is off, so what drifts in now should
    // be there for the lesson.
    GlobalGameObjects::CloudDensityController()->setCloudTargetAmount(0);
    GlobalGameObjects::CloudMaster()->setEnabled(false);
    GlobalGameObjects::CloudMaster()->windForce = 0.25f;
    TutorialSystem::GetTutorial<TutorialThunderCloud>()->Reset();
    TutorialSystem::ShowTutorial<TutorialThunderCloud>();
    EXPECT_TRUE(player.WaitUntil([&] {
        return std::ranges::any_of(ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud),
            [&](const SceneObject* cloud) { return player.PlaceOf(cloud).x > 0; });
    }, 10));
}

TEST(TutorialTest, AnotherFlowerTakesThePlaceOfOneThatIsGone)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    ObjectPool& pool = ObjectPool::GetInstance();
    const auto isFlower = [&](const SceneObject* thing) {
        // The list is fetched at every call, so a flower that went back to the pool no longer
        // counts. Neither does a missing target.
        const std::vector<SceneObject*> flowers = pool.GetObjectsInPasture(ObjectPool::ObjectType::kConsumableFlower);
        return std::ranges::find(flowers, thing) != flowers.end();
    };
    SceneObject* flower = ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableFlower, Vector3(0, 0, 3));
    TutorialSystem::ShowTutorial<TutorialFlower>(flower);
    player.Wait(1);
    pool.TryToPoolObject(flower, true);
    const Tutorial* lesson = TutorialSystem::GetTutorial<TutorialFlower>();
    // A running lesson alone isn't enough: its target must be a flower that stands on the pasture
    // now. The long wait gives the next one time to grow.
    EXPECT_TRUE(player.WaitUntil([&] { return lesson->IsRunning() && isFlower(lesson->GetTarget()); }, 120)) << "a sheep can't be put on a sheep";
}

TEST(TutorialTest, OfFullFlowersTheOneInViewIsMeant)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    ObjectPool& pool = ObjectPool::GetInstance();
    // Flowers that grew by themselves go first, so that only the three below can be chosen.
    for (SceneObject* flower : pool.GetObjectsInPasture(ObjectPool::ObjectType::kConsumableFlower))
        pool.TryToPoolObject(flower, true);
    const float middle = Camera::Game()->transform()->position().x;
    std::vector<const SceneObject*> flowers;
    // They stand 5, 0.5 and 4 away from the middle, so the second is meant. The lesson is started
    // without a target and has to pick one itself, before any time passes.
    for (const float x : { 5.f, 0.5f, -4.f })
        flowers.push_back(ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableFlower, Vector3(middle + x, 0, 3)));
    Tutorial& lesson = *TutorialSystem::GetTutorial<TutorialFlower>();
    lesson.Reset();
    TutorialSystem::ShowTutorial<TutorialFlower>();
    EXPECT_EQ(lesson.GetTarget(), flowers[1]);
}

TEST(TutorialTest, TheToadstoolToStrikeStandsWhereACloudsShadowIsSeen)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    Tutorial* lesson = TutorialSystem::GetTutorial<TutorialMushroom>();
    lesson->Reset();
    TutorialSystem::ShowTutorial<TutorialMushroom>();
    ASSERT_TRUE(PlayUntilItWaitsFor<TutorialMushroom>(player));
    GlobalGameObjects::ConsumablesSpawnManager()->PreventSpawnOfConsumables();      // only the lesson's
    // The lesson puts each toadstool somewhere else, so one good place proves little. Taking it
    // away forty times makes forty new places to check.
    for (int i = 0; i < 40; ++i)
    {
        ASSERT_TRUE(player.WaitUntil([&] { return lesson->GetHighlightedObject(); }, 5)) << i;
        SceneObject* toadstool = lesson->GetHighlightedObject();
        EXPECT_LT(toadstool->transform()->position().z, 7) << "further back it's a thin line";
        ObjectPool::GetInstance().TryToPoolObject(toadstool, true);
    }
}

TEST(TutorialTest, ALambSaysThatItIsTooYoungForTheFirstFlower)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    const float middle = Camera::Game()->transform()->position().x;
    ObjectPool::GetInstance().TryToPoolObject(FirstSheep(), true);          // it might eat one first
    SceneObject* flower = ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableFlower, Vector3(middle + 1, 0, 3));
    // Lamb and flower are two units apart, at both sides of the middle, so that both are in view
    // for the carrying.
    const SceneObject* lamb = GlobalGameObjects::SheepSpawner()->SpawnBabySheep({ middle - 1, 0, 3 }, true);
    TutorialSystem::ShowTutorial<TutorialFlower>(flower);
    player.Wait(1);
    Newcomer(player).CarrySheepTo(flower, lamb);
    // The state is a component that the lamb has only while it talks, so finding it means that it
    // is talking.
    const auto talks = [&] { return lamb->Get<StateTutorialTalk>() != nullptr; };
    ASSERT_TRUE(talks() && IsShown("Popup_Speechbubble"));
    player.Tap(Scenes::Named("Popup_Speechbubble")->FindNamed("StretchBox"));
    // The tap on the words has to end the talking as well, or the lamb would be stuck in it.
    EXPECT_TRUE(player.WaitUntil(std::not_fn(talks), 3));
}

// Wherever the player leaves, the same thing is on the screen afterwards.
TEST(TutorialTest, GoesOnWhereThePlayerLeft)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    const Tutorial* feeding = TutorialSystem::GetTutorial<TutorialFeedSheep>();
    // Three points along the same lesson. The loop goes on from where the last restart left it, so
    // the numbers have to rise.
    for (const int shown : { 1, 3, 5 })
    {
        // The progress is asked first, and taps stop as soon as it is reached. One tap too many
        // would change what is compared after the restart.
        ASSERT_TRUE(player.WaitUntil([&] { return feeding->GetProgress() >= shown || (TapWhatTheGameShows(player), false); }, 60)) << shown;
        player.Wait(1);
        const std::vector<const char*> kinds = { "TutorialHighlight", "Popup_Speechbubble", "Popup_TutorialBoard" };
        const auto seen = [&] {
            std::string names;
            // Joins the names of what is shown in a fixed order, so that one comparison of strings
            // covers all three kinds.
            for (const char* kind : kinds)
                names += IsShown(kind) ? kind : "";
            return names;
        };
        const std::string before = seen();
        player.Restart();
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(2);
        // The restart makes the lessons anew, so the pointer from before must not be used any
        // longer.
        feeding = TutorialSystem::GetTutorial<TutorialFeedSheep>();
        EXPECT_EQ(feeding->GetProgress(), shown);
        EXPECT_EQ(seen(), before) << shown;
        if (IsShown("Popup_Speechbubble"))
            EXPECT_FALSE(GlobalGameObjects::ResourceDisplay()->IsVisible()) << "over the words";
    }
    // If taps alone don't lead to the next lesson within 120 seconds, the sheep is dragged to its
    // grass by hand and there is a second try. When the first one succeeds, the right side isn't
    // run at all.
    ASSERT_TRUE(PlayUntilItWaitsFor<TutorialTurnSheep>(player) || (player.Drag(player.PlaceOf(FirstSheep()), player.PlaceOf(feeding->GetHighlightedObject())), PlayUntilItWaitsFor<TutorialTurnSheep>(player)));
    player.Restart();
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(2);
    EXPECT_TRUE(TutorialSystem::IsTutorialActive<TutorialTurnSheep>());
    EXPECT_TRUE(IsShown("Tutorial_Balloon")) << "which reminds of it";
    EXPECT_LT(std::abs(Scenes::Named("Tutorial_Balloon")->transform()->position().x), 5) << "soon in view";
    EXPECT_TRUE(player.TakeProblems().empty());
}

// However much it's freezing meanwhile.
TEST(TutorialTest, ASheepWhoseLessonGoesOnBeginsNoOther)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    FlockSheep& sheep = *FirstSheep()->Get<FlockSheep>();
    TutorialSystem::GetTutorial<TutorialTurnSheep>()->Reset();
    TutorialSystem::ShowTutorial<TutorialTurnSheep>(sheep.object());
    player.Wait(1);
    // Made available only after the other lesson has had a second to take the sheep, so that it
    // can't come first.
    TutorialSystem::GetTutorial<TutorialHeat>()->Reset();
    sheep.heat.setValue(-90);
    player.Restart();
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(2);
    // -90 is lower than the -70 that starts this lesson elsewhere. That it still waits after the
    // restart shows that the sheep's first lesson was remembered as going on.
    EXPECT_EQ(TutorialSystem::GetTutorialState<TutorialTurnSheep>(), State::kStateHighlight);
    EXPECT_EQ(TutorialSystem::GetTutorialState<TutorialHeat>(), State::kStateAvailable);
}

TEST(TutorialTest, WhoDoesNothingIsToldAgainAfterTwoMinutes)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    TutorialSystem::GetTutorial<TutorialTurnSheep>()->Reset();
    TutorialSystem::GetTutorial<TutorialHint>()->Reset();
    TutorialSystem::ShowTutorial<TutorialTurnSheep>();
    ASSERT_TRUE(PlayUntilItWaitsFor<TutorialTurnSheep>(player));
    const auto isHinted = [] { return TutorialSystem::GetTutorialState<TutorialHint>() == State::kStateHighlight; };
    // Not yet after 110 seconds, but within 20 more: together the two checks put the hint between
    // 110 and 130 seconds after the lesson began to wait.
    player.Wait(110);
    EXPECT_FALSE(isHinted());
    ASSERT_TRUE(player.WaitUntil(isHinted, 20));
    player.Wait(1);
    EXPECT_TRUE(TapWhatTheGameShows(player));
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::IsOpenWith<PopupQueue::PopupSpeechbubbleParameters>(); }, 3));
    // The cast relies on the line before, which made sure that the open popup has parameters of
    // this type.
    EXPECT_EQ(static_cast<PopupQueue::PopupSpeechbubbleParameters&>(*PopupQueue::currentlyOpenPopupParameters()).Description, "T_HINT_TURN");
}

TEST(TutorialTest, WhenItsStarIsGoneALessonWaitsForTheNext)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    Tutorial* lesson = TutorialSystem::GetTutorial<TutorialHappyStars>();
    lesson->Reset();
    // The second star isn't handed to the lesson as the first one was. It has to notice that one
    // by itself.
    const auto spawn = [] { return ObjectPool::Spawn(ObjectPool::ObjectType::kDefaultResourceStarFlying, Vector3(0, 1, 3)); };
    SceneObject* star = spawn();
    TutorialSystem::ShowTutorial<TutorialHappyStars>(star);
    player.Wait(1);
    ObjectPool::GetInstance().TryToPoolObject(star, true);
    player.Wait(5);
    EXPECT_FALSE(lesson->IsRunning());
    // A star that collects itself could be gone before the lesson points at it.
    spawn()->Get<CollectableInputHandler>()->autoCollect = false;
    EXPECT_TRUE(player.WaitUntil([&] { return lesson->IsRunning() && IsShown("TutorialHighlight"); }, 10));
}

// Love is taught with two. Until then it happens as often as need be.
TEST(TutorialTest, WhoHasOneSheepLeftIsShownHowToGetAnother)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    for (Tutorial* lesson : { TutorialSystem::GetTutorial<TutorialPartnerFemale>(), TutorialSystem::GetTutorial<TutorialPartnerMale>(), TutorialSystem::GetTutorial<TutorialMoreSheep>() })
        lesson->Reset();
    GlobalGameObjects::SheepSpawner()->SpawnSheep({ 2, 0, 3 }, true);
    // A reference to the flock's own list, so its size follows every death and every newcomer
    // without asking again.
    const auto& flock = GlobalGameObjects::FlockManager()->mSheeps;
    Newcomer newcomer(player);
    // Done twice, because a lesson that ended for good after the first time would leave the player
    // alone the second time.
    for (int time = 0; time < 2; ++time)
    {
        ASSERT_TRUE(player.WaitUntil([&] { return flock.size() == 2; }, 3));
        // The one that joined last dies, so the first sheep lives through both rounds.
        flock.back()->Get<SheepStateMachine>()->Force<StateDying>();
        ASSERT_TRUE(player.WaitUntil([] { return TutorialSystem::GetTutorialState<TutorialMoreSheep>() == State::kStateHighlight; }, 20));
        EXPECT_TRUE(newcomer.PlayUntil([&] { return flock.size() == 2; }, 5));
    }
    // Available again instead of done, so it can come back the next time only one sheep is left.
    EXPECT_EQ(TutorialSystem::GetTutorialState<TutorialMoreSheep>(), State::kStateAvailable);
}

TEST(TutorialTest, WhoLostWhatWasLearnedIsTaughtAnew)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_TRUE(TutorialSystem::IsTutorialFinished<TutorialFeedSheep>());
    SaveGameManager& saves = *GlobalGameObjects::SaveGameManager();
    saves.Save(SaveGameManager::SaveEventType::kTriggeredByUser, false);
    // No game time passes between this and the change to the file, so the seconds below already
    // run with the shortened one.
    saves.ReloadGame();
    const std::string path = SaveGameManager::GetFilePath(SaveGameManager::FILENAME_MANAGER, true);
    std::string text;
    ASSERT_TRUE(Files::ReadText(path, text));
    const size_t begin = text.find("<tutorialStates>");
    // Cuts from the first tag up to the second, which stays. In
    // "a<tutorialStates>bc<tutorialTimer>d" the tags begin at 1 and 19, so 18 characters go and
    // "a<tutorialTimer>d" is left.
    ASSERT_TRUE(Files::WriteText(path, text.erase(begin, text.find("<tutorialTimer>") - begin)));
    player.Wait(3);
    ASSERT_TRUE(player.StartPlaying());
    // A save without any states must not count as everything learned: the first lesson has to
    // begin again by itself.
    EXPECT_TRUE(player.WaitUntil([] { return TutorialSystem::GetTutorialState<TutorialFeedSheep>() == State::kStateHighlight; }, 40))
        << TutorialSystem::GetInstance()->tutorialStates();
}

// Where a tick is shown, and arrows are heard.
TEST(TutorialTest, ThingsOfTheInterfaceHaveAPlaceOnThePasture)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(4);
    const SceneObject* chest = GlobalGameObjects::ShopHud()->GetChest();
    const Vector3 place = TutorialDisplay::GetPlaceOnPasture(*chest);
    // The chest is seen by the camera of the interface, the place by that of the game. Both are
    // turned into screen positions, where they can be compared.
    const Vector2 onChest = GlobalGameObjects::UICamera()->WorldToScreen(chest->InChildren<Collider>()->bounds().center);
    EXPECT_LT(Distance(Vector2(Camera::Game()->WorldToScreen(place)), onChest), 5);
    // The check before leaves the depth open, since all points on one line of sight fall on the
    // same spot of the screen. This one keeps the place near the camera.
    EXPECT_LT(Distance(place, Camera::Game()->transform()->position()), 30);
}
