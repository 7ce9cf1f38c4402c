/*
 * Reads the environment for the language and the program folders, and starts other programs
 * without waiting for them. OpenLink checks the address and hands it to StartProgram, which keeps
 * the ids of its children between calls.
 */
#include "Engine/Platform/Device.h"

#include "Engine/Core/Log.h"

#include <cctype>
#include <cstdlib>
#include <cstring>
#include <spawn.h>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

static char Capital(char letter) { return static_cast<char>(std::toupper(static_cast<unsigned char>(letter))); }

std::string Device::Locale()
{
    // The first variable that isn't empty decides, even if its value turns out to be unusable.
    for (const char* variable : { "LC_ALL", "LC_MESSAGES", "LANG" })
    {
        const char* value = std::getenv(variable);
        if (!value || !*value)
            continue;
        const std::string locale(value, std::strcspn(value, ".@"));         // without ".UTF-8", "@euro"
        if (locale.size() == 2)                         // no country: the one that is called like it
            return locale == "en" ? "en_US" : locale + '_' + Capital(locale[0]) + Capital(locale[1]);
        // "de_AT.UTF-8" gives "de_AT" and "de" gives "de_DE", while "C" fits neither form and
        // gives an empty text.
        return locale.size() == 5 && locale[2] == '_' ? locale : "";
    }
    return "";
}

bool Device::OpenLink(const std::string& address)
{
    if (!address.starts_with("https://") && !address.starts_with("http://"))
    {
        LogWarning("Not a web address: '" + address + "'");
        return false;
    }
    return StartProgram({ "xdg-open", address });
}

bool Device::HasProgram(const std::string& name)
{
    const char* path = std::getenv("PATH");
    // Without PATH there is no folder to look in, so the answer is false.
    std::istringstream folders(path ? path : "");
    for (std::string folder; std::getline(folders, folder, ':');)
        if (access((folder + "/" + name).c_str(), X_OK) == 0)
            return true;
    return false;
}

bool Device::StartProgram(const std::vector<std::string>& arguments)
{
    // The system keeps an ended program until somebody asks for its result.
    static std::vector<pid_t> started;
    // WNOHANG keeps this from blocking: 0 means still running, anything else takes the id off the
    // list.
    std::erase_if(started, [](pid_t program) { return waitpid(program, nullptr, WNOHANG) != 0; });

    std::vector<char*> list;
    for (const std::string& argument : arguments)
        list.push_back(const_cast<char*>(argument.c_str()));
    // posix_spawnp finds the end of the arguments by this null pointer. The others point into the
    // caller's strings, which outlive the call.
    list.push_back(nullptr);
    posix_spawnattr_t own;                                      // a session of its own: a closed terminal doesn't end it
    posix_spawnattr_init(&own);
    posix_spawnattr_setflags(&own, POSIX_SPAWN_SETSID);
    pid_t program = 0;
    const int error = posix_spawnp(&program, list[0], nullptr, &own, list.data(), environ);
    posix_spawnattr_destroy(&own);
    // The error number is the call's own result, so errno isn't asked.
    if (error)
    {
        LogWarning("Can't start '" + arguments[0] + "': " + std::strerror(error));
        return false;
    }
    started.push_back(program);
    return true;
}
