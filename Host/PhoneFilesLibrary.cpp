// What the native library does for a phone's own ways: expansion files, which this game brings along, the page with other
// games, of which there are none here, and permissions.
#include "Host/FrameworkWrapper.h"
#include "Host/NativeLibrary.h"

namespace
{
int sExpansionFiles = 0;                        // who hears of them
int sOtherGames = 0;
int sPermissions = 0;

void Say(int receiver, int number, const MessageArguments& arguments = {})
{
    NativeLibrary::After(0, [=] { NativeLibrary::Answer(receiver, number, "", arguments); });
}

void RequestPermissions(int question, const char* const* permissions, uint32_t count)
{
    MessageArguments answer{ std::to_string(question), std::to_string(count) };
    for (uint32_t i = 0; i < count; ++i)
    {
        answer.Add(permissions[i]);
        answer.Add(FrameworkWrapper::checkPermission(permissions[i]) ? "1" : "0");
    }
    Say(sPermissions, 0, answer);
}

const NativeLibrary::Entry entries[] = {
    { "ExpansionFileManager_init", +[](int receiver, int, int, bool, const char*) { sExpansionFiles = receiver; } },
    { "ExpansionFileManager_checkExpansionFiles", +[] { Say(sExpansionFiles, 0); } },
    { "MoregamesManager_init", +[](int receiver, const char*, const char*) {
          sOtherGames = receiver;
          Say(receiver, 0);
      } },
    { "MoregamesManager_displayMoregames", +[] { Say(sOtherGames, 1); } },
    { "MoregamesManager_loadNextMoregamesIcon", +[] {} },
    { "PermissionManager_init", +[](int receiver) { sPermissions = receiver; } },
    { "PermissionManager_checkPermission", +[](const char* permission) { return FrameworkWrapper::checkPermission(permission); } },
    { "PermissionManager_requestPermissions", &RequestPermissions },
};
}
