// The saved game on its way through a snapshot, and what damaged and foreign ones can do to it: nothing.

#include "Scripts/CloudStorage/CloudSnapshot.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Formats.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <map>
#include <random>

namespace
{
using SavedFiles = std::map<std::string, Bytes>;

std::string Save(const std::string& content) { return "<pellmoor2>\r\n" + content + "</pellmoor2>\r\n"; }
// Wraps the content in the save's tags and encrypts it, so that a test can compare what it reads
// later with Save() of the same content.
void WriteSave(const std::string& name, const std::string& content)
{
    Files::Write(Files::InternalFolder() + name, SaveGameFiles::GetEncryptionKey()(ToBytes(Save(content))));
}
// A missing file gives an empty string. Save() can't give one, as it adds the tags, so a
// comparison with "" asks whether the file is absent.
std::string ReadSave(const std::string& name)
{
    Bytes bytes;
    return Files::Read(Files::InternalFolder() + name, bytes) ? ToText(SaveGameFiles::GetDecryptionKey()(bytes)) : "";
}

// The whole data folder, so that a file in the wrong place is noticed. Without the set before, which each exchange leaves.
SavedFiles AllFiles()
{
    SavedFiles files;
    // files[path] makes the entry before the file is read, so even one that can't be read shows up
    // in a comparison.
    for (const std::string& path : Files::List(Files::DataFolder(), "", true))
        if (!path.ends_with("last"))
            Files::Read(path, files[path]);
    return files;
}

// The lowest byte comes first: 300 becomes 44, 1, 0, 0.
void AddNumber(Bytes& bytes, uint32_t number)
{
    for (int shift = 0; shift < 32; shift += 8)
        bytes.push_back(static_cast<uint8_t>(number >> shift));
}
void AddText(Bytes& bytes, const std::string& text) { bytes.insert(bytes.end(), text.begin(), text.end()); }

using Entries = std::vector<std::pair<std::string, std::string>>;
// Builds by hand what a snapshot has packed inside: the number of files, the length of each entry,
// and then the entries, each with the length of its name, the name and the content. That way tests
// can make payloads which CreateSnapshot wouldn't.
Bytes Payload(const Entries& entries)
{
    Bytes payload;
    AddNumber(payload, static_cast<uint32_t>(entries.size()));
    // The length covers the 4 bytes of the name's length too. A name of 3 and a content of 5 give
    // 12, and a reader gets the content's length by subtracting: 12 - 4 - 3 = 5.
    for (const auto& [name, content] : entries)
        AddNumber(payload, static_cast<uint32_t>(4 + name.size() + content.size()));
    for (const auto& [name, content] : entries)
    {
        AddNumber(payload, static_cast<uint32_t>(name.size()));
        AddText(payload, name + content);
    }
    return payload;
}
// The summary stands in front, neither packed nor encrypted, so it can be read without touching
// the game. Its parts are the version, the time, the seconds played, sheep, gems, the device's
// name and the installation. The payload is packed before it is encrypted, since encrypted bytes
// hardly shrink.
Bytes Snapshot(const Bytes& payload, const std::string& summary = "2#638000000000000000#5400#7#12#Phone#id")
{
    Bytes snapshot;
    AddNumber(snapshot, static_cast<uint32_t>(summary.size()));
    AddText(snapshot, summary);
    const Bytes container = SaveGameFiles::GetEncryptionKey()(Formats::Bzip2Pack(payload));
    snapshot.insert(snapshot.end(), container.begin(), container.end());
    return snapshot;
}

// A snapshot can be turned down by the return value or by a FormatError, and the tests take both
// as a refusal. Another exception still fails the test, because damage must not surface in any
// other way.
bool Restore(const Bytes& snapshot)
{
    try
    {
        return CloudSnapshot::RestoreSnapshot(snapshot);
    }
    catch (const FormatError&)
    {
        return false;
    }
}

// Some bytes changed, some cut out, sometimes the end missing.
Bytes Mutated(Bytes bytes, std::mt19937& random)
{
    // The size is asked anew for each change, as the ones before may have shortened the bytes. It
    // must not be 0 here, which the loop's condition sees to.
    const auto place = [&] { return random() % bytes.size(); };
    for (size_t changes = 1 + random() % 4; changes > 0 && !bytes.empty(); --changes)
        switch (random() % 4)
        {
        case 0: bytes[place()] = static_cast<uint8_t>(random()); break;
        case 1: bytes[place()] ^= static_cast<uint8_t>(1 << random() % 8); break;
        case 2: bytes.erase(bytes.begin() + static_cast<long>(place())); break;
        // Once in 20 times the end is cut off at a random place. Otherwise the size stays as it is
        // and this change does nothing, so that most results keep their end.
        case 3: bytes.resize(random() % 20 ? bytes.size() : place()); break;
        }
    return bytes;
}
}

