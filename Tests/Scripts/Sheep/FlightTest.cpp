// Sheep that are thrown: how they fly, land and roll, and that all of them come back to earth.

#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/StateCrashed.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateLanding.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"
#include "Scripts/Sheep/States/StateUserInputRoll.h"
#include "Tests/Scripts/Sheep/SheepPasture.h"

namespace
{
// Sheep that are thrown or rolled among boxes set up by the test. Prop keeps each box in mProps
// until the destructor destroys it, so none stays in the way of the next test. Throw and Roll both
// switch the state with Force and fill in the new state's force through its callback.
class FlightTest : public SheepPasture
{
protected:
    ~FlightTest() override
    {
        for (const Ref<SceneObject>& prop : mProps)
            DestroyNow(prop);
    }

    // A box on the ground.
    SceneObject* Prop(Vector2 place, Vector3 size, const char* tag = "Untagged")
    {
        SceneObject* prop = SceneObject::Create("Prop");
        prop->setTag(tag);
        prop->setLayer(Layers::Number("CollisionObject3D"));
        prop->transform()->setPosition({ place.x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(place), place.y });
        auto* box = prop->Add<BoxCollider>();
        box->setSize(size);
        // Raised by half its height, the box stands on the prop's origin: a size.y of 0.6 reaches
        // from 0 to 0.6 above the ground, not from -0.3 to 0.3.
        box->setCenter({ 0, size.y / 2, 0 });
        mProps.emplace_back(prop);
        return prop;
    }
    static void Throw(SheepStateMachine& sheep, Vector3 from, Vector3 force)
    {
        sheep.transform()->setPosition(from);
        sheep.Force<StateFalling>([&](StateFalling& fall) { fall.force = force; });
    }
    static void Roll(SheepStateMachine& sheep, float push)
    {
        // This is a pull and not yet a speed. The state turns it into one as it begins, so force.x
        // reads differently afterwards: 0.5 after a pull becomes 6.43.
        sheep.Force<StateRoll>([&](StateRoll& roll) { roll.force.x = push; });
    }
    static bool IsOnItsWay(const SheepStateMachine* sheep) { return sheep->Is<StateFalling>() || sheep->Is<StateRoll>(); }

private:
    std::vector<Ref<SceneObject>> mProps;
};
}

TEST_F(FlightTest, EverybodyComesBackToEarth)
{
    for (int i = 0; i < 14; ++i)                                // alone, stacked, and with narrow gaps between
        Prop({ Random::Float(-9, 9), Random::Float(0.5f, 9.5f) }, { Random::Float(0.3f, 2), Random::Float(0.2f, 2), 1 });
    for (int i = 0; i < 3; ++i)
        Prop({ Random::Float(-9, 9), Random::Float(0.5f, 9.5f) }, { 1.5f, 0.6f, 1 }, "Ramp");
    std::vector<SheepStateMachine*> flock;
    // i % 4 is 0 for 0, 4 and 8, which makes three lambs and nine sheep.
    for (int i = 0; i < 12; ++i)
        flock.push_back(i % 4 ? &Sheep() : &Lamb());

    for (int round = 0; round < 8; ++round)
    {
        for (SheepStateMachine* sheep : flock)
            Throw(*sheep, { Random::Float(-10, 10), Random::Float(0, 4), Random::Float(0, 10) }, { Random::Float(-8, 8), Random::Float(-10, 10), 0 });
        EXPECT_LT(Until([&] { return std::none_of(flock.begin(), flock.end(), IsOnItsWay); }, 20, 0.04f), 20) << round;
        // IsOnItsWay doesn't count StateLanding, so three more seconds (50 times 0.06) pass before
        // anybody is looked at.
        Steps(50, 0.06);
        for (const SheepStateMachine* sheep : flock)
        {
            // Only a lower limit, since a sheep may have come to rest on a prop, well above the
            // ground.
            EXPECT_GT(HeightOf(*sheep), -0.01f) << round;
            // It may be walking already, and step off a stone just now.
            const auto stands = [&] { return std::abs(PlaceOf(*sheep).y - sheep->Get<SheepMover>()->groundHeight()) < 0.05f; };
            EXPECT_LT(Until(stands, 2, 0.06f), 2) << round;
            EXPECT_LT(std::abs(PlaceOf(*sheep).x), 35) << round;
            const SheepPartBody* body = sheep->object()->Only<SheepPartBody>();
            EXPECT_TRUE(body && body->object()->activeInTree()) << round;
        }
    }
}

