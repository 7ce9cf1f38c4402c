// The player taps a sheep with a mark, accepts what it asks for, and is paid once it's done. Once, whatever comes between.
#include "Engine/Core/Engine.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Renderer.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/Fingertip.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageTypes/QuestSolvedMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/States/StateEating.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/Environments.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldConstraints.h"
#include "Tests/Play/LivingPasture.h"

// Plays the pasture with simulated taps and checks how challenges are offered, accepted, reported,
// saved and paid. Most tests accept a challenge through the dialog, push its progress straight
// into the controller and compare the player's stars, experience or gems before and after. Payment
// takes several seconds, because a message is told first and the reward then flies to its counter,
// so totals are read once things have settled. The tests work on the game's global objects, which
// a restart or a reload may replace, and so they look them up anew after such a step.
class ChallengeSheepDrink;
class ChallengeSheepEat;
class PopupChallenge;
class PopupResourceShop;
class PopupYesNo;
class TutorialReadBalloon;

class ChallengesTest : public LivingPastureTest
{
protected:
    // Offers are part of what is tested here, so the controller starts switched on. Tests that
    // want no offer but their own switch it off again; a challenge that was accepted still takes
    // reports and pays after that.
    ChallengesTest() { Controller().setEnabled(true); }

    static ChallengeController& Controller() { return *GlobalGameObjects::ChallengeController(); }
    // Sets the controller's own countdown instead of waiting for it. With 0 the next offer is due
    // at once, with 3 it comes due three seconds later, for instance in the middle of a journey.
    static void OfferIn(float seconds) { Controller().mTimeToNextChallenge = seconds; }
    // Null while no sheep bears the controller's mark, so the function itself can serve as the
    // condition of WaitUntil().
    static SheepChallengeHandler* Marked() { return Controller().mHandlerWithExclamationMark.get(); }
    static void OfferOnly(const char* name) { Controller().testChallenge = name; }
    // Null before one is accepted and again as soon as it is solved or removed. Read its amounts
    // and its name before the last report, not after it.
    static std::shared_ptr<Challenge> Eating() { return ChallengeController::GetChallenge<ChallengeSheepEat>(); }
    // Reports meals without a sheep that eats. Reports add up: of the two meals needed,
    // ReportEating(1) leaves the challenge open and a second one solves it, as ReportEating(2)
    // does at once.
    static void ReportEating(int amount) { ChallengeController::OnChallengeProgress<ChallengeSheepEat>(amount, true, NO_ITEM, Vector3(0, 1, 3)); }
    static bool IsDialogOpen() { return GlobalGameObjects::PopupManager()->IsPopupOpen(); }
    // True once the button was tapped and no dialog is left open. A button that leads to a further
    // dialog can't be pressed this way, since the second wait would run out; tests tap such a
    // button themselves.
    bool Press(const char* button)
    {
        // The && keeps the tap from happening when the button never came, and the comma makes the
        // result that of the second wait. CanProcessInputs() matters because a dialog that is
        // still opening would ignore the tap.
        return player.WaitUntil([&] { return Scenes::Named(button) && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3) &&
            (player.Tap(Scenes::Named(button)), player.WaitUntil([] { return !IsDialogOpen(); }, 3));
    }

    void GoToMenu()
    {
        // The second button belongs to what the first one opens, so each name is looked up just
        // before its tap, after a second for the menu to appear.
        for (const char* button : { "PauseButton", "button_home" })
        {
            player.Tap(Scenes::Named(button));
            player.Wait(1);
        }
        EXPECT_TRUE(player.WaitForMenu());
    }

    // One that the player has accepted. It needs two meals and pays two stars.
    void Accept()
    {
        // Starting a challenge without a sheep opens the same offer that a tapped mark would, and
        // it has to be confirmed like that one. A failed ASSERT ends this method but not the test
        // that called it.
        ASSERT_TRUE(Controller().StartChallenge(ClassInfo::Find<Challenge>("ChallengeSheepEat"), nullptr, {}));
        ASSERT_TRUE(Press("ButtonConfirm"));
        ASSERT_TRUE(Eating());
    }

    // What the player has, with all that still lies on the pasture or flies to its counter.
    std::pair<int, int> Wealth()
    {
        player.Wait(0.5f);                                      // until the message has its turn
        // The message, the bubbles and the stars must all be gone, or the sum would miss what is
        // still on its way. Some tests call this just to let a payment finish and drop the result.
        EXPECT_TRUE(player.WaitUntil([] {
            const auto count = [](ObjectPool::ObjectType type) { return ObjectPool::GetInstance().GetObjectCount(type); };
            return Scenes::All<QuestSolvedMessage>().empty() && count(ObjectPool::ObjectType::kDefaultExpBubble) == 0
                && count(ObjectPool::ObjectType::kDefaultResourceStar) == 0;
        }, 30));
        // Stars first, experience second. Tests compare this with a pair of rewardAmount and
        // experience, so the order has to stay the same.
        return { GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::HappyStars), GlobalGameObjects::PlayerStats()->Experience() };
    }
};