// The game here has three files that travel, and plm2_Local.xml, which belongs to the device and
// has to come through a restore unchanged.
class CloudSnapshotTest : public TemporaryFolder
{
protected:
    CloudSnapshotTest()
    {
        WriteSave("plm2_Manager.xml", "manager");
        WriteSave("plm2_GlobalObjects.xml", std::string(3000, 'g'));
        WriteSave("plm2_SpecificObjects_kFarm.xml", "farm");
        WriteSave("plm2_Local.xml", "this device");
    }
};

TEST_F(CloudSnapshotTest, BringsTheGameToAnotherDevice)
{
    // Leftovers that mustn't travel. CloudSave.xml is even gone after packing, and the other one
    // would show in the number of files at the end.
    for (const char* name : { "plm2_Manager_tmp.xml", "CloudSave.xml" })
        WriteSave(name, "rest");
    // The # in the device's name would split the summary in the wrong place, so it arrives as a
    // space: "Box 2".
    SnapshotData summary{ .timestamp = 638000000000000000, .secondsPlayed = 5400, .sheep = 7, .gems = 12, .deviceName = "Box#2", .installationID = "id" };
    const Bytes snapshot = CloudSnapshot::CreateSnapshot(summary);
    EXPECT_FALSE(Files::Exists(Files::InternalFolder() + "CloudSave.xml"));

    // From here on the data folder is another one, with a different game in it. The snapshot is
    // all that comes over from the first.
    const OwnDataFolder otherDevice;
    WriteSave("plm2_Manager.xml", "other");
    WriteSave("plm2_SpecificObjects_kWinter.xml", "other");
    WriteSave("plm2_SpecificObjects_kWinter (copy).xml", "other");
    WriteSave("plm2_Local.xml", "other device");
    CloudSnapshot::RestoreSnapshot(snapshot);
    EXPECT_EQ(ReadSave("plm2_Manager.xml"), Save("manager"));
    EXPECT_EQ(ReadSave("plm2_GlobalObjects.xml"), Save(std::string(3000, 'g')));
    EXPECT_EQ(ReadSave("plm2_SpecificObjects_kFarm.xml"), Save("farm"));
    EXPECT_EQ(ReadSave("plm2_Local.xml"), Save("other device"));
    // The snapshot has no winter land. The one that's here belongs to another game and would not
    // fit the restored manager, so it is emptied rather than kept.
    EXPECT_EQ(ReadSave("plm2_SpecificObjects_kWinter.xml"), Save("")) << "it begins anew";
    EXPECT_EQ(ReadSave("plm2_SpecificObjects_kWinter (copy).xml"), Save("other")) << "it's the player's own";
    // The manager, the global objects, the farm, the local file, the winter land and its copy.
    EXPECT_EQ(AllFiles().size(), 6u) << "and nothing else";

    const SnapshotData read = CloudSnapshot::GetSnapshotData(snapshot);
    const SnapshotData::Texts texts = read.GetString();
    // 5400 seconds are an hour and a half. The time counts steps of 100 nanoseconds from the year
    // 1, of which 638000000000000000 end on 28 September 2022.
    EXPECT_EQ(Text::Join({ texts.date, texts.playTime, texts.sheep, texts.gems, texts.deviceName, read.installationID }, "|"), "28.09.2022|01:30|7|12|Box 2|id");
}

