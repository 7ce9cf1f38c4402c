/*
 * Turns each reminder into a systemd timer of the user that runs notify-send at a given second.
 * Add starts the timer and appends its unit name to a list in the preferences; RemoveAll reads the
 * list back, stops the timers that are still to come and drops the list. As the preferences
 * outlive the process, a later start can take back what an earlier one has set.
 */
#include "Host/Reminders.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Platform/Device.h"

#include <climits>
#include <cstdlib>
#include <sstream>
#include <unistd.h>

static constexpr char kNames[] = "reminders";               // of the timers: "pellmoor2-GUID-SECONDS", seconds since 1970

static std::string GamePath()
{
    // readlink doesn't end the text with a zero: the zeroed array and the size less one see to
    // that.
    char path[PATH_MAX] = {};
    return readlink("/proc/self/exe", path, sizeof(path) - 1) > 0 ? path : "/";
}

bool Reminders::ArePossible()
{
    const char* running = std::getenv("XDG_RUNTIME_DIR");
    return running && Files::FolderExists(std::string(running) + "/systemd") && Device::HasProgram("systemd-run") && Device::HasProgram("systemctl")
        && Device::HasProgram("notify-send");
}

void Reminders::Add(const std::string& title, const std::string& message, Date due)
{
    if (!ArePossible())
        return;
    const std::string seconds = std::to_string(due.ToUnix());
    // The seconds stand last because RemoveAll reads them from behind the last dash, whatever
    // dashes come before.
    const std::string name = "pellmoor2-" + Numbers::Guid() + "-" + seconds;
    const auto asItIs = [](const std::string& text) { return Text::Replace(text, "$", "$$"); };        // else the manager puts variables in
    if (Device::StartProgram({ "systemd-run", "--user", "--quiet", "--collect", "--unit=" + name, "--on-calendar=@" + seconds,
            "--property=ConditionPathExists=" + GamePath(), "notify-send", "--app-name=Pellmoor 2", "--", asItIs(title), asItIs(message) }))
        Preferences::SetText(kNames, Preferences::GetText(kNames) + name + " ");
}

void Reminders::RemoveAll()
{
    std::vector<std::string> command = { "systemctl", "--user", "--quiet", "stop" };
    const size_t words = command.size();
    std::istringstream names(Preferences::GetText(kNames));
    for (std::string name; names >> name;)
        if (Numbers::ReadInt(name.substr(name.rfind('-') + 1)).value_or(0) > Date::Now().ToUnix())
            command.push_back(name + ".timer");
    Preferences::DeleteKey(kNames);
    // With no timer left to stop, the command would name no unit, so it isn't run.
    if (command.size() > words)
        Device::StartProgram(command);
}
