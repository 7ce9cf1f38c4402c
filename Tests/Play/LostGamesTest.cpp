// When the files of a game can't be read or written, its player keeps as much of it as there is, and hears of it.

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Engine/Basics/FullDisk.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Play/Player.h"

#include <dlfcn.h>
#include <filesystem>
#include <optional>
#include <sys/wait.h>
#include <unistd.h>

// Damages, removes or blocks the files of a saved game and checks what the next start makes of
// them and what the player is told. Each group of objects has its own file, with the save before
// beside it under the ending ".last". Most tests save with a known number of gems, close the game,
// change files while nobody plays, and start again. The gems then tell which save was loaded, and
// the trees and sheep whether the rest came with it. A new game has 50 gems, three trees and one
// sheep.
class TutorialFeedSheep;

using ObjectType = ObjectPool::ObjectType;

namespace
{
class LostGamesTest : public testing::Test
{
protected:
    // emplace ends a game that is still open before it starts the next on the same folder. The
    // ASSERT leaves only this helper, not the test.
    void Play()
    {
        player.emplace(Player::Start{ .dataFolder = data.path, .window = getenv("PICTURES") != nullptr });
        ASSERT_TRUE(player->WaitForMenu());
    }
    // An hour after the last save, and saves once more.
    void Close()
    {
        // Has to come before the reset. A save soon after another leaves ".last" as it was, but
        // the closing save now finds an old one and moves it there. After SaveWith(70) and Close()
        // both files hold 70 gems. Tests that want ".last" to stay older call player.reset()
        // alone.
        data.Age();
        player.reset();
    }
    static int Gems() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); }
    // Adds the difference, which may be negative: from 80 to 70 adds -10. The gems change in the
    // running game even if the save then fails and this returns false.
    static bool SaveWith(int gems)
    {
        GlobalGameObjects::ResourceManager()->AddResource(Resource::Gem, gems - Gems(), false);
        return GlobalGameObjects::SaveGameManager()->Save(SaveGameManager::SaveEventType::kTriggeredByUser, true);
    }
    static std::string Path(const std::string& group) { return SaveGameFiles::GetFilePath(group, true); }
    // Keeps the length of the file and loses only what was in it.
    static void FillWithZeros(const std::string& path)
    {
        Bytes bytes;
        Files::Read(path, bytes);
        Files::Write(path, Bytes(bytes.size()));
    }
    static size_t Trees() { return ObjectPool::GetInstance().GetObjectsInPasture(ObjectType::kPropTree).size(); }
    // Only the first line of the translation is compared, but it has to be the whole text of a
    // box.
    static bool Says(const char* key)
    {
        const std::string text = Text::Split(kzutil::Language::Get(key), "\n")[0];
        return std::ranges::any_of(Scenes::All<TextBox>(), [&](const Ref<TextBox>& box) { return box && box->text() == text; });
    }
    void Picture(const std::string& name)
    {
        if (const char* folder = getenv("PICTURES"))
            player->SavePicture(std::string(folder) + "/" + name + ".png");
    }

    // Declared before player and so destroyed after it: the save that a player makes on closing
    // still needs the folder.
    OwnDataFolder data;
    std::optional<Player> player;
};
}

TEST_F(LostGamesTest, TheSaveBeforeTakesThePlaceOfADamagedOne)
{
    Play();
    int gems = 100;
    // "Manager" comes twice so that its second damaged file finds the name ".damaged" taken and
    // has to go to ".damaged2".
    for (const char* group : { "Manager", "GlobalObjects", "SpecificObjects_kFarm", "Manager" })
    {
        SaveWith(gems += 10);
        Close();
        // Only the current file is hit. The one with ".last" stays whole and holds the same gems,
        // as Close() has saved twice.
        Files::WriteText(Path(group), "damage " + std::to_string(gems));
        Play();
        EXPECT_TRUE(Says("T_SAVE_EARLIER")) << group;
        Picture(std::string("earlier") + group);
        EXPECT_EQ(Gems(), gems) << group;
        EXPECT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), 1) << group;
        EXPECT_EQ(Trees(), 3) << group;
    }
    std::string first, second;
    EXPECT_TRUE(Files::ReadText(Path("Manager") + ".damaged", first) && Files::ReadText(Path("Manager") + ".damaged2", second));
    // The rounds save 110, 120, 130 and 140 gems, and "Manager" is damaged in the first and the
    // last. Neither damaged file may replace the other.
    EXPECT_EQ(first + second, "damage 110damage 140");
}

