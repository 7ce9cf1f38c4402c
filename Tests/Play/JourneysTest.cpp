// Journeys that begin whatever the flock and the player are just doing, and on which the game may be closed: nobody and
// nothing gets lost on the way, and nothing counts twice.
#include "Engine/Core/Scenes.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/Items/Tombstone.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/States/StateDying.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateFlashed.h"
#include "Scripts/Sheep/States/StateGrowUpBaby.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/StateSexChange.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/LivingPasture.h"
#include "Tests/TestSeed.h"

#include <cstdlib>
#include <map>
#include <random>

using enum ObjectPool::ObjectType;

namespace
{
// Sends a flock through random journeys between the four lands and keeps its own books of sheep,
// gems, experience and graves to compare with the game's. Travel is the centre: it lets random
// things happen, has GoTo change the land, sometimes by way of the menu or with a restart halfway,
// and compares the number of sheep after each journey. Gems, experience and tombstones are
// compared once, after a last round through the lands. A happening that changes a total must
// therefore change the matching counter too, or the books no longer agree.
class JourneysTest : public LivingPastureTest
{
protected:
    // After each start.
    void SetUp() override
    {
        // GoTo calls this again after a restart, because the settings made here belong to the game
        // that was closed.
        GlobalGameObjects::FlockManager()->setMaxSheep(1000);
        GlobalGameObjects::ChallengeController()->setEnabled(false);
    }
    JourneysTest()
    {
        PlayerStats& stats = *GlobalGameObjects::PlayerStats();
        stats.SetLevel(stats.MaxLevel);                         // all experience stays where it can be counted
        stats.SetExperience(0);
        // Gems are counted on from what the player already has, while experience was just set to
        // zero.
        mGems = Gems();
        for (int i = 0; i < 8; ++i)
            NewSheep({ static_cast<float>(2 * i - 8), 0, 2 + 0.4f * static_cast<float>(i) });
        // Set and not read from the game, so a sheep beyond these eight would show at the first
        // comparison.
        mSheep = 8;
    }

    void Travel(int journeys)
    {
        for (int i = 0; i < journeys; ++i)
        {
            LookAfterFlock();
            std::string story = "journey " + std::to_string(i) + " from " + NameOf(Place()) + ":";
            // UpTo(5) gives 0 to 4 and the loop includes 0, so one to five things happen.
            for (int happenings = UpTo(5); happenings >= 0; --happenings)
                story += " " + LetSomethingHappen();
            if (UpTo(3) > 0)
                player.Frames(UpTo(120));
            const bool isClosed = UpTo(8) == 0;
            SCOPED_TRACE(story + (isClosed ? ", closed on the way" : ""));
            // Adds 1 to 3 to the present land and wraps at 4, so it never picks the land it is in:
            // from 3 it goes to 0, 1 or 2.
            GoTo(static_cast<Environments>((static_cast<int>(Place()) + 1 + UpTo(3)) % 4), isClosed);
            const int sheep = GlobalGameObjects::FlockManager()->GetSheepCount();
            // The exchange stores the count just found, so the next journey is compared with that
            // one.
            EXPECT_EQ(sheep, std::exchange(mSheep, sheep));     // each loss shows once
            EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
        }
        // What was left behind is still there, once.
        for (int land = 0; land < 4; ++land)
        {
            GoTo(static_cast<Environments>((static_cast<int>(Place()) + 1) % 4));
            player.Wait(8);
            // A land where nobody died has no entry yet; the index operator then adds one with 0,
            // which is the number expected.
            EXPECT_EQ(static_cast<int>(Stones().size()), mDead[Place()]) << NameOf(Place());
        }
        EXPECT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), mSheep);
        EXPECT_EQ(Gems(), mGems);
        EXPECT_EQ(GlobalGameObjects::PlayerStats()->Experience(), mExperience);
    }

