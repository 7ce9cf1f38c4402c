// The whole game's saves, killed while they're written and damaged where they lie: the player keeps the newest save or the
// one before, whole. ROUNDS=1000 in the environment plays longer.

#include "Engine/Core/Numbers.h"
#include "Engine/Files/WriteGuard.h"
#include "Scripts/CloudStorage/CloudSnapshot.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Play/Player.h"

#include <chrono>
#include <csignal>
#include <filesystem>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

using ObjectType = ObjectPool::ObjectType;
using Result = SaveGameRescue::Result;

namespace
{
// The constructor spawns only four of these, i from 1 to 4; the fifth is the one a new game has to
// bring along. LoseOneSaveToDamageAtMost counts all five after loading.
constexpr int kSheep = 5;
constexpr const char* kGroups[] = { "Manager", "GlobalObjects", "SpecificObjects_kFarm" };

std::string Path(const std::string& group) { return Files::InternalFolder() + "plm2_" + group + ".xml"; }

// Where the flock isn't, each game has a land of its own.
const std::string kElsewhere = "SpecificObjects_kWinter";
// Encrypted with the game's own key, so that the game can read it like a file it wrote itself. The
// number stands where NumberIn looks for it: Land(50) holds "<Round50_GameObject>", which is read
// back as 50.
Bytes Land(int number)
{
    return SaveGameFiles::GetEncryptionKey()(ToBytes(Format("<pellmoor2><Round{0}_GameObject></Round{0}_GameObject></pellmoor2>", number)));
}

// A number goes into every file of a save, and a whole save is one whose files all tell the same
// number. The work to be killed runs in a forked process: it has a copy of the running game's
// memory but shares the files on disk, so the game in the parent lives on and looks at what the
// dead child has left. KillDuring strikes at a random moment, KillBefore at a counted file
// operation.
class KilledGamesTest : public testing::Test
{
protected:
    KilledGamesTest()
    {
        Play();
        for (int i = 1; i < kSheep; ++i)
            ObjectPool::Spawn(ObjectType::kSheepAdult, Vector3(static_cast<float>(i), 0, 3));
        player->Wait(1);
        Logging::SetQuiet(true);
    }
    // Quiet outlasts the fixture unless it's taken back here, and later tests in the same process
    // would run without their log.
    ~KilledGamesTest() override { Logging::SetQuiet(false); }

    // Also starts the game anew: emplace destroys a player that is still there before it makes the
    // next one, on the same folder.
    void Play()
    {
        player.emplace(Player::Start{ .dataFolder = data.path });
        EXPECT_TRUE(player->WaitForMenu());
    }
    static int Rounds(int usual)
    {
        // ROUNDS replaces the usual number in each test that asks here. A value that isn't a
        // number becomes 0 with atoi, and the loops then don't run.
        const char* rounds = getenv("ROUNDS");
        return rounds ? atoi(rounds) : usual;
    }

