// How a sheep looks in the player's hand, and that it is whole again after anything that was cut off.

#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepInputHandler.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/StateCrashed.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateLanding.h"
#include "Scripts/Sheep/States/StateLookIntoCamera.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Sheep/States/StateTumble.h"
#include "Scripts/Sheep/States/StateTurnAround.h"
#include "Scripts/Sheep/States/StateTutorialTalk.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"
#include "Scripts/Sheep/States/StateUserInputRoll.h"
#include "Scripts/Sheep/States/StateWarmUp.h"
#include "Tests/Scripts/Sheep/SheepPasture.h"

namespace
{
// Sheep that are held, with no real finger: Carry and Pull force the states that belong to a
// touch, and the finger's position is written by hand, to touchPosition or through
// SetTailPosition.
class HeldSheepTest : public SheepPasture
{
protected:
    template <class Part> static Transform* PartOf(const SheepStateMachine& sheep) { return sheep.object()->Only<Part>()->transform(); }

    static StateUserInputRoll& Pull(SheepStateMachine& sheep)
    {
        sheep.Force<StateUserInputRoll>([&](StateUserInputRoll& roll) { roll.tail = PartOf<SheepPartTail>(sheep); });
        // Belongs to the state that has just begun, so the reference is good only until the sheep
        // changes state.
        return static_cast<StateUserInputRoll&>(*sheep.GetCurrentState());
    }
    // In the air; nothing lets it fall.
    static void Carry(SheepStateMachine& sheep)
    {
        Put(sheep, 0, 3);
        sheep.transform()->Translate({ 0, 2, 0 });
        // Gravity stays off after this. Who wants the sheep to come down must switch it on again.
        sheep.Get<SheepMover>()->useGravity = false;
        sheep.Force<StateUserInputMove>();
        sheep.Get<SheepInputHandler>()->touchPosition = PlaceOf(sheep) + Vector3(0, 1);
    }
    // Degrees, -180 to 180.
    static float Turn(const Transform* part) { return DeltaAngle(0, part->localEulerAngles().z); }
};
}

TEST_F(HeldSheepTest, LooksAtWhoTouchesIt)
{
    SheepStateMachine& sheep = Sheep();
    sheep.Force<StateUserInputLook>();
    EXPECT_EQ(Clip(sheep), Animations::FullSelectedTouch.normal().name);
    // Until hands back the time it waited, and each wait starts where the last one ended. So these
    // are the lengths of the clips: 0.85 for the touch, 2 for the blinking.
    EXPECT_NEAR(Until([&] { return Clip(sheep) == Animations::FullSelectedBlinking.normal().name; }, 5), 0.85f, 0.05f);
    EXPECT_NEAR(Until([&] { return Clip(sheep) == Animations::FullSelectedWatching.normal().name; }, 5), 2, 0.05f);
    // May wait up to 9, as the watching takes about 2 to 5 seconds; a wait that runs out then
    // fails the upper limit.
    const float watches = Until([&] { return Clip(sheep) == Animations::FullSelectedBlinking.normal().name; }, 9);
    EXPECT_TRUE(watches > 1.9f && watches < 5.1f) << watches;
}

TEST_F(HeldSheepTest, SmilesAtThePlayerWhileItTalksToThem)
{
    struct { SheepStateMachine& sheep; const AnimationData& clip; } cases[] = {
        { Sheep(), Animations::FullSelectedTouchSmile }, { Lamb(), Animations::BabyFullSelectedTouch }
    };
    for (const auto& c : cases)
    {
        c.sheep.Force<StateTutorialTalk>();
        EXPECT_EQ(Clip(c.sheep), c.clip.normal().name);
        Steps(200);
        EXPECT_TRUE(c.sheep.Is<StateTutorialTalk>());
        EXPECT_FALSE(c.sheep.GetCurrentState()->CanBeAborted(ISheepState::AbortType::kAbortForced));
        // Force doesn't ask CanBeAborted, so it ends a talk that has just said no even to
        // kAbortForced.
        c.sheep.Force<StateLookIntoCamera>();
        EXPECT_NE(Clip(c.sheep).find("selected"), std::string::npos);
        EXPECT_LT(Until([&] { return c.sheep.Is<StateIdle>(); }), 4);
    }
}

