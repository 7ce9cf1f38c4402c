/*
 * Saves the running game and starts it again from what was saved. Created settles unfinished file
 * moves and runs the rescue before it decides whether there's a game to load; Start then begins
 * the loading routine. Autosaves, a pause and quitting all end in Save, which asks observers and
 * authorizers, serializes the scene by its marks and hands the files to one SaveFileSet. Pastures
 * that the disk refused stay in memory, where a reload finds them and the next save picks them up.
 * Save does nothing before loading is done, while allowSave is off or when the game is locked.
 */
#include "Scripts/SaveGame/SaveGameManager.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/RefList.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Formats.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/Camera/CameraEffect.h"
#include "Scripts/General/Constant.h"
#include "Scripts/General/DevicePrefs.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LoadingScreen.h"
#include "Scripts/General/SceneManager.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/SaveGame/ISaveGameAuthorizer.h"
#include "Scripts/SaveGame/ISaveGameObserver.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameObjectItem.h"
#include "Scripts/SaveGame/SaveGameObjectManager.h"
#include "Scripts/SaveGame/SaveGameObjectOther.h"
#include "Scripts/SaveGame/SaveGameObjectPoolGlobal.h"
#include "Scripts/SaveGame/SaveGameObjectPoolSpecific.h"
#include "Scripts/SaveGame/SaveGameSerializer.h"
#include "Scripts/SaveGame/SavingOff.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>

const ComponentClass<SaveGameManager> SaveGameManager::registered = ComponentClass<SaveGameManager>("SaveGameManager")
    .Field("mLoadingScreen", &SaveGameManager::mLoadingScreen)
    .Field("startNewGame", &SaveGameManager::startNewGame)
    .Field("allowSave", &SaveGameManager::allowSave)
    .Field("shouldAutoSave", &SaveGameManager::shouldAutoSave)
    .Field("enableEncryption", &SaveGameManager::enableEncryption)
    .Field("logLoadingStatus", &SaveGameManager::logLoadingStatus)
    .Field("logSaving", &SaveGameManager::logSaving);

static const EnumNames<SaveGameManager::SaveEventType> names(SaveGameManager::SaveEventTypeMembers);

namespace
{
Bytes ToFile(const std::string& text, bool encrypt)
{
    // Plain bytes make a readable file, too: the deserializer tries them when decrypting gives no
    // save.
    return encrypt ? SaveGameFiles::GetEncryptionKey()(ToBytes(text)) : ToBytes(text);
}

const TextAsset* DefaultSavegame(Environments environment)
{
    // For kFarm that's "DefaultSaveGames/plm2_SpecificObjects_kFarm". Callers test for null, as a
    // land may have none.
    return Assets::Resource<TextAsset>("DefaultSaveGames/plm2_" + SaveGameFiles::GetFileNameForSpecificObject(environment));
}

// Empty, with an error, for players and for names that lead elsewhere.
std::string CustomPath(const std::string& fileName)
{
    // A slash could lead out of the folder. "farm" and "farm.xml" give the same path.
    if (Engine::options().development && !fileName.empty() && fileName.find('/') == std::string::npos)
        return Files::SharedFolder() + "Kelzaro/" + fileName + (fileName.ends_with(".xml") ? "" : ".xml");
    LogError("No custom save can be called \"" + fileName + "\" here");
    return "";
}
}

// Static, so they outlast a single manager: LoadCustomSaveGame sets the path and changes the
// scene, and the manager created there reads it.
bool SaveGameManager::mLoadedFromSavegame = false;
SaveGameRescue::Result SaveGameManager::mFoundGame = SaveGameRescue::Result::kWhole;
std::string SaveGameManager::mCustomSaveGamePath;

// One file of a save: whose marks and which kinds of properties go into it.
struct SaveGameManager::File
{
    std::string group;
    std::vector<ClassInfo> types;
    AttributeKinds attributes;

    // The manager file has the same marks but is given its kinds by the caller. A component with
    // properties of several kinds can so be in both files and is then loaded from each.
    static File Local() { return { FILENAME_LOCAL_DATA, { ClassInfo::Of<SaveGameObjectManager>() }, { SaveKind::kLocalSaveGameValue } }; }
};

void SaveGameManager::Created()
{
    LogInfo("Saves are kept in '" + GetFilePath(true) + "'; what is missing there is read from '" + GetFilePath(false) + "'");
    // Must come first: the rescue and the test for the manager file need the files in their
    // places.
    SaveFileSet::FinishInterrupted();
    mFoundGame = mCustomSaveGamePath.empty() ? SaveGameRescue::Run() : SaveGameRescue::Result::kWhole;
    const std::string path = mCustomSaveGamePath.empty() ? GetFilePath(FILENAME_MANAGER, false) : mCustomSaveGamePath;
    // A locked game counts as none to load, even when its file is there. Save refuses as well, so
    // that file isn't replaced.
    mLoadedFromSavegame = !startNewGame && mFoundGame != SaveGameRescue::Result::kLocked && Files::Exists(path);
    BitmapManager::LoadResourceData();
}

