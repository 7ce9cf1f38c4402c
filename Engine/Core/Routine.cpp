/*
 * Runs coroutines in steps between their waits. Start moves the coroutine into a shared
 * RoutineState and runs it at once to its first wait. Each co_await passes through
 * await_transform, which puts the state on one of the two wait lists or among the waiters of
 * another routine. RunFrame and RunEndOfFrame take their list and resume what is due, and Finish
 * resumes the waiters in the same step. A coroutine is never destroyed while it runs: Stop leaves
 * that to Resume.
 */
#include "Engine/Core/Routine.h"

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/RoutineScheduler.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"

#include <algorithm>

namespace
{
std::vector<std::shared_ptr<RoutineState>> gFrameWaits;
std::vector<std::shared_ptr<RoutineState>> gEndOfFrameWaits;
}

RoutineState::~RoutineState()
{
    // Finish, Stop and Resume clear the handle when they destroy the coroutine, so this only meets
    // one that was dropped in the middle.
    if (coroutine)
        coroutine.destroy();
}

bool RoutineHandle::IsRunning() const { return mState && !mState->finished && !mState->stopped; }

// ---------------------------------------------------------------- Waits

Routine::Wait Routine::promise_type::await_transform(NextFrame) { return RoutineScheduler::Suspend(state, RoutineState::Wait::kNextFrame); }
Routine::Wait Routine::promise_type::await_transform(EndOfFrame) { return RoutineScheduler::Suspend(state, RoutineState::Wait::kEndOfFrame); }

Routine::Wait Routine::promise_type::await_transform(Seconds wait)
{
    state->secondsLeft = static_cast<double>(wait.seconds);
    return RoutineScheduler::Suspend(state, RoutineState::Wait::kSeconds);
}

Routine::Wait Routine::promise_type::await_transform(const Operation& operation)
{
    if (operation.isDone())
        return RoutineScheduler::GoOn(*state);
    state->operation = operation;
    return RoutineScheduler::Suspend(state, RoutineState::Wait::kOperation);
}

Routine::Wait Routine::promise_type::await_transform(const RoutineHandle& other) { return RoutineScheduler::WaitFor(state, other); }

Routine::Wait Routine::promise_type::await_transform(Routine&& other)
{
    // A stopped routine must not start another on its way out.
    if (state->stopped)
        return RoutineScheduler::GoOn(*state);
    return RoutineScheduler::WaitFor(state, state->owner->StartRoutine(std::move(other)));
}

// Notes the frame, so that IsReady can hold the wait over to a later one. A wait for a routine
// goes on neither list, since Finish of the other one wakes it.
Routine::Wait RoutineScheduler::Suspend(RoutineState* state, RoutineState::Wait wait)
{
    state->wait = wait;
    state->sinceFrame = Time::Frame();
    if (wait == RoutineState::Wait::kEndOfFrame)
        gEndOfFrameWaits.push_back(state->shared_from_this());
    else if (wait != RoutineState::Wait::kRoutine)
        gFrameWaits.push_back(state->shared_from_this());
    return Routine::Wait(false);
}

// There's nothing to wait for; but one that was stopped meanwhile ends here all the same.
Routine::Wait RoutineScheduler::GoOn(const RoutineState& state) { return Routine::Wait(!state.stopped); }

Routine::Wait RoutineScheduler::WaitFor(RoutineState* state, const RoutineHandle& other)
{
    if (!other.mState || other.mState->finished)
        return GoOn(*state);
    // Weak, so that waiting doesn't keep a stopped routine's state alive.
    other.mState->waiters.push_back(state->weak_from_this());
    return Suspend(state, RoutineState::Wait::kRoutine);
}

// ---------------------------------------------------------------- Running

