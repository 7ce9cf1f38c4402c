/*
 * Checks the order in which the state machine of a sheep ends one state and begins the next, also
 * when a listener interferes, the sheep dies or sleep is interrupted. TestState writes each
 * beginning and end into gLog with the name of its neighbour, and the tests compare the whole log.
 * States are components on the sheep, and the machine removes those it is done with, so some
 * checks need a frame before they count what is left.
 */
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Tests/Scripts/Sheep/SheepPasture.h"

namespace
{
// Kept outside the states, because the log must outlive them. The fixture clears it before each
// test.
std::vector<std::string> gLog;

class TestState : public ISheepState
{
public:
    std::string name;
    bool forbidsBubble = false;

    void BeginState(ISheepState* previous) override { gLog.push_back(name + " after " + NameOf(previous)); }
    // The log entry comes before the signal. A listener may force another state from within it,
    // and that state's entry then follows this one.
    void EndState(ISheepState* next) override
    {
        gLog.push_back(name + " before " + NameOf(next));
        OnStateSucceded();
    }
    bool CanBeAborted(AbortType type) const override { return type == AbortType::kAbortForced; }
    static std::string NameOf(ISheepState* state)
    {
        // The cast gives null both for no state and for a state of another class. Looking at the
        // pointer itself tells "none" from "another".
        const auto* test = dynamic_cast<TestState*>(state);
        return test ? test->name : state ? "another" : "none";
    }
};

class StateMachineTest : public SheepPasture
{
protected:
    StateMachineTest() { gLog.clear(); }

    static TestState* Add(SheepStateMachine& sheep, const char* name)
    {
        auto* state = sheep.object()->Add<TestState>();
        state->name = name;
        return state;
    }
};
}

TEST_F(StateMachineTest, EachStateKnowsTheOneBeforeAndAfter)
{
    SheepStateMachine& sheep = Sheep();
    int changes = 0;
    sheep.OnStateChanged.Add([&] { ++changes; });
    sheep.ForceState(Add(sheep, "a"));
    sheep.ForceState(Add(sheep, "b"));
    EXPECT_EQ(gLog, (std::vector<std::string>{ "a after another", "a before b", "b after a" }));
    EXPECT_EQ(changes, 2);
    // Nothing was offered to follow, so the machine falls back to StateIdle.
    sheep.EndState();
    EXPECT_TRUE(sheep.Is<StateIdle>());
    // The states that have ended are removed by the next frame, and only then is one left.
    Steps(1);
    EXPECT_EQ(sheep.object()->GetAll<ISheepState>().size(), 1u);
}

TEST_F(StateMachineTest, WhoListensToAnEndDecidesWhatComesNext)
{
    SheepStateMachine& sheep = Sheep();
    TestState* first = Add(sheep, "first");
    first->OnStateSucceded.Add([&] { sheep.ForceState(Add(sheep, "next")); });
    sheep.ForceState(first);
    gLog.clear();
    sheep.EndState();
    // EndState() names no successor, hence "before none". The listener's state still learns that
    // "first" came before it.
    EXPECT_EQ(gLog, (std::vector<std::string>{ "first before none", "next after first" }));
    EXPECT_EQ(TestState::NameOf(sheep.GetCurrentState()), "next");

    // Also when somebody else is about to take over: the listener's state wins, and none ends twice.
    TestState* replaced = Add(sheep, "replaced");
    sheep.ForceState(replaced);
    replaced->OnStateSucceded.Add([&] { sheep.ForceState(Add(sheep, "last")); });
    gLog.clear();
    sheep.ForceState(Add(sheep, "late"));
    // "late" was on its way in when the listener forced "last". It is named as the neighbour on
    // both sides but has no entry of its own, so it neither began nor ended.
    EXPECT_EQ(gLog, (std::vector<std::string>{ "replaced before late", "last after late" }));
    EXPECT_EQ(TestState::NameOf(sheep.GetCurrentState()), "last");
}

TEST_F(StateMachineTest, ADyingSheepDoesNothingElseUntilItIsANewOne)
{
    SheepStateMachine& sheep = Sheep();
    sheep.ForceState(Add(sheep, "dying"));
    sheep.SheepDies();
    const Ref<ISheepState> offered = Add(sheep, "offered");
    sheep.ForceState(offered);
    Steps(1);
    // A dead sheep refuses the state but still disposes of it: the reference is empty after one
    // frame.
    EXPECT_FALSE(offered);
    EXPECT_EQ(TestState::NameOf(sheep.GetCurrentState()), "dying");

    gLog.clear();
    sheep.Reset();
    Steps(1);
    EXPECT_TRUE(gLog.empty());                          // it didn't end, it is gone
    EXPECT_TRUE(sheep.Is<StateIdle>() && sheep.GetCurrentState()->IsRunning());
    EXPECT_EQ(sheep.object()->GetAll<ISheepState>().size(), 1u);
}

TEST_F(StateMachineTest, AnItemThatWasUsedOnASleeperIsNeverLost)
{
    SheepStateMachine& sheep = Sheep();
    sheep.Get<FlockSheep>()->energy.setValue(-80);
    sheep.Force<StateSleeping>();
    int used = 0;
    auto* sleep = sheep.Get<StateSleeping>();
    EXPECT_TRUE(sleep->CanBeAborted(ISheepState::AbortType::kAbortByInput));
    sleep->WakeUpWhenReady([&](InputHandler* handler) { used += handler == sheep.Get<InputHandler>(); });
    // Once somebody waits for the sheep to wake, another touch may not abort the sleep, or the
    // first item could be lost.
    EXPECT_FALSE(sleep->CanBeAborted(ISheepState::AbortType::kAbortByInput));

    // Something stronger than a touch: lightning, say.
    sheep.ForceState(Add(sheep, "stunned"));
    // Being stunned ends the sleep but doesn't run the waiting action. It runs when that state
    // ends too, exactly once and with the sheep's own InputHandler.
    EXPECT_EQ(used, 0);
    sheep.EndState();
    EXPECT_EQ(used, 1);
    Steps(5);
    EXPECT_EQ(used, 1);
}
