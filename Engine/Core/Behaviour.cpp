/*
 * Gives scripts their routines and delayed calls. Starting and stopping go through
 * RoutineScheduler, while mRoutines is what gets searched by name. A delayed call is a routine
 * too, which waits and then calls, so it ends whenever the behaviour's routines are stopped.
 */
#include "Engine/Core/Behaviour.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/RoutineScheduler.h"

namespace
{
const ComponentClass<Behaviour> registered("Behaviour");        // the middle of every script's line of bases

// Keeps delayed calls apart from routines: CancelCalls("Blink") stops "call later: Blink", not a
// routine named "Blink".
const std::string kCalls = "call later: ";

// Takes its parameters by value, so the coroutine owns the function during the wait.
Routine Later(float seconds, std::function<void()> call)
{
    co_await Seconds(seconds);
    call();
}
}

Behaviour::~Behaviour() = default;

RoutineHandle Behaviour::StartRoutine(Routine routine) { return RoutineScheduler::Start(*this, {}, std::move(routine)); }
RoutineHandle Behaviour::StartRoutine(const std::string& name, Routine routine) { return RoutineScheduler::Start(*this, name, std::move(routine)); }

void Behaviour::StopRoutine(const RoutineHandle& handle) { RoutineScheduler::Stop(handle.mState); }

void Behaviour::StopRoutine(const std::string& name)
{
    // Goes through a copy, so the loop and the states stay valid whatever stopping does to
    // mRoutines.
    const std::vector<std::shared_ptr<RoutineState>> routines = mRoutines;
    for (const std::shared_ptr<RoutineState>& routine : routines)
        if (routine->name == name)
            RoutineScheduler::Stop(routine);
}

void Behaviour::StopAllRoutines()
{
    const std::vector<std::shared_ptr<RoutineState>> routines = mRoutines;
    for (const std::shared_ptr<RoutineState>& routine : routines)
        RoutineScheduler::Stop(routine);
}

void Behaviour::CallLater(const std::string& name, float seconds, std::function<void()> call)
{
    StartRoutine(kCalls + name, Later(seconds, std::move(call)));
}

void Behaviour::CancelCalls(const std::string& name) { StopRoutine(kCalls + name); }
