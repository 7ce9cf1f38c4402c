// The whole road: loading, playing, saving, coming back.

#include "Scripts/SaveGame/SaveGameManager.h"

#include "Engine/Core/Time.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/DevicePrefs.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/SceneManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/ISaveGameAuthorizer.h"
#include "Scripts/SaveGame/ISaveGameObserver.h"
#include "Tests/Scripts/SaveGame/SaveGameTest.h"

using enum SaveGameManager::SaveEventType;

namespace
{
constexpr const char* kPasture = R"({"objects": [
    {"name": "Managers", "components": {"GlobalManager": {}}, "children": [
        {"name": "Purse", "components": {"TestPurse": {}}}, {"name": "Environments", "components": {"EnvironmentsManager": {}}}]},
    {"name": "Settings", "components": {"Config": {}}}]})";
// One object stands in the save of a new game, so a fresh flock counts 1, and 2 once Ann is born.
constexpr const char* kNewPasture = R"(<pellmoor2><kPoolObject><Tree_GameObject><ObjectType>kPoolObject</ObjectType>
    <ObjectIdentifier>kPropTree;0</ObjectIdentifier><ObjectUniqueId>-1</ObjectUniqueId>
    <TestFleece_Component><sheepName>an oak</sheepName></TestFleece_Component></Tree_GameObject></kPoolObject></pellmoor2>)";
constexpr const char* kGroups[] = { "Manager", "GlobalObjects", "SpecificObjects_kFarm", "Local" };

// Gives a fixed answer and notes how often it was asked and which saves it was told of.
struct Voter : Behaviour, ISaveGameAuthorizer, ISaveGameObserver
{
    bool answer = true;
    int asked = 0;
    std::vector<SaveGameManager::SaveEventType> heard;

    bool AllowSaveGame() override { return ++asked, answer; }
    void PreSaveGame(SaveGameManager::SaveEventType saveType) override { heard.push_back(saveType); }
};
}

class SaveGameManagerTest : public SaveGameTest
{
protected:
    SaveGameManagerTest()
    {
        // The loading scene is the shipped one; the pasture it leads to is the small one above,
        // written into the same folder.
        for (const char* path : { "Fonts", "Resources", "Scenes/LoadingScene.json" })
            CopyShipped(path);
        Write("Scenes/Pasture.json", kPasture);
        Write("Resources/DefaultSaveGames/plm2_SpecificObjects_kFarm.xml", kNewPasture);
        Restart();
    }

    static SaveGameManager& Manager() { return *GlobalGameObjects::SaveGameManager(); }

    static void Restart()
    {
        // Stands for a new start of the program: the pool and the flags are static and have to be
        // reset by hand, while the files stay. After the one step the game is still loading.
        Engine::Stop();
        ObjectPool::Reset();
        DevicePrefs::Reload();
        Engine::Start({ .window = false, .sound = false });
        SceneManager::LoadScene("LoadingScene");
        Steps(1);
    }
    static void FinishLoading()
    {
        // The limit turns a loading that never ends into a failed check instead of a test that
        // hangs.
        for (int i = 0; i < 500 && !Manager().FinishedLoading(); ++i)
            Steps(1);
        Steps(2);
        ASSERT_TRUE(Manager().FinishedLoading());
    }

    static void LeaveTheGame()
    {
        // Going to the background is what triggers the save, with kEnterBackground as its type.
        AppEvents::Pause(true);
        AppEvents::Pause(false);
    }
    static std::vector<Bytes> SavedFiles()
    {
        // In the order of kGroups, so two results can be compared byte for byte.
        std::vector<Bytes> files;
        for (const char* group : kGroups)
            Files::Read(SaveGameFiles::GetFilePath(group, true), files.emplace_back());
        return files;
    }
    // Tells only whether there has been a save since the folder was new, not whether the last
    // attempt succeeded.
    static bool HasSaved() { return Files::Exists(SaveGameFiles::GetFilePath("Manager", true)); }
};

TEST_F(SaveGameManagerTest, ANewGameIsSavedAndComesBackAsItWas)
{
    FinishLoading();
    EXPECT_FALSE(SaveGameManager::loadedFromSavegame());
    EXPECT_EQ(Purse().loads, std::vector{ AttributeKinds::All() });
    ASSERT_EQ(Flock().size(), 1) << "what every new pasture has";
    Born("Ann", { 1, 0, 2 });
    Purse().coins = 12;
    Purse().volume = 0.5f;
    Manager().Save(kTriggeredByUser, true);
    const std::vector<Bytes> saved = SavedFiles();

    Restart();
    FinishLoading();
    EXPECT_TRUE(SaveGameManager::loadedFromSavegame());
    EXPECT_EQ(Purse().coins, 12);
    EXPECT_EQ(Purse().volume, 0.5f);
    // A saved game is read in two parts, the local values before the others, whereas a new game
    // above gets all kinds in one load.
    EXPECT_EQ(Purse().loads, (std::vector<AttributeKinds>{ { SaveKind::kLocalSaveGameValue }, { SaveKind::kSaveGameValue } }));
    EXPECT_EQ(Flock().size(), 2);
    Manager().Save(kTriggeredByUser, true);
    // Saving a loaded game without changes must give the same bytes, so nothing is lost or
    // reordered on the way.
    EXPECT_EQ(SavedFiles(), saved);
}

