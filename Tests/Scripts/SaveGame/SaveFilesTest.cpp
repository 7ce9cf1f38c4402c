/*
 * Checks how save files are named, encrypted, exchanged as a set and rescued, on real files in a
 * temporary folder. WriteSet gives the four groups the same content, so a set torn between two
 * saves shows up as "mixed". The tests of interruption do their work in a forked child, which is
 * killed or refused at a chosen step, while the parent looks at what is left on the disk. Files at
 * their final places count only after FinishInterrupted, which completes an exchange that was cut
 * off. The later tests put folders, permissions or sheer size in the way.
 */
#include "Engine/Files/Formats.h"
#include "Engine/Files/WriteGuard.h"
#include "Scripts/General/DevicePrefs.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SaveGameRescue.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <algorithm>
#include <csignal>
#include <filesystem>
#include <random>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

class SaveFiles : public TemporaryFolder
{
protected:
    // The flags are static and outlive a test. The base class has already set up the empty folder
    // here, so this reload drops what the test before has left.
    SaveFiles() { DevicePrefs::Reload(); }
    ~SaveFiles() override { DevicePrefs::Reload(); }

    // With true the path inside is returned even if no file is there yet; with false the lookup
    // may answer with another place.
    static std::string Internal(const std::string& group) { return SaveGameFiles::GetFilePath(group, true); }
    pid_t ForkWithTwoSaves(bool isLater) const;
};

TEST_F(SaveFiles, AreReadFromTheExternalFolderOnlyWhenMissingInside)
{
    EXPECT_EQ(Internal("Manager"), folder + "files//plm2_Manager.xml");
    EXPECT_EQ(SaveGameFiles::GetFilePath("Manager", false), folder + "external//plm2_Manager.xml");
    Files::WriteText(Internal("Manager"), "inside");
    EXPECT_EQ(SaveGameFiles::GetFilePath("Manager", false), Internal("Manager"));
    EXPECT_EQ(SaveGameFiles::GetFileNameForSpecificObject(Environments::kWinter), "SpecificObjects_kWinter");
}

// Files of the published cipher: DES-CBC with these keys, as any other program computes it.
TEST_F(SaveFiles, AreEncryptedLikeAlways)
{
    // DES works on blocks of 8 bytes, so these 27 bytes are padded to 32. Decrypting has to drop
    // the 5 bytes of padding again to give the same text.
    const Bytes cipher = SaveGameFiles::GetEncryptionKey()(ToBytes("<pellmoor2>\r\n</pellmoor2>\r\n"));
    EXPECT_EQ(Formats::Base64(cipher), "1dXcRenZzYxPokmiVA0IL4K1J1iPXiMn46vMpur/M6Y=");
    EXPECT_EQ(ToText(SaveGameFiles::GetDecryptionKey()(cipher)), "<pellmoor2>\r\n</pellmoor2>\r\n");
}

TEST_F(SaveFiles, FlagsOfTheDeviceOutliveTheProgram)
{
    EXPECT_FALSE(DevicePrefs::GetBool("SuccessfullyLoaded", false));
    DevicePrefs::SetBool("SuccessfullyLoaded", false);
    DevicePrefs::Save();
    DevicePrefs::Reload();
    // Asked with the opposite default, so the false can only come from the file.
    EXPECT_FALSE(DevicePrefs::GetBool("SuccessfullyLoaded", true));
    Bytes bytes;
    Files::Read(Internal("DevicePrefs"), bytes);
    EXPECT_EQ(ToText(SaveGameFiles::GetDecryptionKey()(bytes)), "SuccessfullyLoaded|||False");
}

TEST_F(SaveFiles, FlagsSurviveADamagedFile)
{
    // Case and blanks at the end don't matter, a line without a value is skipped, "yes" is no
    // value and gives the default, and of two lines with the same name the first one counts.
    const struct { const char* content; bool first; } cases[] = { { "a|||true \nb\nc|||False", true }, { "a|||yes", false }, { "a|||True\na|||False", true } };
    for (const auto& c : cases)
    {
        Files::Write(Internal("DevicePrefs"), SaveGameFiles::GetEncryptionKey()(ToBytes(c.content)));
        DevicePrefs::Reload();
        EXPECT_EQ(DevicePrefs::GetBool("a", false), c.first) << c.content;
        DevicePrefs::SetBool("b", true);
        EXPECT_TRUE(DevicePrefs::GetBool("b", false)) << "what was set is not read over";
    }
    // What can't be decrypted must not stop Reload or Save; afterwards "a" gives the default that
    // is passed.
    Files::WriteText(Internal("DevicePrefs"), "not encrypted");
    DevicePrefs::Reload();
    DevicePrefs::Save();
    DevicePrefs::Reload();
    EXPECT_TRUE(DevicePrefs::GetBool("a", true));
}

