// The story of the book of adventures, lived by somebody who reads what it says.

#include "Engine/Core/Date.h"
#include "Engine/Core/Scenes.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/TextOnlyMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/ColorZones/ColorTarget.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldConstraints.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/Newcomer.h"
#include "Tests/Play/Player.h"
#include "Tests/Play/Reader.h"

#include <cstdlib>
#include <gtest/gtest.h>
#include <map>

// The chapters only need to be declared, as the tests use them as template arguments to look up
// their tutorials and never touch their members.
class AdventureBookIntroduction;
class AdventureBookReminder;
class AdventureChestStart;
class AdventureEnd;
class AdventureFeedParrot;
class AdventureFindSanta;
class AdventureFindScarecrow;
class AdventureFountain;
class AdventureGhostHunt;
class AdventurePaintScarecrow;
class AdventurePiratesHat;
class AdventureStake;
class AdventureTreasureHuntScarecrow;
class AdventureTreasureHuntStake;
class AdventureTreasureHuntStakeStart;
class TutorialMushroom;

using enum ObjectPool::ObjectType;
using enum Environments;

namespace
{
// Gives each test a fresh game at the point where the story may begin. The tests start a chapter
// or let the reader do so, and the reader then follows what the game says until a condition holds
// or its limit is reached. Tests that begin in the middle first mark the earlier chapters as done
// and show the book, as the story would have done.
class AdventureTest : public testing::Test
{
protected:
    // Everything else is learned, and the first chapter may begin.
    AdventureTest() : player({ .window = Newcomer::HasAlbum(), .lessons = true })
    {
        // First of all, since everything below asks the running game for its parts.
        EXPECT_TRUE(player.StartPlaying());
        TutorialSystem::SkipTutorial();
        PlayerStats& stats = *GlobalGameObjects::PlayerStats();
        stats.SetLevel(4);
        for (const Resource resource : { Resource::HappyStars, Resource::Wood, Resource::Wool, Resource::Petal })
            GlobalGameObjects::ResourceManager()->AddResource(resource, 15, false);
        // A full measure of experience on top of level 4 leads to level 5, at which the chest
        // begins to speak.
        stats.SetExperience(stats.GetExperienceRequiredForLevelUp());
    }
    // Holds every test to a run without problems, even one that an ASSERT has ended early. The
    // player is a member and still alive here. Comparing with an empty list prints the problems
    // when there are any.
    ~AdventureTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    // Returns true because it can interrupt at any time, other than MoveOn. Tests fetch tutorials
    // and objects after this call, not before, since those of the closed game are no longer the
    // ones in play.
    bool CloseAndOpen()
    {
        player.Restart();
        EXPECT_TRUE(player.StartPlaying());
        return true;
    }
    // Travels to the next land and sees to it that the prop which the story needs there is
    // present. False means that nothing was done.
    bool MoveOn()
    {
        EnvironmentsManager& environments = *GlobalGameObjects::EnvironmentsManager();
        // No journey begins under an open popup, with a prop in hand or during another journey.
        if (GlobalGameObjects::PopupManager()->IsPopupOpen() || PlaceablePropInputHandler::currentlyPlaced() || environments.IsChanging())
            return false;
        // Goes round the four lands, whose values run from 0 to 3: after 3 comes (3 + 1) % 4 = 0.
        const auto next = static_cast<Environments>((static_cast<int>(environments.CurrentEnvironment()) + 1) % 4);
        EXPECT_TRUE(player.TravelTo(next));
        const std::map<Environments, ObjectPool::ObjectType> props = { { kFarm, kPropScarecrow }, { kPirate, kPropParrot }, { kWildWest, kPropStake }, { kWinter, kPropSingingSanta } };
        // Only when none is there, or each round through the lands would add another one.
        if (const auto type = props.at(next); ObjectPool::GetInstance().GetObjectsInPasture(type).empty())
            ObjectPool::Spawn(type, Vector3(1, 0, 3));
        return true;
    }

    Player player;
    // Declared after the player on which it works: members are built in this order and destroyed
    // in reverse.
    Reader reader = Reader(player);
};
}

