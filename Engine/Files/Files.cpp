/*
 * Finds the game's folders and reads, writes, moves and lists files through POSIX calls and
 * std::filesystem. Write and WriteText go through Replace, which fills a temporary file and
 * renames it over the target. BeginWrite and FinishWrite split the work instead, so that the disk
 * can be busy with several files before anyone waits. Writing, moving, deleting and making folders
 * ask the WriteGuard first; a write that fails is logged and answered with false.
 */
#include "Engine/Files/Files.h"

#include "Engine/Core/Log.h"
#include "Engine/Files/WriteGuard.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace
{
// The paths end in a slash, so a file name can be appended directly. data has to be declared
// first, because the others are built from it.
struct Folders
{
    std::string data, internal, external, shared;

    explicit Folders(const std::string& folder)
        : data(folder.ends_with('/') ? folder : folder + "/"), internal(data + "files/"), external(data + "external/"), shared(data + "shared/")
    {
    }
};

// An open file that can't be left open.
class Handle
{
public:
    // O_CLOEXEC keeps the file from being inherited by a program started later. The number is -1
    // when opening fails.
    Handle(const std::string& path, int flags) : mNumber(open(path.c_str(), flags | O_CLOEXEC, 0666)) {}
    ~Handle() { Close(); }
    Handle(const Handle&) = delete;
    Handle& operator=(const Handle&) = delete;

    int number() const { return mNumber; }
    // Forgets the number first, so the destructor doesn't close it again. False means that the
    // system reported an error on closing, which can be a late write error.
    bool Close()
    {
        const int number = std::exchange(mNumber, -1);
        return number < 0 || close(number) == 0;
    }

private:
    int mNumber;
};

std::string DefaultDataFolder()
{
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && data[0] == '/')                 // relative ones count as unset
        return std::string(data) + "/pellmoor2/";
    const char* home = std::getenv("HOME");
    if (!home || !*home)
    {
        const passwd* user = getpwuid(getuid());
        home = user ? user->pw_dir : "";
    }
    return std::string(home) + "/.local/share/pellmoor2/";
}

// Beside the program, above its build folder, or where a package puts them.
std::string DefaultAssetsFolder()
{
    // If the link can't be read, the path is empty and the places count from the working folder.
    // The first existing one wins, and "/x/build/../Assets" is shortened to "/x/Assets".
    std::error_code error;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
    for (const char* place : { "Assets", "../Assets", "../../Assets", "../share/pellmoor2/Assets" })
        if (Files::FolderExists(program / place))
            return (program / place).lexically_normal().string() + "/";
    return "Assets/";
}

Folders& CurrentFolders()
{
    static Folders folders(DefaultDataFolder());
    return folders;
}

WriteGuard::Question& Guard()
{
    static WriteGuard::Question guard;
    return guard;
}

std::string& CurrentAssetsFolder()
{
    static std::string folder = DefaultAssetsFolder();
    return folder;
}

bool HasKind(const std::string& path, mode_t kind)
{
    struct stat facts{};
    return stat(path.c_str(), &facts) == 0 && (facts.st_mode & S_IFMT) == kind;
}

// The system may take less than it was given: of 10000 bytes it may write 4096, and the loop goes
// on with 5904. An answer of 0 counts as failure, or the loop might never end.
bool WriteAll(int file, const uint8_t* data, size_t size)
{
    while (size > 0)
    {
        const ssize_t written = write(file, data, size);
        if (written < 0 && errno == EINTR)
            continue;
        if (written <= 0)
            return false;
        data += written;
        size -= static_cast<size_t>(written);
    }
    return true;
}