TEST_F(ChallengesTest, ANewOneComesWhereThePlayerSeesIt)
{
    // Six of the seven sheep stand 12 to 14 units to the sides and one in the middle. If they all
    // stood in the middle, the check for a visible sheep would prove nothing.
    for (const float x : { -12.f, 12.f, -13.f, 13.f, -14.f, 14.f, 0.f })
        NewSheep({ x, 0, 3 });
    // Each case lets the offer come due in other surroundings: with the pasture in view, while the
    // menu covers it, or three seconds into a journey, when the view changes between the countdown
    // and the mark.
    const struct { const char* where; std::function<void()> comesDue; } cases[] = {
        { "on the pasture", [] { OfferIn(0); } },
        { "in the menu", [&] { GoToMenu(); OfferIn(0); WaitForPasture(); } },
        { "on a journey", [&] { OfferIn(3); EXPECT_TRUE(player.TravelTo(Environments::kWinter)); } },
    };
    for (const auto& c : cases)
    {
        c.comesDue();
        ASSERT_TRUE(player.WaitUntil(&Marked, 10)) << c.where;
        EXPECT_TRUE(Helper::IsPointOnScreen(Camera::Game()->WorldToScreen(Marked()->transform()->position()))) << c.where;
        // The reference is taken before the handler is switched off, because Marked() no longer
        // leads to this sheep afterwards. Without the switch the next case's wait would be met at
        // once by the old mark.
        SheepChallengeHandler& marked = *Marked();
        marked.setEnabled(false);                               // which takes its mark
        marked.setEnabled(true);
    }
}

TEST_F(ChallengesTest, ATappedSheepOffersOneThatWhatHappensSolves)
{
    FlockSheep& sheep = NewSheep({ 0, 0, 3 });
    OfferOnly("ChallengeSheepEat");
    // Taken before the offer, so that the comparison at the end covers the whole course from the
    // tap to the payment.
    const auto [stars, experience] = Wealth();
    auto& handler = *sheep.Get<SheepChallengeHandler>();
    Controller().SkipWaitTime();                                // or it may have left the screen
    ASSERT_TRUE(player.WaitUntil([&] { return handler.hasExclamationMark(); }, 2));
    player.Wait(1);
    player.Tap(Scenes::Named("exclamationMark"));
    ASSERT_TRUE(Press("ButtonConfirm"));
    EXPECT_FALSE(handler.hasExclamationMark());

    const std::shared_ptr<Challenge> challenge = Eating();
    ASSERT_TRUE(challenge);
    auto* balloon = Controller().GetBalloon<ChallengeBalloon>(challenge->ToString());
    ASSERT_TRUE(balloon);
    // No further offer may open a dialog during the long wait below. The accepted challenge goes
    // on counting meals.
    Controller().setEnabled(false);
    // The condition also drives the sheep. At each check one that isn't eating and has more than
    // -40 food is set to -55, so 10 becomes -55 while -50 stays, and a new meal is laid one unit
    // beside it when none is left. Real meals solve the challenge here, not ReportEating(), which
    // tests the way from the sheep to the controller.
    const bool isSolved = player.WaitUntil([&] {
        if (!StateOf(sheep).Is<StateEating>() && sheep.food.value() > -40)
            sheep.food.setValue(-55);                           // hungry again
        if (Scenes::All<GrowingConsumable>().empty())
            NewMeal(sheep.transform()->position() + Vector3(1, 0, 0), 10, 0);
        return challenge->IsSolved();
    }, 240);
    EXPECT_TRUE(isSolved);
    const auto [starsNow, experienceNow] = Wealth();
    EXPECT_GE(starsNow, stars + challenge->rewardAmount) << "a happy sheep gives some, too";
    // Experience is compared exactly, unlike the stars, so a second payment would show here.
    EXPECT_EQ(experienceNow, experience + challenge->experience);
    EXPECT_FALSE(Controller().GetBalloonObject(challenge->ToString()));
}

TEST_F(ChallengesTest, TheMarkIsTappedBeforeATreeFullOfWood)
{
    using Type = ObjectPool::ObjectType;
    FlockSheep& sheep = NewSheep({ 0, 0, 9 });
    // Asleep, the sheep stays where it is, and the tree can be placed right before its mark.
    StateOf(sheep).Force<StateSleeping>();
    ASSERT_TRUE(sheep.Get<SheepChallengeHandler>()->AddExclamationMark());
    player.Wait(1);
    const SceneObject* mark = Scenes::Named("exclamationMark");
    ASSERT_TRUE(mark);
    // The same x as the sheep but one unit nearer to the camera, so that the tree covers the place
    // where the mark is tapped.
    SceneObject* tree = ObjectPool::Spawn(Type::kPropTree, Vector3(sheep.transform()->position().x, 0, 8));
    player.Wait(0.5f);
    // Gives the tree the rank in the input order that resources ready for harvest have, without
    // waiting for wood to grow. The tap must still go to the mark and open its dialog.
    tree->Get<InputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_RESOURCES);
    player.Tap(mark);
    EXPECT_TRUE(player.WaitUntil(IsDialogOpen, 2));
    PopupQueue::CloseCurrentPopup();
    player.Wait(1);
}

