// The half of SaveGameManager that loads the game scene.
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/DevicePrefs.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LoadingScreen.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/SaveGame/AsyncOperation_DrawPictures.h"
#include "Scripts/SaveGame/AsyncOperation_InvokeDelegates.h"
#include "Scripts/SaveGame/AsyncOperation_LoadAnimationFile.h"
#include "Scripts/SaveGame/AsyncOperation_LoadAssetBundles.h"
#include "Scripts/SaveGame/AsyncOperation_LoadCustomSavegame.h"
#include "Scripts/SaveGame/AsyncOperation_LoadLevel.h"
#include "Scripts/SaveGame/AsyncOperation_LoadObjectPool.h"
#include "Scripts/SaveGame/AsyncOperation_LoadPrefabsAndSavegame.h"
#include "Scripts/SaveGame/AsyncOperation_StartLoadingAnimation.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SavingOff.h"

// False from the beginning of a loading to its end: what the next start finds tells whether this one came through.
static constexpr const char* kSuccessfullyLoaded = "SuccessfullyLoaded";

// With a locked game both calls of a loading leave the stored flag alone. Otherwise only a failed
// write of true is told to the player; a failed write of false at the start passes silently.
void SaveGameManager::StoreSuccess(bool success)
{
    if (mFoundGame == SaveGameRescue::Result::kLocked)
        return;
    DevicePrefs::SetBool(kSuccessfullyLoaded, success);
    if (!DevicePrefs::Save() && success)
        TellWhetherItSaves(false);              // rather now than after five minutes of play
}

// The stages run strictly one after another: each co_await holds back the next until its operation
// is done. Their marks rise from 0.05 to 1, and each stage starts from the mark of the one before.
Routine SaveGameManager::LoadScene()
{
    if (!mLoadingScreen)
        co_return LogError("The scene has no loading screen: nothing is loaded");
    co_await NextFrame();
    co_await NextFrame();
    // Must be read before StoreSuccess(false) overwrites it, or every loading would seem to follow
    // a failed one.
    Config::SetLastLoadSuccessful(DevicePrefs::GetBool(kSuccessfullyLoaded, false));
    StoreSuccess(false);
    // Lives in the coroutine's frame across every co_await and ends only after StoreSuccess(true),
    // or when the coroutine is destroyed halfway.
    const SavingOff off(*this);
    CopyDefaultSavegames();
    InitStatusLog();
    co_await StartFadeIn();

    co_await UpdateAsyncOperation(AsyncLoadOperation::Begin<AsyncOperation_StartLoadingAnimation>(*mLoadingScreen), 0.05f, "SceneAnimations");
    co_await UpdateAsyncOperation(AsyncLoadOperation::Begin<AsyncOperation_LoadAssetBundles>(), 0.4f, "AssetBundles");
    BitmapManager::LoadAssetBundleData();
    co_await NextFrame();
    co_await UpdateAsyncOperation(AsyncLoadOperation::Begin<AsyncOperation_LoadObjectPool>(), 0.425f, "ObjectPool");
    co_await UpdateAsyncOperation(AsyncLoadOperation::Begin<AsyncOperation_LoadLevel>(), 0.5f, "Scene");
    co_await UpdateAsyncOperation(AsyncLoadOperation::Begin<AsyncOperation_LoadAnimationFile>(), 0.525f, "Animations");
    co_await UpdateAsyncOperation(BeginSavedGame(), 0.9f, "Prefabs and SaveGame");
    // Set in the same frame as the snapshot is taken, with no wait in between, so nobody can join
    // unseen after TakesListeners() was asked.
    mListenersTaken = true;
    co_await UpdateAsyncOperation(AsyncLoadOperation::Begin<AsyncOperation_InvokeDelegates>(OnFinishedLoading.Snapshot()), 0.98f, "Delegates");
    co_await UpdateAsyncOperation(AsyncLoadOperation::Begin<AsyncOperation_DrawPictures>(), 1, "Pictures");

    co_await mLoadingScreen->FadeOutScreen(1.5f);
    mFinishedLoading = true;
    mLoadingScreen->Remove();
    // From here on neither StartFadeIn nor UpdateAsyncOperation may run: both use the screen
    // unchecked.
    mLoadingScreen.reset();
    FinishStatusLog();
    co_await NextFrame();
    // Not earlier, since BeginSavedGame reads it. Being static it would outlast this manager, and
    // the next loading would take the custom file again.
    mCustomSaveGamePath.clear();
    mGameLoaded = true;
    // Comes last, so that a loading broken off at any stage leaves false behind.
    StoreSuccess(true);
}

Routine SaveGameManager::StartFadeIn()
{
    co_await NextFrame();
    co_await NextFrame();
    co_await Helper::WaitForRealSeconds(mLoadingScreen->StartFadeIn());
}

// A custom path goes first, and then mLoadedFromSavegame isn't asked at all.
std::shared_ptr<AsyncLoadOperation> SaveGameManager::BeginSavedGame() const
{
    if (!mCustomSaveGamePath.empty())
        return AsyncLoadOperation::Begin<AsyncOperation_LoadCustomSavegame>(mCustomSaveGamePath);
    return AsyncLoadOperation::Begin<AsyncOperation_LoadPrefabsAndSavegame>(mLoadedFromSavegame);
}

// The bar follows the step from where it stands to the given mark.
Routine SaveGameManager::UpdateAsyncOperation(std::shared_ptr<AsyncLoadOperation> asyncOperation, float progressEnd, std::string identifier)
{
    // From 0.525 to the mark 0.9, a progress of 0.4 shows 0.525 + 0.375 * 0.4 = 0.675. An
    // operation that is done at once costs no frame.
    const float start = mLoadingScreen->GetProgress();
    for (; !asyncOperation->isDone(); co_await NextFrame())
        mLoadingScreen->SetProgress(start + (progressEnd - start) * asyncOperation->progress);
    // Sets the exact mark whatever progress was seen last, as the next stage reads its start from
    // the bar.
    mLoadingScreen->SetProgress(progressEnd);
    LogStatus(identifier);
}

// ---------------------------------------------------------------- How long it takes

void SaveGameManager::InitStatusLog()
{
    mTimestamp = Time::RealNow();
    if (logLoadingStatus)
        LogInfo(Format("Started loading {0} at {1:0.00}.", mLoadedFromSavegame ? "from savegame" : "new game", mTimestamp));
}

// Measures from the end of the stage before, so work in between counts too: the fade-in goes to
// "SceneAnimations", BitmapManager's data to "ObjectPool".
void SaveGameManager::LogStatus(const std::string& identifier)
{
    if (logLoadingStatus)
        LogInfo(Format("Loading {0} took {1:0.00} seconds.", identifier, Time::RealNow() - mTimestamp));
    mTimestamp = Time::RealNow();
}

void SaveGameManager::FinishStatusLog()
{
    if (logLoadingStatus)
        LogInfo(Format("Finished loading at {0:0.00}.", Time::RealNow()));
}