void SaveGameManager::Start()
{
    // A second call must not start a second loading routine.
    if (mInitialized)
        return;
    mInitialized = true;
    GlobalGameObjects::ResetAllGameObjects();
    // Waits for the end of loading, and is set up only when there's something to tell.
    if (mFoundGame != SaveGameRescue::Result::kWhole)
        OnFinishedLoading.Add(this, [this] { TellWhatWasFound(); });
    StartRoutine(LoadScene());
}

void SaveGameManager::Update()
{
    autoSaveTimer -= Time::DeltaTime();
    if (autoSaveTimer > 0)
        return;
    // Save may set the timer itself. If it was refused before writing, the timer is still spent
    // and the next try waits for maxSaveInterval. If no try was possible, it's minSaveInterval.
    const bool hasTried = TryToAutosave();
    if (autoSaveTimer <= 0)                             // else the save has set it
        autoSaveTimer = hasTried ? maxSaveInterval : minSaveInterval;
}

void SaveGameManager::AppPaused(bool paused)
{
    if (paused)
        KeepForLater();
}

void SaveGameManager::AppQuits() { KeepForLater(); }

void SaveGameManager::KeepForLater()
{
    Save(SaveEventType::kEnterBackground, true);
    // Save tests the lock itself; the preferences need the test here.
    if (mFoundGame != SaveGameRescue::Result::kLocked)
        DevicePrefs::Save();
}

// ---------------------------------------------------------------- Saving

bool SaveGameManager::Save(SaveEventType saveType, bool encrypt, const AttributeKinds& attributes)
{
    if (attributes.empty())
        return LogWarning("No attributes specified, that should be saved. Abort saving."), false;
    // Before loading is done the scene may hold only part of the game, and that must not replace
    // the whole. The timer is left alone.
    if (!allowSave || !mGameLoaded || mFoundGame == SaveGameRescue::Result::kLocked)
        return false;
    // Comes after the test of allowSave and lasts until the method returns, so observers,
    // authorizers and the writing all run under it.
    const SavingOff off(*this);
    if (!IsAllowedByAll(saveType))
        return false;
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    if (!environments)
        return LogError("Error saving game: the game scene is missing"), false;        // an empty one must not replace what was saved
    // Of the lands, only the standing one is serialized from the scene; WriteFiles brings the
    // others.
    const std::string specificObjects = GetFileNameForSpecificObject(environments->StandingEnvironment());
    const bool saved = WriteFiles({ { FILENAME_MANAGER, { ClassInfo::Of<SaveGameObjectManager>(), ClassInfo::Of<SaveGameObjectItem>() }, attributes },
                                      { FILENAME_GLOBAL_OBJECTS, { ClassInfo::Of<SaveGameObjectPoolGlobal>() }, attributes },
                                      { specificObjects, { ClassInfo::Of<SaveGameObjectOther>(), ClassInfo::Of<SaveGameObjectPoolSpecific>() }, attributes },
                                      File::Local() },
        encrypt);
    // A success may postpone the next autosave but doesn't bring it nearer: with a maxSaveInterval
    // of 300, a timer of 20 becomes 300 and one of 400 stays. A failure is followed by a new try
    // after minSaveInterval.
    autoSaveTimer = saved ? std::max(autoSaveTimer, maxSaveInterval) : minSaveInterval;
    TellWhetherItSaves(saved);
    return saved;
}

void SaveGameManager::SaveLocalSavegame(SaveEventType saveType, bool encrypt)
{
    // The same conditions as in Save, but the autosave timer isn't touched, since the rest of the
    // game is still unsaved.
    if (!allowSave || !mGameLoaded || mFoundGame == SaveGameRescue::Result::kLocked)
        return;
    const SavingOff off(*this);
    // Alone, not as a set: the last one must stay whole.
    if (const File local = File::Local(); IsAllowedByAll(saveType))
        Files::Write(GetFilePath(local.group, true), ToFile(SaveGameSerializer().SaveGame(local.types, local.attributes), encrypt && enableEncryption));
}

bool SaveGameManager::TryToAutosave()
{
    // Keeps autosaves apart when others call this, too. With intervals of 60 and 300, a save sets
    // the timer to 300, and calls in the next 240 seconds do nothing.
    if (autoSaveTimer >= minSaveInterval || !allowSave || !shouldAutoSave || !mInitialized || !mGameLoaded)
        return false;
    Save(SaveEventType::kAutoSave, true);
    // Means that a save was tried, not that it succeeded. Update chooses the waiting time by it.
    return true;
}

