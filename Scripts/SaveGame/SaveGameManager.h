// SaveGameManager.h
// Keeps the game: it saves now and then and whenever the player leaves, and it loads the game
// scene behind the loading screen. It lives in "LoadingScene", which stays loaded during play.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/NamedEnum.h"
#include "Scripts/SaveGame/AttributeKinds.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SaveGameRescue.h"

#include <map>

class AsyncLoadOperation;
class ISaveGameAuthorizer;
class ISaveGameObserver;
class LoadingScreen;

class SaveGameManager : public Behaviour, public SaveGameFiles
{
public:
    NAMED_ENUM(SaveEventType,
        kAutoSave = 0,
        kEnterBackground = 1,
        kTriggeredByUser = 2,
        kEnvironmentChange = 3,
    );

    static bool loadedFromSavegame() { return mLoadedFromSavegame; }        // false: this is a new game
    static SaveGameRescue::Result FoundGame() { return mFoundGame; }
    bool FinishedLoading() const { return mFinishedLoading; }

    // At the end of loading, one listener a frame. Helper::RunAfterLoading is the easy way to hear of it.
    Event<> OnFinishedLoading;
    bool TakesListeners() const { return !mListenersTaken; }                // false: whoever joins now isn't called any more
    Event<> OnReloadManager;

    // ---- saving. Refused without a word while the game loads, and by any authorizer. False: the last save stays. When
    // that's the disk's fault the player hears of it.
    bool Save(SaveEventType saveType, bool encrypt, const AttributeKinds& attributes = { SaveKind::kSaveGameValue });
    void SaveLocalSavegame(SaveEventType saveType, bool encrypt);       // what stays on the device, only
    bool TryToAutosave();                       // true when it was time, even if somebody then refused
    void CopyDefaultSavegames();                // for every environment that has no file yet

    void AddObserver(ISaveGameObserver* observer);
    void RemoveObserver(ISaveGameObserver* observer);
    void AddAuthorizer(ISaveGameAuthorizer* authorizer);
    void RemoveAuthorizer(ISaveGameAuthorizer* authorizer);

    // ---- loading
    // Behind a white screen everything is loaded again from the files as they are now.
    void ReloadGame();
    Routine ReloadGameInternal();
    void ReloadSpecificObjectsForEnvironment(Environments environment);
    void ReloadGlobalObjects();

    // ---- for developers, in development builds: plain files in a folder that other programs see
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
    struct File;
    static constexpr float minSaveInterval = 60;
    static constexpr float maxSaveInterval = 300;
    static const ComponentClass<SaveGameManager> registered;

    void KeepForLater();                        // the player leaves, perhaps for good
    bool IsAllowedByAll(SaveEventType saveType);
    void CopyDefaultSavegame(Environments environment) const;
    bool WriteFiles(const std::vector<File>& files, bool encrypt);
    void StoreSuccess(bool success);            // of this loading, for the next start

    // What the player hears about his saves, in SaveGameManagerNews.cpp.
    void TellWhatWasFound() const;
    void TellWhetherItSaves(bool saves);

    // The stages of loading, in SaveGameManagerLoading.cpp.
    Routine LoadScene();
    Routine StartFadeIn();
    std::shared_ptr<AsyncLoadOperation> BeginSavedGame() const;
    Routine UpdateAsyncOperation(std::shared_ptr<AsyncLoadOperation> asyncOperation, float progressEnd, std::string identifier);
    void InitStatusLog();
    void LogStatus(const std::string& identifier);
    void FinishStatusLog();

    static bool mLoadedFromSavegame;
    static SaveGameRescue::Result mFoundGame;
    static std::string mCustomSaveGamePath;     // read instead of the game's own files; empty: none

    Ref<LoadingScreen> mLoadingScreen;          // set in the scene; gone once the game is loaded
    bool mInitialized = false;
    bool mListenersTaken = false;
    bool mFinishedLoading = false;              // the loading screen has faded out
    bool mGameLoaded = false;                   // one frame later: the game may be saved
    float autoSaveTimer = maxSaveInterval;
    bool mSaves = true;                         // the last save could be written
    float mToldAt = 0;                          // that it couldn't, in real seconds
    float mTimestamp = 0;                       // when the last stage of loading ended, in real seconds
    std::map<std::string, std::string> mUnsavedPastures;        // by their groups: the flock may move on while the disk is full
    std::vector<Ref<ISaveGameObserver>> mObserver;
    std::vector<Ref<ISaveGameAuthorizer>> mAuthorizer;
};
