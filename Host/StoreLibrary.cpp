// The native library's store: a package of content counts as installed when its folder lies in "packages" beside the saves.
#include "Engine/Files/Files.h"
#include "Host/NativeLibrary.h"

#include <filesystem>
#include <set>

namespace
{
enum Answer
{
    kInitialised = 0,
    kLoaded = 1,
    kUnloaded = 2,
};

int sReceiver = 0;
std::set<std::string> sLoaded;

// Empty for a name that would lead elsewhere.
std::string FolderOf(const std::string& package) { return package.empty() || package.find('/') != std::string::npos || package[0] == '.' ? "" : Files::DataFolder() + "packages/" + package; }
bool IsInstalled(const std::string& package) { return !FolderOf(package).empty() && Files::FolderExists(FolderOf(package)); }

// Hands the answer to After instead of giving it within the call. The lambda holds copies of the
// number and the arguments, but sReceiver is read only when it runs.
void Say(Answer answer, const MessageArguments& arguments)
{
    NativeLibrary::After(0, [=] { NativeLibrary::Answer(sReceiver, answer, "", arguments); });
}

void Initialise(int receiver)
{
    sReceiver = receiver;
    sLoaded.clear();
    Say(kInitialised, { "1" });
}

// Loading reads no content: it only notes the name in sLoaded, which the load state and Unload go
// by. Being a set, it holds a package once however often it's loaded, so one Unload is enough.
void Load(const char* package)
{
    const bool isInstalled = IsInstalled(package);
    if (isInstalled)
        sLoaded.insert(package);
    Say(kLoaded, { package, isInstalled ? "1" : "0" });
}

void Unload(const char* package) { Say(kUnloaded, { package, sLoaded.erase(package) > 0 ? "1" : "0" }); }

// Adds up the regular files in the folder and below it. An error while walking ends the loop, and
// what has been counted until then is returned.
int64_t SizeOf(const char* package)
{
    std::error_code problem;
    int64_t size = 0;
    if (!IsInstalled(package))
        return 0;
    for (std::filesystem::recursive_directory_iterator file(FolderOf(package), problem), end; !problem && file != end; file.increment(problem))
    {
        // An error code for each file, so that one that vanishes meanwhile counts as 0 and doesn't
        // end the walk. A failed file_size gives the largest number there is, which must not get
        // into the sum.
        std::error_code gone;
        const uintmax_t bytes = file->is_regular_file(gone) ? file->file_size(gone) : 0;
        size += gone ? 0 : static_cast<int64_t>(bytes);
    }
    return size;
}

// A package is either there or not, so state and progress know no value in between. The plus turns
// a lambda into a plain function pointer.
const NativeLibrary::Entry entries[] = {
    { "StoreManager_setBackendData", +[](const char*, const char*) {} },
    { "StoreManager_init", &Initialise },
    { "StoreManager_getDlcInstallState", +[](const char* package) { return IsInstalled(package) ? 2 : 0; } },
    { "StoreManager_getDlcDownloadProgress", +[](const char* package) { return IsInstalled(package) ? 1.f : 0.f; } },
    { "StoreManager_getDlcDownloadSize", &SizeOf },
    { "StoreManager_getDlcLoadState", +[](const char* package) { return sLoaded.contains(package) ? 1 : 0; } },
    { "StoreManager_loadDlc", &Load },
    { "StoreManager_unloadDlc", &Unload },
    { "StoreManager_getDlcDataPath", +[](const char* package) { return NativeLibrary::NewText(IsInstalled(package) ? FolderOf(package) : ""); } },
};
}