TEST_F(ChallengesTest, ADoneTasksBalloonIsTappedBeforeAFullWellBehindIt)
{
    Accept();
    // Kept as a copy, because Eating() is null after the report that solves the challenge, while
    // its balloon still hangs there under this name.
    const std::string name = Eating()->ToString();
    const SceneObject* balloon = Controller().GetBalloonObject(name);
    ReportEating(2);
    player.Wait(1);                                             // until it hangs before everything
    // Follows the line of sight through the balloon to the depth where the well will stand. With
    // an origin at x 0 and z -10 and a direction of 0.1 in x and 1 in z, the factor is (7 + 10) /
    // 1 = 17 and x becomes 1.7. That puts the well behind the balloon on the screen, wherever the
    // balloon has drifted.
    const Ray sight = Camera::Game()->ScreenRay(player.PlaceOf(balloon));
    const float depth = 7;
    const float x = sight.origin.x + sight.direction.x * (depth - sight.origin.z) / sight.direction.z;
    auto& water = *ObjectPool::Spawn(ObjectPool::ObjectType::kPropWell, Vector3(x, 0, depth))->Get<ItemSpawner>();
    // The well is full at once, so it wants the tap as well. The assertion below makes sure of
    // that, or the test would pass without a rival.
    water.setTimeUntilAvailable(0);
    player.Frames(5);
    ASSERT_TRUE(water.canBeHarvested());
    player.Tap(balloon);
    EXPECT_FALSE(Controller().GetBalloonObject(name));
}

// Also in the back, where clouds are much nearer.
TEST_F(ChallengesTest, ABalloonComesBeforeTheCloudsWhileALessonPointsAtIt)
{
    Accept();
    SceneObject* balloon = Controller().GetBalloonObject(Eating()->ToString());
    const WorldConstraints& world = *GlobalGameObjects::WorldConstraints();
    // The height of the cloud layer depends on the depth, so balloon and cloud each get the height
    // that fits their own z.
    const auto sky = [&](float z) { return Vector3(0, world.GetCloudLayerHeight(z), z); };
    balloon->Get<BalloonModule>()->HangAt(sky(world.worldMax.y));
    // Two units nearer than the balloon, which hangs at the far edge of the world. By depth alone
    // the cloud would win both the drawing and the tap.
    const SceneObject* cloud = GlobalGameObjects::CloudMaster()->CreateCloud(sky(world.worldMax.y - 2), 40);
    player.Wait(1);
    const auto isBefore = [&] { return balloon->InChildren<Renderer>()->sortingOrder() > cloud->InChildren<Renderer>()->sortingOrder(); };
    const auto tap = [&] {
        player.Tap(balloon);
        return player.WaitUntil(IsDialogOpen, 1);
    };
    // Both must be false: the balloon is drawn behind the cloud and a tap on it opens nothing.
    // Line by line the same pair is asked again during the lesson, where both must be true, and
    // after it, where both must be false again.
    EXPECT_FALSE(isBefore() || tap());
    TutorialSystem::GetTutorial<TutorialReadBalloon>()->Reset();
    TutorialSystem::ShowTutorial<TutorialReadBalloon>(balloon);
    player.Wait(1);
    EXPECT_TRUE(isBefore() && tap());
    // Reading the balloon and closing its dialog ends the lesson, and with it the balloon's place
    // before the clouds.
    PopupQueue::CloseCurrentPopup();
    player.Wait(1);
    EXPECT_FALSE(isBefore() || tap());
}

TEST_F(ChallengesTest, TheMarkMakesRoomForWhatTheSheepThinksOf)
{
    Controller().setEnabled(false);
    FlockSheep& sheep = NewSheep({ 0, 0, 3 });
    ASSERT_TRUE(sheep.Get<SheepChallengeHandler>()->AddExclamationMark());
    // Hunger is set again at each check, so the sheep can't still it before it thinks of food. The
    // second look after the wait makes sure that the thought stays and that the mark has had time
    // to move.
    ASSERT_TRUE(player.WaitUntil([&] {
        sheep.food.setValue(-70);
        return Scenes::Named("Thought") != nullptr;
    }, 40));
    player.Wait(1);
    ASSERT_TRUE(Scenes::Named("Thought"));
    const Bounds mark = Scenes::Named("exclamationMark")->InChildren<Renderer>()->bounds();
    const Bounds thought = Scenes::Named("Thought")->Get<Renderer>()->bounds();
    // The distance counts to either side, so the mark may move left or right. With a thought whose
    // extents.x is 1, the centres must lie more than 0.9 apart.
    EXPECT_GT(std::abs(mark.center.x - thought.center.x), 0.9f * thought.extents.x);
}