// Answers 0 or the error's number. Without 'wait' the disk only begins with it.
int WriteNew(const std::string& path, const uint8_t* data, size_t size, bool wait)
{
    // An old number must not pass for this write's error. A failure that sets none is reported as
    // EIO.
    errno = 0;
    Handle file(path, O_WRONLY | O_CREAT | O_TRUNC);
    bool good = file.number() >= 0 && WriteAll(file.number(), data, size);
    // fsync returns when the data is on the disk. sync_file_range just starts the writing, and its
    // result doesn't matter, as FinishWrite waits properly.
    if (good && wait)
        good = fsync(file.number()) == 0;
    else if (good)
        sync_file_range(file.number(), 0, 0, SYNC_FILE_RANGE_WRITE);
    return good && file.Close() ? 0 : errno ? errno : EIO;
}

// Makes the folders above the file as well. MakeFolder asks the guard again, so for "a/b.txt" it
// has to allow "a/" too, even if that exists.
bool CanWrite(const std::string& path)
{
    const size_t slash = path.rfind('/');
    return WriteGuard::Allows(path) && (slash == std::string::npos || Files::MakeFolder(path.substr(0, slash + 1)));
}

// Whether all went well; 'written' goes when it didn't.
bool Answer(const std::string& path, const std::string& written, int error)
{
    if (!error)
        return true;
    unlink(written.c_str());
    LogError("Can't write '" + path + "': " + std::strerror(error));
    return false;
}

// The temporary file lies beside the target because rename can't cross file systems. Its data
// reaches the disk before the rename, so after a crash the name stands for the old content or the
// whole new one. On failure the old file stays and the temporary one is removed.
bool Replace(const std::string& path, const uint8_t* data, size_t size)
{
    if (!CanWrite(path))
        return false;
    const std::string temporary = path + ".tmp";
    int error = WriteNew(temporary, data, size, true);
    if (!error && std::rename(temporary.c_str(), path.c_str()) != 0)
        error = errno;
    return Answer(path, temporary, error);
}
}

void WriteGuard::Set(const Question& mayWrite) { Guard() = mayWrite; }
bool WriteGuard::Allows(const std::string& path) { return !Guard() || Guard()(path); }

const std::string& Files::InternalFolder()
{
    return CurrentFolders().internal;
}

const std::string& Files::ExternalFolder()
{
    return CurrentFolders().external;
}

const std::string& Files::SharedFolder()
{
    return CurrentFolders().shared;
}

const std::string& Files::DataFolder()
{
    return CurrentFolders().data;
}

// Assigns into the same object, so references handed out by the folder getters show the new paths.
void Files::SetDataFolder(const std::string& folder)
{
    CurrentFolders() = Folders(folder);
}

const std::string& Files::AssetsFolder()
{
    return CurrentAssetsFolder();
}

void Files::SetAssetsFolder(const std::string& folder)
{
    CurrentAssetsFolder() = folder.ends_with('/') ? folder : folder + "/";
}

bool Files::Exists(const std::string& path)
{
    return HasKind(path, S_IFREG);
}

bool Files::FolderExists(const std::string& path)
{
    return HasKind(path, S_IFDIR);
}

bool Files::Read(const std::string& path, Bytes& bytes)
{
    bytes.clear();
    const Handle file(path, O_RDONLY | O_NONBLOCK);             // a pipe of that name must not stop the game
    struct stat facts{};
    if (file.number() < 0 || fstat(file.number(), &facts) != 0 || !S_ISREG(facts.st_mode))
        return false;
    // One byte more than expected: the read that fills less than asked for is the last one.
    size_t size = 0;
    bytes.resize(static_cast<size_t>(facts.st_size) + 1);
    // Ends when read answers 0. For 1000 bytes the buffer has 1001: the first read brings 1000,
    // the second finds the end without enlarging it. A file that has grown meanwhile doubles the
    // buffer, and an error leaves it empty.
    for (;;)
    {
        const ssize_t count = read(file.number(), bytes.data() + size, bytes.size() - size);
        if (count < 0 && errno == EINTR)
            continue;
        if (count <= 0)
        {
            bytes.resize(count < 0 ? 0 : size);
            return count == 0;
        }
        size += static_cast<size_t>(count);
        if (size == bytes.size())
            bytes.resize(size * 2);
    }
}