TEST_F(LostGamesTest, AFullDiskHasRoomForTheSaveBefore)
{
    Play();
    SaveWith(70);
    Close();
    Files::WriteText(Path("Manager"), "damage");
    {
        // The disk is full only within this block. The player is closed inside it, so the closing
        // save meets the full disk as well and must not harm what is there.
        const FullDisk disk;
        Play();
        EXPECT_TRUE(Says("T_SAVE_EARLIER"));
        EXPECT_EQ(Gems(), 70);
        EXPECT_FALSE(SaveWith(80));
        player.reset();
    }
    Play();
    // The 80 gems that couldn't be saved are gone, but the 70 of the save before are still whole.
    EXPECT_EQ(Gems(), 70);
    EXPECT_TRUE(SaveWith(80)) << "there's room again";
    std::string damaged;
    EXPECT_TRUE(Files::ReadText(Path("Manager") + ".damaged", damaged) && damaged == "damage") << damaged;
}

// What a power cut leaves on some disks.
TEST_F(LostGamesTest, ZerosAreNoLock)
{
    Play();
    // The first round can go back to the 70 gems of the save before. The second deletes that save
    // too, so only a new game with 50 gems is left, and the message is another one.
    for (const bool hasOlder : { true, false })
    {
        EXPECT_TRUE(SaveWith(70));
        Close();
        for (const char* group : { "Manager", "GlobalObjects", "SpecificObjects_kFarm", "Local" })
        {
            FillWithZeros(Path(group));
            if (!hasOlder)
                Files::Delete(Path(group) + ".last");
        }
        Play();
        EXPECT_EQ(Gems(), hasOlder ? 70 : 50);
        EXPECT_TRUE(Says(hasOlder ? "T_SAVE_EARLIER" : "T_SAVE_DAMAGED"));
        EXPECT_EQ(Trees(), 3);
    }
    // After such a loss the game has to be able to save again.
    EXPECT_TRUE(SaveWith(90));
}

// They kept a list of the last save's files, or of those that were to take their places: it's lost with them.
TEST_F(LostGamesTest, AnOlderGamesSaveOutlivesAPowerCut)
{
    // The order counts: moved is a position in this list, and the files before it are those that
    // had already taken their places.
    const std::vector<std::string> files = { Path("GlobalObjects"), Path("Local"), Path("Manager"), Path("SpecificObjects_kFarm") };
    // With 4, all files are in place and zeroed, and each has its ".last". With 3, the farm is
    // still a zeroed ".new" and has only a ".last" beside it. With 0, all four are zeroed ".new"
    // files: the first has only its ".last", while the other three still have the save before
    // under the plain name.
    for (const size_t moved : { 4, 3, 0 })
    {
        Play();
        SaveWith(70);
        Close();
        for (size_t i = 0; i < files.size(); ++i)
        {
            const std::string written = files[i] + (i < moved ? "" : ".new");
            if (i >= moved)
                std::filesystem::rename(files[i], written);
            // The file at moved itself is caught halfway: its old save already has the ending
            // ".last", but the new one isn't in its place. Those after it haven't been touched, so
            // their old save goes back to the plain name.
            if (i > moved)
                std::filesystem::rename(files[i] + ".last", files[i]);
            FillWithZeros(written);
        }
        // The list is zeroed as well. Its name tells how far the save had come: "plm2_saved" while
        // files were still to be moved, "plm2_last" once all were.
        Files::Write(Files::InternalFolder() + (moved < files.size() ? "plm2_saved" : "plm2_last"), Bytes(80));
        Play();
        EXPECT_EQ(Gems(), 70) << moved;
        EXPECT_TRUE(Says("T_SAVE_EARLIER")) << moved;
        player.reset();
    }
}

TEST_F(LostGamesTest, AMissingLandIsTakenFromTheSaveBefore)
{
    Play();
    SaveWith(70);
    Close();
    // A land without objects, in plain text. Finding exactly this text afterwards shows that the
    // file was brought back as it was and not made anew.
    const std::string before = "<pellmoor2>\r\n</pellmoor2>\r\n";
    const std::string winter = Path("SpecificObjects_kWinter"), farm = Path("SpecificObjects_kFarm");
    Files::Delete(winter);
    Files::WriteText(winter + ".last", before);
    Play();
    std::string text;
    EXPECT_TRUE(Files::ReadText(winter, text) && text == before) << text;
    player.reset();
    Files::Delete(farm);                                        // where the flock is
    Play();
    EXPECT_EQ(Gems(), 70);
    EXPECT_EQ(Trees(), 3);
    // The file is back right after the start, before the test saves anything.
    EXPECT_TRUE(Files::Exists(farm));
}

