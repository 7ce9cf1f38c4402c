/*
 * Hands out event tokens counting from 1, which leaves 0 free for none, and logs exceptions that
 * handlers let out.
 */
#include "Engine/Core/Event.h"

#include "Engine/Core/Log.h"

EventToken EventBase::NextToken()
{
    static EventToken last = 0;
    return ++last;
}

void EventBase::Report()
{
    try
    {
        // Throws the caught exception again to sort it by type, so this may run only inside a
        // catch.
        throw;
    }
    catch (const std::exception& problem)
    {
        Log(LogLevel::kException, problem.what());
    }
    catch (...)
    {
        Log(LogLevel::kException, "Something was thrown that says nothing about itself");
    }
}