bool Files::ReadText(const std::string& path, std::string& text)
{
    Bytes bytes;
    const bool good = Read(path, bytes);
    text = ToText(bytes);
    return good;
}

bool Files::Write(const std::string& path, const Bytes& bytes)
{
    return Replace(path, bytes.data(), bytes.size());
}

bool Files::WriteText(const std::string& path, std::string_view text)
{
    return Replace(path, reinterpret_cast<const uint8_t*>(text.data()), text.size());
}

// Writes over the target itself, without a temporary file, so the old content is lost at once.
// Until FinishWrite succeeds, a crash can cost the new content too.
bool Files::BeginWrite(const std::string& path, const Bytes& bytes)
{
    return CanWrite(path) && Answer(path, path, WriteNew(path, bytes.data(), bytes.size(), false));
}

// Opens the file again, since fsync covers its data whoever wrote it. On failure Answer deletes
// the file.
bool Files::FinishWrite(const std::string& path)
{
    errno = 0;
    const Handle file(path, O_RDONLY);
    const bool good = file.number() >= 0 && fsync(file.number()) == 0;
    return Answer(path, path, good ? 0 : errno ? errno : EIO);
}

// A file that is already missing counts as deleted.
bool Files::Delete(const std::string& path)
{
    return WriteGuard::Allows(path) && (unlink(path.c_str()) == 0 || errno == ENOENT);
}

// An existing file at the target is replaced. Moving to another file system fails.
bool Files::Move(const std::string& from, const std::string& to)
{
    if (!WriteGuard::Allows(from) || !WriteGuard::Allows(to))
        return false;
    if (std::rename(from.c_str(), to.c_str()) == 0)
        return true;
    LogError("Can't move '" + from + "' to '" + to + "': " + std::strerror(errno));
    return false;
}

// A rename is kept in the folder, so the folder itself must reach the disk for it to survive a
// crash. Failures aren't reported.
void Files::FinishMoves(const std::string& folder)
{
    const Handle handle(folder, O_RDONLY | O_DIRECTORY);
    fsync(handle.number());
}

bool Files::MakeFolder(const std::string& path)
{
    if (!WriteGuard::Allows(path))
        return false;
    std::error_code error;
    std::filesystem::create_directories(path, error);
    // What counts is whether the folder is there now, so one that another program made meanwhile
    // is fine.
    if (FolderExists(path))
        return true;
    LogError("Can't make the folder '" + path + "': " + error.message());
    return false;
}

// Works with error codes, so a missing folder gives no paths and no exception. An error on the way
// ends the walk and keeps what was found. An empty ending fits every file.
template <class Iterator> static void Collect(const std::string& folder, const std::string& ending, std::vector<std::string>& paths)
{
    std::error_code error;
    Iterator entry(folder, std::filesystem::directory_options::skip_permission_denied, error);
    for (; !error && entry != Iterator(); entry.increment(error))
        if (const std::string path = entry->path().string(); path.ends_with(ending) && Files::Exists(path))
            paths.push_back(path);
}

std::vector<std::string> Files::List(const std::string& folder, const std::string& ending, bool withSubfolders)
{
    std::vector<std::string> paths;
    if (withSubfolders)
        Collect<std::filesystem::recursive_directory_iterator>(folder, ending, paths);
    else
        Collect<std::filesystem::directory_iterator>(folder, ending, paths);
    // The system lists entries in no fixed order; sorting makes the result repeatable.
    std::sort(paths.begin(), paths.end());
    return paths;
}

// In whole seconds, so two changes within one second can look the same. 0 stands for a file that
// can't be found.
int64_t Files::ModifiedTime(const std::string& path)
{
    struct stat facts{};
    return stat(path.c_str(), &facts) == 0 ? facts.st_mtime : 0;
}

Bytes ToBytes(std::string_view text)
{
    return Bytes(text.begin(), text.end());
}

std::string ToText(const Bytes& bytes)
{
    return std::string(bytes.begin(), bytes.end());
}
