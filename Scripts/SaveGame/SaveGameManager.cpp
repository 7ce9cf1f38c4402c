#include "Scripts/SaveGame/SaveGameManager.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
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

static const EnumNames<SaveGameManager::SaveEventType> names = {
    { SaveGameManager::SaveEventType::kAutoSave, "kAutoSave" },
    { SaveGameManager::SaveEventType::kEnterBackground, "kEnterBackground" },
    { SaveGameManager::SaveEventType::kTriggeredByUser, "kTriggeredByUser" },
    { SaveGameManager::SaveEventType::kEnvironmentChange, "kEnvironmentChange" },
};

namespace
{
template <class T> bool Contains(const std::vector<Ref<T>>& list, const T* thing)
{
    return thing && std::find(list.begin(), list.end(), thing) != list.end();
}
template <class T> void AddOnce(std::vector<Ref<T>>& list, T* thing)
{
    if (!Contains(list, thing))
        list.push_back(thing);
}

Bytes ToFile(const std::string& text, bool encrypt)
{
    return encrypt ? SaveGameFiles::GetEncryptionKey()(ToBytes(text)) : ToBytes(text);
}

// Empty, with an error, for players and for names that lead elsewhere.
std::string CustomPath(const std::string& fileName)
{
    if (Engine::options().development && !fileName.empty() && fileName.find('/') == std::string::npos)
        return Files::SharedFolder() + "Kelzaro/" + fileName + (fileName.ends_with(".xml") ? "" : ".xml");
    LogError("No custom save can be called \"" + fileName + "\" here");
    return "";
}
}

bool SaveGameManager::mLoadedFromSavegame = false;
std::string SaveGameManager::mCustomSaveGamePath;

// One file of a save: whose marks and which kinds of properties go into it.
struct SaveGameManager::File
{
    std::string group;
    std::vector<ClassInfo> types;
    AttributeKinds attributes;

    static File Local() { return { FILENAME_LOCAL_DATA, { ClassInfo::Of<SaveGameObjectManager>() }, { SaveKind::kLocalSaveGameValue } }; }
};

void SaveGameManager::Created()
{
    LogInfo("Saves are kept in '" + GetFilePath(true) + "'; what is missing there is read from '" + GetFilePath(false) + "'");
    SaveFileSet::FinishInterrupted();
    const std::string path = mCustomSaveGamePath.empty() ? GetFilePath(FILENAME_MANAGER, false) : mCustomSaveGamePath;
    mLoadedFromSavegame = !startNewGame && Files::Exists(path);
    BitmapManager::LoadResourceData();
}

void SaveGameManager::Start()
{
    if (mInitialized)
        return;
    mInitialized = true;
    GlobalGameObjects::ResetAllGameObjects();
    StartRoutine(LoadScene());
}

void SaveGameManager::Update()
{
    autoSaveTimer -= Time::DeltaTime();
    if (autoSaveTimer <= 0)
        autoSaveTimer = TryToAutosave() ? maxSaveInterval : minSaveInterval;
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
    DevicePrefs::Save();
}

// ---------------------------------------------------------------- Saving

void SaveGameManager::Save(SaveEventType saveType, bool encrypt, const AttributeKinds& attributes)
{
    if (attributes.empty())
        return LogWarning("No attributes specified, that should be saved. Abort saving.");
    if (!allowSave || !mGameLoaded)
        return;
    const SavingOff off(*this);
    if (!IsAllowedByAll(saveType))
        return;
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    if (!environments)
        return LogError("Error saving game: the game scene is missing");       // an empty one must not replace what was saved
    autoSaveTimer = std::max(autoSaveTimer, maxSaveInterval);
    const std::string specificObjects = GetFileNameForSpecificObject(environments->CurrentEnvironment());
    WriteFiles({ { FILENAME_MANAGER, { ClassInfo::Of<SaveGameObjectManager>(), ClassInfo::Of<SaveGameObjectItem>() }, attributes },
                   { FILENAME_GLOBAL_OBJECTS, { ClassInfo::Of<SaveGameObjectPoolGlobal>() }, attributes },
                   { specificObjects, { ClassInfo::Of<SaveGameObjectOther>(), ClassInfo::Of<SaveGameObjectPoolSpecific>() }, attributes },
                   File::Local() },
        encrypt);
}

void SaveGameManager::SaveLocalSavegame(SaveEventType saveType, bool encrypt)
{
    if (!allowSave || !mGameLoaded)
        return;
    const SavingOff off(*this);
    if (IsAllowedByAll(saveType))
        WriteFiles({ File::Local() }, encrypt);
}

bool SaveGameManager::TryToAutosave()
{
    if (autoSaveTimer >= minSaveInterval || !allowSave || !shouldAutoSave || !mInitialized || !mGameLoaded)
        return false;
    Save(SaveEventType::kAutoSave, true);
    return true;
}

