#include "Host/LocalCloudStorage.h"

#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Preferences.h"
#include "Host/PhoneAccount.h"

#include <algorithm>

static const PhoneService::Provider<CloudStorageService> provider(LocalCloudStorage::Instance());

LocalCloudStorage& LocalCloudStorage::Instance()
{
    static LocalCloudStorage storage;
    return storage;
}

// ---------------------------------------------------------------- Files: one line of facts, then the content

static std::string Folder() { return Files::DataFolder() + "cloud/"; }
static constexpr char kEnding[] = ".snapshot";

// Empty for a name that would lead out of the folder.
std::string LocalCloudStorage::PathOf(const std::string& name) { return name.empty() || name.find('/') != std::string::npos ? "" : Folder() + name + kEnding; }

std::optional<LocalCloudStorage::Snapshot> LocalCloudStorage::Read(const std::string& name)
{
    Bytes bytes;
    if (PathOf(name).empty() || !Files::Read(PathOf(name), bytes))
        return {};
    try
    {
        const auto lineEnd = std::find(bytes.begin(), bytes.end(), '\n');
        const Data facts = Data::Parse(std::string(bytes.begin(), lineEnd), name);
        return Snapshot{ facts["description"].text(), static_cast<int64_t>(facts["seconds"].number()), static_cast<int64_t>(facts["time"].number()),
            Bytes(lineEnd == bytes.end() ? lineEnd : lineEnd + 1, bytes.end()) };
    }
    catch (const DataError& error)
    {
        LogError(error.what());
        return {};
    }
}

bool LocalCloudStorage::Write(const std::string& name, const Snapshot& snapshot)
{
    Data facts = Data::Record();
    facts.Set("description", snapshot.description);
    facts.Set("seconds", static_cast<double>(snapshot.secondsPlayed));
    facts.Set("time", static_cast<double>(snapshot.time));
    Bytes bytes = ToBytes(facts.ToJson() + "\n");
    bytes.insert(bytes.end(), snapshot.content.begin(), snapshot.content.end());
    return !PathOf(name).empty() && Files::Write(PathOf(name), bytes);
}

static int64_t Now() { return Date::Now().ToUnix() * 1000; }

// ---------------------------------------------------------------- Answers

void LocalCloudStorage::Describe(const std::string& module, int number, MessageArguments arguments, const Snapshot& snapshot) const
{
    arguments.Add(snapshot.description);
    arguments.Add(std::to_string(snapshot.secondsPlayed));
    arguments.Add(std::to_string(snapshot.time));
    Answer(module, number, arguments, snapshot.content);
}

void LocalCloudStorage::login(const std::string& module) { Answer(module, PhoneAccount::SignIn() ? kLogin : kLoginFailed); }

void LocalCloudStorage::logout(const std::string& module)
{
    PhoneAccount::SignOut();
    Answer(module, kLogout);
}

bool LocalCloudStorage::isCloudStorageAvailable(const std::string&) { return PhoneAccount::IsSignedIn() && Settings::Text("host.cloud", "") != "fail"; }
void LocalCloudStorage::showSnapshots(const std::string& module, const std::string&, bool, bool) { Answer(module, kPageClosed); }

void LocalCloudStorage::loadSnapshots(const std::string& module, bool)
{
    if (!isCloudStorageAvailable(module))
        return Answer(module, kListFailed);
    MessageArguments names;
    for (const std::string& path : Files::List(Folder(), kEnding, false))
    {
        const size_t begin = path.rfind('/') + 1;
        const std::string name = path.substr(begin, path.size() - begin - sizeof(kEnding) + 1);
        if (const std::optional<Snapshot> snapshot = Read(name))
        {
            Describe(module, kSnapshot, { name }, *snapshot);
            names.Add(name);
        }
    }
    Answer(module, kListed, names);
}

void LocalCloudStorage::openSnapshot(const std::string& module, const std::string& name, bool createIfMissing)
{
    if (!isCloudStorageAvailable(module))
        return Answer(module, kOpenFailed, { name });
    std::optional<Snapshot> snapshot = Read(name);
    const bool isNew = !snapshot;
    if (isNew)
    {
        // What is there but can't be read is left alone.
        snapshot = Snapshot{ "", 0, Now(), {} };
        if (!createIfMissing || Files::Exists(PathOf(name)) || !Write(name, *snapshot))
            return Answer(module, kOpenFailed, { name });
    }
    Describe(module, kSnapshot, { name }, *snapshot);
    const auto other = mElsewhere.find(name);
    if (other == mElsewhere.end())
        return Answer(module, kOpened, { name, isNew ? "1" : "0" });

    const std::string conflict = name + " " + std::to_string(other->second.time);
    Describe(module, kLocalVersion, { conflict, name }, *snapshot);
    Describe(module, kRemoteVersion, { conflict, name }, other->second);
    Answer(module, kOpenConflict, { name, conflict });
}

void LocalCloudStorage::saveSnapshot(const std::string& module, const std::string& name, const std::string& description, int64_t secondsPlayed, const Bytes& content)
{
    const bool saved = isCloudStorageAvailable(module) && Write(name, { description, secondsPlayed, Now(), content });
    Answer(module, saved ? kSaved : kSaveFailed, { name });
}

void LocalCloudStorage::deleteSnapshot(const std::string& module, const std::string& name)
{
    const std::string path = PathOf(name);
    const bool deleted = isCloudStorageAvailable(module) && Files::Exists(path) && Files::Delete(path);
    Answer(module, deleted ? kDeleted : kDeleteFailed, { name });
}

void LocalCloudStorage::resolveSnapshotConflict(const std::string& module, const std::string& name, const std::string&, const std::string& description, int64_t secondsPlayed, const Bytes& content)
{
    if (!isCloudStorageAvailable(module) || !Write(name, { description, secondsPlayed, Now(), content }))
        return Answer(module, kOpenFailed, { name });
    mElsewhere.erase(name);
    openSnapshot(module, name, false);
}