// All but one end of a narrow pasture is built up.
TEST_F(AdventureTest, ATreasureIsHiddenWhereItsFinderCanStand)
{
    ObjectPool& pool = ObjectPool::GetInstance();
    pool.PoolAllObjects();
    WorldConstraints& world = *GlobalGameObjects::WorldConstraints();
    // A strip from -9 to 8, only 2.6 deep, so that a single row of statues fills it.
    world.worldMin = { -9, 2.7f };
    world.worldMax = { 8, 5.3f };
    SceneObject* scarecrow = ObjectPool::Spawn(kPropScarecrow, Vector3(-8, 0, 4));
    // Thirteen statues, one at each whole number from -7 to 5. The scarecrow closes the left end,
    // so only the part to the right of 5 is free.
    for (float x = -7; x <= 5; ++x)
        ObjectPool::Spawn(kPropEasterIslandStatue, Vector3(x, 0, 4));
    player.Frames(2);
    TutorialSystem::ShowTutorial<AdventureTreasureHuntScarecrow>(scarecrow);
    ASSERT_TRUE(TutorialSystem::IsTutorialActive<AdventureTreasureHuntScarecrow>());
    // The free end is the only place where the scarecrow can be set down, so the hunt must be able
    // to end from there.
    scarecrow->transform()->setPosition({ 6.5f, 0, 4 });
    TutorialSystem::FinishTutorial<AdventureTreasureHuntScarecrow>(0, false, {}, scarecrow);
    EXPECT_TRUE(TutorialSystem::IsTutorialFinished<AdventureTreasureHuntScarecrow>());
}

TEST_F(AdventureTest, TheStoryLeadsToItsEnd)
{
    // The function is handed over without being called; the reader asks it again and again as it
    // goes along.
    EXPECT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventureEnd>, 60));
}

// To the first page of the book.
TEST_F(AdventureTest, ItGoesOnWhereverTheGameWasClosed)
{
    // Has to be set before the reading starts, as ReadUntil does the interrupting.
    reader.InterruptWith([&] { return CloseAndOpen(); });
    EXPECT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventureBookIntroduction>, 30));
}

// Who closed the game before the train had given its task hears all of it again, and nothing that comes later.
TEST_F(AdventureTest, TheTrainComesOnceMore)
{
    GlobalGameObjects::EnvironmentsManager()->SetEnvironment(kWinter);
    // The train isn't there at once when the land changes, and the chapter needs it.
    ASSERT_TRUE(player.WaitUntil([] { return TutorialSystem::GetTutorialObject("Winter_Train") != nullptr; }, 60));
    player.Wait(2);
    TutorialSystem::ShowTutorial<AdventureFindSanta>();
    // Stops in the middle of the chapter, at a step before its task is given.
    ASSERT_TRUE(reader.ReadUntil([] { return TutorialSystem::GetTutorial<AdventureFindSanta>()->GetProgress() == 6; }, 5));
    CloseAndOpen();
    player.Wait(1);
    const std::string states = TutorialSystem::GetInstance()->tutorialStates();
    // Each entry holds the name, the state and a flag. The interrupted chapter is available again
    // with its flag set; the one after it must not have gained its flag by the restart.
    EXPECT_NE(states.find("AdventureFindSanta,kStateAvailable,True"), std::string::npos);
    EXPECT_NE(states.find("AdventureShearSheep,kStateAvailable,False"), std::string::npos);
}

TEST_F(AdventureTest, TheGhostComesWithTheNight)
{
    GlobalGameObjects::EnvironmentsManager()->SetEnvironment(kWildWest);
    ASSERT_TRUE(player.WaitUntil([] { return TutorialSystem::GetTutorialObject("Adventure_Tribe") != nullptr; }, 60));
    player.Wait(2);
    DayController& clock = *GlobalGameObjects::DayController();
    const SceneObject* ghost = Scenes::Named("Ghost")->FindNamed("Picture");
    // Daytime, set before the chapter starts, so that the ghost isn't out from the beginning.
    clock.setTimeValue(0.3f);
    TutorialSystem::ShowTutorial<AdventureGhostHunt>();
    const Tutorial* hunt = TutorialSystem::GetTutorial<AdventureGhostHunt>();
    // Active and with nothing left to say: from here on the chapter just waits for the night.
    ASSERT_TRUE(reader.ReadUntil([&] { return hunt->GetState() == Tutorial::TutorialState::kStateActive && !hunt->HasElementsLeft(true); }, 2));
    player.Wait(10);
    // Ten seconds must bring neither night nor ghost. Only the jump to 0.95 does, and then within
    // a second.
    EXPECT_FALSE(clock.IsNight() || ghost->activeInTree()) << "the day takes its time";
    clock.setTimeValue(0.95f);
    player.Wait(1);
    EXPECT_TRUE(ghost->activeInTree());
}