private:
    static Environments Place() { return GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment(); }
    static int Gems() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); }
    static std::vector<SceneObject*> Stones()
    {
        std::vector<SceneObject*> stones = ObjectPool::GetInstance().GetObjectsInPasture(kPropTombstone);
        for (SceneObject* stone : ObjectPool::GetInstance().GetObjectsInPasture(kPropTombstoneSpecial))
            stones.push_back(stone);
        return stones;
    }
    // The end itself is never returned and has to be at least 1, since the distribution needs a
    // range that isn't empty.
    int UpTo(int end) { return std::uniform_int_distribution(0, end - 1)(mChoice); }
    float Side() { return UpTo(2) ? 1.f : -1.f; }
    // One that does something else already finishes that.
    FlockSheep* AnySheep()
    {
        auto flock = Flock();
        std::erase_if(flock, [](const FlockSheep* sheep) { return StateOf(*sheep).IsSheepDying() || StateOf(*sheep).Is<StateGrowUpBaby>(); });
        // Null if no sheep is free, so callers have to check. This also keeps UpTo from being
        // called with 0.
        return flock.empty() ? nullptr : flock[static_cast<size_t>(UpTo(static_cast<int>(flock.size())))];
    }

    // Nobody dies or is born but by this test.
    static void LookAfterFlock()
    {
        for (FlockSheep* sheep : Flock())
        {
            // With males only, no lambs come but those that BeBorn counts.
            sheep->setGender(FlockSheep::SheepGender::Male);
            // The values are cast to their common base because a braced list needs a single
            // element type.
            for (SheepValue* value : { static_cast<SheepValue*>(&sheep->food), static_cast<SheepValue*>(&sheep->water), static_cast<SheepValue*>(&sheep->heat),
                     static_cast<SheepValue*>(&sheep->energy), static_cast<SheepValue*>(&sheep->poison), static_cast<SheepValue*>(&sheep->health) })
                value->setValue(50);
        }
    }

    std::string LetSomethingHappen()
    {
        // Entries that stand twice are twice as likely: rolls and gems come up 2 times in 14, the
        // others once.
        static constexpr std::pair<const char*, void (JourneysTest::*)()> kHappenings[] = {
            { "roll", &JourneysTest::Roll }, { "roll", &JourneysTest::Roll }, { "throw", &JourneysTest::Throw }, { "gems", &JourneysTest::TapGems },
            { "gems", &JourneysTest::TapGems }, { "experience", &JourneysTest::Earn }, { "death", &JourneysTest::Die }, { "birth", &JourneysTest::BeBorn },
            { "growing up", &JourneysTest::GrowUp }, { "sex change", &JourneysTest::ChangeSex }, { "lightning", &JourneysTest::Flash },
            { "gem left", &JourneysTest::DropGem }, { "finger", &JourneysTest::Hold }, { "wait", &JourneysTest::LetTimePass },
        };
        const auto& [name, happen] = kHappenings[UpTo(std::size(kHappenings))];
        (this->*happen)();
        // The name goes into the story even if the happening found no sheep to act on.
        return name;
    }
    void Roll()
    {
        if (FlockSheep* sheep = AnySheep())
            StateOf(*sheep).Force<StateRoll>([&](StateRoll& roll) { roll.force = { Side(), 0, 0 }; });
    }
    void Throw()
    {
        if (FlockSheep* sheep = AnySheep())
            StateOf(*sheep).Force<StateFalling>([&](StateFalling& fall) { fall.force = { 5 * Side(), 5, 0 }; });
    }
    void TapGems()
    {
        // The books go up at once, though a tapped gem may take a while to arrive. That works
        // because gems are compared only at the end of Travel.
        for (int i = 0; i < 3; ++i, ++mGems)
            ObjectPool::Spawn(kDefaultResourceGem, Vector3(static_cast<float>(i), 0, 4))->Get<ResourceInputHandler>()->UseObject(true);
    }
    void DropGem()
    {
        // Nobody taps this gem, yet it is counted, so the game has to credit it by itself when the
        // flock leaves or the game is closed.
        ++mGems;
        ObjectPool::Spawn(kDefaultResourceGem, Vector3(0, 0, 4));
    }
    void Earn()
    {
        mExperience += 5;
        ExpBubbles::Spawn(5, { 0, 1, 4 });
    }
    void Die()
    {
        FlockSheep* sheep = AnySheep();
        // At least four sheep must be there, so the flock doesn't die out, and a land gets nine
        // graves at most: with 8 dead one more may follow, with 9 none.
        if (!sheep || Flock().size() < 4 || mDead[Place()] > 8)
            return;
        StateOf(*sheep).Force<StateDying>();
        --mSheep;
        // Booked for the land where it dies, as its tombstone is looked for there.
        ++mDead[Place()];
    }
    void BeBorn()
    {
        if (Flock().size() > 12)
            return;
        GlobalGameObjects::CloudMaster()->CreateCloud({ 3, 4, 5 }, 40)->Get<Cloud::CloudSizeController>()->OnBirth(0.4f);
        // Counted as soon as its cloud exists, so a journey that begins during the birth must not
        // lose it.
        ++mSheep;
    }
    void GrowUp()
    {
        for (FlockSheep* sheep : Flock())
            if (sheep->IsBaby() && !StateOf(*sheep).Is<StateGrowUpBaby>())
                return sheep->GrowUp();
    }
    void ChangeSex()
    {
        if (FlockSheep* sheep = AnySheep())
            StateOf(*sheep).Force<StateSexChange>();
    }
    void Flash()
    {
        if (FlockSheep* sheep = AnySheep())
            StateOf(*sheep).Force<StateFlashed>();
    }
    void Hold()
    {
        // The finger isn't lifted here but in GoTo, so a journey can begin with a sheep still in
        // the hand.
        if (FlockSheep* sheep = AnySheep())
            ScriptedInput::PressFinger(0, player.PlaceOf(sheep->object()));
        player.Frames(UpTo(60));
    }
    void LetTimePass() { player.Frames(UpTo(90)); }

    void GoTo(Environments environment, bool isClosed = false)
    {
        EnvironmentsManager& manager = *GlobalGameObjects::EnvironmentsManager();
        // One journey in six goes through the menu.
        const bool isInMenu = UpTo(6) == 0;
        if (isInMenu)
        {
            // The finger has to be up before the taps that lead to the menu.
            ScriptedInput::LiftFinger(0);
            // The button may just slide back in.
            EXPECT_TRUE(player.WaitUntil([&] {
                if (const SceneObject* pause = Scenes::Named("PauseButton"))
                    player.Tap(pause);
                player.Wait(1);
                return Scenes::Named("button_home") != nullptr;
            }));
            player.Tap(Scenes::Named("button_home"));
            EXPECT_TRUE(player.WaitForMenu());
        }
        // Asks again until the change has really begun, so a request that had no effect isn't
        // taken for a journey.
        EXPECT_TRUE(player.WaitUntil([&] {
            manager.SetEnvironment(environment);
            return manager.IsChanging();
        }));
        if (isClosed)
        {
            // Between 0 and 399 frames, so the game is closed anywhere from the first moment on,
            // without waiting for the arrival.
            player.Frames(UpTo(400));
            player.Restart();
            WaitForPasture();
            // Leaves at once, since the manager above was fetched before the restart and must not
            // be used after it.
            return SetUp();
        }
        player.Frames(UpTo(60));
        ScriptedInput::LiftFinger(0);
        // Both conditions are needed: the new land alone doesn't tell that the change is over, and
        // the end of a change doesn't tell which land it led to.
        EXPECT_TRUE(player.WaitUntil([&] { return manager.CurrentEnvironment() == environment && !manager.IsChanging(); }));
        player.Frames(UpTo(120));
        if (PopupQueue::GetCurrentPopup())
            player.Back();
        player.Wait(0.5f);
        if (isInMenu)
            WaitForPasture();
    }

    // The same test seed leads to the same choices, so a failing journey can be repeated.
    std::mt19937 mChoice{ static_cast<unsigned>(TestSeed()) };
    int mSheep = 0;
    int mGems = 0;
    int mExperience = 0;
    // Deaths by land, each expected to have left one tombstone there.
    std::map<Environments, int> mDead;
};
}