TEST_F(FlightTest, FastOnesRollOnAndSlowOnesLand)
{
    struct
    {
        float speed;
        float rolls;                                            // units per second; 0: it lands
    } cases[] = { { 0, 0 }, { 2.9f, 0 }, { -3.4f, -7 }, { 8, 8.4f } };
    SheepStateMachine& sheep = Sheep();
    for (const auto& c : cases)
    {
        Throw(sheep, { 0, 0.5f + HeightOf(sheep), 3 }, { c.speed, 0, 0 });
        Until([&] { return !sheep.Is<StateFalling>(); });
        // The limit lies between 2.9, which still lands, and 3.4, which rolls. A roll has its own
        // speed: 3.4 goes on at 7 and 8 at 8.4, each in the direction of the throw.
        EXPECT_EQ(sheep.Is<StateRoll>(), c.rolls != 0) << c.speed;
        EXPECT_EQ(sheep.Is<StateLanding>(), c.rolls == 0) << c.speed;
        if (c.rolls != 0)
            EXPECT_NEAR(static_cast<StateRoll*>(sheep.GetCurrentState())->force.x, c.rolls, 0.2f);
    }
}

TEST_F(FlightTest, TheGroundBehindLiesLow)
{
    SheepStateMachine& sheep = Sheep(0, 9);
    // Without low ground here the test would show nothing. Thrown from a height of 1, the sheep
    // has to fall more than 1.5 and must not stop at 0.
    ASSERT_LT(PlaceOf(sheep).y, -0.5f);
    Throw(sheep, { 0, 1, 9 }, {});
    EXPECT_LT(Until([&] { return sheep.Is<StateIdle>(); }), 5);
    EXPECT_NEAR(HeightOf(sheep), 0, 0.01f);
}

TEST_F(FlightTest, SlidesOffWhatItFallsOnto)
{
    for (const float depth : { 3.f, 9.f })                      // also where the top lies below 0
    {
        Prop({ 0, depth }, { 1, 0.6f, 1 });
        SheepStateMachine& sheep = Sheep(5, depth);
        const float ground = GlobalGameObjects::WorldGenerator()->GetGroundHeight(0, depth);
        Throw(sheep, { 0, ground + 2, depth }, {});
        float lowest = 10;
        Until([&] {
            // Looks only while the sheep is over the box, whose top is 0.6 above the ground. A
            // height below 0.35 would mean that it sank in instead of sliding off the side.
            if (std::abs(PlaceOf(sheep).x) < 0.4f)
                lowest = std::min(lowest, PlaceOf(sheep).y - ground);
            return !sheep.Is<StateFalling>();
        });
        EXPECT_GT(lowest, 0.35f) << depth;
        EXPECT_LT(PlaceOf(sheep).x, -0.5f) << depth;            // to the left, if nothing else decides
        EXPECT_NEAR(HeightOf(sheep), 0, 0.1f) << depth;
    }
}