TEST_F(ChallengesTest, PayOnceWhateverComesBetween)
{
    // A pointer to the getter, not to the manager: each saves() asks anew, so it also holds after
    // a restart or a reload has put another manager in place.
    SaveGameManager* (*const saves)() = &GlobalGameObjects::SaveGameManager;
    const auto leave = [] {
        AppEvents::Pause(true);
        AppEvents::Pause(false);
    };
    // Saves first and then forbids saving, so that the restart can't write a newer state on its
    // way out. What happens after the automatic save is thus missing when the game comes back,
    // unlike in restart below.
    const auto kill = [&] {                                     // what isn't in the last automatic save is lost
        saves()->Save(SaveGameManager::SaveEventType::kAutoSave, true);
        saves()->allowSave = false;
        player.Restart();
        WaitForPasture();
    };
    const auto restart = [&] {
        player.Restart();
        WaitForPasture();
    };
    const auto openDialog = [] { PopupQueue::CreatePopup<PopupOKText>(std::make_shared<PopupQueue::PopupOKTextParameters>()); };
    // Returns a step to be run later. The seconds are captured by value, because the parameter is
    // gone by then; travel does the same with its place.
    const auto wait = [&](float seconds) { return [this, seconds] { player.Wait(seconds); }; };
    // The place is worked out once, since the first tap may take the balloon away. The second tap
    // at the same spot checks that an impatient player isn't paid twice.
    const auto tapBalloon = [&] {
        const Vector2 place = player.PlaceOf(Controller().GetBalloonObject("ChallengeSheepEat"));
        player.Tap(place);
        player.Tap(place);
    };
    const auto tapMessage = [&] { player.Tap(Scenes::Named("MessageRoot")); };
    const auto visitMenu = [&] {
        GoToMenu();
        WaitForPasture();
    };
    const auto travel = [&](Environments place) {
        return [=, this] { EXPECT_TRUE(player.TravelTo(place)); };
    };
    // The steps run between the solving report and the count. One second after the report the
    // message is being told, and after about 2.7 seconds the reward is flying, so these waits have
    // to follow any change to the message's timing. Steps without a wait strike before the message
    // has begun.
    const struct
    {
        const char* what;
        std::vector<std::function<void()>> steps;
    } cases[] = {
        { "nothing", {} },
        { "the balloon is tapped", { wait(1), tapBalloon } },
        { "the message is tapped", { wait(1), tapMessage } },
        { "the player leaves while it's told", { wait(1), leave, leave } },
        { "the player leaves while it flies", { wait(2.6f), leave } },
        { "the player leaves before it's told", { openDialog, wait(0.5f), leave } },
        { "killed while it's told", { wait(1), kill } },
        { "killed before it's told", { kill } },
        { "killed while it flies", { wait(2.7f), kill } },
        { "ended while it's told", { wait(1), restart } },
        { "killed in the background", { wait(1), [&] { AppEvents::Pause(true); saves()->allowSave = false; player.Restart(); AppEvents::Pause(false); WaitForPasture(); } } },
        { "the player looks into the menu while it's told", { wait(1), visitMenu } },
        { "the player looks into the menu while it flies", { wait(2.7f), visitMenu } },
        { "the flock moves while it's told", { wait(1), travel(Environments::kWinter) } },
        { "the flock moves while it flies", { wait(2.7f), travel(Environments::kFarm) } },
        { "loaded anew while it's told", { wait(1), [&] { saves()->Save(SaveGameManager::SaveEventType::kAutoSave, true); saves()->ReloadGame(); player.Wait(1); player.StartPlaying(); } } },
        { "the same again before it's paid", { [&] { openDialog(); Controller().CreateChallengeBalloon(std::shared_ptr<Challenge>(ClassInfo::Find<Challenge>("ChallengeSheepEat").Make<Challenge>()), {}, false); } } },
    };
    for (const auto& c : cases)
    {
        GlobalGameObjects::PlayerStats()->SetLevel(1);
        GlobalGameObjects::PlayerStats()->SetExperience(0);
        // Uses up just the stars that are there, and the experience was set to 0 above. The wealth
        // at the end must therefore equal the reward itself, and both a missing and a double
        // payment show.
        GlobalGameObjects::ResourceManager()->UseResource(Resource::HappyStars, Wealth().first, false);
        Controller().setEnabled(false);                         // no offers
        Accept();
        // Target and reward are read while the challenge still exists. The report below removes it
        // from the controller at once, long before anything is paid.
        const int target = Eating()->targetAmount;
        const std::pair reward(Eating()->rewardAmount, Eating()->experience);
        ReportEating(target);
        EXPECT_FALSE(Eating()) << c.what;
        for (const auto& step : c.steps)
            step();
        // A step may leave dialogs open, and a restart may bring new ones. At most three are
        // closed, a second apart, because the message can't have its turn while one is open.
        for (int i = 0; i < 3 && IsDialogOpen(); ++i, player.Wait(1))
            PopupQueue::CloseCurrentPopup();
        EXPECT_EQ(Wealth(), reward) << c.what;
        // Nothing of this case may hang on into the next one, which accepts a challenge of the
        // same name.
        Controller().DestroyBalloon("ChallengeSheepEat", false);
        player.Wait(1);
    }
}

TEST_F(ChallengesTest, ALargeRewardIsPaidInFull)
{
    ResourceManager& storage = *GlobalGameObjects::ResourceManager();
    // Room for 60 stars, so that a full storage can't hold back a part of the 45.
    while (storage.ResourceMax().at(Resource::HappyStars) < 60)
        storage.IncreaseLimit(Resource::HappyStars);
    Controller().setEnabled(false);
    Accept();
    // Changes the accepted challenge itself, which otherwise pays two stars. The larger sum shows
    // whether the payment loses some on the way.
    Eating()->rewardAmount = 45;
    const int before = Wealth().first;
    ReportEating(Eating()->targetAmount);
    EXPECT_EQ(Wealth().first, before + 45);
}

