// DesktopStandIn.h
// A user's service manager and notifier that only write down what they are asked for.
#pragma once

#include "Engine/Files/Files.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

// Puts its own folder first in PATH, so programs looked up by name while it lives are the scripts
// written here. The destructor restores PATH and deletes the folder.
class DesktopStandIn
{
public:
    DesktopStandIn()
    {
        std::filesystem::create_directories(mFolder + "systemd");
        for (const char* program : { "systemd-run", "systemctl", "notify-send" })
        {
            Files::WriteText(mFolder + program, "#!/bin/sh\necho \"${0##*/} $*\" >>" + mFolder + "asked\n");
            std::filesystem::permissions(mFolder + program, std::filesystem::perms::owner_all);
        }
        setenv("PATH", (mFolder + ":" + mPath).c_str(), 1);
        setenv("XDG_RUNTIME_DIR", mFolder.c_str(), 1);
    }
    ~DesktopStandIn()
    {
        setenv("PATH", mPath.c_str(), 1);
        unsetenv("XDG_RUNTIME_DIR");
        std::filesystem::remove_all(mFolder);
    }

    // The lines since the last call, as soon as there are so many.
    std::string TakeLines(std::ptrdiff_t count)
    {
        // The scripts run in processes of their own, so the file is polled. After 20 seconds the
        // lines found so far are returned, and the caller's checks fail instead of hanging.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        std::string lines;
        while (std::ranges::count(lines, '\n') < count && std::chrono::steady_clock::now() < end)
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            Files::ReadText(mFolder + "asked", lines);
        }
        std::filesystem::remove(mFolder + "asked");
        return lines;
    }

private:
    const std::string mFolder = testing::TempDir() + "/desktop/";
    const std::string mPath = std::getenv("PATH");
};