// Copies that the player keeps in a folder of their own travel along, but replace none.
TEST_F(CloudSnapshotTest, OtherFilesWaitUntilTheGameHolds)
{
    const std::string copy = "copy/plm2_Manager.xml";
    WriteSave(copy, "copy");
    const Bytes snapshot = CloudSnapshot::CreateSnapshot({ .deviceName = "Phone" });
    Files::Delete(Files::InternalFolder() + copy);
    // A folder with this name makes the restore fail. The copy must then still be missing, since
    // other files are put in place only after the game itself has been.
    const std::string inTheWay = Files::InternalFolder() + "plm2_saved";
    Files::MakeFolder(inTheWay);
    EXPECT_FALSE(Restore(snapshot));
    EXPECT_EQ(ReadSave(copy), "");
    // This removes a folder only when it's empty and throws otherwise, so it also shows that the
    // failed restore left nothing inside.
    std::filesystem::remove(inTheWay);
    EXPECT_TRUE(Restore(snapshot));
    EXPECT_EQ(ReadSave(copy), Save("copy"));
    // The player's copy has changed since the snapshot was made. The one that's here wins, and as
    // nothing was replaced there's no ".last" beside it.
    WriteSave(copy, "another copy");
    EXPECT_TRUE(Restore(snapshot));
    EXPECT_EQ(ReadSave(copy), Save("another copy"));
    EXPECT_FALSE(Files::Exists(Files::InternalFolder() + copy + ".last"));
}

// The old versions that a file synchroniser keeps, a name that's refused, a copy that's damaged, more than a device takes.
TEST_F(CloudSnapshotTest, OtherFilesDontKeepTheGameFromTravelling)
{
    for (const char* name : { ".versions/plm2_Manager.xml", "plm2_Manager 12:30.xml" })
        WriteSave(name, "copy");
    EXPECT_TRUE(Restore(CloudSnapshot::CreateSnapshot({ .deviceName = "Phone" })));
    Files::WriteText(Files::InternalFolder() + "copy/plm2_Manager.xml", "damaged");
    EXPECT_TRUE(Restore(CloudSnapshot::CreateSnapshot({ .deviceName = "Phone" })));
    // Nine files of 8 MiB make 72 MiB. Spaces pack into almost nothing, so it's the unpacked size
    // that has to be watched, and the surplus left out without giving up the game.
    for (int i = 0; i < 9; ++i)
        Files::WriteText(Files::InternalFolder() + Format("copy/{0}.xml", i), Save(std::string(8 << 20, ' ')));
    EXPECT_TRUE(Restore(CloudSnapshot::CreateSnapshot({ .deviceName = "Phone" })));
}

// The other device would take it for damage of its own, and go back to the game before.
TEST_F(CloudSnapshotTest, ADamagedLandStaysBehind)
{
    // One that's no save at all, and one that begins like a save but breaks off. Neither is
    // packed, so the land is missing from the snapshot and begins anew.
    for (const char* land : { "damaged", "<pellmoor2><Tree_Game" })
    {
        Files::WriteText(Files::InternalFolder() + "plm2_SpecificObjects_kFarm.xml", land);
        EXPECT_TRUE(Restore(CloudSnapshot::CreateSnapshot({ .deviceName = "Phone" }))) << land;
        EXPECT_EQ(ReadSave("plm2_SpecificObjects_kFarm.xml"), Save("")) << land;
    }
    WriteSave("plm2_SpecificObjects_kFarm.xml", "farm");
    // Here the damaged land is in the snapshot, so the restoring side has to notice it. The good
    // farm written before shows that it is really replaced by an empty one.
    EXPECT_TRUE(Restore(Snapshot(Payload({ { "plm2_Manager.xml", Save("new") }, { "plm2_SpecificObjects_kFarm.xml", "<pellmoor2><Tree_Game" } }))));
    EXPECT_EQ(ReadSave("plm2_SpecificObjects_kFarm.xml"), Save("")) << "from an older game, which took it along";
}

