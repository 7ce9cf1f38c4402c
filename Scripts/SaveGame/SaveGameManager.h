// SaveGameManager.h
// Keeps the game: it saves now and then and whenever the player leaves, and it loads the game
// scene behind the loading screen. It lives in "LoadingScene", which stays loaded during play.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/SaveGame/AttributeKinds.h"
#include "Scripts/SaveGame/SaveGameFiles.h"

class AsyncLoadOperation;
class ISaveGameAuthorizer;
class ISaveGameObserver;
class LoadingScreen;
class SaveGameSerializer;

class SaveGameManager : public Behaviour, public SaveGameFiles
{
public:
    enum class SaveEventType
    {
        kAutoSave = 0,
        kEnterBackground = 1,
        kTriggeredByUser = 2,
        kEnvironmentChange = 3,
    };

    static bool loadedFromSavegame();           // false: this is a new game
    bool FinishedLoading() const { return mFinishedLoading; }

    // At the end of loading, one listener a frame. Helper::RunAfterLoading is the easy way to hear of it.
    Event<> OnFinishedLoading;
    Event<> OnReloadManager;

    // Refused without a word while the game loads, and by any authorizer.
    void Save(SaveEventType saveType, bool encrypt, const AttributeKinds& attributes = { SaveKind::kSaveGameValue });
    void SaveLocalSavegame(SaveEventType saveType, bool encrypt);       // what stays on the device, only
    bool TryToAutosave();
    void CopyDefaultSavegames();                // for every environment that has no file yet

    // Shows a white screen and loads everything again from the files as they are now.
    void ReloadGame();
    Routine ReloadGameInternal();
    void ReloadSpecificObjectsForEnvironment(Environments environment);
    void ReloadGlobalObjects();

    void AddObserver(ISaveGameObserver* observer);
    void RemoveObserver(ISaveGameObserver* observer);
    void AddAuthorizer(ISaveGameAuthorizer* authorizer);
    void RemoveAuthorizer(ISaveGameAuthorizer* authorizer);

    // Writes one file, whole or not at all.
    static void CreateSaveFile(const SaveGameSerializer& serializer, const std::string& filename, const std::vector<ClassInfo>& types,
        bool encrypt, const AttributeKinds& attributes);

    // For developers: plain files in the shared folder. Names with folders in them are refused.
    void SaveCustomFile(const std::string& fileName, const AttributeKinds& attributes);
    static void LoadCustomSaveGame(const std::string& fileName);
    static void DeleteSavegame();
    static std::string DecryptToFile(const std::string& filepath);      // the new file; empty when it failed

    bool startNewGame = false;
    bool allowSave = true;
    bool shouldAutoSave = true;
    bool enableEncryption = true;
    bool logLoadingStatus = true;
    bool logSaving = false;

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void AppPaused(bool paused) override;
    void AppQuits() override;

private:
    static const ComponentClass<SaveGameManager> registered;
    static constexpr float minSaveInterval = 60;
    static constexpr float maxSaveInterval = 300;

    Ref<LoadingScreen> mLoadingScreen;
    bool mFinishedLoading = false;
    bool mGameLoaded = false;
    bool mInitialized = false;
    float autoSaveTimer = maxSaveInterval;
    std::vector<Ref<ISaveGameObserver>> mObserver;
    std::vector<Ref<ISaveGameAuthorizer>> mAuthorizer;
};
