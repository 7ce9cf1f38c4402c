// EventAnswer.h
// For requests whose answer comes as an event, and may be somebody else's.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Routine.h"

#include <memory>
#include <optional>
#include <tuple>

namespace KZ
{
// Asks, waits for the first answer that fits, and hands it on. It comes at once when the asking itself raises the event.
// The event belongs to something that lasts.
template <class... Args, class Ask, class Fits, class Then> Routine WaitForAnswer(Event<Args...>& event, Ask ask, Fits fits, Then then)
{
    // Shared: a raise that is under way still reaches it after the routine was stopped.
    const auto answer = std::make_shared<std::optional<std::tuple<std::decay_t<Args>...>>>();
    struct Subscription
    {
        ~Subscription() { event.Remove(token); }
        Event<Args...>& event;
        EventToken token;
    };
    {
        const Subscription subscription{ event, event.Add([answer, fits](Args... args) {
            if (!*answer && fits(args...))
                answer->emplace(args...);
        }) };
        ask();
        while (!*answer)
            co_await NextFrame();
    }
    std::apply(then, **answer);
}
}
