// Experience flies to the bar at the top of the screen and fills it, until a new level comes and unlocks things.
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageTypes/LevelUpMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/LivingPasture.h"

// Stages a level and an experience in the running game and follows what comes of them: bubbles,
// the bar, the celebration, the offer of a new environment and the boost after a film. The stored
// values and what the bar shows are checked apart, because the bar lags behind until a new level
// has been told. Dialogs that matter only for their parameters are replaced through Note, which
// records each request, and a test then calls the recorded handlers in the player's place. The
// replaced entries are shared by the whole program, so the fixture puts them back when it goes.
class PopupExperience;
class PopupUnlockedEnvironment;

namespace
{
// The helpers look up the game's objects at each call and keep none of them, so no reference has
// to outlive a player.Restart() in the middle of a test.
class ExperienceTest : public LivingPastureTest
{
protected:
    static PlayerStats& Stats() { return *GlobalGameObjects::PlayerStats(); }
    static ExperienceDisplay& Bar() { return *GlobalGameObjects::ExperienceDisplay(); }
    // Experience counts from the beginning of the current level and not in total: 19 at level 1
    // and one more read as { 2, 0 }.
    static std::pair<int, int> Reached() { return { Stats().Level(), Stats().Experience() }; }
    static std::string ShownLevel() { return Bar().InChildren<TextBox>()->text(); }
    static float ShownProgress() { return Bar().InChildren<ProgressBar>()->value(); }
    static std::vector<SceneObject*> Flying() { return ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kDefaultExpBubble); }
    bool IsBarOnScreen() const { return player.PlaceOf(Bar().object()).y < 720; }

    // A dialog that nobody sees: its parameters are all that matters.
    template <class Dialog, class Parameters> std::vector<Parameters>& Note()
    {
        // There is one list for each pair of dialog and parameters. Being static, it can be filled
        // by a lambda without captures and returned by reference, but it also outlives the test,
        // hence the clear().
        static std::vector<Parameters> asked;
        asked.clear();
        // The copy must be taken before Name and Create are overwritten. Note a dialog only once
        // in a test: a second call would save the replaced entry as the one to restore.
        mNoted.emplace_back(PopupQueue::ClassOf<Dialog>(), *PopupQueue::ClassOf<Dialog>());
        PopupQueue::ClassOf<Dialog>()->Name = [] { return "noted"; };
        // Returning null means that no dialog is built. The cast to a reference throws if the
        // dialog is asked for with parameters of another type, so a wrong request can't slip into
        // the list.
        PopupQueue::ClassOf<Dialog>()->Create = [](const PopupQueue::PopupParameters& parameters) {
            asked.push_back(dynamic_cast<const Parameters&>(parameters));
            return nullptr;
        };
        return asked;
    }
    ~ExperienceTest() override
    {
        for (const auto& [dialog, before] : mNoted)
            *dialog = before;
    }

private:
    // The entry in use, and what it held before Note changed it.
    std::vector<std::pair<PopupQueue::DialogClass*, PopupQueue::DialogClass>> mNoted;
};
}

