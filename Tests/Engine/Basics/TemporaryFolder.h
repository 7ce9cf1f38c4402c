// TemporaryFolder.h
// A test's own data folder, removed afterwards.
#pragma once

#include "Engine/Core/Log.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Preferences.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <unistd.h>

class OwnDataFolder
{
public:
    OwnDataFolder()
    {
        // In memory where that's possible: every write waits for the disk otherwise.
        const std::filesystem::path place = access("/dev/shm", W_OK) == 0 ? "/dev/shm" : std::filesystem::temp_directory_path();
        std::string name = (place / "basics.XXXXXX").string();
        path = std::string(mkdtemp(name.data())) + "/";
        Files::SetDataFolder(path);
    }
    ~OwnDataFolder()
    {
        Settings::Reload();
        Preferences::Reload();
        Files::SetDataFolder(mOldFolder);
        std::filesystem::remove_all(path);
    }
    OwnDataFolder(const OwnDataFolder&) = delete;
    OwnDataFolder& operator=(const OwnDataFolder&) = delete;

    // As if its files had been there for an hour.
    void Age() const
    {
        for (const std::string& file : Files::List(path, "", true))
            std::filesystem::last_write_time(file, std::filesystem::last_write_time(file) - std::chrono::hours(1));
    }

    std::string path;

private:
    std::string mOldFolder = Files::DataFolder();
};

class TemporaryFolder : public testing::Test
{
protected:
    TemporaryFolder() { Logging::SetQuiet(true); }
    ~TemporaryFolder() override { Logging::SetQuiet(false); }

    OwnDataFolder data;
    const std::string& folder = data.path;
};