// Everybody is asked, also after a refusal.
bool SaveGameManager::IsAllowedByAll(SaveEventType saveType)
{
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

void SaveGameManager::WriteFiles(const std::vector<File>& files, bool encrypt) const
{
    const SaveGameSerializer serializer;
    SaveFileSet set;
    for (const File& file : files)
    {
        const std::string path = GetFilePath(file.group, true);
        if (!set.Add(path, ToFile(serializer.SaveGame(file.types, file.attributes), encrypt && enableEncryption)))
            LogError("Error saving game at path: " + path);
        else if (logSaving)
            LogInfo("saved to " + path);
    }
    if (!set.Replace())
        LogError("Error saving game: the files of the last save stay");
}

void SaveGameManager::CopyDefaultSavegames()
{
    for (const Environments environment : MembersOf<Environments>())
        if (!Files::Exists(GetFilePath(GetFileNameForSpecificObject(environment), true)))
            CopyDefaultSavegame(environment);
}

void SaveGameManager::CopyDefaultSavegame(Environments environment) const
{
    const std::string name = GetFileNameForSpecificObject(environment);
    if (const TextAsset* save = Assets::Resource<TextAsset>("DefaultSaveGames/plm2_" + name))
        Files::Write(GetFilePath(name, true), ToFile(save->text(), enableEncryption));
}

void SaveGameManager::AddObserver(ISaveGameObserver* observer) { AddOnce(mObserver, observer); }
void SaveGameManager::RemoveObserver(ISaveGameObserver* observer) { std::erase(mObserver, observer); }
void SaveGameManager::AddAuthorizer(ISaveGameAuthorizer* authorizer) { AddOnce(mAuthorizer, authorizer); }
void SaveGameManager::RemoveAuthorizer(ISaveGameAuthorizer* authorizer) { std::erase(mAuthorizer, authorizer); }

// ---------------------------------------------------------------- Loading again

void SaveGameManager::ReloadGame() { StartRoutine(ReloadGameInternal()); }

Routine SaveGameManager::ReloadGameInternal()
{
    while (!mGameLoaded)
        co_await NextFrame();
    // For good: what is in the scene from now on must not replace the files. The next manager saves again.
    allowSave = false;
    if (const Camera* camera = GlobalGameObjects::UICamera())
        if (CameraEffect* effect = camera->Get<CameraEffect>())
            effect->FadeToColor(Constant::Color::white, 1.5f, 250, true, true);
    co_await Helper::WaitForRealSeconds(1.5f);
    if (CameraController* camera = GlobalGameObjects::CameraController())
        camera->HideAdBanner(true);
    while (SceneManager::isLoadingScene())
        co_await NextFrame();
    GlobalGameObjects::ResetAllGameObjects();
    ObjectPool::GetInstance().PoolAllObjects();
    SceneManager::LoadScene("LoadingScene");
}

void SaveGameManager::ReloadSpecificObjectsForEnvironment(Environments environment)
{
    const std::string path = GetFilePath(GetFileNameForSpecificObject(environment), false);
    if (LoadFile(path))
        return;
    CopyDefaultSavegame(environment);
    LoadFile(path);
}

void SaveGameManager::ReloadGlobalObjects() { LoadFile(GetFilePath(FILENAME_GLOBAL_OBJECTS, false)); }

bool SaveGameManager::LoadFile(const std::string& fileName)
{
    const SavingOff off(*this);
    SaveGameDeserializer deserializer;
    deserializer.LoadGame(fileName);
    return deserializer.FoundThings();
}

// ---------------------------------------------------------------- For developers

void SaveGameManager::SaveCustomFile(const std::string& fileName, const AttributeKinds& attributes)
{
    const std::string path = CustomPath(fileName);
    if (path.empty())
        return;
    const SavingOff off(*this);
    const std::vector<ClassInfo> all = { ClassInfo::Of<SaveGameObjectManager>(), ClassInfo::Of<SaveGameObjectItem>(),
        ClassInfo::Of<SaveGameObjectOther>(), ClassInfo::Of<SaveGameObjectPoolGlobal>(), ClassInfo::Of<SaveGameObjectPoolSpecific>() };
    Files::WriteText(path, SaveGameSerializer().SaveGame(all, attributes));
}

void SaveGameManager::LoadCustomSaveGame(const std::string& fileName)
{
    const std::string path = CustomPath(fileName);
    if (path.empty())
        return;
    mCustomSaveGamePath = path;
    SceneManager::LoadScene("LoadingScene");
}

void SaveGameManager::DeleteSavegame()
{
    Files::Delete(GetFilePath(FILENAME_MANAGER, true));
    Files::Delete(GetFilePath(FILENAME_GLOBAL_OBJECTS, true));
    for (const Environments environment : MembersOf<Environments>())
        Files::Delete(GetFilePath(GetFileNameForSpecificObject(environment), true));
}

std::string SaveGameManager::DecryptToFile(const std::string& filepath)
{
    Bytes bytes;
    try
    {
        if (!Engine::options().development || !Files::Read(filepath, bytes))
            throw FormatError(filepath.empty() ? "Empty filepath" : "The file can't be read");
        const std::string plainPath = Text::Replace(filepath, ".xml", "_plain.xml");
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