TEST_F(HeldSheepTest, HangsFromTheFingerAndSwings)
{
    for (SheepStateMachine* sheep : { &Sheep(), &Lamb() })
    {
        Carry(*sheep);
        Transform* body = PartOf<SheepPartBody>(*sheep);
        Steps(3, 0.02);
        EXPECT_NEAR(Turn(PartOf<SheepPartLegLeftFront>(*sheep)), 0, 3);
        sheep->Get<SheepInputHandler>()->touchPosition = PlaceOf(*sheep) + Vector3(-1, 1);
        Steps(3, 0.02);
        // The finger is one to the left and one up, which makes 45 degrees. The front leg turns
        // less, by 36.
        EXPECT_NEAR(Turn(body), 45, 1);
        EXPECT_NEAR(Turn(PartOf<SheepPartLegLeftFront>(*sheep)), 36, 1);
        sheep->Get<SheepMover>()->TurnAround(true, true);       // mirrored, it still hangs from the same finger
        Steps(1, 0.02);
        EXPECT_NEAR(Turn(body), -45, 1);
        sheep->Get<SheepMover>()->TurnAround(false, true);

        sheep->transform()->Translate({ 0.5f, 0, 0 });          // the body comes later
        Steps(1, 0.02);
        // Of the 0.5 that the sheep moved, the body still lags more than 0.3 behind after one
        // frame; four seconds later it has caught up.
        EXPECT_LT(body->localPosition().x, -0.3f);
        Steps(200, 0.02);
        EXPECT_NEAR(body->localPosition().x, 0, 0.02f);

        sheep->Get<SheepMover>()->useGravity = true;
        Until([&] { return sheep->Is<StateUserInputLook>(); });
        EXPECT_LT(HeightOf(*sheep), 0.61f);
        EXPECT_NEAR(Turn(body), 0, 0.1f);
        EXPECT_EQ(Clip(*sheep).find("touch"), std::string::npos);       // set down, it watches

        // Let go in full swing, its legs come along, and it doesn't jump.
        const auto legs = [&] { return Distance(PartOf<SheepPartLegLeftFront>(*sheep)->position(), body->position()); };
        // Taken while the sheep is set down, and compared below with the moment after letting go,
        // when the legs must be neither stretched nor left behind.
        const float rest = legs();
        for (const bool dropped : { false, true })
        {
            Carry(*sheep);
            Steps(2, 0.02);
            sheep->transform()->Translate({ 0.5f, 0, 0 });
            Steps(2, 0.02);
            // Where the body hangs now, behind the sheep itself. The fall has to go on from here
            // and not from the sheep's own position.
            const Vector3 place = body->position();
            dropped ? sheep->Force<StateFalling>() : sheep->Force<StateUserInputLook>();
            Steps(1, 0.02);
            EXPECT_NEAR(legs(), rest, 0.05f) << dropped;
            if (dropped)
                EXPECT_LT(Distance(body->position(), place), 0.1f);
        }
    }
}

TEST_F(HeldSheepTest, TheTailStretchesAsFarAsItGoes)
{
    struct
    {
        const char* how;
        Vector3 finger;
        float drawn;                                            // how far the tail comes
        bool released, rolls;
    } cases[] = {
        { "a little", { 1, 0 }, 1.75f, false, false },
        { "farther than it goes", { 2.5f, 0 }, 3.5f, false, false },
        { "far enough to roll", { 3, 0 }, 3.5f, false, true },
        { "into the sheep", { -1.2f, 0 }, 0.31f, true, false },
        { "up", { 0, 1.6f }, 0.7f, true, false },
    };
    SheepStateMachine& sheep = Sheep();
    Steps(5);
    for (const bool right : { false, true })
    {
        sheep.Get<SheepMover>()->TurnAround(right, true);
        // Turned to the right, the sheep has its tail on the left, so the finger's x is mirrored
        // with it.
        const float side = right ? -1.f : 1.f;
        for (const auto& c : cases)
        {
            StateUserInputRoll& pull = Pull(sheep);
            const Vector3 rest = pull.tail->localPosition();
            pull.SetTailPosition(PlaceOf(sheep));               // the first one only tells where the finger is
            EXPECT_EQ(pull.GetPullValue(), Vector3::zero()) << c.how;
            pull.SetTailPosition(PlaceOf(sheep) + Vector3(c.finger.x * side, c.finger.y));
            Steps(1, 0.02);
            // The tail comes farther than the finger, 1.75 for 1, and stops at 3.5. Its length
            // can't decide about rolling: fingers at 2.5 and 3 both draw it to 3.5, but only 3
            // rolls.
            EXPECT_NEAR(Distance(pull.tail->localPosition(), rest), c.drawn, 0.1f) << c.how;
            EXPECT_EQ(pull.ShouldBeReleased(), c.released) << c.how;
            EXPECT_EQ(pull.ShouldBeRolled(), c.rolls) << c.how;
            if (c.finger.x > 0)
                EXPECT_LT(pull.GetPullValue().x * side, 0) << c.how;        // it will roll away from the pull
            sheep.EndState();
            // Fetched from the sheep again, since pull belongs to a state that has ended. The tail
            // must be back exactly, or the next case would measure from a wrong rest.
            EXPECT_EQ(PartOf<SheepPartTail>(sheep)->localPosition(), rest) << c.how;
        }
    }
}