// Also while the player looks for the last piece of the map in other lands.
TEST_F(AdventureTest, AGhostThatHasFlownHomeStaysThere)
{
    // Both come before the last piece of the map. With the hunt done the ghost is still to be
    // seen, until it has flown home.
    for (const ClassInfo earlier : { ClassInfo::OfDeclared<AdventureChestStart>(), ClassInfo::OfDeclared<AdventureGhostHunt>() })
        TutorialSystem::GetTutorial(earlier)->SetState(Tutorial::TutorialState::kStateDone);
    GlobalGameObjects::AdventureDisplay()->ShowBook();
    ASSERT_TRUE(player.TravelTo(kWildWest));
    // Looks the ghost up on each call, as the lands change in between.
    const auto isSeen = [] { return Scenes::Named("Ghost")->FindNamed("Picture")->activeInTree(); };
    EXPECT_TRUE(isSeen());
    // Stands there before the chapter begins, so the reader needn't get one first.
    ObjectPool::Spawn(kPropStake, Vector3(1, 0, 3));
    TutorialSystem::ShowTutorial<AdventureTreasureHuntStakeStart>();
    ASSERT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialActive<AdventureTreasureHuntStake>, 5));
    // The second journey is tried only if the first one worked. Coming back sets the land up
    // again, which is when the ghost could wrongly return.
    ASSERT_TRUE(player.TravelTo(kWinter) && player.TravelTo(kWildWest));
    EXPECT_FALSE(isSeen());
}

// Whoever puts up the fountain in the middle of the night reads the last page in the sun.
TEST_F(AdventureTest, TheLastPageIsBright)
{
    // Marks all chapters as done but the last two. The cast gives null for lessons that aren't
    // part of the adventure and for a missing tutorial, so both are passed over.
    for (const ClassInfo one : ClassInfo::List<Tutorial>())
        if (Tutorial* step = TutorialSystem::GetTutorial(one); dynamic_cast<const Adventure*>(step) && one.name() != "AdventureFountain" && one.name() != "AdventureEnd")
            step->SetState(Tutorial::TutorialState::kStateDone);
    GlobalGameObjects::AdventureDisplay()->ShowBook();
    GlobalGameObjects::EnvironmentsManager()->SetEnvironment(kWildWest);
    ASSERT_TRUE(player.WaitUntil([] { return TutorialSystem::GetTutorialObject("Waterfall") != nullptr; }, 60));
    player.Wait(2);
    TutorialSystem::ShowTutorial<AdventureFountain>();
    ASSERT_TRUE(reader.ReadUntil([] { return TutorialSystem::GetTutorial<AdventureFountain>()->GetState() == Tutorial::TutorialState::kStateActive; }, 5));
    // Night falls only once the chapter is active, so that the fountain is put up in the dark.
    GlobalGameObjects::DayController()->setTimeValue(0.95f);
    ASSERT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventureEnd>, 5));
    // The clock was put to night above, yet the daylight has to be at its full value, not just on
    // its way there.
    EXPECT_EQ(DayController::dayTimeValue(), 1);
    const TextOnlyMessage* news = GlobalGameObjects::MessageSystem()->ShowMessage<TextOnlyMessage>("News");
    player.Wait(1);
    EXPECT_FALSE(news->object()->active()) << "nothing crosses the last picture";
    const SceneObject* fountain = ObjectPool::GetInstance().GetObjectsInPasture(kPropFountainOfYouth).at(0);
    // Also demands that both objects are on the pasture. Only x is compared, with room for 60 to
    // either side, since the beam stands upright.
    EXPECT_NEAR(player.PlaceOf(fountain).x, player.PlaceOf(ObjectPool::GetInstance().GetObjectsInPasture(kPropResurrection).at(0)).x, 60) << "in a beam of light";
    reader.Write("sees how it ends");
}

