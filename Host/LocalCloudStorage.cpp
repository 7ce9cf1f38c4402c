/*
 * Keeps saved games as files in a folder that several devices may share, and answers each request
 * with numbered messages to the module. A save goes through Write(), which compares the checksum
 * of the file on disk with the one this device saw last; a difference means that another device
 * has saved, and its version is put aside first. openSnapshot() brings such a version up as a
 * conflict, and resolveSnapshotConflict() writes the choice and opens again until none is left.
 * Opening before saving matters, as it fills mSeen, the memory of those checksums.
 */
#include "Host/LocalCloudStorage.h"

#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Formats.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Platform/Window.h"
#include "Host/PhoneAccount.h"
#include "Host/WholeNumber.h"

#include <algorithm>

static LocalCloudStorage sCloudStorage;
static const PhoneService::Provider<CloudStorageService> provider(sCloudStorage);

// There is one account for all services: whoever signs in to another one is known here, too.
LocalCloudStorage::LocalCloudStorage()
{
    // The account can change through another service, so the news goes to every module that was
    // created here. login() and logout() rely on this for changes they cause themselves.
    mAccount = PhoneAccount::OnChanged().Add([this](bool signedIn) {
        for (const std::string& module : mModules)
            Answer(module, signedIn ? kLogin : kLogout);
    });
}
LocalCloudStorage::~LocalCloudStorage() { PhoneAccount::OnChanged().Remove(mAccount); }

// ---------------------------------------------------------------- Files: one line of facts, then the content

static std::string Folder() { return Settings::Text("host.cloud.folder", Files::DataFolder() + "cloud") + "/"; }
static constexpr char kEnding[] = ".snapshot";

// Empty for a name that would lead out of the folder.
static std::string PathOf(const std::string& name) { return name.empty() || name.find('/') != std::string::npos ? "" : Folder() + name + kEnding; }

static std::string Checksum(const std::string& path)
{
    Bytes bytes;
    return Files::Read(path, bytes) ? Formats::Sha256(bytes) : "";
}

// Versions that nobody has chosen or refused yet, named by their checksums. Whoever was killed while he saved may have left
// a part of one, or the same that is still the newest.
static std::string OthersFolder(const std::string& name) { return Folder() + name + ".others/"; }
static std::vector<std::string> OtherVersions(const std::string& name)
{
    std::vector<std::string> others = Files::List(OthersFolder(name), "", false);
    // The slash makes the comparison cover the whole file name, which is the bare checksum.
    const std::string newest = "/" + Checksum(PathOf(name));
    std::erase_if(others, [&](const std::string& path) { return path.ends_with(".tmp") || path.ends_with(newest); });
    return others;
}
static bool KeepAsOtherVersion(const std::string& name, const std::string& checksum)
{
    // The copy is named by its checksum, so keeping the same version twice still leaves one file.
    Bytes bytes;
    return Files::Read(PathOf(name), bytes) && Files::Write(OthersFolder(name) + checksum, bytes);
}

void LocalCloudStorage::configure(int receiver)
{
    CloudStorageService::configure(receiver);
    mModules.clear();
    mSeen.clear();
}