TEST_F(ChallengesTest, WithAFullStorageTheRewardWaitsInSight)
{
    const auto stars = [] { return ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kDefaultResourceStarFlying); };
    // Far more than the storage takes, so it is full and the reward finds no room.
    GlobalGameObjects::ResourceManager()->AddResource(Resource::HappyStars, 1000, false);
    Controller().setEnabled(false);
    Accept();
    ReportEating(Eating()->targetAmount);
    ASSERT_TRUE(player.WaitUntil([&] { return !stars().empty(); }, 10));
    // Long enough for the stars to have been collected if there were room. That they are still
    // there shows that they wait instead of being lost.
    player.Wait(2);
    ASSERT_FALSE(stars().empty());
    for (const SceneObject* star : stars())
        EXPECT_LT(player.PlaceOf(star).y, 620) << "not behind the level's bar or above the screen";
    player.Tap(stars().front());
    EXPECT_TRUE(player.WaitUntil(IsDialogOpen, 3)) << "a larger storage is on offer";
    PopupQueue::CloseCurrentPopup();
    player.Wait(1);
}

TEST_F(ChallengesTest, GemQuestsPayOnceToo)
{
    const auto gems = [] { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); };
    const struct
    {
        const char* what;
        float wait;                                             // after it was solved
        std::function<void()> happens;
    } cases[] = {
        { "nothing", 0, [] {} },
        { "the player leaves while it's told", 1, [] { AppEvents::Pause(true); AppEvents::Pause(false); } },
        { "ended while it's told", 1, [&] { player.Restart(); WaitForPasture(); } },
        { "ended while it flies", 2.7f, [&] { player.Restart(); WaitForPasture(); } },
    };
    for (const auto& c : cases)
    {
        GlobalGameObjects::PlayerStats()->SetLevel(1);
        GlobalGameObjects::PlayerStats()->SetExperience(0);
        // Wealth() is called for its waiting alone: it lets the last case settle, and then the
        // gems are counted.
        const int before = (Wealth(), gems());
        const std::shared_ptr<Challenge> quest = Controller().StartChallenge(ClassInfo::Find<Challenge>("GemChallengeCollectWool"), nullptr, {});
        ASSERT_TRUE(quest) << c.what;
        ASSERT_TRUE(Press("ButtonConfirm"));
        // The shared pointer keeps the quest alive after it is solved, but the amount is read
        // here, before the report, and the same number serves the check at the end.
        const int reward = quest->rewardAmount;
        ChallengeController::OnChallengeProgress(quest->GetTypeOfChallenge(), quest->targetAmount);
        player.Wait(c.wait);
        c.happens();
        Wealth();
        // Wealth() doesn't wait for gems, so they get a wait of their own. It ends as soon as the
        // reward is there; the three seconds after it give a second payment time to show up.
        player.WaitUntil([&] { return gems() >= before + reward; }, 10);
        player.Wait(3);
        EXPECT_EQ(gems(), before + reward) << c.what;
    }
}

TEST_F(ChallengesTest, TheBalloonOfAGemQuestRisesWhereThePlayerLooks)
{
    // Drags the pasture to the left, which moves the camera to the right. The assertion below
    // makes sure that the middle of the view is no longer near 0, where a balloon might rise
    // anyway.
    player.Drag({ 900, 150 }, { 300, 150 });
    player.Wait(2);
    const float middle = Camera::Game()->transform()->position().x;
    ASSERT_GT(middle, 1);
    Controller().AllowGemQuests();
    // Gem quests are offered when the player returns to the game, so leaving and coming back
    // brings the dialog up.
    AppEvents::Pause(true);
    AppEvents::Pause(false);
    ASSERT_TRUE(Press("ButtonConfirm"));
    ASSERT_EQ(Scenes::All<ChallengeBalloon>().size(), 1u);
    EXPECT_NEAR(Scenes::All<ChallengeBalloon>().front()->transform()->position().x, middle, 1);
}

// The balloon of the missed one is still in the save.
TEST_F(ChallengesTest, WhoMissedAGemQuestSeesTheBalloonOfTheNextOne)
{
    Controller().AllowGemQuests();
    AppEvents::Pause(true);
    AppEvents::Pause(false);
    ASSERT_TRUE(Press("ButtonConfirm"));
    ASSERT_TRUE(Controller().GetBalloonObject("GemChallengeCollectHappystars"));
    player.ReturnAfter(48);
    WaitForPasture();
    Controller().setEnabled(false);
    // Goes back from one dialog to the next until the quest's offer is reached. The second
    // condition ends the loop when there is no dialog at all, and then Press() below reports the
    // failure.
    while (!Scenes::Named("ButtonConfirm") && IsDialogOpen())       // there's a daily reward first
    {
        player.Back();
        player.Wait(1);
    }
    ASSERT_TRUE(Press("ButtonConfirm"));
    const SceneObject* balloon = Controller().GetBalloonObject("GemChallengeCollectHappystars");
    ASSERT_TRUE(balloon);
    // Balloons come from a pool, so one can exist and still be parked out of sight. It must be
    // shown, and the count below must be one, so the missed quest's balloon doesn't stay beside
    // it.
    EXPECT_TRUE(balloon->activeInTree() && !balloon->isParked());
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kBalloonChallengeGem), 1);
}