// Everybody is asked, also after a refusal.
bool SaveGameManager::IsAllowedByAll(SaveEventType saveType)
{
    // Observers go first, so the authorizers judge the state that these leave behind. The loop
    // runs over a copy, and the test against the real list passes over whoever was removed
    // meanwhile.
    const auto observers = mObserver;                   // they may leave when they're called
    for (const Ref<ISaveGameObserver>& observer : observers)
        if (Contains(mObserver, observer.get()))
            EventBase::Guard([&] { observer->PreSaveGame(saveType); });
    bool allowed = true;
    const auto authorizers = mAuthorizer;
    for (const Ref<ISaveGameAuthorizer>& authorizer : authorizers)
        if (Contains(mAuthorizer, authorizer.get()) && !authorizer->AllowSaveGame())
            allowed = false;
    return allowed;
}

bool SaveGameManager::WriteFiles(const std::vector<File>& files, bool encrypt)
{
    const SaveGameSerializer serializer;
    // Starts with the pastures that an earlier save couldn't write. The scene's texts are put over
    // them, so for a land in both the newer one counts.
    std::map<std::string, std::string> texts = mUnsavedPastures;
    for (const File& file : files)
        texts[file.group] = serializer.SaveGame(file.types, file.attributes);
    SaveFileSet set;
    for (const auto& [group, text] : texts)
    {
        const std::string path = GetFilePath(group, true);
        // After one failure Add refuses the files that follow, and Replace the whole set. So the
        // loop needn't stop, and the old files stay.
        if (!set.Add(path, ToFile(text, encrypt && enableEncryption)))
            LogError("Error saving game at path: " + path);
        else if (logSaving)
            LogInfo("saved to " + path);
    }
    // Each save is the whole game: the other lands come along as they are. One that has been damaged meanwhile would soon be
    // lost in both games.
    for (const Environments environment : MembersOf<Environments>())
    {
        const std::string group = GetFileNameForSpecificObject(environment), path = GetFilePath(group, true);
        // Has a newer text in the set already; the file would bring the old pasture back.
        if (texts.contains(group))
            continue;
        // Must come before Read, so that the mended content goes along.
        SaveGameRescue::Mend(group);
        // The bytes are taken as they lie there, encrypted or plain. The result of Add isn't
        // needed: Replace fails when one of them did.
        if (Bytes bytes; Read(path, bytes))
            set.Add(path, bytes);
    }
    const bool saved = set.Replace();
    // Right in both cases, as texts has taken them over. After a failure they're put back below,
    // together with the pasture of this save. If the farm couldn't be written and the player moves
    // on to another land, the next save still writes the farm from memory.
    mUnsavedPastures.clear();
    if (saved)
        return true;
    LogError("Error saving game: the files of the last save stay");
    for (const auto& [group, text] : texts)
        if (group.starts_with(FILENAME_SPECIFIC_OBJECTS))
            mUnsavedPastures[group] = text;
    return false;
}

void SaveGameManager::CopyDefaultSavegames()
{
    if (mFoundGame == SaveGameRescue::Result::kLocked)
        return;
    // PathToRead also finds a land whose file still waits as .new or .last, so the default doesn't
    // take its place.
    for (const Environments environment : MembersOf<Environments>())
        if (!Files::Exists(SaveFileSet::PathToRead(GetFilePath(GetFileNameForSpecificObject(environment), true))))
            CopyDefaultSavegame(environment);
}

void SaveGameManager::CopyDefaultSavegame(Environments environment) const
{
    if (const TextAsset* save = DefaultSavegame(environment))
        Files::Write(GetFilePath(GetFileNameForSpecificObject(environment), true), ToFile(save->text(), enableEncryption));
}

void SaveGameManager::AddObserver(ISaveGameObserver* observer) { AddOnce(mObserver, observer); }
// Removing one that isn't in the list does nothing.
void SaveGameManager::RemoveObserver(ISaveGameObserver* observer) { std::erase(mObserver, observer); }
void SaveGameManager::AddAuthorizer(ISaveGameAuthorizer* authorizer) { AddOnce(mAuthorizer, authorizer); }
void SaveGameManager::RemoveAuthorizer(ISaveGameAuthorizer* authorizer) { std::erase(mAuthorizer, authorizer); }

// ---------------------------------------------------------------- Loading again

void SaveGameManager::ReloadGame() { StartRoutine(ReloadGameInternal()); }