std::optional<LocalCloudStorage::Snapshot> LocalCloudStorage::Read(const std::string& path)
{
    Bytes bytes;
    if (path.empty() || !Files::Read(path, bytes))
        return {};
    try
    {
        // The first line break ends the facts and everything after it is content, which may hold
        // line breaks of its own. Write() must therefore keep the facts on one line. A file
        // without any line break has empty content, and the check for the end keeps the iterator
        // from stepping past it.
        const auto lineEnd = std::find(bytes.begin(), bytes.end(), '\n');
        const Data facts = Data::Parse(std::string(bytes.begin(), lineEnd), path);
        return Snapshot{ facts["description"].text(), WholeNumber(facts["seconds"]), WholeNumber(facts["time"]),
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
    const std::string path = PathOf(name);
    if (path.empty())
        return false;
    // Say this device last saw checksum A. If the file still has A, it is simply replaced. If
    // another device has written B since, B is copied to the folder of other versions before the
    // new content goes over it, and the next opening finds it there. When the copy fails, the save
    // fails too, so that B isn't lost. A file that has been deleted meanwhile leaves nothing to
    // keep.
    const std::string before = Checksum(path);
    const auto seen = mSeen.find(name);
    const bool isKnown = seen != mSeen.end() && before == seen->second;
    if (seen != mSeen.end() && !isKnown && Files::Exists(path) && !KeepAsOtherVersion(name, before))
        return false;
    if (!Files::Write(path, bytes))
        return false;
    // A copy of the version just replaced can be left from a save that was cut off between copying
    // and writing. OtherVersions() hid it while it was the newest; now it would turn up as a
    // conflict, although this device has already seen it.
    if (isKnown)
        Files::Delete(OthersFolder(name) + before);             // who is killed after keeping it leaves it there, too
    // From here on this device's own save counts as seen, so its next save finds no stranger's
    // version.
    mSeen[name] = Checksum(path);
    return true;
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

void LocalCloudStorage::login(const std::string& module)
{
    // This has to be asked before SignIn() changes it. Whoever was signed in already gets the
    // answer here, while a fresh sign-in is left to the listener of the constructor; answering
    // both here would tell the module twice.
    const bool isKnown = PhoneAccount::IsSignedIn();
    if (!PhoneAccount::SignIn())
        Answer(module, kLoginFailed);
    else if (isKnown)
        Answer(module, kLogin);
}

void LocalCloudStorage::logout(const std::string& module)
{
    if (!PhoneAccount::IsSignedIn())
        Answer(module, kLogout);
    PhoneAccount::SignOut();
}

bool LocalCloudStorage::isCloudStorageAvailable(const std::string&) { return PhoneAccount::IsSignedIn() && Settings::Text("host.cloud", "") != "fail"; }

// A dialog of the system that only tells which there are.
void LocalCloudStorage::showSnapshots(const std::string& module, const std::string& title, bool, bool)
{
    std::string lines;
    for (const std::string& path : Files::List(Folder(), kEnding, false))
        if (const std::optional<Snapshot> snapshot = Read(path))
            lines += Format("{0}: {1}\n", path.substr(path.rfind('/') + 1), Date::FromUnix(snapshot->time / 1000).Format("dd.MM.yyyy HH:mm"));
    Window::Ask(title, lines, "OK", "");
    Answer(module, kPageClosed);
}

void LocalCloudStorage::loadSnapshots(const std::string& module, bool)
{
    if (!isCloudStorageAvailable(module))
        return Answer(module, kListFailed);
    MessageArguments names;
    for (const std::string& path : Files::List(Folder(), kEnding, false))
    {
        const size_t begin = path.rfind('/') + 1;
        // sizeof counts the closing zero of kEnding, and the + 1 makes up for it:
        // "a/slot1.snapshot" has 16 characters, begin is 2, and 16 - 2 - 10 + 1 leaves the 5 of
        // "slot1".
        const std::string name = path.substr(begin, path.size() - begin - sizeof(kEnding) + 1);
        if (const std::optional<Snapshot> snapshot = Read(path))
        {
            Describe(module, kSnapshot, { name }, *snapshot);
            names.Add(name);
        }
    }
    // The list holds just the names whose files could be read, each of them described beforehand.
    // An empty folder is still a success.
    Answer(module, kListed, names);
}

void LocalCloudStorage::openSnapshot(const std::string& module, const std::string& name, bool createIfMissing)
{
    if (!isCloudStorageAvailable(module) || PathOf(name).empty())
        return Answer(module, kOpenFailed, { name });
    std::optional<Snapshot> snapshot = Read(PathOf(name));
    std::vector<std::string> others = OtherVersions(name);
    // Nothing is no version to choose: it stands where a save was cut off.
    if ((snapshot ? snapshot->content.empty() : !Files::Exists(PathOf(name))) && !others.empty() && Files::Move(others.front(), PathOf(name)))
    {
        // The version that was moved into place is now the snapshot itself and must not be offered
        // as its own rival.
        snapshot = Read(PathOf(name));
        others.erase(others.begin());
    }
    const bool isNew = !snapshot;
    if (isNew)
    {
        // What is there but can't be read is left alone.
        snapshot = Snapshot{ "", 0, Now(), {} };
        if (!createIfMissing || Files::Exists(PathOf(name)) || !Write(name, *snapshot))
            return Answer(module, kOpenFailed, { name });
    }
    // Set after the move above, so that it belongs to the file that is described now. Without it a
    // later save couldn't tell whether another device came in between.
    mSeen[name] = Checksum(PathOf(name));
    Describe(module, kSnapshot, { name }, *snapshot);
    // One other version is offered at a time; further ones have their turn when the resolved
    // snapshot is opened again. One that can't be read doesn't stop the opening.
    const std::optional<Snapshot> other = others.empty() ? std::nullopt : Read(others.front());
    if (!other)
        return Answer(module, kOpened, { name, isNew ? "1" : "0" });

    // The conflict is called by the file name of the other version, which
    // resolveSnapshotConflict() uses to find it again.
    const std::string conflict = others.front().substr(others.front().rfind('/') + 1);
    Describe(module, kLocalVersion, { conflict, name }, *snapshot);
    Describe(module, kRemoteVersion, { conflict, name }, *other);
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
    // The other versions go first. If the snapshot went first and one of them stayed behind, the
    // next opening would move that one into its place and bring the deleted game back.
    const bool deleted = isCloudStorageAvailable(module) && Files::Exists(path)
        && std::ranges::all_of(Files::List(OthersFolder(name), "", false), &Files::Delete) && Files::Delete(path);
    Answer(module, deleted ? kDeleted : kDeleteFailed, { name });
}

void LocalCloudStorage::resolveSnapshotConflict(const std::string& module, const std::string& name, const std::string& conflict, const std::string& description, int64_t secondsPlayed, const Bytes& content)
{
    // The choice is written before the rejected version is deleted: if this stops halfway, the
    // question comes up again, but no version is gone. Should a third version have arrived
    // meanwhile, Write() puts it aside, and the opening at the end reports it as the next
    // conflict.
    if (!isCloudStorageAvailable(module) || !Write(name, { description, secondsPlayed, Now(), content }))
        return Answer(module, kOpenFailed, { name });
    for (const std::string& path : OtherVersions(name))
        if (path.ends_with("/" + conflict))
            Files::Delete(path);
    openSnapshot(module, name, false);
}