TEST_F(HeldSheepTest, WhateverIsCutOffTheSheepIsWhole)
{
    using Begin = std::function<void(SheepStateMachine&)>;
    // Ten states, cut off in four ways at three moments, make 120 runs for each of the two sheep.
    // What a state changes on the sheep has to be undone however it ends.
    const std::pair<const char*, Begin> states[] = {
        { "carried", Carry },
        { "pulled",
            [](SheepStateMachine& sheep) {
                Pull(sheep).SetTailPosition({});
                static_cast<StateUserInputRoll*>(sheep.GetCurrentState())->SetTailPosition({ 1.5f, 0.3f });
            } },
        { "thrown", [](SheepStateMachine& sheep) { sheep.Force<StateFalling>([](StateFalling& fall) { fall.force = { 4, 5, 0 }; }); } },
        { "rolling", [](SheepStateMachine& sheep) { sheep.Force<StateRoll>([](StateRoll& roll) { roll.force.x = -1; }); } },
        { "landing", [](SheepStateMachine& sheep) { sheep.Force<StateLanding>([](StateLanding& landing) { landing.forceX = 2; }); } },
        { "knocked over", [](SheepStateMachine& sheep) { sheep.Force<StateCrashed>(); } },
        { "asleep",
            [](SheepStateMachine& sheep) {
                sheep.Get<FlockSheep>()->energy.setValue(-50);
                sheep.Force<StateSleeping>();
            } },
        { "warming", [](SheepStateMachine& sheep) { sheep.Force<StateWarmUp>(); } },
        { "turning", [](SheepStateMachine& sheep) { sheep.Force<StateTurnAround>(); } },
        { "tumbling", [](SheepStateMachine& sheep) { sheep.Force<StateTumble>(); } },
    };
    const std::pair<const char*, Begin> cuts[] = {
        { "ends", [](SheepStateMachine& sheep) { sheep.EndState(); } },
        { "is grabbed", [](SheepStateMachine& sheep) { sheep.Force<StateUserInputLook>(); } },
        { "pauses",
            [](SheepStateMachine&) {
                // Twenty frames in which no time passes, then a single long one of 0.33: a state
                // must bear both a frame time of 0 and a sudden jump.
                Steps(20, 0);
                Steps(1, 0.33);
            } },
        { "leaves and comes again",
            [](SheepStateMachine& sheep) {
                sheep.Get<PlanController>()->OnDeactivated();
                sheep.Reset();
                sheep.Get<SheepMover>()->Reset();
            } },
    };
    for (SheepStateMachine* sheep : { &Sheep(), &Lamb() })
    {
        Steps(3);
        const Vector3 body = PartOf<SheepPartBody>(*sheep)->localPosition();
        // Inactive ones count too, so a component that a state added and only switched off is
        // noticed.
        const size_t parts = sheep->object()->AllInChildren<Component>(Inactive::Include).size();
        for (const auto& [state, begin] : states)
            for (const auto& [cut, disturb] : cuts)
                for (const float moment : { 0.f, 0.3f, 1.6f })
                {
                    SCOPED_TRACE(std::string(state) + ", " + cut + " after " + std::to_string(moment));
                    Put(*sheep, 0, 3);
                    begin(*sheep);
                    // Runs no frame for a moment of 0: the state is cut off as soon as it has
                    // begun.
                    for (float t = 0; t < moment; t += 0.05f)
                        Steps(1, 0.05);
                    disturb(*sheep);
                    // Carrying had switched gravity off, and without it the sheep would not get
                    // back to the ground.
                    sheep->Get<SheepMover>()->useGravity = true;
                    sheep->Force<StateIdle>();
                    Steps(25, 0.1);
                    EXPECT_TRUE(PartOf<SheepPartBody>(*sheep)->object()->activeInTree());
                    EXPECT_LT(Distance(PartOf<SheepPartBody>(*sheep)->localPosition(), body), 0.1f);      // it breathes
                    EXPECT_NEAR(HeightOf(*sheep), 0, 0.01f);
                    // States are components on the sheep; the old one has to be gone when the next
                    // runs.
                    EXPECT_EQ(sheep->object()->GetAll<ISheepState>().size(), 1u);
                    EXPECT_EQ(sheep->object()->AllInChildren<Component>(Inactive::Include).size(), parts);
                    // One listener belongs to the sheep at rest. A state that listens while it
                    // runs and doesn't let go would leave a second, and collisions would reach a
                    // state that is over.
                    EXPECT_EQ(sheep->Get<SheepEventController>()->OnCollisionUpdate.Snapshot().size(), 1u);
                    // A factor left behind would change how fast the sheep tires from now on.
                    EXPECT_EQ(sheep->Get<FlockSheep>()->energyFactor, 1);
                    // The same sheep goes through all its runs, so one broken run could make the
                    // next ones fail as well.
                    if (HasFailure())
                        return;
                }
    }
}