TEST_F(CloudSnapshotTest, SummariesAreReadAsFarAsTheyGo)
{
    // Parts that are missing, aren't numbers or don't fit become 0 or empty, and the parts behind
    // them are still read: -3 sheep give 0, and so do 4294967296 gems, one more than 32 bits hold.
    const struct
    {
        const char* summary;
        const char* expected;
    } cases[] = {
        { "", "0|0|0|0||" },
        { "2#1#59#3#4#Phone#id", "1|59|3|4|Phone|id" },
        { "2#x##-3#4294967296#Phone#id", "0|0|0|0|Phone|id" },
        { "9#9223372036854775807#1#2", "0|1|2|0||" },
    };
    for (const auto& c : cases)
    {
        // There's no game behind the summary, and reading it must not depend on one.
        const SnapshotData data = CloudSnapshot::GetSnapshotData(Snapshot({}, c.summary));
        EXPECT_EQ(Format("{0}|{1}|{2}|{3}|{4}|{5}", data.timestamp, data.secondsPlayed, data.sheep, data.gems, data.deviceName, data.installationID), c.expected) << c.summary;
        // The texts aren't compared. It only has to get through with odd values, such as a time of
        // 0.
        data.GetString();
    }
    // No bytes, a summary of length 0, and one that claims 4294967295 characters but has two: the
    // length has to be checked against what is there.
    for (const Bytes& damaged : { Bytes(), Bytes{ 0, 0, 0, 0 }, Bytes{ 255, 255, 255, 255, '2', '#' } })
        EXPECT_EQ(CloudSnapshot::GetSnapshotData(damaged).deviceName, "");
}

TEST_F(CloudSnapshotTest, WhatIsNoGameOfThisPlayerIsRefused)
{
    // Adds the manager, without which a snapshot is refused anyway, so that the other entry alone
    // decides the case.
    const auto game = [](Entries more, const std::string& manager = "plm2_Manager.xml") { return more.emplace_back(manager, Save("new")), Payload(more); };
    const struct
    {
        const char* why;
        Bytes snapshot;
        bool isTaken;
    } cases[] = {
        { "as it should be", Snapshot(game({})), true },
        { "older names", Snapshot(game({}, "/plm2_Manager.xml")), true },
        { "a newer version", Snapshot(game({}), "3#1#1#1#1#Phone#id"), true },
        { "no version", Snapshot(game({}), "hello"), true },
        { "no files", Snapshot(Payload({})), false },
        { "no manager", Snapshot(Payload({ { "plm2_GlobalObjects.xml", Save("new") } })), false },
        { "no save", Snapshot(game({ { "plm2_GlobalObjects.xml", "holiday pictures" } })), false },
        { "out of the folder", Snapshot(game({ { "../outside.xml", Save("new") } })), false },
        { "out of the folder by a detour", Snapshot(game({ { "a/../../outside.xml", Save("new") } })), false },
        { "anywhere", Snapshot(game({ { "/tmp/outside.xml", Save("new") } })), false },
        { "another kind of file", Snapshot(game({ { "settings.json", Save("new") } })), false },
        { "two names in one", Snapshot(game({ { "a\n- plm2_Local.xml", Save("new") } })), false },
        { "what stays on the device", Snapshot(game({ { "plm2_Local.xml", Save("new") } })), true },
        { "a container of another program", ToBytes("PK\3\4 and so on, for quite a while"), false },
        { "an empty one", {}, false },
    };
    for (const auto& c : cases)
    {
        const SavedFiles before = AllFiles();
        EXPECT_EQ(Restore(c.snapshot), c.isTaken) << c.why;
        // A refusal has to come before the first file is written: the folder must be the same byte
        // for byte.
        if (!c.isTaken)
            EXPECT_EQ(AllFiles(), before) << c.why;
        EXPECT_EQ(ReadSave("plm2_Local.xml"), Save("this device")) << c.why;
        // The next case begins with the old manager again, whatever this one wrote.
        WriteSave("plm2_Manager.xml", "manager");
    }
}

