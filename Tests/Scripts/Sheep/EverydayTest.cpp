// What sheep do all day, and what happens when they are disturbed.

#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/SheepWoolPart.h"
#include "Scripts/Sheep/States/StateEating.h"
#include "Scripts/Sheep/States/StateIdleForSeconds.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Sheep/States/StateTurnAround.h"
#include "Scripts/Sheep/States/StateWaitForEndOfAnimation.h"
#include "Scripts/Sheep/States/StateWaiting.h"
#include "Scripts/Sheep/States/StateWarmUp.h"
#include "Scripts/Sheep/States/StateWatchAround.h"
#include "Tests/Scripts/Sheep/SheepPasture.h"

namespace
{
// The food is built on a bare scene object, so there is no picture to update.
class TestFood : public Consumable
{
public:
    void UpdateVisual() override {}
};

class EverydayTest : public SheepPasture
{
protected:
    // How the state ended: "success", "failure", or "" while it hasn't, or says nothing.
    template <class State, class FillIn> void Run(SheepStateMachine& sheep, const FillIn& fillIn)
    {
        // The handlers append, so a result left from an earlier run would spoil the comparison,
        // and a state that reports twice shows up as a doubled word.
        ended.clear();
        // The handlers are attached inside the callback because a state can end at once:
        // StateEating without a target has already failed when Run returns.
        sheep.Force<State>([&](State& state) {
            fillIn(state);
            state.OnStateSucceded.Add([this] { ended += "success"; });
            state.OnStateFailed.Add([this] { ended += "failure"; });
        });
    }
    template <class State> void Run(SheepStateMachine& sheep)
    {
        Run<State>(sheep, [](State&) {});
    }

    std::string ended;
};
}

// ---------------------------------------------------------------- Walking

TEST_F(EverydayTest, WalksWhereItIsSent)
{
    // The place is the x where the sheep stops, at the edge of the band. Sent from 0 to 2 with a
    // band up to 0.1, it stops at 1.9 after 1.9 seconds at speed 1. In the last case it stands 0.5
    // from its target, has to be at least 1 away and so ends at 1.5; the walk takes 0.5 seconds
    // and the turn most of the rest.
    struct
    {
        const char* how;
        float from, target;
        float near, far;                                        // the band around the target in which it stops
        float speed;
        float seconds;
        float place;
    } cases[] = {
        { "straight there", 0, 2, 0, 0.1f, 1, 1.9f, 1.9f },
        { "in a hurry", 0, -3.6f, 0, 0.1f, 1.8f, 1.95f, -3.5f },
        { "already there", 0, 0.05f, 0, 0.1f, 1, 0.02f, 0 },
        { "too near: turns, and walks away", 1, 0.5f, 1, 1.5f, 1, 0.95f, 1.5f },
    };
    SheepStateMachine& sheep = Sheep();
    for (const auto& c : cases)
    {
        Put(sheep, c.from, 3);
        // Faces the target beforehand, so that the time measured for the first cases holds no
        // turn.
        sheep.Get<SheepMover>()->TurnAround(c.target > c.from, true);
        Run<StateMove>(sheep, [&](StateMove& move) {
            move.target = Vector3(c.target, 0, 3);
            // The state takes squared distances: the band from 1 to 1.5 is passed as 1 and 2.25.
            move.minSqrDistanceToTarget = c.near * c.near;
            move.maxSqrDistanceToTarget = c.far * c.far;
            move.SetWalkSpeed(c.speed);
        });
        EXPECT_NEAR(Until([&] { return !sheep.Is<StateMove>(); }), c.seconds, 0.1f) << c.how;
        EXPECT_NEAR(PlaceOf(sheep).x, c.place, 0.05f) << c.how;
        EXPECT_NEAR(HeightOf(sheep), 0, 0.01f) << c.how;
        EXPECT_EQ(ended, "success") << c.how;
    }
}