TEST_F(SaveGameManagerTest, ListenersHearOfTheLoadedGameOneAFrame)
{
    std::vector<int> frames;
    int late = 0;
    const auto listen = [&] { frames.push_back(Time::Frame()); };
    SceneObject* gone = SceneObject::Create("Gone");
    // Has to survive the change of scene, so that it is Destroy below that removes it and nothing
    // else.
    gone->KeepAcrossScenes();
    Event<>& loaded = Manager().OnFinishedLoading;
    // A listener that throws must not keep the next ones from being called.
    loaded.Add([&] { listen(); throw std::runtime_error("fails"); });
    loaded.Add(gone, listen);
    // The inner call comes when loading is already over, so it has to run then and there; the
    // event won't come again.
    Helper::RunAfterLoading(Manager(), [&] { listen(); Helper::RunAfterLoading(Manager(), [&] { ++late; }); });
    loaded.Add(listen);
    Destroy(gone);
    FinishLoading();
    // Three of the four are heard, in frames n, n + 1 and n + 2. The destroyed one leaves no empty
    // frame between them.
    ASSERT_EQ(frames.size(), 3);
    EXPECT_EQ(frames[1] - frames[0], 1) << "who is gone has no turn";
    EXPECT_EQ(frames[2] - frames[1], 1);
    EXPECT_EQ(late, 1) << "nobody would call it later";
}

TEST_F(SaveGameManagerTest, SavesWhenAllAgreeAndTheGameIsLoaded)
{
    LeaveTheGame();
    EXPECT_FALSE(HasSaved()) << "still loading";
    FinishLoading();
    Voter* first = SceneObject::Create("First")->Add<Voter>();
    Voter* second = SceneObject::Create("Second")->Add<Voter>();
    // The first is added twice on purpose; the second registration must have no effect.
    for (Voter* voter : { first, second, first })
    {
        Manager().AddAuthorizer(voter);
        Manager().AddObserver(voter);
    }
    first->answer = false;
    Manager().Save(kEnvironmentChange, true);
    EXPECT_FALSE(HasSaved());
    // One question for each: the double entry isn't asked twice, and a refusal by the first
    // doesn't spare the second.
    EXPECT_EQ(first->asked + second->asked, 2);
    EXPECT_TRUE(Manager().allowSave);
    // A destroyed authorizer no longer has a say, or its refusal would block every later save.
    Destroy(first->object());
    Steps(1);
    LeaveTheGame();
    EXPECT_TRUE(HasSaved());
    // Observers hear of the refused save as well: kEnvironmentChange is in the list although no
    // file was written.
    EXPECT_EQ(second->heard, (std::vector{ kEnvironmentChange, kEnterBackground }));
}

TEST_F(SaveGameManagerTest, SavesByItselfEveryFiveMinutesOfPlay)
{
    FinishLoading();
    // The case that saves has to be the last, as the file stays and HasSaved would be true for any
    // after it.
    const struct { bool shouldAutoSave; float timeScale; bool saved; } cases[] = { { false, 1, false }, { true, 0, false }, { true, 1, true } };
    for (const auto& c : cases)
    {
        Manager().shouldAutoSave = c.shouldAutoSave;
        Time::SetScale(c.timeScale);
        // 1000 frames of 0.33 seconds are 330 seconds, just over the five minutes.
        Steps(1000, 0.33);
        EXPECT_EQ(HasSaved(), c.saved) << c.shouldAutoSave << c.timeScale;
    }
    Voter* voter = SceneObject::Create("Voter")->Add<Voter>();
    voter->answer = false;
    Manager().AddAuthorizer(voter);
    // 660 seconds hold two full intervals. Without the wait after a refusal the voter would be
    // asked in nearly every frame.
    Steps(2000, 0.33);
    EXPECT_LE(voter->asked, 3) << "a refusal holds for five minutes, too";
}

TEST_F(SaveGameManagerTest, ReloadingKeepsTheFilesThatCameFromElsewhere)
{
    FinishLoading();
    Born("Ann", {});
    Purse().coins = 99;
    Manager().Save(kTriggeredByUser, true);
    const std::vector<Bytes> downloaded = SavedFiles();
    // Now the running game differs from its files, so any save before the reload is done would
    // change them and be noticed below.
    Purse().coins = 5;
    EmptyThePasture();
    // The reference turns false when the old manager is destroyed. The loop needs both: the old
    // one gone and the new one finished.
    const Ref<SaveGameManager> old = &Manager();
    old->ReloadGame();
    for (int i = 0; i < 200 && !(Manager().FinishedLoading() && !old); ++i)
    {
        LeaveTheGame();                             // saves whenever it may
        ASSERT_EQ(SavedFiles(), downloaded) << "frame " << i;
        Steps(1);
    }
    EXPECT_FALSE(old);
    EXPECT_EQ(Purse().coins, 99);
    EXPECT_EQ(Flock().size(), 2);
}

TEST_F(SaveGameManagerTest, RemembersThatALoadingDidNotEnd)
{
    const auto lastLoadSuccessful = [] { Steps(5); return Config::LastLoadSuccessful(); };
    EXPECT_FALSE(lastLoadSuccessful()) << "the first start";
    FinishLoading();
    // The first restart follows a finished loading and reports success. The second one cuts off a
    // loading after a few frames, and the start after it reports that.
    Restart();
    EXPECT_TRUE(lastLoadSuccessful());
    Restart();
    EXPECT_FALSE(lastLoadSuccessful());
}

TEST_F(SaveGameManagerTest, PlayersCannotReadOrWriteOtherFiles)
{
    FinishLoading();
    Manager().SaveCustomFile("mine", AttributeKinds::All());
    // Neither call may leave a trace: the result is empty, and the shared folder isn't even
    // created.
    EXPECT_EQ(SaveGameManager::DecryptToFile(SaveGameFiles::GetFilePath("DevicePrefs", true)), "");
    EXPECT_FALSE(Files::FolderExists(Files::SharedFolder()));
}
