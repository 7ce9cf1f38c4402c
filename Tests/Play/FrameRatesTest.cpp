// The pasture is the same on a slow machine and on a fast display.

#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/Clouds/RainController.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/PhysicObject.h"
#include "Tests/Play/CalmSky.h"
#include "Tests/Play/FrameRate.h"
#include "Tests/Play/Shepherd.h"

#include <array>
#include <cmath>
#include <map>
#include <optional>

using enum ObjectPool::ObjectType;

// Compares what the game does at different frame rates. The first test takes each measure at the
// player's usual rate, then at 12, 30, 144 and 240 frames a second, and allows a share of the
// usual result as difference. The measures use one pasture and one camera, so CleanUp has to run
// between them. The second test lets a whole flock live at five rates, each time in a player of
// its own made by Live, and compares the sums with those of the rate that ran first.
class FrameRatesTest : public CalmSkyTest
{
public:
    static float X(const SceneObject& object) { return object.transform()->position().x; }

    float WayOfACloudInTheWind()
    {
        SceneObject* cloud = NewCloud(-8, 3);
        GlobalGameObjects::CloudMaster()->windForce = 1.5f;
        player.Wait(10);
        // The wind belongs to the one cloud master, not to this cloud, and would go on blowing in
        // the measures that follow.
        GlobalGameObjects::CloudMaster()->windForce = 0;
        return X(*cloud) + 8;
    }
    float PuddlesOfARainCloudInTheHand()
    {
        constexpr float kSpeed = 2.3f;                         // no place twice
        constexpr float kFarthest = 5;
        SceneObject* cloud = NewCloud(0, 20);
        cloud->Get<Cloud::CloudData>()->userControlled = true;
        cloud->Get<Cloud::RainController>()->StartRain(100);
        const Vector3 start = cloud->transform()->position();
        InEachFrame(11, [&](float time) {
            // The cloud swings between -5 and 5 around its start: the way runs from 0 to 20 and is
            // folded at 10. After 1 second it is 7.3, which gives 2.3; after 3 seconds it is 11.9,
            // folded to 8.1, which gives 3.1. Adding kFarthest lets it begin in the middle.
            const float way = std::fmod(kSpeed * time + kFarthest, 4 * kFarthest);
            // The place comes from the time and the start, not from the last place, so the
            // rounding of many small steps can't add up at high rates.
            cloud->transform()->setPosition(start + Vector3((way < 2 * kFarthest ? way : 4 * kFarthest - way) - kFarthest, 0));
        });
        return static_cast<float>(Pool().GetObjectCount(kPuddlePuddle));
    }
    float SlideOfAFlungView()
    {
        const Vector2 from(900, 150);
        ScriptedInput::PressFinger(0, from);
        player.Frames(1);
        // The finger goes left at 600 a second, about 150 in this quarter of a second.
        InEachFrame(0.25f, [&](float time) { ScriptedInput::MoveFinger(0, from - Vector2(600 * time, 0)); });
        // Read while the finger is still down, so that only the slide after its release counts and
        // not the drag itself.
        const float before = View().CameraPosition().x;
        ScriptedInput::LiftFinger(0);
        player.Wait(1.5f);
        return View().CameraPosition().x - before;
    }
    float PlaceBeyondThePasturesEnd()
    {
        View().SetPosition({ View().GetBounds().maxX, home.y, home.z });
        player.Wait(2);
        // How far inside the bound the view comes to rest. It is put exactly on the bound, so
        // without a way back this would be 0 and the test would fail.
        return View().GetBounds().maxX - View().CameraPosition().x;
    }
    float WayOfOneNotch()
    {
        ScriptedInput::MoveMouse({ 640, 200 });
        ScriptedInput::TurnWheel(1);
        player.Wait(1);
        return View().CameraPosition().z - home.z;
    }
    float WayToTheMouseAfterTheGameMovedTheView()
    {
        View().ScrollToPoint({ 1, 0, 3 }, { 640, 200 }, 1);
        // The game's own scrolling takes its time. Only when it is over may the place be read, or
        // its rest would be added to the way of the wheel.
        player.Wait(6);
        const float before = View().CameraPosition().x;
        ScriptedInput::MoveMouse({ 1100, 200 });
        ScriptedInput::TurnWheel(2);
        player.Wait(1);
        return View().CameraPosition().x - before;
    }
    float WayOfARollingSheep()
    {
        const FlockSheep& sheep = IdleSheep(-4);
        StateOf(sheep).Force<StateRoll>([](StateRoll& roll) { roll.force.x = 0.5f; });
        // Waits for the end of the roll, not for a fixed time, because the sheep may stand up a
        // frame earlier or later. After 5 seconds it is measured wherever it is.
        player.WaitUntil([&] { return !StateOf(sheep).Is<StateRoll>(); }, 5);
        // It began at -4, so adding 4 gives the way it went.
        return X(*sheep.object()) + 4;
    }
    float WayOfAnApple()
    {
        SceneObject* apple = ObjectPool::Spawn(kFruitApple, Vector3(-2, 0, 3));
        player.Wait(0.5f);
        apple->Get<PhysicObject>()->AddForce({ 3, 6, 0 });
        player.Wait(3);
        return X(*apple) + 2;
    }
    // How far its list goes under a finger of that speed, and how far it glides on.
    std::pair<float, float> WaysOfTheShop(float speed, float seconds)
    {
        // Both ways are read from the local height of the list's wrapper. One drag gives both
        // numbers; the two callers below choose a fast short one for the glide (750 for 0.2
        // seconds, about 150) and a slow long one for the way under the finger (40 for 2 seconds,
        // about 80).
        ShopHud& shop = *GlobalGameObjects::ShopHud();
        shop.OpenShop();
        player.Wait(3);
        const auto* strip = shop.GetCurrentItemSelectionInputHandler();
        const auto y = [&] { return strip->object()->FindNamed("_Wrapper")->transform()->localPosition().y; };
        const float start = y();
        ScriptedInput::PressFinger(0, { 80, 200 });
        player.Wait(0.1f);
        InEachFrame(seconds, [&](float time) { ScriptedInput::MoveFinger(0, { 80, 200 + speed * time }); });
        ScriptedInput::LiftFinger(0);
        // No frame passes between the release and this line, so nothing of the glide is in it yet.
        const float released = y();
        player.Wait(3);
        const float end = y();
        shop.CloseShop();
        // The next measure opens the shop again and needs it to be closed by then.
        player.Wait(2);
        return { released - start, end - released };
    }
    float SlideOfTheShop() { return WaysOfTheShop(750, 0.2f).second; }
    float WayOfTheShopWithASlowFinger() { return WaysOfTheShop(40, 2).first; }

