// RoutineScheduler.h
// Resumes routines at the frame's two moments for them.
#pragma once

#include "Engine/Core/Operation.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/Routine.h"

#include <vector>

struct RoutineState : std::enable_shared_from_this<RoutineState>
{
    enum class Wait { kNothing, kNextFrame, kSeconds, kOperation, kEndOfFrame, kRoutine };

    ~RoutineState();

    std::coroutine_handle<Routine::promise_type> coroutine;
    Ref<Behaviour> owner;
    std::string name;
    Wait wait = Wait::kNothing;
    int sinceFrame = 0;                 // the wait began in this frame
    double secondsLeft = 0;
    Operation operation;
    bool running = false;               // on the stack right now
    bool stopped = false;
    bool finished = false;
    std::vector<std::weak_ptr<RoutineState>> waiters;       // they go on when this one finishes
};

class RoutineScheduler
{
public:
    using Shared = std::shared_ptr<RoutineState>;

    static void RunFrame();             // next frame, seconds, operations
    static void RunEndOfFrame();

    static RoutineHandle Start(Behaviour& owner, const std::string& name, Routine routine);
    static void Stop(const Shared& state);

private:
    friend struct Routine::promise_type;
    static void Resume(const Shared& state);
    static void Finish(const Shared& state);
    static void Forget(const Shared& state);
    static bool IsReady(RoutineState& state);
    static Routine::Wait Suspend(RoutineState* state, RoutineState::Wait wait);
    static Routine::Wait GoOn(const RoutineState& state);
    static Routine::Wait WaitFor(RoutineState* state, const RoutineHandle& other);
};