TEST_F(FlightTest, KnocksOverWhoStandsInItsWay)
{
    SheepStateMachine& flying = Sheep(-3);
    SheepStateMachine& standing = Sheep(0);
    SheepStateMachine& rolling = Sheep(1.5f);
    FlockSheep* sheep = standing.Get<FlockSheep>();
    sheep->mood = 0;
    Throw(flying, { -1, HeightOf(flying) + 0.5f, 3 }, { 4, 0, 0 });
    EXPECT_LT(Until([&] { return standing.Is<StateCrashed>(); }, 2), 2);
    EXPECT_NEAR(sheep->mood, -10, 1);
    EXPECT_FALSE(standing.GetCurrentState()->CanBeAborted(ISheepState::AbortType::kAbortByState));
    EXPECT_LT(Until([&] { return standing.Is<StateIdle>(); }), 5);

    // Whoever is held, flies or lies already stays as it is.
    rolling.Force<StateUserInputLook>();
    EXPECT_FALSE(StateCrashed::KnockOver(rolling.object()));
    // This sheep is idle again, so the first call succeeds. The second fails without a frame
    // between, as the new state is in place at once.
    EXPECT_TRUE(StateCrashed::KnockOver(standing.object()));
    EXPECT_FALSE(StateCrashed::KnockOver(standing.object()));
}

TEST_F(FlightTest, RollsAsFarAsItWasPulled)
{
    SheepStateMachine& sheep = Sheep();
    struct
    {
        float pull;
        float speed;
    } cases[] = { { 0.5f, 6.43f }, { -1.75f, -7.5f }, { 3.5f, 9 }, { 6, 9 } };
    // The speeds fit 6 + 3 * |pull| / 3.5, with the pull counted up to 3.5: 1.75 gives 7.5, and 6
    // gives the same 9 as 3.5. They are read before a frame passes, as the roll loses speed with
    // time.
    for (const auto& c : cases)
    {
        sheep.Force<StateUserInputRoll>([&](StateUserInputRoll& pulled) { pulled.tail = sheep.object()->Only<SheepPartTail>()->transform(); });
        Roll(sheep, c.pull);
        EXPECT_NEAR(static_cast<StateRoll*>(sheep.GetCurrentState())->force.x, c.speed, 0.01f);
        EXPECT_EQ(sheep.Get<SheepMover>()->IsFlipped(), c.speed > 0);
        sheep.EndState();
    }
    // It slows down by 3 per second and stops at a speed of 5.
    sheep.transform()->setPosition({ -9, PlaceOf(sheep).y, 3 });
    // No StateUserInputRoll comes first this time. 1.4 seconds at a loss of 3 per second make 4.2,
    // so the roll begins at about 9, not at the 6.9 that a pull of 1 would give by the cases
    // above.
    Roll(sheep, 1);
    EXPECT_NEAR(Until([&] { return sheep.Is<StateLanding>(); }), 1.4f, 0.15f);
    EXPECT_NEAR(PlaceOf(sheep).x, 0.6f, 0.5f);
}

TEST_F(FlightTest, ARollEndsAtPropsAndAtTheWorldsEdge)
{
    SheepStateMachine& sheep = Sheep(0);
    Prop({ 3, 3 }, { 0.5f, 1, 1 });
    Roll(sheep, 1);
    // The box's near side is at 2.75. Half a second is far less than the 1.4 that a free roll
    // lasts, so it's the box that stops this one.
    EXPECT_LT(Until([&] { return sheep.Is<StateLanding>(); }), 0.5f);
    EXPECT_LT(PlaceOf(sheep).x, 3);

    sheep.transform()->setPosition({ -9, PlaceOf(sheep).y, 6 });
    Roll(sheep, -1);
    Until([&] { return sheep.Is<StateLanding>(); });
    EXPECT_NEAR(PlaceOf(sheep).x, -10.1f, 0.3f);
}

TEST_F(FlightTest, ARampLiftsWhoRollsOntoIt)
{
    SheepStateMachine& sheep = Sheep(-2);
    // Spans x from 0 to 2, so a sheep that ends beyond 2 has gone over the ramp and was not
    // stopped by it.
    Prop({ 1, 3 }, { 2, 0.5f, 1 }, "Ramp");
    sheep.Get<FlockSheep>()->mood = 0;
    Roll(sheep, 1);
    float highest = 0;
    Until([&] {
        highest = std::max(highest, HeightOf(sheep));
        return !sheep.Is<StateRoll>();
    });
    EXPECT_GT(highest, 0.5f);
    EXPECT_GT(sheep.Get<FlockSheep>()->mood, 5);
    EXPECT_GT(PlaceOf(sheep).x, 2);
}
