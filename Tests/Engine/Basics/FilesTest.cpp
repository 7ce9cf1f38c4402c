/*
 * Exercises reading, writing, listing, moving and deleting files, and the preferences and settings
 * that are stored in them. Most tests make the disk state they need first, such as a folder where
 * a file should go, and then look at both the returned value and what is left on disk. Preferences
 * and settings are held in memory, so the tests call Reload to make them read their file again.
 * The last test stands outside the fixture and checks which folders Delete refuses to touch.
 */
#include "Engine/Core/Event.h"
#include "Engine/Core/Numbers.h"
#include "Tests/Engine/Basics/FullDisk.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <gtest/gtest-spi.h>

#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

class FilesTest : public TemporaryFolder
{
};

TEST_F(FilesTest, AFullDiskKeepsTheOldFile)
{
    const std::string path = Files::InternalFolder() + "/plm2_Manager.xml";
    ASSERT_TRUE(Files::WriteText(path, "old"));
    {
        // The limit holds only inside this block: 5000 bytes can't fit in 1000, so Write must
        // fail. It has to be lifted before "new" is written further down.
        const FullDisk disk(1000);
        EXPECT_FALSE(Files::Write(path, Bytes(5000)));
    }
    std::string text;
    EXPECT_TRUE(Files::ReadText(path, text));
    EXPECT_EQ(text, "old");
    // Exactly one file may be left, the old one. A half-written temporary file beside it would
    // make two.
    EXPECT_EQ(Files::List(Files::InternalFolder(), "", false).size(), 1u);        // no rests
    EXPECT_TRUE(Files::WriteText(path, "new"));
    EXPECT_TRUE(Files::ReadText(path, text));
    EXPECT_EQ(text, "new");
}

TEST_F(FilesTest, TellsWhyNothingCanBeWritten)
{
    std::string told;
    // The listener writes into a local variable, so it is removed before the test ends.
    const EventToken listener = Logging::OnLine().Add([&](const LogLine& line) { told += line.text + "\n"; });
    Files::MakeFolder(folder + "a");
    // Write("b") fails because a folder already has the name "b.tmp", which is where the new
    // content goes before it takes its final name.
    Files::MakeFolder(folder + "b.tmp");
    EXPECT_FALSE(Files::BeginWrite(folder + "a", {}));
    EXPECT_FALSE(Files::Write(folder + "b", {}));
    EXPECT_FALSE(Files::FinishWrite(folder + "missing"));
    Logging::OnLine().Remove(listener);
    // Splitting at a text that occurs twice gives three parts, so both blocked writes must have
    // told their reason.
    EXPECT_EQ(Text::Split(told, "Is a directory").size(), 3u) << told;
    EXPECT_TRUE(Text::Contains(told, "No such file")) << told;
}

TEST_F(FilesTest, ReadsWhatIsThere)
{
    // Starts with two bytes to show that a failed read empties the result and doesn't leave the
    // old content.
    Bytes bytes{ 1, 2 };
    EXPECT_FALSE(Files::Read(folder + "missing", bytes));
    EXPECT_TRUE(bytes.empty());
    EXPECT_FALSE(Files::Read(folder, bytes));

    Bytes large(100'000);
    for (size_t i = 0; i < large.size(); ++i)
        large[i] = static_cast<uint8_t>(i * 7);
    EXPECT_TRUE(Files::Write(folder + "large", large));
    EXPECT_TRUE(Files::Read(folder + "large", bytes));
    EXPECT_EQ(bytes, large);
    EXPECT_TRUE(Files::Write(folder + "empty", {}));
    EXPECT_TRUE(Files::Read(folder + "empty", bytes));
    EXPECT_TRUE(bytes.empty());
    EXPECT_TRUE(Files::Read("/proc/self/status", bytes));          // its size is unknown before
    EXPECT_GT(bytes.size(), 100u);

    // Opening a pipe that has no writer normally blocks, so Read has to refuse it without waiting,
    // or the test would hang here.
    mkfifo((folder + "pipe").c_str(), 0600);
    EXPECT_FALSE(Files::Read(folder + "pipe", bytes));
}

TEST_F(FilesTest, ListsByEnding)
{
    for (const char* name : { "b.xml", "a.xml", "c.txt", "sub/d.xml", "sub/sub/e.xml" })
        ASSERT_TRUE(Files::WriteText(folder + name, ""));
    // A folder doesn't count as a file, even when its name has the right ending.
    Files::MakeFolder(folder + "folder.xml");
    using Paths = std::vector<std::string>;
    // "b.xml" was written before "a.xml", so the expected order comes from sorting and not from
    // the time of creation.
    EXPECT_EQ(Files::List(folder, ".xml", false), (Paths{ folder + "a.xml", folder + "b.xml" }));
    EXPECT_EQ(Files::List(folder, ".xml", true), (Paths{ folder + "a.xml", folder + "b.xml", folder + "sub/d.xml", folder + "sub/sub/e.xml" }));
    EXPECT_EQ(Files::List(folder + "missing", "", true), Paths());
}

TEST_F(FilesTest, MovesAndDeletes)
{
    Files::WriteText(folder + "a", "1");
    Files::WriteText(folder + "b", "2");
    EXPECT_TRUE(Files::Move(folder + "a", folder + "b"));
    EXPECT_FALSE(Files::Exists(folder + "a"));
    // The source is gone after the first move. The second one must fail without harming the
    // target, which still reads "1" afterwards.
    EXPECT_FALSE(Files::Move(folder + "a", folder + "b"));
    std::string text;
    Files::ReadText(folder + "b", text);
    EXPECT_EQ(text, "1");
    EXPECT_TRUE(Files::Delete(folder + "b"));
    // A file that is already gone counts as deleted, so callers needn't ask first. A folder is
    // refused.
    EXPECT_TRUE(Files::Delete(folder + "b"));
    EXPECT_FALSE(Files::Delete(folder));
    EXPECT_FALSE(Files::WriteText(folder, "a folder is in the way"));
}

TEST_F(FilesTest, PreferencesSurviveARestart)
{
    EXPECT_FALSE(Preferences::HasKey("count"));
    Preferences::SetInt("count", -7);
    Preferences::SetText("name", "M\u00e4h \"1\"\n");
    Preferences::SetText("gone", "x");
    Preferences::DeleteKey("gone");
    // Drops what is in memory and reads the file again, as a new start would. Without it the
    // checks below would only see the values just set.
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("count", 1), -7);
    EXPECT_EQ(Preferences::GetText("name"), "M\u00e4h \"1\"\n");
    EXPECT_FALSE(Preferences::HasKey("gone"));
    // A value of the wrong kind gives the caller's default, here 3.
    EXPECT_EQ(Preferences::GetInt("name", 3), 3);
}

