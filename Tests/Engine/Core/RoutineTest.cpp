/*
 * Checks when routines start, wait, resume and end. A worker's routines and its Update write into
 * one string, which shows their order within a frame; StartRoutine runs a routine up to its first
 * wait, and later parts follow the updates. Endings come from a stop, a throw, the owner's object
 * being put away or its destruction.
 */
#include "Tests/Engine/Core/TestScene.h"

#include "Engine/Core/Operation.h"
#include "Engine/Core/Time.h"

namespace
{
class Worker : public Behaviour
{
public:
    std::string steps;
    RoutineHandle other;

    // With a count of 2 it writes 0 at once, 1 after the next updates and end a frame later, so it
    // lasts as many frames as it counts.
    Routine Frames(int count)
    {
        for (int i = 0; i < count; ++i)
        {
            steps += std::to_string(i);
            co_await NextFrame();
        }
        steps += "end";
    }
    Routine Scaled(float seconds)
    {
        co_await Seconds(seconds);
        steps += "woke";
    }
    Routine AtTheEnd()
    {
        for (int i = 0; i < 3; ++i)
        {
            co_await EndOfFrame();
            steps += "e";
        }
    }
    Routine Waiter(RoutineHandle awaited)
    {
        co_await awaited;
        steps += "waited";
    }
    Routine Nested()
    {
        // Awaits a routine that nobody has started; the wait itself runs it.
        co_await Frames(1);
        steps += "nested";
    }
    Routine StopsItself()
    {
        // Stopping doesn't cut the running code short. It goes on to the next co_await and is left
        // there, so the line after this one still counts.
        StopAllRoutines();
        steps += "still";
        co_await NextFrame();
        steps += "never";
    }
    // None of the waits takes any time.
    Routine IsPutAway(int wait)
    {
        // Puts away the object that hosts this very routine, which ends it as a stop would.
        object()->setActive(false);
        steps += std::to_string(wait);
        if (wait == 0)
            co_await RoutineHandle();
        else if (wait == 1)
            co_await Operation::Finished();
        else
            co_await Frames(0);
        steps += "never";
    }
    Routine DestroysItsHost()
    {
        co_await NextFrame();
        DestroyNow(object());
        steps += "gone";
        co_await NextFrame();
        steps += "never";
    }
    Routine Throws()
    {
        co_await NextFrame();
        throw std::runtime_error("broken on purpose");
    }

protected:
    void Update() override { steps += "u"; }
};

class Routines : public EngineTest
{
protected:
    Worker* worker = SceneObject::Create("Worker")->Add<Worker>();
};
}

TEST_F(Routines, RunAtOnceAndGoOnAfterTheUpdates)
{
    const RoutineHandle handle = worker->StartRoutine(worker->Frames(2));
    EXPECT_EQ(worker->steps, "0");
    Steps(1);
    // The u stands between the two numbers because routines go on after the updates.
    EXPECT_EQ(worker->steps, "0u1");
    EXPECT_TRUE(handle.IsRunning());
    Steps(1);
    EXPECT_EQ(worker->steps, "0u1uend");
    EXPECT_FALSE(handle.IsRunning());
}

TEST_F(Routines, SecondsStandStillWithTheTimeScale)
{
    worker->StartRoutine(worker->Scaled(0.25f));
    worker->StartRoutine(worker->Scaled(0));            // one frame at least
    Steps(1);
    EXPECT_EQ(worker->steps, "uwoke");
    // With the scale at 0, twenty frames bring the wait no nearer to its end; it wakes on the
    // second frame after time goes on.
    Time::SetScale(0);
    Steps(20);
    Time::SetScale(1);
    worker->steps.clear();
    Steps(1);
    EXPECT_EQ(worker->steps, "u");
    Steps(1);
    EXPECT_EQ(worker->steps, "uuwoke");
}