    // The need is a pointer to a member of the sheep, given as template argument. So one body
    // serves four needs, and each instance still has the plain signature that the table of cases
    // asks for.
    template <auto need> float Lost()
    {
        FlockSheep& sheep = IdleSheep(0);
        (sheep.*need).setValue(80);
        player.Wait(10);
        return 80 - (sheep.*need).value();
    }

    // Food and water start at the same 80 each time, so that a difference in the wool comes from
    // the rate and not from the sheep's condition. The first second isn't counted.
    float GrownWool()
    {
        FlockSheep& sheep = IdleSheep(0);
        sheep.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeSmall, false);
        sheep.food.setValue(80);
        sheep.water.setValue(80);
        player.Wait(1);
        const float before = sheep.wool;
        player.Wait(10);
        return sheep.wool - before;
    }

    // The condition is never true, so WaitUntil runs for its full time and serves as the loop. The
    // time is summed from the lengths of the frames, and the first call already gets one of them
    // instead of 0: about 0.083 at 12 frames a second.
    template <class Do> void InEachFrame(float seconds, const Do& act)
    {
        float time = 0;
        player.WaitUntil([&] {
            act(time += Time::DeltaTime());
            return false;
        }, seconds);
    }
    // A sheep with plans of its own would eat, drink or walk off during a measure. Its plan is
    // stopped, and the next one is put off far beyond the 11 seconds that the longest measure of a
    // sheep takes.
    FlockSheep& IdleSheep(float x)
    {
        FlockSheep& sheep = NewSheep({ x, 0, 3 });
        MindOf(sheep).StopCurrentPlan();
        MindOf(sheep).SetMinimumDelayUntilNextPlan(100);
        return sheep;
    }
    static CameraController& View() { return *GlobalGameObjects::CameraController(); }
    // Brings the pasture back to one starting point: no objects, the view at home, the middle of
    // the day. The half second lets this take effect before the next measure.
    void CleanUp()
    {
        Pool().PoolAllObjects();
        View().SetPosition(home);
        GlobalGameObjects::DayController()->setTimeValue(0.5f);         // at night sheep get tired sooner
        player.Wait(0.5f);
    }

    // Read while the fixture is constructed, after its base class. The camera's controller has to
    // exist by then, and nothing may have moved the view.
    const Vector3 home = View().CameraPosition();
};