TEST_F(EverydayTest, NobodyWalksOutOfTheWorld)
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    SheepStateMachine& sheep = Sheep(9.5f);
    // The target lies outside the world; the sheep has to stop at the border instead of walking on
    // to 14.
    Run<StateMove>(sheep, [](StateMove& move) { move.target = Vector3(14, 0, 3); });
    Until([&] { return !sheep.Is<StateMove>(); });
    EXPECT_LE(PlaceOf(sheep).x, 10);

    // One that landed outside finds back, also past what stands at the fence; random walks stay inside.
    const Ref<SceneObject> tree = SceneObject::Create("Tree");
    tree->setLayer(Layers::Number("CollisionObject3D"));
    tree->transform()->setPosition({ 10, 0, 10 });
    tree->Add<BoxCollider>()->setSize({ 1, 1, 4 });
    sheep.transform()->setPosition({ 13, 0, 9 });
    // Even rounds have their target clamped with 6, odd ones go wherever the state itself chooses.
    // Only the first round starts outside; the others begin where the last one ended.
    for (int i = 0; i < 12; ++i)
    {
        Run<StateMove>(sheep, [&](StateMove& move) {
            if (i % 2 == 0)
                move.ClampTarget(6);
        });
        EXPECT_LT(Until([&] { return !sheep.Is<StateMove>(); }), 30) << i;
        // worldMax is two-dimensional: its y is the limit for z on the ground.
        EXPECT_TRUE(PlaceOf(sheep).x < world->worldMax.x + 0.1f && PlaceOf(sheep).z < world->worldMax.y + 0.1f) << i;
    }
    DestroyNow(tree);
}

TEST_F(EverydayTest, ShrinksBackFromWhoStandsInItsWay)
{
    SheepStateMachine& sheep = Sheep(-2);
    SheepStateMachine& other = Sheep(0);
    // Held in this state, the other sheep stays in the way instead of wandering off.
    other.Force<StateWaiting>();
    Run<StateMove>(sheep, [](StateMove& move) { move.target = Vector3(3, 0, 3); });
    // The way is 5 units long. More than 6 seconds means that the sheep lost time over the one in
    // between; with that one as targetObject, further down, it needs less than 5.5.
    EXPECT_GT(Until([&] { return !sheep.Is<StateMove>(); }), 6);
    EXPECT_EQ(ended, "success");
    EXPECT_TRUE(other.Is<StateWaiting>());

    // It doesn't avoid whom it wants to meet.
    Put(sheep, -2, 3);
    Run<StateMove>(sheep, [&](StateMove& move) {
        move.target = Vector3(3, 0, 3);
        move.targetObject = other.object();
    });
    EXPECT_LT(Until([&] { return !sheep.Is<StateMove>(); }), 5.5f);
}

TEST_F(EverydayTest, StepsAsideWhenAnotherStandsTooNear)
{
    SheepStateMachine& sheep = Sheep(0);
    SheepStateMachine& other = Sheep(0.3f);
    other.Force<StateWaiting>();
    // Nothing is forced on the first sheep: standing 0.3 apart must be enough to set it moving.
    EXPECT_LT(Until([&] { return sheep.Is<StateMove>(); }), 0.5f);
    Until([&] { return sheep.Is<StateIdle>(); });
    EXPECT_GT(Distance(PlaceOf(sheep), PlaceOf(other)), 0.9f);
}

TEST_F(EverydayTest, TurnsWithAClipAndWalksBackwardsALittle)
{
    SheepStateMachine& sheep = Sheep();
    SheepMover* mover = sheep.Get<SheepMover>();
    ASSERT_FALSE(mover->IsFlipped());
    Run<StateTurnAround>(sheep);
    // One short step, so that the turn has begun but isn't over.
    Steps(1, 0.02);
    EXPECT_TRUE(mover->IsTurning());
    EXPECT_NE(Clip(sheep).find("turn"), std::string::npos);
    Until([&] { return !sheep.Is<StateTurnAround>(); }, 2);
    EXPECT_EQ(ended, "success");
    EXPECT_TRUE(mover->IsFlipped() && sheep.transform()->localScale().x < 0);

    // Looks to the right at something and backs off to the left.
    Run<StateMove>(sheep, [&](StateMove& move) {
        // Target and look target lie on opposite sides. The sheep must stay flipped, which means
        // facing right, and reach the target without turning.
        move.target = PlaceOf(sheep) - Vector3(0.5f, 0);
        move.lookTarget = PlaceOf(sheep) + Vector3(1, 0);
    });
    Until([&] { return !sheep.Is<StateMove>(); }, 2);
    EXPECT_EQ(ended, "success");
    EXPECT_TRUE(mover->IsFlipped() && !mover->IsTurning());
}

// ---------------------------------------------------------------- Standing