Routine SaveGameManager::ReloadGameInternal()
{
    // A load under way has to end first; otherwise two would work on the same objects.
    while (!mGameLoaded)
        co_await NextFrame();
    // For good: what is in the scene from now on must not replace the files. The next manager saves again.
    allowSave = false;
    if (const Camera* camera = GlobalGameObjects::UICamera())
        if (CameraEffect* effect = camera->Get<CameraEffect>())
            effect->FadeToColor(Constant::Color::white, 1.5f, 250, true, true);
    // The same 1.5 as for the fade above: change both together, or the scene goes before the fade
    // is done.
    co_await Helper::WaitForRealSeconds(1.5f);
    if (CameraController* camera = GlobalGameObjects::CameraController())
        camera->HideAdBanner(true);
    while (SceneManager::isLoadingScene())
        co_await NextFrame();
    GlobalGameObjects::ResetAllGameObjects();
    // Comes before the change of scene: the next load takes its things from the pool again.
    ObjectPool::GetInstance().PoolAllObjects();
    SceneManager::LoadScene("LoadingScene");
}

void SaveGameManager::ReloadSpecificObjectsForEnvironment(Environments environment)
{
    const SavingOff off(*this);
    SaveGameDeserializer deserializer;
    const std::string group = GetFileNameForSpecificObject(environment);
    // The sources in their order: the text that couldn't be written, as it's newer than the file;
    // then the file, unless the game is locked; then the default. FoundThings decides on the last,
    // so a missing file and one without a single thing both get it.
    if (const auto unsaved = mUnsavedPastures.find(group); unsaved != mUnsavedPastures.end())
        deserializer.LoadText(unsaved->second);
    else if (mFoundGame != SaveGameRescue::Result::kLocked)
        deserializer.LoadGame(GetFilePath(group, false));
    // There may have been no room to copy the default file.
    if (const TextAsset* save = deserializer.FoundThings() ? nullptr : DefaultSavegame(environment))
        deserializer.LoadText(save->text());
}

void SaveGameManager::ReloadGlobalObjects()
{
    const SavingOff off(*this);
    // No default steps in here: without the file no global object is loaded.
    SaveGameDeserializer().LoadGame(GetFilePath(FILENAME_GLOBAL_OBJECTS, false));
}

// ---------------------------------------------------------------- For developers

void SaveGameManager::SaveCustomFile(const std::string& fileName, const AttributeKinds& attributes)
{
    const std::string path = CustomPath(fileName);
    if (path.empty())
        return;
    const SavingOff off(*this);
    // All marks go into one plain file, where Save spreads them over several. Created takes such a
    // file in place of the manager file.
    const std::vector<ClassInfo> all = { ClassInfo::Of<SaveGameObjectManager>(), ClassInfo::Of<SaveGameObjectItem>(),
        ClassInfo::Of<SaveGameObjectOther>(), ClassInfo::Of<SaveGameObjectPoolGlobal>(), ClassInfo::Of<SaveGameObjectPoolSpecific>() };
    Files::WriteText(path, SaveGameSerializer().SaveGame(all, attributes));
}

void SaveGameManager::LoadCustomSaveGame(const std::string& fileName)
{
    const std::string path = CustomPath(fileName);
    if (path.empty())
        return;
    // Set before the scene changes, as the next manager looks at it when it's created. If there's
    // no such file, mLoadedFromSavegame becomes false.
    mCustomSaveGamePath = path;
    SceneManager::LoadScene("LoadingScene");
}

void SaveGameManager::DeleteSavegame()
{
    // The local file isn't listed and stays.
    std::vector<std::string> groups = { FILENAME_MANAGER, FILENAME_GLOBAL_OBJECTS };
    for (const Environments environment : MembersOf<Environments>())
        groups.push_back(GetFileNameForSpecificObject(environment));
    // Both paths are settled before either file is deleted, since LastPath goes by which files
    // exist. Where there's no .last, it gives the same path again.
    for (const std::string& group : groups)
        for (const std::string& path : { GetFilePath(group, true), SaveFileSet::LastPath(GetFilePath(group, true)) })
            Files::Delete(path);
}

std::string SaveGameManager::DecryptToFile(const std::string& filepath)
{
    Bytes bytes;
    try
    {
        // Thrown to reach the catch below: a file that can't be read ends like one that can't be
        // decrypted, with an error in the log and an empty path.
        if (!Engine::options().development || !Files::Read(filepath, bytes))
            throw FormatError(filepath.empty() ? "Empty filepath" : "The file can't be read");
        // "plm2_Manager.xml" becomes "plm2_Manager_plain.xml", so the encrypted file stays.
        const std::string plainPath = Text::Replace(filepath, ".xml", "_plain.xml");
        // Decrypting is done before Write begins, so when it throws no half-written plain file is
        // left.
        if (!Files::Write(plainPath, GetDecryptionKey()(bytes)))
            return "";
        LogInfo("Save decrypted file to: " + plainPath);
        return plainPath;
    }
    catch (const FormatError& problem)
    {
        LogError(std::string("Error during deserialization:\n") + problem.what());
        return "";
    }
}