TEST_F(Routines, EndOfFrameComesOncePerFrame)
{
    worker->StartRoutine(worker->AtTheEnd());
    Steps(4);
    // Three waits give three e's, each behind its frame's update. The fourth frame has none left.
    EXPECT_EQ(worker->steps, "ueueueu");
}

TEST_F(Routines, AWaiterGoesOnInTheSameStepButNeverAfterAStop)
{
    worker->StartRoutine(worker->Waiter(worker->StartRoutine(worker->Frames(1))));
    Steps(1);
    // The waiter goes on in the step in which the awaited routine ends, not a frame later.
    EXPECT_EQ(worker->steps, "0uendwaited");
    worker->steps.clear();
    const RoutineHandle stopped = worker->StartRoutine(worker->Frames(5));
    const RoutineHandle waiting = worker->StartRoutine(worker->Waiter(stopped));
    worker->StopRoutine(stopped);
    Steps(9);
    EXPECT_EQ(worker->steps.find("waited"), std::string::npos);
    // A stopped routine doesn't count as finished, so its waiter stays waiting. Whoever stops a
    // routine has to think of those that await it.
    EXPECT_TRUE(waiting.IsRunning());
    worker->steps.clear();
    worker->StartRoutine(worker->Nested());
    Steps(1);
    EXPECT_EQ(worker->steps, "0uendnested");
}

TEST_F(Routines, EndWithTheirOwnersActivityButNotWithItsSwitch)
{
    const RoutineHandle handle = worker->StartRoutine("frames", worker->Frames(9));
    worker->setEnabled(false);
    Steps(1);
    // Switching off the component ends its updates, not its routines.
    EXPECT_TRUE(handle.IsRunning());
    worker->object()->setActive(false);
    EXPECT_FALSE(handle.IsRunning());
    worker->object()->setActive(true);
    Steps(2);
    // The 1 comes from the frame with the component switched off. Activating the object again
    // doesn't revive the routine, and there is no u since the switch is still off.
    EXPECT_EQ(worker->steps, "01");
    EXPECT_TRUE(worker->StartRoutine("frames", worker->Frames(9)).IsRunning());
    worker->StopRoutine("frames");
    worker->object()->setActive(false);
    // On an inactive object the start is refused and the handle is not running from the beginning.
    EXPECT_FALSE(worker->StartRoutine(worker->Frames(9)).IsRunning());
}

TEST_F(Routines, MayEndThemselvesTheirHostOrBadly)
{
    worker->StartRoutine(worker->StopsItself());
    EXPECT_EQ(worker->steps, "still");
    const RoutineHandle broken = worker->StartRoutine(worker->Throws());
    Steps(2);
    // The exception ends its own routine and doesn't leave the frame, or Steps would have failed
    // the test.
    EXPECT_FALSE(broken.IsRunning());
    // A plain pointer couldn't tell that the worker is gone; the reference empties itself.
    const Ref<Worker> guard(worker);
    worker->StartRoutine(worker->DestroysItsHost());
    Steps(2);
    EXPECT_FALSE(guard);
}

TEST_F(Routines, EndAtTheirNextWaitOnceTheyAreStopped)
{
    for (int wait = 0; wait < 3; ++wait)
    {
        worker->StartRoutine(worker->IsPutAway(wait));
        // Makes the object ready for the next kind of wait; the routine that was ended must not go
        // on with it.
        worker->object()->setActive(true);
    }
    // The waits are over at once, so a check made just before a real suspension would miss the
    // stop and let the last line run.
    EXPECT_EQ(worker->steps, "012");
}

TEST_F(Routines, LaterCallsCanBeCancelled)
{
    int calls = 0;
    worker->CallLater("a", 0.15f, [&] { ++calls; });
    worker->CallLater("b", 0.15f, [&] { ++calls; });
    // Both calls are due at the same time, so the one that remains shows that cancelling goes by
    // name.
    worker->CancelCalls("a");
    Steps(3);
    EXPECT_EQ(calls, 1);
}