// With slow frames whatever rolls is seen later to have come to its end, and what bounces, to touch the ground.
TEST_F(FrameRatesTest, WhatHappensOnThePastureIsTheSameAtEveryRate)
{
    // The tolerance is a share of the usual result. For three puddles, 0.4 allows a difference of
    // 1.2, so 2 to 4 of them pass. A new measure must give a positive number.
    struct { const char* what; float (FrameRatesTest::*measure)(); float tolerance; } cases[] = {
        { "the way of a cloud in the wind", &FrameRatesTest::WayOfACloudInTheWind, 0.01f },
        { "puddles of a rain cloud in the hand", &FrameRatesTest::PuddlesOfARainCloudInTheHand, 0.4f },         // three; it may find one below it
        { "the slide of a flung view", &FrameRatesTest::SlideOfAFlungView, 0.05f },
        { "where the view rests beyond the pasture's end", &FrameRatesTest::PlaceBeyondThePasturesEnd, 0.01f },
        { "the way of one notch of the wheel", &FrameRatesTest::WayOfOneNotch, 0.02f },
        { "the way to the mouse after the game has moved the view", &FrameRatesTest::WayToTheMouseAfterTheGameMovedTheView, 0.02f },
        { "the way of a rolling sheep", &FrameRatesTest::WayOfARollingSheep, 0.15f },
        { "the way of an apple", &FrameRatesTest::WayOfAnApple, 0.1f },
        { "the slide of the flung shop", &FrameRatesTest::SlideOfTheShop, 0.15f },
        { "the way of the shop with a slow finger", &FrameRatesTest::WayOfTheShopWithASlowFinger, 0.05f },
        { "food that a sheep loses", &FrameRatesTest::Lost<&FlockSheep::food>, 0.05f },
        { "water", &FrameRatesTest::Lost<&FlockSheep::water>, 0.05f },
        { "energy", &FrameRatesTest::Lost<&FlockSheep::energy>, 0.05f },
        { "fun", &FrameRatesTest::Lost<&FlockSheep::playValue>, 0.1f },
        { "wool that it grows", &FrameRatesTest::GrownWool, 0.05f },
    };
    CleanUp();
    for (const auto& c : cases)
    {
        const float usual = (this->*c.measure)();
        // A measure in which nothing happens would be the same at every rate and prove nothing.
        // Besides, a result of 0 or less leaves no room for the tolerance.
        EXPECT_GT(usual, 0) << c.what;
        CleanUp();
        for (const int rate : { 12, 30, 144, 240 })
        {
            // Lives until the end of this round, so the cleaning up below still runs at this rate
            // and the next usual measure at the normal one.
            const FrameRate frames(rate);
            const float now = (this->*c.measure)();
            EXPECT_NEAR(now, usual, usual * c.tolerance) << c.what << " at " << rate;
            CleanUp();
        }
    }
}

// ---------------------------------------------------------------- A flock left to itself

namespace
{
// The order matters: Live fills its sums by these indices, and kChance has its limits in the same
// places. Those are absolute, not shares: what is eaten may differ by 900, the number of sheep
// alive by 2. A new figure needs an entry in all three.
constexpr const char* kFigures[] = { "food", "water", "energy", "fun", "eaten", "drunk", "wool", "worn", "puddles", "plants", "clouds", "alive" };
using Figures = std::array<float, std::size(kFigures)>;
constexpr Figures kChance = { 14, 16, 4, 6, 900, 400, 9, 0.9f, 2.5f, 7, 4, 2 };        // by which two hours at one rate may differ

// What adds up in things that change: how much it rose or fell.
class Sum
{
public:
    // Gives the change since the last call for the same thing, and 0 when it is first seen. Values
    // of 50, 70 and 65 give 0, 20 and -5. The callers cut off one direction, so that rises and
    // falls don't cancel each other.
    float Add(const void* thing, float value)
    {
        const auto [place, isNew] = mLast.try_emplace(thing, value);
        return isNew ? 0 : value - std::exchange(place->second, value);
    }

private:
    std::map<const void*, float> mLast;
};

Figures Live(int rate, int minutes)
{
    constexpr int kFlock = 12;
    // Declared before the player, so it is destroyed after it: the whole life of the player, its
    // end included, has this rate.
    const FrameRate frames(rate);
    Player player;
    EXPECT_TRUE(player.StartPlaying());
    // Fills up what the pasture already has to 12. If there are as many or more, nobody is added.
    for (int missing = kFlock - GlobalGameObjects::FlockManager()->GetSheepCount(); missing > 0; --missing)
    {
        SceneObject* sheep = GlobalGameObjects::SheepSpawner()->SpawnSheep(GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture(), true);
        sheep->Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeSmall, false);
    }
    player.Frames(2);
    // The shepherd is a temporary and goes at the end of this line. He buys things once and
    // doesn't look after the flock later.
    Shepherd(Shepherd::Kind::kCareless, player).BuyThings();