TEST_F(CloudSnapshotTest, DamagedOnesChangeNothing)
{
    const Bytes whole = CloudSnapshot::CreateSnapshot({ .deviceName = "Phone", .installationID = "id" });
    const SavedFiles before = AllFiles();
    const Bytes payload = Payload({ { "plm2_Manager.xml", Save("new") }, { "plm2_GlobalObjects.xml", Save("new") }, { "sub/plm2_More.xml", Save("new") } });
    // What each path has to begin with after a restore. A file that got out of this folder fails
    // the check below.
    const std::string outside = Files::DataFolder() + "files/";
    // The fixed seed gives the same damage in each run, so that a failure can be repeated.
    std::mt19937 random(7);
    int refused = 0;
    for (int i = 0; i < 1000; ++i)
    {
        // What it returns doesn't matter, only that damage doesn't make it throw.
        CloudSnapshot::GetSnapshotData(Mutated(whole, random));
        // Only the summary can be another one without anybody noticing: then the game is still the same.
        refused += !Restore(Mutated(whole, random));
        const SavedFiles after = AllFiles();
        ASSERT_EQ(after, before) << i;

        // Packed and encrypted as it should be, but wrong inside.
        Restore(Snapshot(Mutated(payload, random)));
        // The damage lies within a sound container, so it gets past decrypting and unpacking to
        // the reading of lengths and names. Such a snapshot may be taken, for a changed letter in
        // a save can go unnoticed. So only the places of the files are checked, and that the local
        // one is untouched.
        for (const auto& [path, bytes] : AllFiles())
            ASSERT_TRUE(path.starts_with(outside)) << path;
        ASSERT_EQ(ReadSave("plm2_Local.xml"), Save("this device"));
        // The restore may have changed files or added some. Without this clean start the next
        // round's comparison would fail for a snapshot that was rightly refused.
        for (const std::string& path : Files::List(Files::DataFolder(), "", true))
            Files::Delete(path);
        for (const auto& [path, bytes] : before)
            Files::Write(path, bytes);
    }
    // Checks the test itself: if the damage seldom did any harm, the rounds above would prove
    // little.
    EXPECT_GT(refused, 500);
}

TEST_F(CloudSnapshotTest, AGameThatCannotBeReadIsNotPacked)
{
    // Nothing packed and a FormatError both mean that no snapshot comes out of it.
    const auto packs = [] {
        try
        {
            return CloudSnapshot::CompressSavegame().size() > 0;
        }
        catch (const FormatError&)
        {
            return false;
        }
    };
    EXPECT_TRUE(packs());
    Files::WriteText(Files::InternalFolder() + "plm2_GlobalObjects.xml", Save("plain, because somebody switched encryption off"));
    EXPECT_TRUE(packs());
    Files::WriteText(Files::InternalFolder() + "plm2_GlobalObjects.xml", "damaged");
    EXPECT_FALSE(packs());
    Files::Delete(Files::InternalFolder() + "plm2_GlobalObjects.xml");
    Files::Delete(Files::InternalFolder() + "plm2_Manager.xml");
    // The farm and the local file are still there, but they make no game without these two.
    EXPECT_FALSE(packs()) << "nothing must not replace a good copy";
}