TEST_F(EverydayTest, SmallStatesEndAndReport)
{
    SheepStateMachine& sheep = Sheep();
    Run<StateIdleForSeconds>(sheep, [](StateIdleForSeconds& idle) { idle.duration = 1; });
    EXPECT_NEAR(Until([&] { return sheep.Is<StateIdle>(); }), 1, 0.05f);
    // This state ends without reporting anything, so the result stays empty.
    EXPECT_EQ(ended, "");

    Run<StateWatchAround>(sheep);
    EXPECT_LT(Until([&] { return sheep.Is<StateIdle>(); }), 10);
    EXPECT_EQ(ended, "success");

    const auto playClip = [](StateWaitForEndOfAnimation& wait) { wait.animationToEnd = &Animations::FullSniff; };
    Run<StateWaitForEndOfAnimation>(sheep, playClip);
    EXPECT_LT(Until([&] { return sheep.Is<StateIdle>(); }), 10);
    EXPECT_EQ(ended, "success");
    Run<StateWaitForEndOfAnimation>(sheep, playClip);
    Steps(2);
    // Another clip replaces the awaited one before its end, and the state counts that as a
    // failure.
    sheep.Get<BaseAnimationController>()->PlayAnimation(Animations::FullHat);
    EXPECT_EQ(ended, "failure");

    for (const bool successful : { true, false })
    {
        Run<StateWaiting>(sheep, [](StateWaiting& wait) { wait.acceptInputs = false; });
        // Waiting doesn't end by itself. What EndState reports depends on whether SetSuccessful
        // was called before.
        Steps(50);
        ASSERT_TRUE(sheep.Is<StateWaiting>());
        if (successful)
            static_cast<StateWaiting*>(sheep.GetCurrentState())->SetSuccessful();
        sheep.EndState();
        EXPECT_EQ(ended, successful ? "success" : "failure");
    }
}

// ---------------------------------------------------------------- Eating

TEST_F(EverydayTest, EatsUntilItHasHadEnough)
{
    SheepStateMachine& sheep = Sheep();
    FlockSheep* flockSheep = sheep.Get<FlockSheep>();
    // The end and eatenUp are separate results: 0.3 is used up before the sheep has had enough and
    // counts as a failure, while the herb is used up completely and is a success.
    struct
    {
        const char* how;
        float amount, love;
        std::function<void(TestFood&)> disturb;                 // after half a second
        const char* end;
        bool eatenUp, inLove;
        bool cures = false;
    } cases[] = {
        { "enough for its clip", 5, 0, {}, "success", false, false },
        { "little", 0.3f, 0, {}, "failure", true, false },
        { "taken away", 5, 0, [](TestFood& food) { DestroyNow(food.object()); }, "failure", false, false },
        { "the herb that cures it", 5, 0, {}, "success", true, false, true },
        { "a flower", 5, 200, {}, "success", false, true },
    };
    for (const auto& c : cases)
    {
        // The cases share one sheep, so its values are put back before each; otherwise one meal
        // would count for the next.
        flockSheep->food.setValue(-30);
        flockSheep->love.setValue(0);
        const Ref<SceneObject> object = SceneObject::Create("Food");
        object->transform()->setPosition(PlaceOf(sheep) + Vector3(0.6f, 0));
        auto* food = object->Add<TestFood>();
        food->maxConsumeValue = 5;
        food->setConsumeValue(c.amount);
        food->foodFactor = 10;
        food->loveFactor = c.love;
        if (c.cures)
        {
            food->poolType = ObjectPool::ObjectType::kConsumableHerb;
            food->poisonFactor = -200;
            flockSheep->poison.setValue(-60);
        }

        Run<StateEating>(sheep, [&](StateEating& eating) { eating.target = food; });
        EXPECT_FALSE(sheep.GetCurrentState()->CanBeAborted(ISheepState::AbortType::kAbortByState));
        Steps(5);
        // Most cases leave the function empty, and calling an empty one would throw.
        if (c.disturb)
            c.disturb(*food);
        Until([&] { return !sheep.Is<StateEating>(); }, 5);
        EXPECT_EQ(ended, c.end) << c.how;
        EXPECT_GT(flockSheep->food.value(), -30) << c.how;
        // The reference turns null once the food is destroyed, so the case that takes it away
        // expects false here.
        EXPECT_EQ(object && food->consumeValue() == 0, c.eatenUp) << c.how;
        EXPECT_EQ(sheep.Is<StateWaitForEndOfAnimation>(), c.inLove) << c.how;
        EXPECT_TRUE(sheep.Get<SheepMover>()->IsFlipped()) << c.how;     // towards the food
        DestroyNow(object);
    }
    // Nothing, not even an item, takes it out of its first love.
    EXPECT_FALSE(sheep.GetCurrentState()->CanBeAborted(ISheepState::AbortType::kAbortByState));

    // Force goes ahead although the state has just refused to be aborted, and without a target the
    // sheep is idle again at once.
    Run<StateEating>(sheep);                                    // nothing there
    EXPECT_TRUE(sheep.Is<StateIdle>());
    EXPECT_EQ(ended, "failure");
}