TEST_F(ExperienceTest, LevelsCostMoreAndMore)
{
    const int highest = Stats().MaxLevel;
    // The step up from level L costs L * (L + 4) + 15. The first three cost 20, 27 and 36,
    // together 83, so 100 gained at level 1 end at level 4 with 17 left; from level 29 it takes
    // 972. At the highest level the surplus is kept, and a level or an experience below the range
    // is raised to { 1, 0 }.
    const struct
    {
        int level, experience, gain;
        std::pair<int, int> reached;
    } cases[] = {
        { 1, 18, 1, { 1, 19 } }, { 1, 19, 1, { 2, 0 } }, { 1, 0, 100, { 4, 17 } }, { 29, 0, 972, { 30, 0 } },
        { highest - 1, 0, 1'000'000, { highest, 1'000'000 - (highest - 1) * (highest + 3) - 15 } },
        { 0, -5, 0, { 1, 0 } },
    };
    for (const auto& c : cases)
    {
        // The level goes first, because SetExperience measures against the current level and may
        // move it up several at once.
        Stats().SetLevel(c.level);
        Stats().SetExperience(c.experience);
        Stats().SetExperience(Stats().Experience() + c.gain);
        EXPECT_EQ(Reached(), c.reached) << c.level << " " << c.gain;
    }
    player.Frames(3);
    EXPECT_EQ(Scenes::All<LevelUpMessage>().size(), 1u) << "one tells of all";

    Stats().SetLevel(highest);
    Stats().SetExperience(1'000'000);
    // The surplus stays stored at the highest level, but the bar must not be more than full.
    EXPECT_EQ(Stats().GetLevelProgress(), 1);
    Stats().SetLevel(2'000'000'000);                            // from a damaged save
    Stats().SetExperience(2'000'000'000);
    // Two billion still fits into an int, but its square doesn't. The cost must not turn negative
    // through overflow, or any experience would be enough for a level.
    EXPECT_GT(Stats().GetExperienceRequiredForLevelUp(), 0);
}

TEST_F(ExperienceTest, TheLastBubbleBringsTheLevel)
{
    const int most = Config::MaxResourceInstancesAtOnce();
    // Five more than may fly at once. No further bubbles come for them; the last one carries them
    // on top of its own, which makes 1 + 5 = 6.
    ExpBubbles::Spawn(most + 5, { -4, 1, 3 });
    ASSERT_EQ(static_cast<int>(Flying().size()), most);
    EXPECT_EQ(Flying().back()->Get<ExpBubbles>()->expValue, 6);

    // The player's waiting goes on while the game stands still. Without the matching RequestStart
    // the bubbles would never land and the wait below would run out.
    TimeScaleHandler::RequestStop();
    player.Wait(3);
    EXPECT_EQ(static_cast<int>(Flying().size()), most) << "they hang still while the game is paused";
    TimeScaleHandler::RequestStart();

    // Noted at each look and kept, since a level that came while a bubble was still flying
    // couldn't be told afterwards.
    bool isEarly = false;
    ASSERT_TRUE(player.WaitUntil([&] {
        isEarly |= !Flying().empty() && Stats().Level() > 1;
        return Flying().empty();
    }, 3));
    EXPECT_FALSE(isEarly);
    // All of most + 5 has arrived, and level 1 took 20 of it. This holds as long as the limit is
    // between 15 and 41, for level 2 is full at 27.
    EXPECT_EQ(Reached(), std::pair(2, most - 15));
    EXPECT_EQ(ShownLevel(), "1");
    EXPECT_EQ(ShownProgress(), 1) << "until the new level is shown";
    player.Wait(4);
    EXPECT_EQ(ShownLevel(), "2");
    EXPECT_NEAR(ShownProgress(), Stats().GetLevelProgress(), 0.01f);

    // Zero and less spawn nothing and do no harm, so the three bubbles of the last call are the
    // only ones.
    ExpBubbles::Spawn(0, {});
    ExpBubbles::Spawn(-3, {});
    ExpBubbles::Spawn(3, {});
    EXPECT_EQ(Flying().size(), 3u);
}

TEST_F(ExperienceTest, ANewLevelIsCelebratedUntilATap)
{
    const auto title = [] { return Scenes::Named("LevelText"); };
    // Gives just what the current level costs, so each call brings exactly one level. The long
    // wait leaves time for messages that are already in line.
    const auto celebrate = [&] {
        Stats().SetExperience(Stats().GetExperienceRequiredForLevelUp());
        return player.WaitUntil([&] { return title() != nullptr; }, 30);      // after what is still told
    };
    ASSERT_TRUE(celebrate());
    // Untouched, the title is still there after 5 seconds and gone after 6.5. With a tap, further
    // down, it's gone within one.
    player.Wait(5);
    EXPECT_TRUE(title());
    player.Wait(1.5f);
    EXPECT_FALSE(title());

    ASSERT_TRUE(celebrate());
    player.Wait(0.5f);
    player.Tap(title());
    player.Wait(0.5f);
    EXPECT_FALSE(title());
    player.Wait(2);
    // Two celebrations from level 1.
    EXPECT_EQ(ShownLevel(), "3");
}

TEST_F(ExperienceTest, IsKeptWhileItFlies)
{
    Stats().SetLevel(3);
    Stats().SetExperience(7);
    Stats().SetTimePlayed(500'000);
    ExpBubbles::Spawn(4, { 0, 1, 3 });
    // Short enough for the bubbles to be still in the air when the game restarts, so the 4 must
    // come from the save and not from landing.
    player.Wait(0.5f);
    player.Restart();
    WaitForPasture();
    // 7 + 4 = 11, well below the 36 that level 3 costs, so the level has to stay.
    EXPECT_TRUE(player.WaitUntil([] { return Reached() == std::pair(3, 11); }, 5)) << Stats().Experience();
    EXPECT_EQ(ShownLevel(), "3");
    EXPECT_GT(Stats().TimePlayed(), 500'001);
}

TEST_F(ExperienceTest, TheBarMakesRoomUntilNobodyNeedsItsPlace)
{
    auto& asked = Note<PopupExperience, PopupQueue::PopupExperienceParameters>();
    Stats().SetExperience(10);
    player.Wait(1);
    ASSERT_TRUE(IsBarOnScreen());
    // Requests are counted: after two to make room, one release isn't enough and the second brings
    // the bar back. A release too many, the fifth step, must not be saved up, or the sixth could
    // no longer move the bar away.
    const struct
    {
        bool out, onScreen;
    } steps[] = { { true, false }, { true, false }, { false, false }, { false, true }, { false, true }, { true, false }, { false, true } };
    for (const auto& step : steps)
    {
        Bar().MoveOutOfScreen(step.out);
        player.Wait(0.5f);
        EXPECT_EQ(IsBarOnScreen(), step.onScreen);
        // GetTargetPosition takes true for the place off the screen. The comparison is exact, so
        // the bar must have arrived by now.
        EXPECT_EQ(Bar().transform()->position(), Bar().GetTargetPosition(!step.onScreen));
    }

    player.Tap(Bar().object());
    player.Wait(0.5f);
    ASSERT_EQ(asked.size(), 1u);
    // The dialog gets what the player had seen before this tap, and only then does the bar
    // remember the present state: level 1 and 10 of 20, which is 1.5.
    EXPECT_EQ(asked[0].lastSeenLevel, 0);
    EXPECT_EQ(Bar().lastSeenLevel, 1.5f);
}

TEST_F(ExperienceTest, AnOfferWaitsUntilThePlayerCanSeeIt)
{
    Note<PopupUnlockedEnvironment, PopupQueue::PopupUnlockedEnvironmentParameters>();
    // Leaves the entry without a Create, as if the dialog didn't exist, and keeps the recording
    // one that Note has just put there. It must be back before the second half, which needs an
    // offer to succeed.
    const auto create = std::exchange(PopupQueue::ClassOf<PopupUnlockedEnvironment>()->Create, {});
    Stats().SetLevel(7);
    EXPECT_FALSE(Stats().CheckEnvironmentUnlocks({}, {})) << "there's no such dialog";
    PopupQueue::ClassOf<PopupUnlockedEnvironment>()->Create = create;

    StateHandler& states = *GlobalGameObjects::StateHandler();
    // During a transition the offer can't be shown but is accepted and kept as due. It leaves that
    // place once the game state is back and a frame has passed, and isn't made a second time.
    states.SetState(StateHandler::State::Transition);
    EXPECT_TRUE(Stats().CheckEnvironmentUnlocks({}, {}));
    EXPECT_FALSE(Stats().CheckEnvironmentUnlocks({}, {})) << "it waits already";
    EXPECT_EQ(Stats().DueOffer(), Environments::kPirate) << "a save keeps it";
    states.SetState(StateHandler::State::Game);
    player.Frames(2);
    EXPECT_EQ(Stats().DueOffer(), Environments::kUndefined);
    EXPECT_FALSE(Stats().CheckEnvironmentUnlocks({}, {}));
}

TEST_F(ExperienceTest, ANewEnvironmentIsOfferedAndPaid)
{
    auto& offers = Note<PopupUnlockedEnvironment, PopupQueue::PopupUnlockedEnvironmentParameters>();
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    EnvironmentsManager& environments = *GlobalGameObjects::EnvironmentsManager();
    EXPECT_FALSE(Stats().CheckEnvironmentUnlocks({}, {}));
    // Enough for two environments at once, of which only one may be offered in a dialog.
    Stats().SetLevel(7);
    int answers = 0;
    EXPECT_TRUE(Stats().CheckEnvironmentUnlocks([&] { ++answers; }, {}));
    EXPECT_FALSE(Stats().CheckEnvironmentUnlocks({}, {}));
    player.Wait(0.5f);
    ASSERT_EQ(offers.size(), 1u) << "of two; the other one waits in the menu";
    EXPECT_EQ(environments.GetAmountOfUnlockedEnvironments(), 3);
    const CurrencyPrices price = offers[0].newPrice;
    EXPECT_EQ(price, (CurrencyPrices{ Resource::HappyStars, environments.GetEnvironmentData(Environments::kPirate).GetFinalPrice() }));
    EXPECT_EQ(offers[0].percentage, 0);

    // Too few stars: gems would help, once the player agrees.
    auto& help = Note<PopupMissingResources, PopupQueue::PopupMissingResourcesParameters>();
    // Plays the player's yes, since no dialog was built that he could tap. The answer is reported
    // even though the purse is too light: what is missing is the price less the stars he has, and
    // the environment stays buyable.
    offers[0].successHandler();
    EXPECT_EQ(answers, 1);
    ASSERT_EQ(help.size(), 1u);
    EXPECT_EQ(help[0].MissingResources, (ResourceManager::Prices{ { Resource::HappyStars, price.amount - purse.ResourceAmounts().at(Resource::HappyStars) } }));
    EXPECT_EQ(environments.GetEnvironmentData(Environments::kPirate).GetState(), EnvironmentData::State::kStateBuyable);

    // The full price comes on top of what he had, so the same handler now succeeds and exactly the
    // price has to go.
    purse.AddResource(Resource::HappyStars, price.amount, false);
    const int owned = purse.ResourceAmounts().at(Resource::HappyStars);
    offers[0].successHandler();
    EXPECT_EQ(purse.ResourceAmounts().at(Resource::HappyStars), owned - price.amount);
    // Buying also sets off the journey. The name of the environment alone isn't enough, the change
    // has to be finished as well.
    EXPECT_TRUE(player.WaitUntil([&] { return environments.CurrentEnvironment() == Environments::kPirate && !environments.IsChanging(); }, 60));
}

TEST_F(ExperienceTest, AFilmBringsMoreForTenMinutes)
{
    // A boost makes it half as much again, rounded up: 3 becomes 4.5 and so 5, 10 becomes 15, and
    // nothing stays nothing.
    const auto worth = [] { return std::vector{ XpBoostManager::GetBoostedExperience(3), XpBoostManager::GetBoostedExperience(10), XpBoostManager::GetBoostedExperience(0) }; };
    XpBoostManager& boost = *GlobalGameObjects::XpBoostManager();
    Stats().SetLevel(3);
    EXPECT_FALSE(boost.CanStartXpBoost());
    Stats().SetLevel(4);
    EXPECT_TRUE(boost.CanStartXpBoost());
    boost.XpBoostInterstitialFailed();
    EXPECT_EQ(worth(), (std::vector{ 3, 10, 0 }));

    // Set before the film succeeds, because the ten minutes count from that moment.
    Date::SetNow({ 2026, 7, 1, 12, 0 });
    boost.XpBoostInterstitialSucceeded();
    // The tenth minute is already outside. The last row turns the clock back into the boosted
    // time: a boost that has ended must not come back to life.
    const struct
    {
        int minute;
        bool active;
    } moments[] = { { 0, true }, { 9, true }, { 10, false }, { 5, false } };
    for (const auto& moment : moments)
    {
        Date::SetNow({ 2026, 7, 1, 12, moment.minute });
        // The game gets a few frames at the new time to notice that the boost is over.
        player.Frames(2);
        EXPECT_EQ(worth(), moment.active ? (std::vector{ 5, 15, 0 }) : (std::vector{ 3, 10, 0 })) << moment.minute;
        EXPECT_EQ(boost.CanStartXpBoost(), !moment.active);
    }
}
