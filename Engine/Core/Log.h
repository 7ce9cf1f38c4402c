// Log.h
// What happened, for players' reports and for developers. Lines go to the standard error
// stream and to listeners on the main thread. Secrets are never logged.
#pragma once

#include <string>
#include <string_view>

enum class LogLevel
{
    kInfo,
    kWarning,
    kError,
    kException,
    kAssert,
};

// May be called from any thread.
void Log(LogLevel level, std::string_view text);

inline void LogInfo(std::string_view text) { Log(LogLevel::kInfo, text); }
inline void LogWarning(std::string_view text) { Log(LogLevel::kWarning, text); }
inline void LogError(std::string_view text) { Log(LogLevel::kError, text); }

struct LogLine
{
    std::string text;
    std::string stack;          // of errors, exceptions and asserts
    LogLevel level = LogLevel::kInfo;
};

template <class... Args> class Event;
namespace Logging
{
// Raised on the main thread: at once for what is logged there, else with the next frame's post.
// What a listener itself logs is printed, but not raised again.
Event<const LogLine&>& OnLine();
void DeliverPosted();                   // the frame calls this
void SetQuiet(bool quiet);              // nothing to the standard error stream
std::string AsWritten(const LogLine& line);     // with what it is before it, and the line's end
}