TEST_F(ChallengesTest, AnEveningWithAWrongClockDoesNotHoldUpGemQuests)
{
    const Date now = Date::Now();
    // The permission is given while the clock runs 400 days ahead, and then the clock is put
    // right. Whatever time was noted now lies far in the future, and a plain comparison with it
    // would keep quests away for more than a year.
    Date::SetNow(now.AddDays(400));
    Controller().AllowGemQuests();
    Date::SetNow(now);
    EXPECT_FALSE(Controller().IsGemQuestCurrentlyActive());
    AppEvents::Pause(true);
    AppEvents::Pause(false);
    EXPECT_TRUE(Controller().IsGemQuestCurrentlyActive());
    EXPECT_TRUE(player.WaitUntil(IsDialogOpen, 3)) << "it's offered";
}

// It's over before anybody has read what the dialog says.
TEST_F(ChallengesTest, TheTickDoesNotStayOnADialogThatOpens)
{
    // The Checkmark objects are there even when no tick is seen, so the test looks at whether
    // their picture is active.
    const auto isShown = [] {
        return std::ranges::any_of(Scenes::All<Checkmark>(), [](const Checkmark* tick) { return tick->object()->Find("Picture")->activeInTree(); });
    };
    Controller().setEnabled(false);
    Accept();
    player.Wait(1);
    // One of two meals: enough for the tick, but the challenge stays open and no message of
    // success gets in the way.
    ReportEating(1);
    player.Wait(0.3f);
    EXPECT_TRUE(isShown());
    PopupQueue::CreatePopup<PopupOKText>(std::make_shared<PopupQueue::PopupOKTextParameters>());
    player.Wait(1);
    EXPECT_TRUE(IsDialogOpen());
    EXPECT_FALSE(isShown());
    PopupQueue::CloseCurrentPopup();
}

TEST_F(ChallengesTest, AnOfferThatSomethingElseClosesIsAnswered)
{
    NewSheep().Get<SheepChallengeHandler>()->setHasExclamationMark(true);
    // Opens the offer as a tap on the mark would, without depending on where the sheep stands.
    Scenes::All<SheepChallengeHandler>().front()->ActivateChallenge();
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::PopupCurrentlyActive<PopupChallenge>(); }, 3));
    auto urgent = std::make_shared<PopupQueue::PopupOKTextParameters>();
    // The higher priority pushes the offer aside although nobody has answered it. That must count
    // as a refusal, or the controller would go on waiting for an answer.
    urgent->PopupPriority = PopupQueue::PopupPriorities::kHigh;
    PopupQueue::CreatePopup<PopupOKText>(urgent);
    player.Wait(1);
    EXPECT_FALSE(Eating()) << "refused";
    EXPECT_FALSE(ChallengeController::GetChallenge<ChallengeSheepDrink>());
    ASSERT_TRUE(Press("ButtonYes"));

    // A new challenge has to be accepted and counted as usual, which shows that the displaced
    // offer left nothing behind.
    Accept();
    ReportEating(1);
    EXPECT_EQ(Eating()->currentAmount, 1) << "reports count again";
    PopupQueue::CloseCurrentPopup();
}

TEST_F(ChallengesTest, TheDustbinAsksOnceMore)
{
    // The round that says yes comes first and leaves no challenge behind, so the second round
    // starts afresh. There the answer is no, and both the challenge and its balloon have to be
    // kept.
    for (const bool isSkipped : { true, false })
    {
        NewSheep().Get<SheepChallengeHandler>()->setHasExclamationMark(true);
        OfferOnly("ChallengeSheepEat");
        Scenes::All<SheepChallengeHandler>().back()->ActivateChallenge();
        ASSERT_TRUE(player.WaitUntil([] { return Scenes::Named("ButtonRemove") && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3));
        // Not by Press(), which waits until no dialog is open, because the dustbin leads to a
        // question.
        player.Tap(Scenes::Named("ButtonRemove"));
        ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::PopupCurrentlyActive<PopupYesNo>(); }, 3));
        player.Wait(1);                                         // the offer has gone
        ASSERT_TRUE(Press(isSkipped ? "ButtonYes" : "ButtonNo"));
        player.Wait(1);
        EXPECT_EQ(!Eating(), isSkipped);
        EXPECT_EQ(!Controller().GetBalloonObject("ChallengeSheepEat"), isSkipped);
    }
}

