// Routine.h
// Work that spans frames, written as one function:
//
//   Routine LoadingScreen::FadeOutScreen(float seconds)
//   {
//       for (float t = 0; t < seconds; t += RealTimesystem::RealDeltaTime())
//       {
//           setAlpha(1 - t / seconds);
//           co_await NextFrame();
//       }
//       setAlpha(0);
//   }
//
// Routines are member functions or take their arguments by value: a captured reference does not
// survive the first wait.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <utility>

class Behaviour;
class Operation;
struct RoutineState;

struct NextFrame {};            // goes on after the updates of the next frame
struct EndOfFrame {};           // goes on when this frame has been drawn; from there: when the next one has
struct Seconds                  // scaled time, at least one frame
{
    explicit Seconds(float seconds) : seconds(seconds) {}
    float seconds;
};

class RoutineHandle
{
public:
    RoutineHandle() = default;
    bool IsRunning() const;             // false after the end, however it came
    explicit operator bool() const { return IsRunning(); }
    bool operator==(const RoutineHandle&) const = default;

private:
    friend class Behaviour;
    friend class RoutineScheduler;
    friend class Routine;
    std::shared_ptr<RoutineState> mState;
};

class Routine
{
public:
    class Wait;
    struct promise_type
    {
        RoutineState* state = nullptr;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        Wait await_transform(NextFrame);
        Wait await_transform(EndOfFrame);
        Wait await_transform(Seconds wait);
        // Goes on in the step in which the other one ends; at once when it has ended. A routine that was
        // stopped never wakes its waiter.
        Wait await_transform(const RoutineHandle& other);
        Wait await_transform(Routine&& other);                  // started on the same behaviour
        Wait await_transform(const Operation& operation);

        std::exception_ptr error;
    };

    class Wait
    {
    public:
        explicit Wait(bool ready) : mReady(ready) {}
        bool await_ready() const noexcept { return mReady; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}

    private:
        bool mReady;
    };

    Routine(Routine&& other) noexcept : mCoroutine(std::exchange(other.mCoroutine, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine()
    {
        if (mCoroutine)
            mCoroutine.destroy();
    }

private:
    friend class RoutineScheduler;
    friend struct RoutineState;
    explicit Routine(std::coroutine_handle<promise_type> coroutine) : mCoroutine(coroutine) {}
    std::coroutine_handle<promise_type> mCoroutine;
};