    // Each of the three files tells which save it belongs to.
    static bool Save(int number)
    {
        ResourceManager& resources = *GlobalGameObjects::ResourceManager();
        // Only differences can be added, so the amount is brought to the number: with 120 gems,
        // Save(100) adds -20.
        resources.AddResource(Resource::Gem, number - resources.ResourceAmounts().at(Resource::Gem), false);
        // The names end up as tags in the two files of objects, while the gems mark the file of
        // the managers. A new group in kGroups needs a mark of its own here, or NumberIn answers
        // -1 for it.
        for (const ObjectType type : { ObjectType::kSheepAdult, ObjectType::kPropTree })
            for (SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(type))
                object->setName("Round" + std::to_string(number));
        return GlobalGameObjects::SaveGameManager()->Save(SaveGameManager::SaveEventType::kTriggeredByUser, true);
    }
    // Answers -1 when the file can't be read or has no mark. Otherwise atoi takes the digits
    // behind the first mark and stops at the next other character, so "Gem 100" and "<Round100_"
    // both give 100.
    static int NumberIn(const std::string& group)
    {
        Bytes bytes;
        if (!Files::Read(SaveGameFiles::GetFilePath(group, false), bytes))
            return -1;
        const std::string text = ToText(SaveGameFiles::DecryptDamaged(bytes));
        const std::string mark = group == "Manager" ? "Gem " : "<Round";
        const size_t at = text.find(mark);
        return at == std::string::npos ? -1 : atoi(text.c_str() + at + mark.size());
    }
    // In the order of kGroups, such as "101 101 100" for a mixture. With all three files gone it's
    // "-1 -1 -1", which equals AllFrom(-1), so ExpectOneWholeSave and FindGame look at the
    // rescue's result as well.
    static std::string AllNumbers()
    {
        std::vector<std::string> numbers;
        for (const char* group : kGroups)
            numbers.push_back(std::to_string(NumberIn(group)));
        return Text::Join(numbers, " ");
    }
    static std::string AllFrom(int number) { return Format("{0} {0} {0}", number); }

    // What a game does with its files. The last one comes upon damage.
    std::vector<std::function<void(int)>> Works()
    {
        // The snapshots are taken up front and copied into the closure below, because it's called
        // long after this method has returned.
        Save(100);
        const Bytes first = CloudSnapshot::CreateSnapshot({ .deviceName = "Phone" });
        Save(101);
        const Bytes second = CloudSnapshot::CreateSnapshot({ .deviceName = "Phone" });
        // Callers rely on this order: index 2 is the work that does damage, and only there may the
        // earlier save turn up. The second work takes turns, 101 for an even i and 100 for an odd
        // one, so repeated restoring keeps changing the files.
        return {
            [](int i) { Save(200 + i); },
            [=](int i) { CloudSnapshot::RestoreSnapshot(i % 2 ? first : second); },
            [](int i) {
                // Two saves with numbers of their own, 206 and 207 for i = 3, so that there's an
                // earlier one to go back to when the newest is damaged.
                Save(200 + 2 * i);
                Save(201 + 2 * i);
                Files::WriteText(Path("GlobalObjects"), "damaged");
                SaveGameRescue::Run();
            },
        };
    }
    // An interrupted save has to be finished or dropped first; only then can the rescue judge the
    // files. Which number is found doesn't matter here, only that all three files agree on it.
    // Both calls may change the folder, and the next round goes on from there.
    static void ExpectOneWholeSave(bool mayBeDamaged, const std::string& when)
    {
        EXPECT_TRUE(SaveFileSet::FinishInterrupted()) << when;
        const Result found = SaveGameRescue::Run();
        EXPECT_TRUE(found == Result::kWhole || (found == Result::kEarlier && mayBeDamaged)) << when;
        EXPECT_EQ(AllNumbers(), AllFrom(NumberIn("Manager"))) << when;
    }

    // As the next start does. Answers which save it found, -1 when that isn't whole.
    static int FindGame()
    {
        SaveFileSet::FinishInterrupted();
        const Result found = SaveGameRescue::Run();
        const int number = NumberIn("Manager");
        // The land elsewhere has to belong to the same game: it's 50 only beside save 50, and 1
        // beside all others. A restored save 50 with land 1 is a mixture and gives -1.
        const bool isWhole = AllNumbers() == AllFrom(number) && NumberIn(kElsewhere) == (number == 50 ? 50 : 1);
        return isWhole && (found == Result::kWhole || found == Result::kEarlier) ? number : -1;
    }
    static int FindGameOnReadOnlyDisk()
    {
        const pid_t child = fork();
        if (child == 0)
        {
            // The guard refuses every write. It's set in the child alone and ends with it, so the
            // parent can still write.
            WriteGuard::Set([](const std::string&) { return false; });
            _exit(FindGame());
        }
        int status = 0;
        waitpid(child, &status, 0);
        // An exit status has eight bits. The saves looked for here go up to 101 and fit; -1
        // arrives as 255, which no case accepts either.
        return WEXITSTATUS(status);
    }