namespace
{
constexpr const char* kGroups[] = { "Manager", "GlobalObjects", "SpecificObjects_kFarm", "Local" };

// False means that the new set was not accepted as a whole.
bool WriteSet(const std::string& content)
{
    SaveFileSet set;
    for (const char* group : kGroups)
        set.Add(SaveGameFiles::GetFilePath(group, true), ToBytes(content));
    return set.Replace();
}

std::string Content(const char* group)
{
    std::string text;
    Files::ReadText(SaveGameFiles::GetFilePath(group, true), text);
    return text;
}

std::string ContentOfAll()                      // "mixed" when it isn't the same
{
    // Comparing each with the first is enough: if all equal "Manager", they equal each other.
    const std::string manager = Content("Manager");
    return std::ranges::all_of(kGroups, [&](const char* group) { return Content(group) == manager; }) ? manager : "mixed";
}

std::string Found(const char* group)            // by the game
{
    // Uses the lookup of the game, which also finds a set that isn't in its final place yet.
    // Content looks at the final place only.
    std::string text;
    Files::ReadText(SaveGameFiles::GetFilePath(group, false), text);
    return text;
}

// A program that saves without end, killed after that time.
void KillWhileSaving(int generation, unsigned microseconds)
{
    // The child sends a byte after each complete save. The parent waits for the first one, so
    // there is a whole set on the disk before the time to the kill starts.
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t child = fork();
    // Only the child enters the loop. Each save is 2000 times one letter, the next letter each
    // time: generation 27 starts with 'b', as 27 % 26 is 1.
    while (child == 0 && WriteSet(std::string(2000, static_cast<char>('a' + generation++ % 26))))
        if (write(ready[1], "!", 1) != 1)
            _exit(1);
    char saved;
    ASSERT_EQ(read(ready[0], &saved, 1), 1);
    usleep(microseconds);
    kill(child, SIGKILL);
    // The child must be gone before the files are looked at, or it could still be changing them.
    waitpid(child, nullptr, 0);
    close(ready[0]);
    close(ready[1]);
}
}

TEST_F(SaveFiles, AreAllOldOrAllNewWhereverTheProgramIsKilled)
{
    // A fixed seed gives the same delays in every run, each below 8 milliseconds. Where they hit
    // still depends on the machine.
    std::mt19937 random(4);
    for (int kills = 0; kills < 100; ++kills)
    {
        KillWhileSaving(kills, random() % 8000);
        SaveFileSet::FinishInterrupted();
        const std::string manager = Content("Manager");
        // Equal files alone would not do: four files cut short in the same way would be equal,
        // too.
        ASSERT_EQ(manager.size(), 2000);
        for (const char* group : kGroups)
            ASSERT_EQ(Content(group), manager) << group << " after kill " << kills;
    }
}

// A program beside this one, with an "older" game and the "oldest" to go back to.
pid_t SaveFiles::ForkWithTwoSaves(bool isLater) const
{
    // Every round starts from the same two sets, whatever the round before has left.
    std::filesystem::remove_all(Files::InternalFolder());
    WriteSet("oldest");
    WriteSet("older");
    if (isLater)
        data.Age();
    return fork();
}

// Killed before its first step, its second, and so on: whatever it writes, moves and deletes. So is the game to go back to,
// which stays when the newest two have followed each other within seconds: a power cut may take both.
TEST_F(SaveFiles, AreAllOldOrAllNewWhicheverStepIsTheLast)
{
    // An outcome reads "the game found<the game to go back to". When the older sets have aged,
    // saving "new" makes "older" the one to go back to; otherwise "oldest" stays. In the third row
    // "newest" follows "new" at once, so "older" stays behind both.
    const struct { void (*work)(); bool isLater; std::string outcomes; } cases[] = {
        { [] { WriteSet("new"); }, true, "older<oldest new<older" },
        { [] { WriteSet("new"); }, false, "older<oldest new<oldest" },
        { [] { WriteSet("new"), WriteSet("newest"); }, true, "older<oldest new<older newest<older" },
        { [] { SaveFileSet::GoBack(); }, false, "older<oldest oldest<oldest" },
    };
    for (const auto& [work, isLater, outcomes] : cases)
    {
        std::string seen;
        // Each round allows one step more. A child killed by the signal leaves SIGKILL as its
        // status; the first one that gets through all its steps leaves 0 and ends the loop.
        for (int steps = 0, status = SIGKILL; status == SIGKILL; ++steps)
        {
            const pid_t child = ForkWithTwoSaves(isLater);
            if (child == 0)
            {
                // Asked before each step. With steps at 2 two calls pass and the third raises the
                // signal, so that step is not done.
                WriteGuard::Set([left = steps](const std::string&) mutable { return left-- > 0 || raise(SIGKILL) == 0; });
                work();
                // Leaves without destructors or the rest of the tests, which would otherwise run
                // in the child as well and clear the folder that the parent still needs.
                _exit(0);
            }
            waitpid(child, &status, 0);
            EXPECT_TRUE(SaveFileSet::FinishInterrupted());
            const std::string newest = ContentOfAll();
            SaveFileSet::GoBack();
            // Only a change is noted, so many steps with the same outcome make one entry, and a
            // fall back to an earlier outcome would appear as one more.
            if (const std::string both = newest + "<" + ContentOfAll(); !seen.ends_with(both))
                seen += (seen.empty() ? "" : " ") + both;
        }
        EXPECT_EQ(seen, outcomes);
    }
}