TEST_F(LostGamesTest, ALandThatIsDamagedDuringPlayIsWholeAtTheNextStart)
{
    Play();
    SaveWith(70);
    Close();
    Play();
    const std::string winter = Path("SpecificObjects_kWinter");
    std::string land, text;
    ASSERT_TRUE(Files::ReadText(winter, land));
    // In the first round the save is recent, so ".last" would stay as it is anyway. In the second
    // it's old, and the damaged file would take the place of the whole one if the game didn't look
    // at it first.
    for (const bool isLater : { false, true })
    {
        Files::WriteText(winter, "damage");
        if (isLater)
            data.Age();
        SaveWith(80);
        // Both files have to equal the land as first read, which holds because nobody has been
        // there in the meantime.
        for (const char* ending : { "", ".last" })
            EXPECT_TRUE(Files::ReadText(winter + ending, text) && text == land) << isLater << ending;
    }
    player.reset();
    Play();
    // The land was mended during play, so this start has nothing to tell.
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    EXPECT_EQ(Gems(), 80);
}

TEST_F(LostGamesTest, WhereBothGamesAreDamagedTheirWholeFilesCount)
{
    Play();
    SaveWith(70);
    Close();
    const std::string winter = Path("SpecificObjects_kWinter");
    std::string land, text;
    ASSERT_TRUE(Files::ReadText(winter, land));
    // The older save loses its winter and the newer one its manager, so neither is whole. The game
    // has to take the manager from the older and keep winter from the newer.
    for (const std::string& path : { winter + ".last", Path("Manager") })
        Files::WriteText(path, "damage");
    Play();
    EXPECT_TRUE(Says("T_SAVE_EARLIER"));
    EXPECT_EQ(Gems(), 70);
    EXPECT_TRUE(Files::ReadText(winter, text) && text == land) << text;
}

// It stays so until the flock goes there: neither is that told again, nor does it keep the game from going back.
TEST_F(LostGamesTest, ALandThatIsLostInBothGamesIsToldOfOnce)
{
    Play();
    SaveWith(70);
    Close();
    for (const char* ending : { "", ".last" })
        Files::WriteText(Path("SpecificObjects_kWinter") + ending, "damage");
    // The first start tells of the loss and the second is silent. The check for a popup makes sure
    // that no other message takes its place.
    for (const bool isNew : { true, false })
    {
        Play();
        EXPECT_EQ(Says("T_SAVE_DAMAGED"), isNew);
        EXPECT_EQ(PopupQueue::GetCurrentPopup() != nullptr, isNew);
        Close();
    }
    Play();
    // A second sheep, so that the count of 1 at the end shows that the flock went back together
    // with the gems.
    ObjectPool::Spawn(ObjectType::kSheepAdult, Vector3(1, 0, 3));
    player->Wait(1);
    SaveWith(80);
    // Not Close(): the save would be old then, and the closing save would put the 80 gems into
    // ".last" too.
    player.reset();
    Files::WriteText(Path("Manager"), "damage");
    Play();
    EXPECT_TRUE(Says("T_SAVE_EARLIER"));
    EXPECT_EQ(Gems(), 70);
    EXPECT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), 1);
}

// Also after a journey that couldn't be saved.
TEST_F(LostGamesTest, TheWholeGameGoesBack)
{
    Play();
    SaveWith(70);
    data.Age();
    const std::string inTheWay = Path("GlobalObjects") + ".new";
    // A folder under the name that the game wants to write to makes that write fail, without a
    // full disk.
    std::filesystem::create_directories(inTheWay);
    ASSERT_TRUE(player->TravelTo(Environments::kWinter));
    // Counted before the tree is added, as this is what winter has to look like after going back.
    const size_t trees = Trees();
    ObjectPool::Spawn(ObjectType::kPropTree, Vector3(8, 0, 4));
    ASSERT_TRUE(player->TravelTo(Environments::kPirate));
    std::filesystem::remove(inTheWay);
    // With the way free again, this save also writes what the journeys couldn't, the new tree in
    // winter among it. The files with 70 gems become the save before.
    EXPECT_TRUE(SaveWith(80));
    player.reset();
    Files::WriteText(Path("Manager"), "damage");
    Play();
    EXPECT_EQ(Gems(), 70);
    ASSERT_TRUE(player->TravelTo(Environments::kWinter));
    // Winter itself isn't damaged, but it belongs to the newer game. If only the manager went
    // back, the added tree would still be here.
    EXPECT_EQ(Trees(), trees);
}