    // Another process does that once, but is killed when it has written, moved and deleted so many files. False: it came to
    // the end.
    static bool KillBefore(int step, const std::function<void()>& work)
    {
        const pid_t child = fork();
        if (child == 0)
        {
            // The guard is asked before each file operation and counts down. With step 3 it lets
            // three through, and the fourth kills the process before it's done. Nothing gets to
            // clean up after SIGKILL, just as in a real kill.
            WriteGuard::Set([left = step](const std::string&) mutable { return left-- > 0 || raise(SIGKILL) == 0; });
            work();
            // Not exit(), which would run the cleanup of the test program that the child has
            // inherited from its parent.
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        return WIFSIGNALED(status);
    }

    // Another process does that again and again, until it's killed in the middle.
    void KillDuring(const std::function<void(int)>& work)
    {
        int ready[2];
        ASSERT_EQ(pipe(ready), 0);
        const pid_t child = fork();
        if (child == 0)
            for (int i = 0;; ++i)
            {
                work(i);
                if (i == 0 && write(ready[1], "!", 1) != 1)
                    _exit(1);
            }
        char begun;
        // Waits for the child's byte, so at least one run is complete before the kill. The pause
        // after it, from 0 to just under 60 milliseconds, puts the kill at a different place each
        // time.
        ASSERT_EQ(read(ready[0], &begun, 1), 1);
        usleep(random() % 60000);
        kill(child, SIGKILL);
        // Returns only when the child is dead. Without it the files could still change while the
        // test reads them, and dead children would pile up over the rounds.
        waitpid(child, nullptr, 0);
        close(ready[0]);
        close(ready[1]);
    }

    // Must stay above the player: members are destroyed from the last to the first, so the game
    // ends before its folder does.
    OwnDataFolder data;
    std::mt19937 random{ static_cast<unsigned>(TestSeed()) };
    std::optional<Player> player;
};

// The save files, by their paths.
using Folder = std::map<std::string, Bytes>;
// A file that can't be read still gets an entry, with no bytes, so its name isn't lost from the
// copy.
Folder ReadFolder()
{
    Folder files;
    for (const std::string& path : Files::List(Files::InternalFolder(), "", false))
        Files::Read(path, files[path]);
    return files;
}
// Deletes first, so that files the copy doesn't know, such as the leftovers of a killed save,
// don't leak into the next case.
void WriteFolder(const Folder& files)
{
    for (const std::string& path : Files::List(Files::InternalFolder(), "", false))
        Files::Delete(path);
    for (const auto& [path, bytes] : files)
        Files::Write(path, bytes);
}

// A game that has been there for long, and what was written since.
const auto kLongAgo = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
void WriteOldFolder(const Folder& files)
{
    WriteFolder(files);
    for (const auto& [path, bytes] : files)
        std::filesystem::last_write_time(path, kLongAgo);
}
// Goes by the time of the last change, with a second to spare for disks that round it. Moving a
// file keeps that time: an old file under a new name doesn't count as written, a new one that was
// moved into place does.
std::vector<std::string> WrittenSince()
{
    std::vector<std::string> paths = Files::List(Files::InternalFolder(), "", false);
    std::erase_if(paths, [](const std::string& path) { return std::filesystem::last_write_time(path) < kLongAgo + std::chrono::seconds(1); });
    return paths;
}

// What a power cut leaves on disks that lose what they were given last: names survive it, contents are full of zeros or
// empty. In each file alone, and in all.
Folder WithLost(Folder files, const std::vector<std::string>& paths, bool isEmpty)
{
    // The folder was passed by value, so the caller's copy stays whole. A file of 300 bytes
    // becomes 300 zeros, or none at all.
    for (const std::string& path : paths)
        files[path].assign(isEmpty ? 0 : files[path].size(), 0);
    return files;
}
// The folder as it is comes first, then the losses. Three written files give nine folders: one
// unharmed, and for zeros and for emptiness each, one with all three lost and three with a single
// one lost.
std::vector<Folder> PowerCuts(const Folder& files, const std::vector<std::string>& written)
{
    std::vector<Folder> folders = { files };
    for (const bool isEmpty : { false, true })
    {
        folders.push_back(WithLost(files, written, isEmpty));
        for (const std::string& path : written)
            folders.push_back(WithLost(files, { path }, isEmpty));
    }
    return folders;
}

// As older games leave it: a list of the files of the last save. What else lies there is from before.
Folder AsOlderGamesSave(Folder files)
{
    files[Files::InternalFolder() + "plm2_last"] = ToBytes("plm2_GlobalObjects.xml\nplm2_Local.xml\nplm2_Manager.xml\nplm2_SpecificObjects_kFarm.xml");
    // The list above doesn't name this land, so its copy is older than the last save. If it were
    // put back, FindGame would read 0 where it expects 1 or 50, and answer -1.
    files[Path(kElsewhere) + ".last"] = Land(0);
    return files;
}
}

TEST_F(KilledGamesTest, EndWithOneWholeSave)
{
    const auto works = Works();
    std::map<std::string, int> outcomes;
    for (int round = 0; round < Rounds(30) && !HasFailure(); ++round)
    {
        KillDuring(works[round % 3]);
        // Has to be counted before the check below, which finishes the interrupted save and may
        // take the traces of it away.
        ++outcomes[Files::List(Files::InternalFolder(), ".new", false).empty() ? "between two saves" : "within a save"];
        ExpectOneWholeSave(round % 3 == 2, std::to_string(round));
    }
    for (const auto& [outcome, count] : outcomes)
        RecordProperty(outcome, count);
}

TEST_F(KilledGamesTest, EndWithOneWholeSaveWhicheverStepIsTheLast)
{
    const auto works = Works();
    const int stride = getenv("ROUNDS") ? 1 : 7;
    int kills = 0;
    // The kills are compared with the wanted number only after all works have had their turn, so
    // even the usual run goes through each of them to its end.
    for (int round = 0; kills < Rounds(1) && !HasFailure(); ++round)
        for (size_t work = 0; work < works.size(); ++work)
            for (int step = 0; KillBefore(step, [&] { works[work](round); }) && !HasFailure(); step += stride, ++kills)
                ExpectOneWholeSave(work == 2, Format("work {0}, step {1}", work, step));
    RecordProperty("kills", kills);
}

TEST_F(KilledGamesTest, FindOneWholeGameAfterAPowerCut)
{
    // Save 50 exists only to be put into the snapshot. After it come 98 and 99, so the newest save
    // is 99 and the one before it is 98, which no case below accepts: a power cut mustn't cost a
    // save that was complete.
    Files::Write(Path(kElsewhere), Land(50));
    Save(50);
    const Bytes snapshot = CloudSnapshot::CreateSnapshot({ .deviceName = "Phone" });
    Files::Write(Path(kElsewhere), Land(1));
    Save(98);
    Save(99);
    const Folder whole = ReadFolder();
    Folder zeros;                                               // of a save that was about to take its place
    // Kills the save one step later each time, always from the same start, until plm2_saved has
    // been written. Everything written up to then is turned into zeros.
    for (int step = 0; !zeros.contains(Files::InternalFolder() + "plm2_saved"); ++step)
    {
        WriteOldFolder(whole);
        KillBefore(step, [] { Save(100); });
        zeros = WithLost(ReadFolder(), WrittenSince(), false);
    }

    const struct { const char* name; const Folder& start; std::function<void()> work; std::set<int> found; } cases[] = {
        { "saving", whole, [] { Save(100); }, { 99, 100 } },
        { "travelling", whole, [] { Save(100); GlobalGameObjects::EnvironmentsManager()->SetCurrentEnvironment(Environments::kPirate); Save(101); }, { 99, 100, 101 } },
        { "fetching", whole, [&] { CloudSnapshot::RestoreSnapshot(snapshot); }, { 99, 50 } },
        { "going back", zeros, [] { FindGame(); }, { 99 } },
    };
    const int stride = getenv("ROUNDS") ? 1 : 20;
    int ends = 0, wrong = 0;
    std::string first;
    for (const auto& c : cases)
        for (const bool isOlder : { false, true })
            for (int step = static_cast<int>(random() % stride), isKilled = true; isKilled; step += stride)
            {
                WriteOldFolder(isOlder ? AsOlderGamesSave(c.start) : c.start);
                isKilled = KillBefore(step, c.work);
                for (const Folder& files : PowerCuts(ReadFolder(), WrittenSince()))
                    for (const bool isReadOnly : { true, false })
                    {
                        // Written anew for each search, because FindGame may repair the folder and
                        // the next one would find it already mended.
                        WriteFolder(files);
                        const int number = isReadOnly ? FindGameOnReadOnlyDisk() : FindGame();
                        ++ends;
                        // Keeps only the first failure's description and counts the rest, instead
                        // of one message for each of very many folders.
                        if (!c.found.contains(number) && ++wrong == 1)
                            first = Format("{0} over {1} save, step {2}{3}: {4}", c.name, isOlder ? "an older game's" : "its own", step, isReadOnly ? ", read-only" : "", number);
                    }
            }
    RecordProperty("ends", ends);
    EXPECT_EQ(wrong, 0) << "of " << ends << ", first " << first;
}

TEST_F(KilledGamesTest, LoseOneSaveToDamageAtMost)
{
    Save(100);
    const Folder older = ReadFolder();
    Save(101);
    data.Age();
    Save(102);
    // Holds save 102 and what's needed to go back to 101. Every round starts from this copy, so
    // damage doesn't add up.
    const Folder newest = ReadFolder();
    for (int round = 0; round < Rounds(200); ++round)
    {
        Folder files = newest;
        bool isMixed = false;
        // One to three changes, which may hit the same file more than once. An emptied file is why
        // the position and the last case look at the size.
        for (size_t changes = 1 + random() % 3; changes > 0; --changes)
        {
            const std::string path = Path(kGroups[random() % 3]);
            Bytes& bytes = files[path];
            const size_t at = bytes.empty() ? 0 : random() % bytes.size();
            switch (random() % 5)
            {
            case 0: bytes.resize(at); break;
            case 1: std::fill(bytes.begin() + static_cast<long>(at), bytes.end(), 0); break;
            case 2: bytes.insert(bytes.begin() + static_cast<long>(at), static_cast<uint8_t>(random())); break;
            case 3: bytes = older.at(path), isMixed = true; break;              // somebody has put back an old copy
            default:
                // Never flips by 0, so the byte is certain to change.
                if (!bytes.empty())
                    bytes[at] ^= static_cast<uint8_t>(1 + random() % 255);
            }
        }
        const bool plays = round % 100 == 0;
        // The running game has to be gone before its files are exchanged beneath it.
        if (plays)
            player.reset();
        WriteFolder(files);
        if (!plays)
        {
            const Result found = SaveGameRescue::Run();
            ASSERT_TRUE(found == Result::kWhole || found == Result::kEarlier) << round;
            // Whole means the changes did no harm, so it's still 102; otherwise it has to be 101.
            // With an old copy among the files the numbers may differ, and only the result is
            // checked.
            if (!isMixed)
                ASSERT_EQ(AllNumbers(), AllFrom(found == Result::kWhole ? 102 : 101)) << round;
            continue;
        }
        Play();
        const int gems = GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem);
        // Every hundredth round loads the files into a real game, also after an old copy was put
        // back, hence any of the three saves will do.
        ASSERT_TRUE(gems >= 100 && gems <= 102) << round;
        ASSERT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), kSheep) << round;
    }
}
