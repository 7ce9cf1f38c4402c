/*
 * Prints each line on the thread that logs it, unless quiet, and passes it to listeners on the
 * main thread. Lines from other threads wait in sPosted, under its lock, until DeliverPosted takes
 * them, so listeners may get them later than younger lines of the main thread.
 */
#include "Engine/Core/Log.h"

#include "Engine/Core/Event.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <execinfo.h>
#include <mutex>
#include <unistd.h>
#include <utility>

static std::atomic<bool> sQuiet = false;
static std::mutex sPostedLock;
static std::vector<LogLine> sPosted;        // from other threads, until the main thread delivers them

static std::string TakeStack()
{
    static constexpr int kOwnFrames = 2;
    void* frames[64];
    const int count = backtrace(frames, 64);
    char** names = backtrace_symbols(frames, count);
    std::string stack;
    for (int i = kOwnFrames; names && i < count; ++i)
        stack.append(names[i]).append("\n");
    // The names are one block, freed as a whole; it's null when memory ran out, and the stack
    // stays empty.
    std::free(names);
    return stack;
}

std::string Logging::AsWritten(const LogLine& line)
{
    // Indexed by LogLevel: keep the order of the enumeration.
    static constexpr const char* kNames[] = { "", "warning: ", "error: ", "exception: ", "assert: " };
    return kNames[static_cast<int>(line.level)] + line.text + "\n";
}

static void Print(const LogLine& line)
{
    const std::string text = Logging::AsWritten(line);
    std::fwrite(text.data(), 1, text.size(), stderr);           // one call: threads don't mix their lines
}

static void Deliver(const LogLine& line)
{
    // A listener that logs, or fails and is logged for it, would call itself without end.
    static bool sDelivering = false;
    // A plain bool will do as long as DeliverPosted, too, is called on the main thread.
    if (std::exchange(sDelivering, true))
        return;
    Logging::OnLine().Raise(line);
    sDelivering = false;
}

void Log(LogLevel level, std::string_view text)
{
    LogLine line{ std::string(text), level >= LogLevel::kError ? TakeStack() : "", level };
    if (!sQuiet)
        Print(line);
    // On Linux the main thread's id is the process id.
    const bool onMainThread = gettid() == getpid();
    if (onMainThread)
        return Deliver(line);
    const std::lock_guard lock(sPostedLock);
    sPosted.push_back(std::move(line));
}

Event<const LogLine&>& Logging::OnLine()
{
    static Event<const LogLine&> event;
    return event;
}

void Logging::DeliverPosted()
{
    std::vector<LogLine> lines;
    {
        // Held for the swap only, so other threads can log while listeners run.
        const std::lock_guard lock(sPostedLock);
        lines.swap(sPosted);
    }
    for (const LogLine& line : lines)
        Deliver(line);
}

void Logging::SetQuiet(bool quiet)
{
    sQuiet = quiet;
}