// As if something else had saved into the same folder: a land without its player, a sheep and a tree that are neither.
TEST_F(LostGamesTest, WhatWasNeverThereIsMadeAsInANewGame)
{
    // Writes a save with a single object in plain text, which the game reads as well as its own.
    // The type is used for the outer tag and for ObjectType, the component for the tag around the
    // values.
    const auto object = [](const char* type, const std::string& identifier, const std::string& component, const std::string& values) {
        return Format("<pellmoor2>\n<{0}>\n<Thing_GameObject>\n<ObjectType>{0}</ObjectType>\n<ObjectIdentifier>{1}</ObjectIdentifier>\n<ObjectUniqueId>-1</ObjectUniqueId>\n"
                      "<{2}_Component>\n{3}</{2}_Component>\n</Thing_GameObject>\n</{0}>\n</pellmoor2>\n",
            type, identifier, component, values);
    };
    // Once no sheep at all, and once one whose only component is nothing a sheep has. Both have to
    // end with the one sheep of a new game.
    for (const std::string& flock : { std::string("<pellmoor2>\n</pellmoor2>\n"), object("kPoolObject", "kSheepAdult;0", "Fleece", "<age>2</age>\n") })
    {
        SCOPED_TRACE(flock);
        Files::WriteText(Path("Manager"), object("kManagerObject", "Purse", "Purse", "<coins>12</coins>\n"));
        Files::WriteText(Path("GlobalObjects"), flock);
        Files::WriteText(Path("SpecificObjects_kFarm"), object("kPoolObject", "kPropTree;0", "Fleece", "<age>2</age>\n"));
        // Not Play(), because this needs the lessons turned on and the pasture itself, not just
        // the menu.
        player.emplace(Player::Start{ .dataFolder = data.path, .window = getenv("PICTURES") != nullptr, .lessons = true });
        ASSERT_TRUE(player->StartPlaying());
        EXPECT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), 1);
        EXPECT_EQ(Trees(), 3);
        EXPECT_EQ(Gems(), 50);
        EXPECT_EQ(GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(Environments::kFarm).GetState(), EnvironmentData::State::kStateActive);
        // The first lesson needs a real sheep, so reaching its highlight shows that the one that
        // was made is of use.
        EXPECT_TRUE(player->WaitUntil([] { return TutorialSystem::GetTutorialState<TutorialFeedSheep>() == Tutorial::TutorialState::kStateHighlight; }, 20));
        Picture("new");
        EXPECT_EQ(player->TakeProblems(), std::vector<std::string>());
        player.reset();
        // The closed game has left whole files, which would hide what the second round is about.
        std::filesystem::remove_all(data.path + "files");
    }
}

TEST_F(LostGamesTest, AFirstStartOnAFullDiskHasAPasture)
{
    for (const char* group : { "SpecificObjects_kFarm", "DevicePrefs" })
        std::filesystem::create_directories(Path(group));       // in the way of the file
    // The folders are in the way only during the first round, which removes them at its end. In
    // the second round the same call removes the files that were written in their place.
    for (const bool isFull : { true, false })
    {
        Play();
        EXPECT_EQ(Says("T_SAVE_FAILED"), isFull);
        EXPECT_EQ(Trees(), 3) << isFull;
        player.reset();
        for (const char* group : { "SpecificObjects_kFarm", "DevicePrefs" })
            std::filesystem::remove(Path(group));
    }
}

TEST_F(LostGamesTest, WhatWasSavedWithAnotherKeyIsLeftAlone)
{
    Play();
    SaveWith(70);
    player.reset();
    // Only another key locks the save. Another vector still opens it, and "{}" goes back to the
    // key it was saved with.
    for (const char* settings : { R"({"saveKey": "another!"})", R"({"saveVector": "another!"})", "{}" })
    {
        Files::WriteText(data.path + "settings.json", settings);
        Play();
        // Finds "Key" in "saveKey" only, so this is true for the first settings and false for the
        // other two.
        const bool isLocked = std::string(settings).find("Key") != std::string::npos;
        EXPECT_EQ(Says("T_SAVE_LOCKED"), isLocked) << settings;
        EXPECT_EQ(PopupQueue::GetCurrentPopup() != nullptr, isLocked) << settings;
        Picture(isLocked ? "locked" : "unlocked");
        EXPECT_EQ(Gems() == 70, !isLocked) << settings;
        EXPECT_EQ(Trees(), 3) << settings;
        // A locked game refuses to save, so the files stay as they are. The later rounds prove it
        // by finding the 70 gems again.
        EXPECT_EQ(SaveWith(Gems()), !isLocked);
        player.reset();
    }
}

