// OwnHome.h
// A home folder for a whole test process and the programs that it starts: the pasture, settings and photos of whoever runs
// the tests are out of reach, whatever a test forgets.
#pragma once

#include "Engine/Files/WriteGuard.h"

#include <cstdlib>
#include <filesystem>
#include <functional>
#include <string>

class OwnHome
{
public:
    // Before anybody asks for a folder. 'tell' hears of each file that was to be written in somebody else's.
    explicit OwnHome(const std::function<void(const std::string& path)>& tell)
    {
        const std::filesystem::path temporary = std::filesystem::temp_directory_path();
        std::string name = (temporary / "tests-XXXXXX").string();
        mPath = mkdtemp(name.data());
        const char* home = std::getenv("HOME");
        const std::string usersHome = home && IsPassing(home, temporary) ? home : "";
        WriteGuard::Set([=, own = mPath](const std::string& path) {
            const bool good = IsIn(path, own) || (IsPassing(path, temporary) && (usersHome.empty() || !IsIn(path, usersHome)));
            if (!good)
                tell(path);
            return good;
        });
        setenv("HOME", mPath.c_str(), 1);
        setenv("TMPDIR", mPath.c_str(), 1);
        for (const char* folder : { "XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME", "XDG_STATE_HOME", "XDG_PICTURES_DIR" })
            unsetenv(folder);                                   // all are in the home then
        unsetenv("XDG_RUNTIME_DIR");                            // no test leaves anything with the desktop's services
    }
    ~OwnHome()
    {
        std::error_code ignored;
        std::filesystem::remove_all(mPath, ignored);
    }
    OwnHome(const OwnHome&) = delete;
    OwnHome& operator=(const OwnHome&) = delete;

    const std::string& path() const { return mPath; }

private:
    static bool IsIn(const std::string& path, const std::filesystem::path& folder)
    {
        const std::string inside = (folder / "").lexically_normal().string();
        return (std::filesystem::absolute(path).lexically_normal() / "").string().starts_with(inside);
    }

    // Where everybody may leave things for a while.
    static bool IsPassing(const std::string& path, const std::filesystem::path& temporary) { return IsIn(path, temporary) || IsIn(path, "/dev/shm"); }

    std::string mPath;
};