// Its arrow goes as soon as the story does go on.
TEST_F(AdventureTest, TheBookRemindsUntilTheStoryGoesOnAlsoTheNextDay)
{
    ASSERT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventureBookIntroduction>, 30));
    TutorialSystem::ShowTutorial<AdventureBookReminder>();
    CloseAndOpen();
    player.Wait(2);
    // Fetched after the restart. The reminder was shown only in the game before, so it runs now
    // because it was saved.
    const Tutorial* reminder = TutorialSystem::GetTutorial<AdventureBookReminder>();
    ASSERT_TRUE(reminder->IsRunning());
    // The next chapter to be finished, which counts as the story going on.
    ASSERT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventurePiratesHat>, 30));
    player.Wait(1);
    EXPECT_FALSE(reminder->IsRunning());
}

// It's another paint then, which the chest sells much later.
TEST_F(AdventureTest, AScarecrowThatIsTurquoiseAlreadyIsPaintedPurpleSoon)
{
    for (const ClassInfo earlier : { ClassInfo::OfDeclared<AdventureChestStart>(), ClassInfo::OfDeclared<AdventureFindScarecrow>() })
        TutorialSystem::GetTutorial(earlier)->SetState(Tutorial::TutorialState::kStateDone);
    GlobalGameObjects::AdventureDisplay()->ShowBook();
    SceneObject* scarecrow = ObjectPool::Spawn(kPropScarecrow, Vector3(1, 0, 3));
    player.Wait(2);
    // Set before the chapter starts, as that is when it chooses its paint.
    scarecrow->Get<ColorTarget>()->setTargetColor(SheepColor::kTurquois);
    TutorialSystem::ShowTutorial<AdventurePaintScarecrow>(scarecrow);
    // Closes the game once the task exists but isn't fulfilled yet, so the choice of purple has to
    // outlive the restart.
    ASSERT_TRUE(reader.ReadUntil([] { return ChallengeController::GetChallenge(ClassInfo::Find<Challenge>("ChallengeAdventurePaintScarecrow")) != nullptr; }, 5));
    CloseAndOpen();
    EXPECT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventurePaintScarecrow>, 5));
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectsInPasture(kPropScarecrow).at(0)->Get<ColorTarget>()->targetColor(), SheepColor::kPurple);
    // The paint was lent for the task only: having used it must not open it for sale.
    EXPECT_TRUE(ShopItemHolder::GetInstance()->GetItem("ItemColorPurple"_item)->IsLocked());
}

// The chest sells them only two levels later.
TEST_F(AdventureTest, BerriesThatSheepAteComeOnceMoreButNotAllTheTime)
{
    TutorialSystem::GetTutorial(ClassInfo::OfDeclared<AdventureChestStart>())->SetState(Tutorial::TutorialState::kStateDone);
    GlobalGameObjects::AdventureDisplay()->ShowBook();
    ASSERT_TRUE(player.TravelTo(kPirate));
    TutorialSystem::ShowTutorial<AdventureFeedParrot>(ObjectPool::Spawn(kPropParrot, Vector3(1, 0, 3)));
    const ClassInfo feeding = ClassInfo::Find<Challenge>("ChallengeAdventureFeedParrot");
    ASSERT_TRUE(reader.ReadUntil([&] { return ChallengeController::GetChallenge(feeding) != nullptr; }, 5));
    ShopItem& berry = *ShopItemHolder::GetInstance()->GetItem("ItemBlackberry"_item);
    // Without this, the first berry below could be one that was there from the start.
    ASSERT_FALSE(berry.HasCharges());
    berry.maxCharges = 0;                                       // none comes by itself meanwhile
    // Lets the game run second by second and stops at the first berry. Popups are closed on the
    // way, so that none holds the game up. With a berry there already it returns true at once.
    const auto comesWithin = [&](int seconds) {
        for (int second = 0; second < seconds && !berry.HasCharges(); ++second)
        {
            if (GlobalGameObjects::PopupManager()->IsPopupOpen())
                player.Back();
            player.LookAway(1);
        }
        return berry.HasCharges();
    };
    EXPECT_TRUE(comesWithin(90));
    EXPECT_TRUE(berry.IsLocked());
    // As if the sheep had eaten it, which starts the second wait.
    berry.setCharges(0);
    // None for 580 seconds, then one within 60 more: the second berry comes roughly 580 to 640
    // seconds after the first is gone.
    EXPECT_FALSE(comesWithin(580));
    EXPECT_TRUE(comesWithin(60));
}