RoutineHandle RoutineScheduler::Start(Behaviour& owner, const std::string& name, Routine routine)
{
    RoutineHandle handle;
    if (!owner.object() || !owner.object()->activeInTree())
    {
        // The coroutine still belongs to the argument here, which destroys it without a step
        // having run.
        LogWarning("A routine can't start on the inactive object " + (owner.object() ? owner.name() : "none"));
        return handle;
    }
    handle.mState = std::make_shared<RoutineState>();
    RoutineState& state = *handle.mState;
    state.coroutine = std::exchange(routine.mCoroutine, nullptr);
    state.coroutine.promise().state = &state;
    state.owner = &owner;
    state.name = name;
    // Must come before Resume: the first step may already end the routine, and Forget then has to
    // find it here.
    owner.mRoutines.push_back(handle.mState);
    Resume(handle.mState);
    return handle;
}

// One step, up to the next wait or the end. The running flag keeps a routine from being resumed
// from within itself. If it was stopped during the step, its coroutine is destroyed here, now that
// it's off the stack.
void RoutineScheduler::Resume(const Shared& state)
{
    if (state->stopped || state->finished || state->running)
        return;
    state->wait = RoutineState::Wait::kNothing;
    state->running = true;
    state->coroutine.resume();
    state->running = false;
    if (state->coroutine.done())
        Finish(state);
    else if (state->stopped)
        std::exchange(state->coroutine, nullptr).destroy();
}

void RoutineScheduler::Finish(const Shared& state)
{
    const std::exception_ptr error = state->coroutine.promise().error;
    EventBase::Guard([&] {
        if (error)
            std::rethrow_exception(error);
    });
    // An error still wakes the waiters; only a stop doesn't.
    const bool wakes = !state->stopped;
    state->finished = true;
    Forget(state);
    std::exchange(state->coroutine, nullptr).destroy();
    for (const std::weak_ptr<RoutineState>& waiter : std::exchange(state->waiters, {}))
        if (const Shared waiting = waiter.lock(); waiting && wakes)
            Resume(waiting);
}

void RoutineScheduler::Forget(const Shared& state)
{
    if (Behaviour* owner = state->owner)
        std::erase(owner->mRoutines, state);
}

// A routine that stops itself runs on to its next wait.
void RoutineScheduler::Stop(const Shared& state)
{
    if (!state || state->finished || state->stopped)
        return;
    // The argument may be an element of the owner's mRoutines, from which Forget erases. The copy
    // keeps the state alive beyond that.
    const Shared keep = state;
    state->stopped = true;
    Forget(keep);
    if (!keep->running)
        std::exchange(keep->coroutine, nullptr).destroy();
}

bool RoutineScheduler::IsReady(RoutineState& state)
{
    // The frame in which a wait began doesn't count. With frames of 0.25 s, Seconds(0.5f) begun in
    // frame 10 has 0.25 left in frame 11 and goes on in frame 12.
    if (state.sinceFrame == Time::Frame())
        return false;
    if (state.wait == RoutineState::Wait::kSeconds)
    {
        state.secondsLeft -= static_cast<double>(Time::DeltaTime());
        return state.secondsLeft <= 1e-6;
    }
    return state.wait != RoutineState::Wait::kOperation || state.operation.isDone();
}

void RoutineScheduler::RunFrame()
{
    std::vector<Shared> waits;
    // Resumed routines put their new waits on the emptied global list, not on the one being
    // walked.
    waits.swap(gFrameWaits);
    std::vector<Shared> staying;
    for (const Shared& state : waits)
    {
        if (state->stopped || state->finished)
            continue;
        if (IsReady(*state))
            Resume(state);
        else
            staying.push_back(state);
    }
    // In front, so that older waits stay ahead of those begun in this pass.
    gFrameWaits.insert(gFrameWaits.begin(), staying.begin(), staying.end());
}

void RoutineScheduler::RunEndOfFrame()
{
    std::vector<Shared> waits;
    // One that waits for the end of the frame again lands on the new list and has its turn next
    // time, not in this loop.
    waits.swap(gEndOfFrameWaits);
    for (const Shared& state : waits)
        Resume(state);
}