// A disk that the system makes read-only in the middle: before the first step, the second, and so on.
TEST_F(SaveFiles, AreAllOldOrAllNewWhicheverStepIsTheFirstRefused)
{
    enum { kAllowed, kRefused, kMixed };
    for (const bool isLater : { false, true })
        for (int steps = 0, result = kRefused; result == kRefused; ++steps)
        {
            const pid_t child = ForkWithTwoSaves(isLater);
            if (child == 0)
            {
                bool isRefused = false;
                // Unlike the kill, the program goes on: this step and all later ones are refused,
                // and the game must still find one set.
                WriteGuard::Set([&, left = steps](const std::string&) mutable { return !(isRefused = left-- <= 0); });
                WriteSet("new");
                const std::string manager = Found("Manager");
                // "oldest" counts as mixed even if all four agree, as a failed save must not throw
                // the game back behind "older".
                const bool isMixed = manager == "oldest" || std::ranges::any_of(kGroups, [&](const char* group) { return Found(group) != manager; });
                _exit(isMixed ? kMixed : isRefused ? kRefused : kAllowed);
            }
            int status = 0;
            waitpid(child, &status, 0);
            // The exit code carries the result. The loop ends when no step was refused any more,
            // or at the first mixed set.
            result = WEXITSTATUS(status);
            EXPECT_NE(result, kMixed) << "after " << steps << " steps";
            EXPECT_TRUE(SaveFileSet::FinishInterrupted());
            const std::string newest = ContentOfAll();
            EXPECT_NE(newest, "mixed") << "at the next start after " << steps << " steps";
            SaveFileSet::GoBack();
            // Only a finished "new" over aged sets moves "older" to the back. If "newest" is still
            // "older", or the saves were close together, "oldest" is behind it.
            EXPECT_EQ(ContentOfAll(), isLater && newest == "new" ? "older" : "oldest") << "after " << steps << " steps";
        }
}

// The moment between two of the renames, as older games left it: a list says which files belong together.
TEST_F(SaveFiles, AnInterruptedExchangeIsFinished)
{
    WriteSet("old");
    const std::string& inside = Files::InternalFolder();
    Files::WriteText(inside + "plm2_Manager.xml", "new");
    Files::WriteText(inside + "plm2_Local.xml.new", "new");
    // Manager is already exchanged, Local still waits as ".new". The entry that leads out of the
    // folder must not keep the rest from being finished, and GlobalObjects, which isn't listed,
    // stays old.
    Files::WriteText(inside + "plm2_saved", "plm2_Manager.xml\nplm2_Local.xml\n../escape");
    SaveFileSet::FinishInterrupted();
    EXPECT_EQ(Content("Local"), "new");
    EXPECT_EQ(Content("GlobalObjects"), "old");
    EXPECT_FALSE(Files::Exists(inside + "plm2_saved"));
}

TEST_F(SaveFiles, StayWhenTheDiskRefuses)
{
    WriteSet("old");
    // A folder with the name of a file blocks it: first one of the new files, then the list that
    // declares them complete.
    for (const char* name : { "plm2_GlobalObjects.xml.new", "plm2_saved" })
    {
        Files::MakeFolder(Files::InternalFolder() + name);              // nothing can be written there now
        EXPECT_FALSE(WriteSet("new")) << name;
        for (const char* group : kGroups)
            EXPECT_EQ(Content(group), "old") << name;
        EXPECT_FALSE(Files::Exists(Files::InternalFolder() + "plm2_Local.xml.new")) << "it would take up room";
        std::filesystem::remove(Files::InternalFolder() + name);
    }
    EXPECT_TRUE(WriteSet("new"));
}

