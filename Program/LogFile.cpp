/*
 * Moves the logs of earlier starts on by one number, opens a new log.txt and copies each line of
 * the log into it.
 */
#include "Program/LogFile.h"

#include "Engine/Core/Event.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Files.h"

#include <cstdio>

static constexpr int kKept = 5;

std::string LogFile::Folder() { return Files::DataFolder() + "logs/"; }

static std::string PathOf(int startsAgo) { return LogFile::Folder() + (startsAgo == 0 ? "log.txt" : "log-" + std::to_string(startsAgo) + ".txt"); }

void LogFile::Begin()
{
    Files::MakeFolder(Folder());
    // Begins with the oldest, so that none is overwritten before it has moved: log-3 becomes
    // log-4, and at last log.txt becomes log-1.
    for (int i = kKept - 1; i > 0; --i)
        if (Files::Exists(PathOf(i - 1)))
            Files::Move(PathOf(i - 1), PathOf(i));
    std::FILE* file = std::fopen(PathOf(0).c_str(), "w");
    if (!file)
        return LogWarning("The log can't be written to " + PathOf(0));
    Logging::SetQuiet(true);
    Logging::OnLine().Add([file](const LogLine& line) {
        const std::string text = Logging::AsWritten(line);
        std::fputs((text + line.stack).c_str(), file);
        std::fflush(file);                          // the last line is the one that matters after a crash
        // Errors reach the terminal too, but without their stack.
        if (line.level >= LogLevel::kError)
            std::fputs(text.c_str(), stderr);
    });
}