TEST_F(FilesTest, BrokenPreferencesAreKeptAside)
{
    const std::string path = Files::InternalFolder() + "preferences.json";
    Files::WriteText(path, "{ \"count\": 5, ");
    // "count" could still be made out in the broken text, but a file that doesn't parse as a whole
    // gives no values at all.
    EXPECT_EQ(Preferences::GetInt("count", 1), 1);
    // Storing a value writes a new file at the same path. The broken one must have been moved to
    // ".broken" by then, or its content would be lost.
    Preferences::SetInt("other", 2);
    std::string text;
    EXPECT_TRUE(Files::ReadText(path + ".broken", text));
    EXPECT_EQ(text, "{ \"count\": 5, ");
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("other"), 2);

    std::filesystem::remove(path);
    std::filesystem::create_symlink("/proc/self/mem", path);    // a file whose beginning nobody may read
    Preferences::Reload();
    Preferences::SetInt("other", 3);
    // Moving a link moves the link itself and not its target, so the name set aside must still be
    // a link.
    EXPECT_TRUE(std::filesystem::is_symlink(path + ".broken"));
}

TEST_F(FilesTest, SettingsCanBeOverridden)
{
    EXPECT_EQ(Settings::Text("host.videos", "simulate"), "simulate");
    Files::WriteText(folder + "settings.json", "{ \"host.videos\": \"fail\", \"port\": 80, \"sound\": false } // for the workshop");
    Settings::Reload();
    EXPECT_EQ(Settings::Text("host.videos", "simulate"), "fail");
    EXPECT_EQ(Settings::Int("port", 1), 80);
    EXPECT_FALSE(Settings::Flag("sound", true));

    // Kinds are converted on reading: the number 1 is given as the text "1", and the text "80" as
    // the number 80.
    Files::WriteText(folder + "settings.json", "{ \"host.dialog\": 1, \"port\": \"80\", \"sound\": \"true\" }");
    Settings::Reload();
    EXPECT_EQ(Settings::Text("host.dialog", ""), "1");
    EXPECT_EQ(Settings::Int("port", 1), 80);
    EXPECT_TRUE(Settings::Flag("sound", false));

    Settings::Override("port", "81");
    Settings::Override("sound", "true");
    // An empty override still counts as set. It must not fall through to the default "simulate".
    Settings::Override("host.videos", "");
    EXPECT_EQ(Settings::Int("port", 1), 81);
    EXPECT_TRUE(Settings::Flag("sound", false));
    EXPECT_EQ(Settings::Text("host.videos", "simulate"), "");
    // An override that isn't a number gives the caller's default 1, and not the 80 that the file
    // still holds.
    Settings::Override("port", "many");
    EXPECT_EQ(Settings::Int("port", 1), 1);
}

// Deleting what isn't there harms nobody, should it be allowed.
TEST(TestsOwnHome, KeepsTheUsersFoldersOutOfReach)
{
    // The home folder comes from the user database, so changing HOME doesn't move this path.
    const std::string users = std::string(getpwuid(getuid())->pw_dir) + "/.local/share/pellmoor2/files/a file of no game.xml";
    // Passes only if exactly one failure with this text is reported. It has to come from Delete
    // itself, which must also return false, since a failing EXPECT_FALSE would be a second one.
    EXPECT_NONFATAL_FAILURE(EXPECT_FALSE(Files::Delete(users)), "isn't its own");
    EXPECT_TRUE(Files::Delete(std::string(std::getenv("HOME")) + "/Pictures/missing.jpg"));
    EXPECT_TRUE(Files::Delete(Files::DataFolder() + "files/missing.xml"));
}