TEST_F(JourneysTest, KeepEverySheepGemAndExperience) { Travel(15); }

// However far it got: just falling over, already rising.
TEST_F(JourneysTest, TheWoolOfTheDeadIsACloudThereAfterwards)
{
    Cloud::CloudDensityController& density = *GlobalGameObjects::CloudDensityController();
    // No new clouds are asked for and the present ones go to the pool, so the sizes summed up at
    // the end come from the two dead sheep.
    density.setCloudTargetAmount(0);
    for (SceneObject* cloud : ObjectPool::GetInstance().GetObjectsInPasture(kCloudCloud))
        ObjectPool::GetInstance().TryToPoolObject(cloud, true);
    const std::vector<FlockSheep*> flock = Flock();
    for (const size_t i : { 0, 1 })
    {
        flock[i]->Get<BaseAnimationController>()->SetSheepColor(SheepColor::kWhite, true);
        StateOf(*flock[i]).Force<StateDying>();
        // The first has been dying for 4 when the journey starts, the second has only just begun.
        player.Wait(i == 0 ? 4.f : 0.f);
    }
    EnvironmentsManager& manager = *GlobalGameObjects::EnvironmentsManager();
    for (const Environments land : { Environments::kWinter, Environments::kFarm })
    {
        manager.SetEnvironment(land);
        // The change needs a moment to begin; without these frames the wait below could end before
        // it started.
        player.Frames(2);
        EXPECT_TRUE(player.WaitUntil([&] { return !manager.IsChanging(); }));
    }
    int size = 0;
    for (const SceneObject* cloud : ObjectPool::GetInstance().GetObjectsInPasture(kCloudCloud))
        size += cloud->Get<Cloud::CloudData>()->size;
    // The sizes are added up, so it doesn't matter how many clouds the wool became. Two sheep give
    // 16 to 18 together: less means that wool was lost, and about twice as much that it was
    // counted again after the second journey.
    EXPECT_GE(size, 16);
    EXPECT_LE(size, 18);
}

// JOURNEYS=400 in the environment for as many.
TEST_F(JourneysTest, DISABLED_KeepEverythingForHours)
{
    const char* journeys = std::getenv("JOURNEYS");
    // Without the variable it makes 200 journeys. Text that isn't a number gives 0, which leaves
    // only the last round through the lands.
    Travel(journeys ? std::atoi(journeys) : 200);
}