// ---------------------------------------------------------------- Sleeping and warming

TEST_F(EverydayTest, SleepsUntilItIsRested)
{
    SheepStateMachine& sheep = Sheep();
    FlockSheep* flockSheep = sheep.Get<FlockSheep>();
    flockSheep->energy.setValue(-20);
    Run<StateSleeping>(sheep);
    // Steps are a tenth of a second long, so 5 seconds pass here. From -20 at 2 per second sleep
    // takes 10 seconds, which leaves the 5 expected below.
    Steps(50);
    EXPECT_NE(Clip(sheep).find("sleeping"), std::string::npos);
    EXPECT_NEAR(Until([&] { return !sheep.Is<StateSleeping>(); }), 5, 0.3f);       // 2 per second; by day 0 is enough
    EXPECT_EQ(ended, "success");
    EXPECT_LT(Until([&] { return sheep.Is<StateIdle>(); }), 5);

    flockSheep->energy.setValue(-20);
    Run<StateSleeping>(sheep);
    Steps(30);
    // Only the transform changes; the state has to notice by itself that the sheep left the
    // ground, and goes through waking up instead of straight to idle.
    sheep.transform()->setPosition(PlaceOf(sheep) + Vector3(0, 1));                 // lifted
    Steps(2);
    EXPECT_TRUE(sheep.Is<StateWakeUp>());
    EXPECT_EQ(ended, "failure");
}

TEST_F(EverydayTest, ItsWoolLiesDownAndGetsUpWithIt)
{
    SheepStateMachine& sheep = Sheep();
    sheep.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeMedium, false);
    const SceneObject* wool = sheep.object()->FindNamed("wool_main");
    const auto picture = [&] { return wool->Get<SpriteRenderer>()->sprite()->name(); };
    const auto overlay = [&] { return sheep.object()->Only<SheepPartWoolOverlay>()->object()->active(); };
    const std::string standing = picture();
    // Sleep ends once through waking up and once by force. The standing picture and the overlay
    // must come back both ways, so restoring them can't depend on the wake-up state.
    for (const bool gentle : { true, false })
    {
        sheep.Get<FlockSheep>()->energy.setValue(-10);
        Run<StateSleeping>(sheep);
        // 4 seconds, while the rest from -10 takes 5: the sheep is still lying when its wool is
        // checked.
        Steps(40);
        EXPECT_NE(picture(), standing);
        EXPECT_FALSE(overlay());
        if (gentle)
            Until([&] { return sheep.Is<StateIdle>(); });
        else
            sheep.Force<StateIdle>();
        EXPECT_EQ(picture(), standing) << gentle;
        EXPECT_TRUE(overlay()) << gentle;
    }
}

TEST_F(EverydayTest, LiesAtTheFireForAWhile)
{
    SheepStateMachine& sheep = Sheep();
    FlockSheep* flockSheep = sheep.Get<FlockSheep>();
    // A warm sheep stays for a while and leaves within 14 seconds. A cold one needs 60 / 3 = 20
    // seconds to get from -60 to 0, so its limit is 24.
    for (const float heat : { 10.f, -60.f })
    {
        flockSheep->heat.setValue(heat);
        Run<StateWarmUp>(sheep);
        // The condition runs once per step of 0.02 seconds, so it can also play the fire: 0.06
        // each time makes 3 per second.
        const float seconds = Until([&] {
            if (heat < 0)
                flockSheep->heat += 0.06f;                      // the fire: 3 per second
            return !sheep.Is<StateWarmUp>();
        }, 60);
        EXPECT_GT(seconds, 5) << heat;
        EXPECT_EQ(ended, "success") << heat;
        EXPECT_LT(seconds, heat > 0 ? 14 : 24) << heat;
    }
}
