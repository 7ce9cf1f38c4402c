// Snapshots: what the game asks of the service, and what it hears.

#include "CloudStorageManager/CloudStorageManager.h"
#include "Engine/Core/Log.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/Services/Listener.h"
#include "Tests/Services/TestModule.h"

using kzutil::CloudStorageManager;

namespace
{
// Stands in for a cloud service and writes requests down as text, so a test sees which of them got
// through the manager. Answers don't come from here; the fixture sends them.
class TestCloud : public kzinternal::CloudStorageConnector
{
public:
    using CloudStorageConnector::CloudStorageConnector;
    bool Create() override { return true; }
    void Init() override {}
    void Dispose() override {}
    void OpenSnapshot(Name name, bool create) override { calls.push_back("open " + name + (create ? " or make it" : "")); }
    void SaveSnapshot(Name name, const std::string& description, int64_t seconds, const Bytes& data) override
    {
        calls.push_back(Format("save {0} {1} {2} {3}", name, description, seconds, data.size()));
    }
    void ResolveSnapshotConflict(const Snapshot& snapshot) override { calls.push_back("resolve " + snapshot->ConflictData->ConflictIdentifier); }

    // Static, so it can be read without holding the connector. It also outlives a test, so take it
    // with std::exchange to leave it empty for the next one.
    inline static Lines calls;
};

// Joins what it hears with "; ", so a second callback for one message shows up in the comparison
// instead of replacing the first.
class Hearer : public Behaviour, public CloudStorageManager::Delegate
{
public:
    void OnLogin(Name) override { Note("login"); }
    void OnReceivedSnapshots(Name, const CloudStorageManager::SnapshotList& snapshots) override
    {
        std::string line = "list";
        for (const auto& snapshot : snapshots)
            line += " " + snapshot->SnapshotIdentifier;
        Note(line);
    }
    void OnSnapshotOpened(Name, AboutSnapshot snapshot, bool isNew) override { Note(Format("opened {0} {1} {2}", snapshot->SnapshotIdentifier, snapshot->Data.size(), isNew)); }
    void OnFailedToOpenSnapshot(Name, Name snapshot) override { Note("not opened " + snapshot); }
    void OnSnapshotOpenConflict(Name, AboutSnapshot snapshot) override
    {
        const auto& versions = *snapshot->ConflictData;
        Note(Format("conflict {0}: {1} {2}, {3} {4}", versions.ConflictIdentifier, versions.LocalDescription, versions.LocalData.size(), versions.RemoteDescription, versions.RemoteData.size()));
    }
    void OnSnapshotSaved(Name, AboutSnapshot snapshot) override { Note("saved " + snapshot->SnapshotIdentifier); }
    void OnSnapshotDeleted(Name, AboutSnapshot snapshot) override { Note("deleted " + snapshot->SnapshotIdentifier); }

    std::string heard;

private:
    void Note(const std::string& line) { heard += (heard.empty() ? "" : "; ") + line; }
};

class CloudStorageTest : public EngineTest
{
protected:
    CloudStorageTest()
    {
        Logging::SetQuiet(true);
        kzutil::PluginRegistry::Startup();
        ConfigureModule<TestCloud, CloudStorageManager>("DefaultModule");
        hearer = SceneObject::Create("Hearer")->Add<Hearer>();
        manager->AddDelegate(hearer);
    }
    ~CloudStorageTest() override { Logging::SetQuiet(false); }

    // Plays the service: sends a numbered message in the module's name and lets a frame pass, so
    // that what the message causes has been heard before this returns.
    void Answer(int number, const MessageArguments& arguments = {}, const Bytes& data = {})
    {
        kzinternal::NativeMessageHandler::FireNativeCallback(manager->GetReceiverId(), number, "DefaultModule", arguments, data);
        Steps(1);
    }

    // Member initialisers run ahead of the constructor body, so the manager is first asked for
    // before the registry starts and the module is configured.
    CloudStorageManager* manager = CloudStorageManager::Instance();
    Hearer* hearer = nullptr;
};
}

TEST_F(CloudStorageTest, OnlyWhatWasDescribedIsHeardOf)
{
    EXPECT_TRUE(manager->GetSnapshots().empty());
    manager->Init();
    // The rows build on each other, so their order matters. 15 describes a snapshot; 17 and 18
    // bring the local and the remote version of a conflict. Conflict "old" has only a local
    // version and stays silent, while "new" has both. "b" stays unknown until a description comes
    // whose numbers can be read, and "c" is forgotten when the list names only "a" and "b". The
    // second delete of "b" finds nothing left to report.
    const struct
    {
        int number;
        MessageArguments arguments;
        Bytes data;
        const char* heard;
    } answers[] = {
        { 0, {}, {}, "login" },
        { 6, { "a", "1" }, {}, "" },                            // never described
        { 7, { "a" }, {}, "not opened a" },
        { 15, { "a", "text", "5", "6" }, { 1, 2 }, "" },
        { 6, { "a", "1" }, {}, "opened a 2 True" },
        { 17, { "old", "a", "here", "1", "2" }, { 1 }, "" },
        { 17, { "new", "a", "here", "1", "2" }, { 1 }, "" },
        { 18, { "new", "a", "there", "1", "2" }, { 1, 2, 3 }, "" },
        { 8, { "a", "old" }, {}, "" },
        { 15, { "a", "text", "5", "6" }, {}, "" },              // the versions stay
        { 8, { "a", "new" }, {}, "conflict new: here 1, there 3" },
        { 15, { "b", "", "many", "6" }, {}, "" },               // no number
        { 9, { "b" }, {}, "" },
        { 15, { "b", "", "0", "6" }, {}, "" },
        { 15, { "c", "", "0", "6" }, {}, "" },
        { 4, { "a", "b" }, {}, "list a b" },
        { 9, { "c" }, {}, "" },
        { 9, { "b" }, {}, "saved b" },
        { 11, { "b" }, {}, "deleted b" },
        { 11, { "b" }, {}, "" },
        { 14, { "a" }, {}, "" },
        { 16, {}, {}, "" },
        { 99, {}, {}, "" },
        { 4, {}, {}, "list" },
    };
    for (const auto& answer : answers)
    {
        Answer(answer.number, answer.arguments, answer.data);
        EXPECT_EQ(std::exchange(hearer->heard, ""), answer.heard) << answer.number;
    }
    // No callback tells of the pending snapshot, so it has to be asked for; it is still there
    // after the empty list.
    EXPECT_EQ(manager->GetPendingSnapshot()->SnapshotIdentifier, "a");
}

TEST_F(CloudStorageTest, RequestsReachTheModule)
{
    manager->CreateSnapshot("early");
    manager->Init();
    Answer(15, { "a", "text", "5", "6" }, { 1, 2 });
    Answer(17, { "conflict", "a", "here", "1", "2" });
    const auto snapshot = manager->GetSnapshot("a");
    manager->CreateSnapshot("new");
    manager->OpenSnapshot(snapshot);
    manager->SaveSnapshot(snapshot);
    manager->ResolveSnapshotConflict(snapshot, "DefaultModule");
    manager->SaveSnapshot(snapshot, "unknown");
    // "early" is missing because it was asked for before Init and isn't made up for later, and the
    // save for the module "unknown" reaches no connector. The save line carries the text, the 5
    // and the two bytes that came with message 15.
    EXPECT_EQ(std::exchange(TestCloud::calls, {}), (Lines{ "open new or make it", "open a", "save a text 5 2", "resolve conflict" }));
}