TEST_F(ChallengesTest, ComeBackWithTheirBalloonsWhenTheGameIsLoaded)
{
    Accept();
    ReportEating(1);
    // The given place is written with four decimals, so 1.25 becomes 1.2500. Saves hold this text,
    // so its fields and their order can't change without regard to games already saved.
    const std::string text = Eating()->SaveToString({ 1.25f, 3, -0.5f });
    EXPECT_NE(text.find("ChallengeSheepEat; 1; 1; 2; 2; 6; null; Vector3(1.2500|3.0000|-0.5000); PlaceHolder; "), std::string::npos) << text;
    player.Restart();
    WaitForPasture();
    ASSERT_TRUE(Eating());
    EXPECT_EQ(Eating()->currentAmount, 1);
    auto* balloon = Controller().GetBalloon<ChallengeBalloon>("ChallengeSheepEat");
    ASSERT_TRUE(balloon);
    // The balloon may come from the save or be made for the loaded challenge, but not both.
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kBalloonChallenge), 1);

    player.Tap(balloon->object());                              // the dustbin, and yes
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::PopupCurrentlyActive<PopupChallenge>(); }, 3));
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3));
    player.Tap(Scenes::Named("ButtonRemove"));
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::PopupCurrentlyActive<PopupYesNo>(); }, 3));
    ASSERT_TRUE(Press("ButtonYes"));
    EXPECT_FALSE(Eating());
    player.Wait(1);
    EXPECT_FALSE(Controller().GetBalloonObject("ChallengeSheepEat"));
}

TEST_F(ChallengesTest, TheBalloonOfASolvedOneIsNotSaved)
{
    const auto saved = [] {
        // Writes a save and searches its text, so the check covers what would really be loaded,
        // not what is on the pasture.
        GlobalGameObjects::SaveGameManager()->Save(SaveGameManager::SaveEventType::kAutoSave, false);
        std::string things;
        Files::ReadText(SaveGameFiles::GetFilePath("GlobalObjects", true), things);
        return things.find("ChallengeBalloon") != std::string::npos;
    };
    Controller().setEnabled(false);
    Accept();
    EXPECT_TRUE(saved());
    ReportEating(Eating()->targetAmount);
    player.Wait(1);                                             // it's told
    EXPECT_FALSE(saved());
    // Lets the payment finish before the test ends.
    Wealth();
}

// Saves hold the balloons, too. Older ones don't, and a damaged one may hold some that belong to nobody.
TEST_F(ChallengesTest, ASavedBalloonHangsWhereItHungAndPaysOnce)
{
    using Type = ObjectPool::ObjectType;
    // Builds the entry of a balloon as a save holds it. It names no position, so the place checked
    // below has to come from the saved challenge.
    const auto balloon = [](Type type, const std::string& part, const std::string& identifier) {
        return "<Balloon_GameObject><ObjectType>kPoolObject</ObjectType><ObjectIdentifier>" + NameOf(type) + ";0</ObjectIdentifier><ObjectUniqueId>-1</ObjectUniqueId><" + part
            + "_Component><mIdentifier>" + identifier + "</mIdentifier></" + part + "_Component></Balloon_GameObject>";
    };
    // Parked balloons lie in the pool and don't count.
    const auto count = [] { return std::ranges::count_if(Scenes::All<BalloonModule>(), [](const BalloonModule* each) { return !each->object()->isParked(); }); };
    const std::string own = balloon(Type::kBalloonChallenge, "ChallengeBalloon", "ChallengeSheepEat");
    // The last case adds the right balloon twice, one of a challenge that wasn't accepted, one
    // without a name, a gem balloon with the name of a plain challenge and one of another kind of
    // quest. Just one of the six may remain.
    const std::pair<const char*, std::string> cases[] = {
        { "none", "" },
        { "its own", own },
        { "two, and others", own + own + balloon(Type::kBalloonChallenge, "ChallengeBalloon", "ChallengeSheepDrink") + balloon(Type::kBalloonChallenge, "ChallengeBalloon", "")
            + balloon(Type::kBalloonChallengeGem, "ChallengeGemBalloon", "ChallengeSheepEat") + balloon(Type::kBalloonSocialQuest, "SocialQuestBalloon", "") },
    };
    Controller().setEnabled(false);
    Accept();
    ReportEating(1);
    Controller().GetBalloonObject("ChallengeSheepEat")->transform()->setPosition({ 2, 3.5f, 0 });       // before all clouds
    // Balloons drift, so it gets time to come to rest before its place is noted and saved.
    player.Wait(5);
    const Vector3 place = Controller().GetBalloonObject("ChallengeSheepEat")->transform()->position();
    const std::pair reward(Eating()->rewardAmount, Eating()->experience);
    GlobalGameObjects::SaveGameManager()->Save(SaveGameManager::SaveEventType::kTriggeredByUser, false);
    std::map<std::string, std::string> files;
    for (const char* group : { "Manager", "GlobalObjects" })
        Files::ReadText(SaveGameFiles::GetFilePath(group, true), files[group]);
    std::string& things = files["GlobalObjects"];
    // Cuts out the balloons that this save wrote, so that each case holds exactly those it adds.
    // The 34 is the length of the closing tag, which has to go, too; it must change along with the
    // name.
    for (size_t begin = things.find("<Challenge_Balloon_01_GameObject>"); begin != std::string::npos; begin = things.find("<Challenge_Balloon_01_GameObject>"))
        things.erase(begin, things.find("</Challenge_Balloon_01_GameObject>") + 34 - begin);

    for (const auto& [what, balloons] : cases)
    {
        SCOPED_TRACE(what);
        // The files are replaced before another frame passes, so the reload finds this case's
        // version. Each case starts from the same two texts, since Replace() is given them anew
        // and the results aren't kept.
        GlobalGameObjects::SaveGameManager()->ReloadGame();
        Files::WriteText(SaveGameFiles::GetFilePath("Manager", true), files["Manager"]);
        Files::WriteText(SaveGameFiles::GetFilePath("GlobalObjects", true), Text::Replace(things, "</pellmoor2>", balloons + "</pellmoor2>"));
        player.Wait(3);
        WaitForPasture();
        Controller().setEnabled(false);
        ASSERT_EQ(count(), 1);
        SceneObject* found = Controller().GetBalloonObject("ChallengeSheepEat");
        ASSERT_TRUE(found);
        EXPECT_LT(Distance(found->transform()->position(), place), 0.3f);
        player.Tap(found);
        ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::PopupCurrentlyActive<PopupChallenge>(); }, 3));
        ASSERT_TRUE(Press("ButtonConfirm"));

        const auto [stars, experience] = Wealth();
        // One meal was reported before the save, so a single further one solves the challenge if
        // the progress was loaded.
        ReportEating(1);
        EXPECT_EQ(Wealth(), std::pair(stars + reward.first, experience + reward.second));
        EXPECT_EQ(count(), 0);
    }
}