// Wherever it happens: they are read where they are, and the next ones wait until these are in place.
TEST_F(SaveFiles, HoldThoughOneCantBeMovedYet)
{
    WriteSet("oldest");
    WriteSet("old");
    for (const char* group : kGroups)
    {
        // With a folder here, the present file of this group can't be moved out of the way. The
        // file with that name has to go first, or the folder could not be made.
        const std::string inTheWay = Internal(group) + ".last";
        Files::Delete(inTheWay);
        Files::MakeFolder(inTheWay);
        EXPECT_TRUE(WriteSet("new")) << group;
        // "new" was accepted and is still waiting to be moved, so another set has to be refused
        // until that is done.
        EXPECT_FALSE(WriteSet("newer")) << group;
        for (const char* other : kGroups)
            EXPECT_EQ(Found(other), "new") << group;
        std::filesystem::remove(inTheWay);
        EXPECT_TRUE(WriteSet("old"));
    }
}

// A disk that has become read-only: the game is read from the set before, and nothing is saved over it.
TEST_F(SaveFiles, AreReadFromTheSetBeforeWhileNothingCanBeMoved)
{
    WriteSet("good");
    WriteSet("damaged");
    // Blocks the name that GoBack needs, so the files stay where they are and only the lookup can
    // lead to the earlier set.
    const std::string inTheWay = Files::InternalFolder() + "plm2_back";
    Files::MakeFolder(inTheWay);
    SaveFileSet::GoBack();
    for (const char* group : kGroups)
        EXPECT_EQ(Found(group), "good") << group;
    EXPECT_FALSE(WriteSet("new"));
    EXPECT_EQ(Found("Manager"), "good");
    std::filesystem::remove(inTheWay);
    EXPECT_TRUE(WriteSet("new"));
    EXPECT_EQ(Found("Manager"), "new");
    // The set left behind by going back is not kept as an earlier one: behind "new" comes "good",
    // not "damaged".
    SaveFileSet::GoBack();
    EXPECT_EQ(Found("Manager"), "good");
}

// Beside his game or in a folder of its own.
TEST_F(SaveFiles, ThatThePlayerHasCopiedStayAsTheyAre)
{
    WriteSet("old");
    std::vector<std::string> copies;
    // Two names with three endings make six files that look much like those of the game. Each
    // holds its own path, so an exchange among them would show as well.
    for (const char* name : { "copy/plm2_Manager.xml", "plm2_Manager (copy).xml" })
        for (const char* ending : { "", ".last", ".new" })
            copies.push_back(Files::InternalFolder() + name + ending);
    for (const std::string& path : copies)
        Files::WriteText(path, path);
    WriteSet("new");
    SaveFileSet::GoBack();
    for (const std::string& path : copies)
    {
        std::string text;
        EXPECT_TRUE(Files::ReadText(path, text) && text == path) << path;
    }
}

// As after a start as another user.
TEST_F(SaveFiles, ThatMayNotBeReadAreLeftAlone)
{
    // The second save provides an earlier set, so the rescue could go back. For files that are
    // merely locked it must not.
    for (int i = 0; i < 2; ++i)
        WriteSet("<pellmoor2></pellmoor2>");
    chmod(folder.c_str(), 0777);
    const auto run = [] {
        const uid_t user = geteuid();
        // Permissions don't bind root, so the run changes to another user and back. If either
        // change fails it returns kDamaged, which no check below accepts.
        if (user == 0 && seteuid(65534) != 0)               // who may read everything
            return SaveGameRescue::Result::kDamaged;
        const SaveGameRescue::Result result = SaveGameRescue::Run();
        return seteuid(user) == 0 ? result : SaveGameRescue::Result::kDamaged;
    };
    EXPECT_EQ(run(), SaveGameRescue::Result::kWhole);
    for (const char* group : kGroups)
    {
        chmod(Internal(group).c_str(), 0);
        EXPECT_EQ(run(), SaveGameRescue::Result::kLocked) << group;
        chmod(Internal(group).c_str(), 0644);
    }
    // No rights at all, then entering without listing, then listing without entering.
    for (const mode_t mode : { 0, 0300, 0400 })
    {
        chmod(Files::InternalFolder().c_str(), mode);
        EXPECT_EQ(run(), SaveGameRescue::Result::kLocked) << "the folder: " << mode;
    }
    chmod(Files::InternalFolder().c_str(), 0755);
}

TEST_F(SaveFiles, OfGigabytesAreMovedAside)
{
    for (int i = 0; i < 2; ++i)
        WriteSet("<pellmoor2></pellmoor2>");
    // 2,147,483,648 bytes, one more than a signed 32-bit number holds. The file is lengthened
    // without writing that much.
    constexpr uintmax_t kSize = 2ull << 30;
    std::filesystem::resize_file(Internal("Manager"), kSize);
    EXPECT_EQ(SaveGameRescue::Run(), SaveGameRescue::Result::kEarlier);
    EXPECT_EQ(Content("Manager"), "<pellmoor2></pellmoor2>");
    // The huge file is kept in full under another name, while the earlier set takes its place.
    EXPECT_EQ(std::filesystem::file_size(Internal("Manager") + ".damaged"), kSize);
}