TEST_F(AdventureTest, ACarvedPoleMayStandBeforeTheGhostAsksForOne)
{
    TutorialSystem::GetTutorial(ClassInfo::OfDeclared<AdventureChestStart>())->SetState(Tutorial::TutorialState::kStateDone);
    GlobalGameObjects::AdventureDisplay()->ShowBook();
    ASSERT_TRUE(player.TravelTo(kWildWest));
    // Put up before the chapter starts, which then has to accept a pole that is already standing.
    ObjectPool::Spawn(kPropStake, Vector3(1, 0, 3));
    TutorialSystem::ShowTutorial<AdventureStake>();
    EXPECT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventureStake>, 5));
    // Below this level the pole can't have been bought, so the chapter was finished with the one
    // from above.
    EXPECT_LT(GlobalGameObjects::PlayerStats()->Level(), 18) << "from where on the chest sells them";
}

// The game begins two hundred times; that takes a minute or two.
TEST_F(AdventureTest, DISABLED_ItGoesOnToItsEndWhereverTheGameWasClosed)
{
    // The same interruption as in the short test, but through all chapters. GoogleTest skips names
    // with DISABLED_ unless it is told to run them too.
    reader.InterruptWith([&] { return CloseAndOpen(); });
    EXPECT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventureEnd>, 240));
}

// Who wanders about has put up everything before anybody asks for it, too.
TEST_F(AdventureTest, DISABLED_ItGoesOnWhereverTheFlockMovesMeanwhile)
{
    // MoveOn may refuse, as during a popup, and then the land stays as it is.
    reader.InterruptWith([&] { return MoveOn(); });
    EXPECT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventureEnd>, 600));
}

// One game from its first launch, through the lessons, to the last sentence of the story. It leaves a diary; the clock
// begins at noon. SEED gives other chances, LC_ALL=de_DE another language, ALBUM=FOLDER pictures, WIDTH=960 a screen of 4:3,
// MOUSE=1 a mouse in place of fingers.
TEST(OneGameTest, ItLeadsFromTheFirstLaunchToTheEndOfTheStory)
{
    const char* width = std::getenv("WIDTH");
    // Doesn't use the fixture, which would skip the lessons and raise the level. Without WIDTH the
    // usual 1280 is taken.
    Player player({ .width = width ? std::atoi(width) : 1280, .window = Newcomer::HasAlbum(), .lessons = true });
    Reader reader(player);
    const Date start = Date::Now();
    // Writes a line into the diary with the time since the start in whole minutes, cut and not
    // rounded: 119 seconds are 1 minute.
    const auto write = [&](const std::string& entry) {
        reader.Write("--- " + entry + ", after " + std::to_string(static_cast<int>(Date::Now().SecondsSince(start) / 60)) + " minutes");
    };
    ASSERT_TRUE(player.StartPlaying());
    write("is on the pasture for the first time");
    ASSERT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<TutorialMushroom>, 120));
    write("has learned everything up to the mushroom, at level " + std::to_string(GlobalGameObjects::PlayerStats()->Level()));
    reader.GrowTo(5);                                   // at which the chest begins to speak
    ASSERT_TRUE(reader.ReadUntil(TutorialSystem::IsTutorialFinished<AdventureEnd>, 90));
    write("has read the story to its end");
    // The fixture's destructor does this for the other tests; here it has to be asked for.
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}