TEST_F(LostGamesTest, APastureThatCantBeSavedIsStillThereWhenTheFlockReturns)
{
    Play();
    const std::string inTheWay = Path("GlobalObjects") + ".new";
    std::filesystem::create_directories(inTheWay);
    ObjectPool::Spawn(ObjectType::kPropTree, Vector3(8, 0, 4));
    // The first journey leaves the farm with a fourth tree that can't be written, the second has
    // to find it there, and the third leaves again. So the farm isn't the current land when the
    // save at last succeeds, and has to come from what was kept in memory.
    for (const Environments land : { Environments::kWinter, Environments::kFarm, Environments::kWinter })
    {
        ASSERT_TRUE(player->TravelTo(land));
        if (land == Environments::kFarm)
            EXPECT_EQ(Trees(), 4);
    }
    std::filesystem::remove(inTheWay);
    EXPECT_TRUE(SaveWith(70));
    Bytes farm;
    Files::Read(Path("SpecificObjects_kFarm"), farm);
    // Four trees cut the text into five parts. The file is locked, so it has to be decrypted
    // before it can be searched.
    EXPECT_EQ(Text::Split(ToText(SaveGameFiles::GetDecryptionKey()(farm)), "kPropTree;").size(), 5u) << "with the others, once there's room";
}

TEST_F(LostGamesTest, ThePlayerHearsThatNothingIsSaved)
{
    Play();
    SaveWith(70);
    const std::string moved = Path("SpecificObjects_kFarm") + ".last";
    // A folder in place of ".last" keeps the current file from moving there. The first save still
    // counts, as it's whole under another name, but the second fails while that one is waiting.
    Files::Delete(moved);
    std::filesystem::create_directories(moved);
    EXPECT_TRUE(SaveWith(80)) << "it holds, though it can't take its place yet";
    EXPECT_FALSE(SaveWith(90));
    std::filesystem::remove(moved);
    const std::string inTheWay = Path("GlobalObjects") + ".new";
    std::filesystem::create_directories(inTheWay);
    EXPECT_FALSE(SaveWith(80));
    player->Wait(1);
    EXPECT_TRUE(Says("T_SAVE_FAILED"));
    Picture("failed");
    // Long enough for the first message to go, so that the next check would see a new one.
    player->Wait(4);
    EXPECT_FALSE(SaveWith(80));
    player->Wait(1);
    EXPECT_FALSE(Says("T_SAVE_FAILED")) << "it was just told";
    std::filesystem::remove(inTheWay);
    EXPECT_TRUE(SaveWith(80));
    player->Wait(1);
    // Told because the player had heard of the failure before.
    EXPECT_TRUE(Says("T_SAVE_WORKS_AGAIN"));
    Picture("works");
}

// Its library ends the program then, and asks nobody but the one who has put his name down.
TEST_F(LostGamesTest, WhatWasPlayedIsSavedWhenTheDisplayGoesAway)
{
    // RTLD_NOLOAD loads nothing: it gives a handle only if the library is already in this process,
    // and otherwise the test is skipped.
    void* library = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);
    if (!library)
        GTEST_SKIP() << "this system knows no such displays";
    // The 0 keeps a driver that is already set.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    player.emplace(Player::Start{ .dataFolder = data.path, .window = true });
    ASSERT_TRUE(player->WaitForMenu());
    SaveWith(70);
    // The handler ends its process, so it's called in a child. The child has its own copy of the
    // game but writes to the same folder.
    const pid_t child = fork();
    if (child == 0)
    {
        GlobalGameObjects::ResourceManager()->AddResource(Resource::Gem, 10, false);
        using Handler = int (*)(void*);
        const auto set = reinterpret_cast<Handler (*)(Handler)>(dlsym(library, "XSetIOErrorHandler"));
        // Setting a handler returns the one before, which is the only way to get hold of it. It's
        // then called as the library would do when it loses the display.
        if (const Handler handler = set(nullptr))
            handler(nullptr);
        // Reached only if there is no handler or it returns, and the status 0 then fails the check
        // for 1. _exit runs no destructors, so the player can't save on closing and hide a handler
        // that didn't.
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 1);
    Bytes bytes;
    Files::Read(Path("Manager"), bytes);
    // The parent still has 70 gems, so 80 can only have been written by the child.
    EXPECT_TRUE(Text::Contains(ToText(SaveGameFiles::GetDecryptionKey()(bytes)), "Gem 80"));
}