    const auto count = [](std::initializer_list<ObjectPool::ObjectType> types) {
        float sum = 0;
        for (const ObjectPool::ObjectType type : types)
            sum += static_cast<float>(ObjectPool::GetInstance().GetObjectCount(type));
        return sum;
    };
    Sum food, water, wool, wear;
    Figures sums{};
    const int seconds = minutes * 60;
    for (int second = 0; second < seconds; ++second)
    {
        player.Wait(1);
        if (second % 30 == 0 && count({ kPuddlePuddle }) < 3)           // a drought comes by chance, and changes everything
            GlobalGameObjects::WorldGenerator()->SpawnPuddle(GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture());
        const auto& flock = GlobalGameObjects::FlockManager()->mSheeps;
        // Taken anew each second, since the flock may shrink or grow. Together with the division
        // by the seconds it turns the first four sums into averages over sheep and time.
        const auto part = 1 / static_cast<float>(flock.size());
        for (const FlockSheep* sheep : flock)
        {
            const SheepValue* const needs[] = { &sheep->food, &sheep->water, &sheep->energy, &sheep->playValue };
            for (size_t i = 0; i < std::size(needs); ++i)
                sums[i] += part * needs[i]->value() / static_cast<float>(seconds);
            // Only rises count as eaten; the slow loss in between is cut off. This is a total for
            // the whole flock, not an average for one sheep.
            sums[4] += std::max(food.Add(sheep, sheep->food.value()), 0.f);
            sums[5] += std::max(water.Add(sheep, sheep->water.value()), 0.f);
            sums[6] += std::max(wool.Add(sheep, static_cast<float>(sheep->GetWoolSize())), 0.f);
        }
        // The decay value falls as things wear out, so the sign is turned. A repair, which lifts
        // it, counts as nothing.
        for (const DecayHandler* thing : Scenes::All<DecayHandler>())
            sums[7] += std::max(-wear.Add(thing, thing->decayValue()), 0.f);
        sums[8] += count({ kPuddlePuddle }) / static_cast<float>(seconds);
        sums[9] += count({ kConsumableGrass, kConsumableFlower, kConsumableHerb, kConsumableClover }) / static_cast<float>(seconds);
        sums[10] += static_cast<float>(GlobalGameObjects::CloudDensityController()->amountOfClouds()) / static_cast<float>(seconds);
    }
    // The flock at the end, not an average like the sums before it.
    sums[11] = static_cast<float>(GlobalGameObjects::FlockManager()->GetSheepCount());
    return sums;
}
}

// Takes long: MINUTES=10 for less than the hour, FRAMES=240 for one rate alone, SEED=2 for another hour.
TEST(FrameRates, DISABLED_AnHourEndsAlikeAtAllOfThem)
{
    // A text that isn't a number becomes 0, which for FRAMES means all rates.
    const auto number = [](const char* name, int otherwise) {
        const char* text = std::getenv(name);
        return text ? std::atoi(text) : otherwise;
    };
    std::printf("frames");
    for (const char* name : kFigures)
        std::printf(" %8s", name);
    const int only = number("FRAMES", 0);
    std::optional<Figures> first;
    for (const int rate : { 12, 30, 60, 144, 240 })
    {
        if (only != 0 && only != rate)
            continue;
        std::printf("\n%6d", rate);
        const Figures now = Live(rate, number("MINUTES", 60));
        // Keeps the first result and ignores later ones. The first rate is thus compared with
        // itself, and a single rate chosen by FRAMES only has its figures printed.
        first = first.value_or(now);
        for (size_t i = 0; i < now.size(); ++i)
        {
            std::printf(" %8.2f", static_cast<double>(now[i]));
            EXPECT_NEAR(now[i], (*first)[i], kChance[i]) << kFigures[i] << " at " << rate;
        }
        // An hour of play lies between two rows, so a finished one is shown at once.
        std::fflush(stdout);
    }
    std::printf("\n");
}