TEST_F(ChallengesTest, ABalloonShowsOnlySoManyGemsWhateverASaveSays)
{
    // Made directly and never accepted, since only its balloon matters. With 20000 gems, one
    // object for each would go far beyond the limit of 100.
    const std::shared_ptr<Challenge> quest(ClassInfo::Find<Challenge>("GemChallengeCollectWool").Make<Challenge>());
    quest->rewardAmount = 20000;
    const int before = Scenes::ObjectCount();
    Controller().CreateChallengeBalloon(quest, { 0, 3, 2 }, false);
    EXPECT_LT(Scenes::ObjectCount() - before, 100);
}

TEST_F(ChallengesTest, BalloonsPartUntilEachCanBeTouched)
{
    GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Game);
    // Almost in one line of sight but five units apart in depth, so the nearer balloon hides the
    // other on the screen. They have to part there by more than 40, measured across.
    const auto far = Ref(ObjectPool::Spawn(ObjectPool::ObjectType::kBalloonChallenge, Vector3(0.1f, 3, 7)));
    const auto near = Ref(ObjectPool::Spawn(ObjectPool::ObjectType::kBalloonChallenge, Vector3(0, 3, 2)));
    player.Wait(15);
    EXPECT_GT(std::abs(player.PlaceOf(far.get()).x - player.PlaceOf(near.get()).x), 40);
}

TEST_F(ChallengesTest, BalloonsLeaveTheViewToWhatAnArrowShows)
{
    GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Game);
    const auto balloon = Ref(ObjectPool::Spawn(ObjectPool::ObjectType::kBalloonChallenge, Vector3(0, 3, 2)));
    player.Wait(3);
    SceneObject* thing = SceneObject::Create("Thing");
    // The thing is placed behind the balloon, at the very spot of the screen where the balloon is
    // seen, so the balloon has to move aside when the arrow points there.
    thing->transform()->setPosition(Camera::Game()->ScreenToWorld({ player.PlaceOf(balloon.get()), 12 }));
    GlobalGameObjects::TutorialDisplay()->ShowHighlight(thing, "", TutorialDisplay::Direction::kDown, 0.5f);
    player.Wait(4);
    EXPECT_GT(std::abs(player.PlaceOf(balloon.get()).x - player.PlaceOf(thing).x), 40);
}

TEST_F(ChallengesTest, ABalloonThatHangsBesideACounterCanBeTapped)
{
    GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Game);
    Accept();
    player.Wait(2);
    GlobalGameObjects::ResourceDisplay()->ShowResource(Resource::Wood, true);
    player.Wait(1);
    const SceneObject* counter = GlobalGameObjects::ResourceDisplay()->GetResourceDisplay(Resource::Wood);
    const auto [low, high] = Fingertip::BoxOf(*counter->Get<Collider>());
    // Three pixels inside the counter's left edge, at half its height. A box from (100, 200) to
    // (180, 240) gives (103, 220), so counter and balloon both lie under the finger.
    const Vector2 beside = { low.x + 3, (low.y + high.y) / 2 };
    SceneObject* balloon = Controller().GetBalloonObject("ChallengeSheepEat");
    const float depth = balloon->transform()->position().z;
    // Both points of the screen are projected to the balloon's own depth, and their difference
    // moves it under the finger without bringing it nearer.
    const Vector3 shift = Helper::ProjectScreenToWorldPositionWithFixedZ(beside, depth) - Helper::ProjectScreenToWorldPositionWithFixedZ(player.PlaceOf(balloon), depth);
    balloon->transform()->setPosition(balloon->transform()->position() + shift);
    // One frame, so that the new place counts, but no longer, or the balloon could drift away from
    // the finger.
    player.Frames(1);
    player.Tap(beside);
    ASSERT_TRUE(player.WaitUntil(IsDialogOpen, 2));
    EXPECT_FALSE(PopupQueue::PopupCurrentlyActive<PopupResourceShop>());
}
