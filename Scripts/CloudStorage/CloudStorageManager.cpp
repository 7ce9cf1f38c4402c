/*
 * Drives a sync as a chain of requests and answers: StartSync asks for the list,
 * OnReceivedSnapshots opens the snapshot, and OnSnapshotOpened uploads this game or asks the
 * player. OnSnapshotSaved ends the sync and opens the snapshot again, because an upload uses up
 * mRemoteSnapshotData. mPendingSync says that a sync runs, mIsOpeningSnapshot that an answer about
 * opening is awaited; answers that don't fit these flags are dropped. Failures meet in OnFailure,
 * which tells the observers and, during a sync, arranges another try. A download replaces the save
 * files and reloads the game, and Begin finishes the work afterwards.
 */
#include "Scripts/CloudStorage/CloudStorageManager.h"

#include "CloudStorageManager/CloudStorageManager.h"
#include "CoreFramework/Framework.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Formats.h"
#include "Scripts/CloudStorage/ICloudStorageObserver.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/PauseButtonController.h"
#include "Scripts/Menu/Popups/PopupCloudStorage.h"
#include "Scripts/Menu/Popups/PopupCloudStorageExtended.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "SocialGamingManager/SocialGamingManager.h"

#include <algorithm>
#include <cmath>

using State = StateHandler::State;
using enum CloudStorageDisplay::NotificationState;
using enum PopupQueue::Visibility;

const ComponentClass<CloudStorageManager> CloudStorageManager::registered = ComponentClass<CloudStorageManager>("CloudStorageManager")
    .Saved("lastAutoSyncTime", &CloudStorageManager::LastAutoSyncTime, &CloudStorageManager::SetLastAutoSyncTime, SaveKind::kLocalSaveGameValue)
    .SavedField("uniqueID", &CloudStorageManager::uniqueID, SaveKind::kLocalSaveGameValue)
    .SavedField("knownGames", &CloudStorageManager::mKnownGames);

// Static, so that it outlasts the manager that did the download: DownloadSavegame writes it before
// the reload, and Begin takes it out after it.
std::string CloudStorageManager::mFetched;

static constexpr const char* MODULE = Config::CLOUD_STORAGE_MODULE_IDENTIFIER;
static constexpr int64_t kHour = 3600 * Date::kTicksPerSecond;

static kzutil::CloudStorageManager& Service() { return *kzutil::CloudStorageManager::Instance(); }

static State GameState()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return states ? states->GetState() : State::Loading;
}

// ---------------------------------------------------------------- For everybody

bool CloudStorageManager::IsCloudStorageAvailable()
{
    const CloudStorageManager* manager = GlobalGameObjects::CloudStorageManager();
    return manager && manager->mLogin && Service().GetModuleType(MODULE) == "googleplay";
}

void CloudStorageManager::Synchronize()
{
    if (CloudStorageManager* manager = GlobalGameObjects::CloudStorageManager())
        manager->StartSync();
}

void CloudStorageManager::ShowSnapshots(const std::string& title) { Service().ShowSnapshots(title, false, true, MODULE); }

void CloudStorageManager::DeleteSnapshots()
{
    CloudStorageManager* manager = GlobalGameObjects::CloudStorageManager();
    if (!manager || !manager->IsAllowed())
        return;
    // Set before the request, because the list arrives in the same OnReceivedSnapshots that would
    // otherwise open a snapshot.
    manager->mDeleteAll = true;
    manager->RequestSnapshots();
}

bool CloudStorageManager::IsAllowed() const { return Config::AllowCloudStorage() && IsCloudStorageAvailable(); }

// ---------------------------------------------------------------- When it looks at the cloud

void CloudStorageManager::Created()
{
    // OnLogin hears only of changes while this manager exists, so the state at the start has to be
    // asked for.
    mLogin = kzutil::SocialGamingManager::Instance()->GetActivePlayer(Config::SOCIAL_GAMING_MODULE_IDENTIFIER) != nullptr;
    Helper::RunAfterLoading(*this, [this] { StartRoutine(Begin()); });
}

// While the loading screen fades out, the menu is there already.
static bool IsLoaded()
{
    const SaveGameManager* saves = GlobalGameObjects::SaveGameManager();
    return !saves || saves->FinishedLoading();
}

Routine CloudStorageManager::Begin()
{
    while (!IsLoaded())
        co_await NextFrame();
    if (SaveGameManager::FoundGame() == SaveGameRescue::Result::kDamaged)
    {
        // With no known games, whatever identity the cloud shows leads to a question instead of an
        // upload over it. The time 0 makes the check below due at once.
        mKnownGames.clear();                            // the cloud has more of it than this device
        lastAutoSyncTime = 0;
    }
    // Taken out whatever the result, so that it counts for this one load and not for a later one.
    const std::string fetched = std::exchange(mFetched, "");
    const bool isFetched = !fetched.empty() && SaveGameManager::FoundGame() == SaveGameRescue::Result::kWhole;
    if (isFetched)                                      // else it was damaged, and the cloud still has it
        mKnownGames = fetched;
    // Has to follow the change of mKnownGames: OnSnapshotOpened compares with it, and would
    // otherwise ask about the very game that was just downloaded.
    CheckForAutosync();
    if (!isFetched)
        co_return;
    co_await Helper::WaitForRealSeconds(1);
    MessageSystem& messages = *GlobalGameObjects::MessageSystem();
    messages.ShowImportantMessageGems(true, 0, "", kzutil::Language::Get("T_CLOUD_SUCCESS_DOWNLOAD"), &messages.screenshotSaveSucceededMessageData);
}

void CloudStorageManager::AppPaused(bool paused)
{
    // After a failure at 10:00, coming back at 10:40 starts no check, at 11:05 it may. The
    // absolute value keeps a clock that was set back by hours from blocking it. Without a failure
    // mFailedAt is 0, which is long ago.
    const bool hasJustFailed = std::abs(Date::Now().ticks() - mFailedAt) < kHour;
    if (!paused && GameState() != State::Transition && !hasJustFailed)
        CheckForAutosync();
    // Nobody knows when the game goes on: what is being opened is given up.
    if (paused && std::exchange(mIsOpeningSnapshot, false))
        OnFailure("T_CLOUD_NETWORK_ERROR");
}

void CloudStorageManager::SetLastAutoSyncTime(int64_t ticks) { lastAutoSyncTime = std::max<int64_t>(ticks, 0); }

void CloudStorageManager::CheckForAutosync()
{
    // A time of 0, for never, gives a huge difference and so counts as due.
    const int64_t sinceLast = Date::Now().ticks() - lastAutoSyncTime;
    const bool isDue = sinceLast >= 24 * kHour || sinceLast < 0;        // somebody has set the clock back
    if (isDue && !mPendingSync && Config::CloudStoragePopupShown() && IsLoaded())       // before, it can't be saved
        StartSync();
}

// Also the way back in for a retry. Then mPendingSync is already set, so only the list is
// requested again, while the count of tries, the time limit and the display run on from the first
// start.
void CloudStorageManager::StartSync()
{
    if (!IsAllowed() || SaveGameManager::FoundGame() == SaveGameRescue::Result::kLocked)
        return;
    RequestSnapshots();
    if (std::exchange(mPendingSync, true))
        return;
    mSyncTries = 0;
    mGivingUp = StartRoutine(GiveUpLater());
    ChangeNotification(Pending);
}

// Ends the sync together with both of its routines. With false the old time stays, so that a
// failed sync is still due at the next check.
void CloudStorageManager::StopSync(bool updateLastSyncTime)
{
    mPendingSync = false;
    StopRoutine(std::exchange(mRetrySyncCoroutine, {}));
    StopRoutine(std::exchange(mGivingUp, {}));
    if (updateLastSyncTime)
        lastAutoSyncTime = Date::Now().ticks();
}

void CloudStorageManager::RetrySynchronize()
{
    // One waiting retry is enough: failures that come in during the wait don't use up tries.
    if (!mPendingSync || mRetrySyncCoroutine)
        return;
    // The counter lets 0 to 4 through, which makes five retries after the first attempt; the sixth
    // failure ends the sync.
    if (mSyncTries++ < MAX_SYNC_TRIES)
    {
        mRetrySyncCoroutine = StartRoutine(RetryLater());
        return;
    }
    // Compares the characters, not the pointers. Only a failed upload brings its own text; for the
    // others the null leaves the display to its general one.
    ChangeNotification(Failed, std::string_view(mFailure) == "T_CLOUD_ERROR_UPLOAD" ? mFailure : nullptr);
    StopSync(false);
}

Routine CloudStorageManager::RetryLater()
{
    co_await Helper::WaitForRealSeconds(5);
    // Emptied before StartSync, because RetrySynchronize refuses while a handle is there. It also
    // keeps StopSync below from stopping the routine that is calling it.
    mRetrySyncCoroutine = {};
    if (IsAllowed())
        co_return StartSync();
    ChangeNotification(Interrupted);                    // the player has changed his mind
    StopSync(false);
}

// The service may never answer. The player may take his time with a question.
Routine CloudStorageManager::GiveUpLater()
{
    // The dialog is looked at only when a round is over: if it is open after 120 seconds, another
    // full 120 begin.
    do
        for (float seconds = 0; seconds < LONGEST_SYNC; seconds += RealTimesystem::RealDeltaTime())      // without those in the background
            co_await NextFrame();
    while (PopupQueue::PopupCurrentlyActive<PopupCloudStorageExtended>());
    // Emptied so that StopSync doesn't stop this routine while it is still running.
    mGivingUp = {};
    ChangeNotification(Failed);
    StopSync(false);
}

// Who signs in late still gets the day's copy. Who signs out waits for nothing any more.
void CloudStorageManager::OnLogin(bool isLoggedIn)
{
    // A repeated state changes nothing: a failed login while signed out disturbs no one.
    if (std::exchange(mLogin, isLoggedIn) == isLoggedIn)
        return;
    if (isLoggedIn)
        return CheckForAutosync();
    mIsOpeningSnapshot = mDeleteAll = false;
    ChangeNotification(Interrupted);
    StopSync(false);
    TellObservers(&ICloudStorageObserver::OnCloudStorageFailure);
}

// ---------------------------------------------------------------- What the cloud has

void CloudStorageManager::RequestSnapshots()
{
    if (!IsAllowed())
        return;
    // Forgets the old conflict, because OnSnapshotOpenConflict shows none while this is set.
    // Asking anew may bring the same one up again.
    mHasUnresolvedConflict = false;
    Service().LoadSnapshots(true, MODULE);
}

void CloudStorageManager::OnReceivedSnapshots(const std::vector<Snapshot>& snapshots)
{
    if (!IsAllowed())
        return;
    // The wish to delete is used up by one list. Nothing is opened after a deletion.
    if (!std::exchange(mDeleteAll, false))
        return OpenSnapshot();
    for (const Snapshot& snapshot : snapshots)
        Service().DeleteSnapshot(snapshot, MODULE);
}

// There is one of that name at most, and none before the first device has saved.
void CloudStorageManager::OpenSnapshot()
{
    // Set before the call, since an answer that finds it false is dropped.
    mIsOpeningSnapshot = true;
    Service().CreateSnapshot(SNAPSHOT_NAME, MODULE);
}

void CloudStorageManager::OnSnapshotOpened(const Snapshot& snapshot)
{
    // Each opening accepts one answer; a second one, or one after a logout or a pause, finds the
    // flag cleared.
    if (!IsAllowed() || !std::exchange(mIsOpeningSnapshot, false))
        return;
    mRemoteSnapshotData = { GetSnapshotData(snapshot->Data), snapshot };
    TellObservers(&ICloudStorageObserver::OnCloudStorageSuccess);
    if (mPendingSync)
    {
        // With "A B" known, a cloud holding B is renewed without a question, while C brings up the
        // dialog. An empty identity is no one's game and is uploaded over.
        if (const std::string game = mRemoteSnapshotData->Identity(); !game.empty() && !Text::Contains(mKnownGames, game))
        {
            lastAutoSyncTime = Date::Now().ticks();     // once a day is enough to ask
            return ShowPopup(ConflictType::Local);
        }
        // The upload leads back here once it is saved, then without a pending sync. With this
        // cleared, that second visit doesn't bring up a dialog.
        mOpenPopup = false;
        if (!Config::IsFirstStart())
            return UploadLocalSnapshotToCloud();
        // Nothing has been played yet that would be worth keeping.
        ChangeNotification(Succeeded);
        StopSync(true);
    }
    // Outside a sync the flag decides: set, the dialog gets the fresh data; cleared, as after
    // ResolveLocalConflictWithLocal, a dialog that is still open is closed.
    if (mOpenPopup)
        ShowPopup(ConflictType::None);
    else if (PopupQueue::PopupCurrentlyActive<PopupCloudStorageExtended>())
        PopupQueue::CloseCurrentPopup();
}

// ---------------------------------------------------------------- Two versions in the cloud

void CloudStorageManager::OnSnapshotOpenConflict(const Snapshot& snapshot)
{
    if (!IsAllowed() || !std::exchange(mIsOpeningSnapshot, false))
        return;
    // Without a sync or an open dialog no one waits for a decision, so the conflict is left until
    // the snapshot is opened again.
    if (!mPendingSync && !PopupQueue::PopupCurrentlyActive<PopupCloudStorageExtended>())
        return;
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_CLOUD_STORAGE_CONFLICT, "cloud conflict", 0);
    // The event above is logged for a repeated conflict too, but the dialog comes up once until
    // RequestSnapshots or a decision clears the flag.
    if (std::exchange(mHasUnresolvedConflict, true))
        return;
    mRemoteSnapshotData = { GetSnapshotData(snapshot->Data), snapshot };
    ShowPopup(ConflictType::Remote);
    TellObservers(&ICloudStorageObserver::OnCloudStorageSuccess);
}

void CloudStorageManager::ResolveCloudConflictWithA() { ResolveCloudConflict(true); }
void CloudStorageManager::ResolveCloudConflictWithB() { ResolveCloudConflict(false); }

void CloudStorageManager::ResolveCloudConflict(bool withLocal)
{
    if (!IsAllowed() || !mRemoteSnapshotData || !mRemoteSnapshotData->snapshot->ConflictData)
        return;
    // A copy of the shared pointer, because mRemoteSnapshotData is emptied below. The chosen
    // version is written into the same snapshot that goes back to the service.
    const Snapshot snapshot = mRemoteSnapshotData->snapshot;
    snapshot->Data = withLocal ? snapshot->ConflictData->LocalData : snapshot->ConflictData->RemoteData;
    // Lets OnSnapshotOpened accept the answer that follows. Until then mRemoteSnapshotData is
    // empty, and an upload would fail in the meantime.
    mIsOpeningSnapshot = true;
    Service().ResolveSnapshotConflict(snapshot, MODULE);
    mRemoteSnapshotData.reset();
    mHasUnresolvedConflict = false;
}

// ---------------------------------------------------------------- This game or the cloud's

void CloudStorageManager::ResolveLocalConflictWithLocal()
{
    // Has to come first: UploadSavegame sets mOpenPopup, and clearing it afterwards keeps the
    // dialog from coming back when the saved game is read again.
    UploadSavegame();
    mOpenPopup = false;
}

void CloudStorageManager::ResolveLocalConflictWithCloud()
{
    if (!IsAllowed())
        return;
    ChangeNotification(Succeeded);
    // With the sync over, a failure in DownloadSavegame reaches the observers but starts no retry.
    StopSync(true);
    mOpenPopup = false;
    DownloadSavegame();
}

// ---------------------------------------------------------------- From here to there

SnapshotDataLocal CloudStorageManager::DescribeGame() const
{
    // What has no manager just now keeps the default of its field. The time played is rounded to
    // the nearest second, 59.6 to 60.
    SnapshotDataLocal game;
    game.timestamp = Date::Now().ticks();
    if (const PlayerStats* player = GlobalGameObjects::PlayerStats())
        game.secondsPlayed = std::lrint(player->TimePlayed());
    if (const FlockManager* flock = GlobalGameObjects::FlockManager())
        game.sheep = flock->GetSheepCount();
    if (const ResourceManager* resources = GlobalGameObjects::ResourceManager())
        game.gems = resources->ResourceAmounts().at(Resource::Gem);
    game.deviceName = kzutil::Framework::GetDeviceName();
    game.installationID = kzutil::Framework::GetUniqueInstallationID();
    return game;
}

void CloudStorageManager::UploadLocalSnapshotToCloud()
{
    if (!IsAllowed())
        return;
    if (!mRemoteSnapshotData)                           // the last upload is still being read back
    {
        // During a sync this arranges a retry, and opening the snapshot right away fetches the
        // handle that the retry will need.
        OnFailure("T_CLOUD_ERROR_UPLOAD");
        return OpenSnapshot();
    }
    try
    {
        // Described once and used three times, for mKnownGames, the packed summary and the handle,
        // so that all three speak of the same moment.
        SnapshotDataLocal game = DescribeGame();
        // Whether this one gets there or not: the game knows what it finds in the cloud next time.
        mKnownGames = mRemoteSnapshotData->Identity() + " " + game.Identity();
        // The order matters: mKnownGames is a saved field and must be set before Save, and
        // CreateSnapshot packs the files as they lie on the disk, so it must come after. Both
        // identities are noted, the old one for an upload that fails and the new one for one that
        // arrives.
        if (SaveGameManager* saves = GlobalGameObjects::SaveGameManager(); saves && !saves->Save(SaveGameManager::SaveEventType::kAutoSave, true))
            throw FormatError("it can't be saved just now");
        game.data = CreateSnapshot(game);
        mRemoteSnapshotData->Update(game);
    }
    catch (const FormatError& problem)
    {
        LogWarning(std::string("CloudStorage: the game can't be packed: ") + problem.what());
        return OnFailure("T_CLOUD_ERROR_UPLOAD");
    }
    Service().SaveSnapshot(mRemoteSnapshotData->snapshot, MODULE);
    // The handle is used up. The next upload needs the one that OnSnapshotSaved, or a new request,
    // brings.
    mRemoteSnapshotData.reset();
}

void CloudStorageManager::UploadSavegame()
{
    if (!IsAllowed())
        return;
    UploadLocalSnapshotToCloud();
    StopSync(true);
    // When the saved game is opened again, this sends its data to the dialog.
    mOpenPopup = true;
}

void CloudStorageManager::OnSnapshotSaved(const Snapshot&)
{
    if (!IsAllowed())
        return;
    ChangeNotification(Succeeded);
    // Must come before OpenSnapshot. With a sync still pending, OnSnapshotOpened would find a game
    // it knows and upload it again, round after round.
    StopSync(true);
    OpenSnapshot();
    TellObservers(&ICloudStorageObserver::OnCloudStorageSuccess);
}

// ---------------------------------------------------------------- From there to here

void CloudStorageManager::DownloadSavegame()
{
    if (!IsAllowed())
        return;
    const char* failure = nullptr;
    try
    {
        // The files are touched only in the last test, after a locked game and a missing snapshot
        // have been ruled out. Whichever step fails, the method leaves before the reload.
        if (SaveGameManager::FoundGame() == SaveGameRescue::Result::kLocked)
            failure = "T_SAVE_LOCKED";
        else if (!mRemoteSnapshotData)
            failure = "T_CLOUD_NETWORK_ERROR";
        else if (!RestoreSnapshot(mRemoteSnapshotData->snapshot->Data))
            failure = "T_SAVE_FAILED";
    }
    catch (const FormatError& problem)
    {
        LogWarning(std::string("CloudStorage: the game stays as it is: ") + problem.what());
        failure = "T_CLOUD_ERROR_DOWNLOAD";
    }
    if (failure)
        return OnFailure(failure);
    // Noted only once the files are replaced, so that a failed download leaves no false trace for
    // Begin.
    mFetched = mRemoteSnapshotData->Identity();
    StopSync(true);
    if (SaveGameManager* saves = GlobalGameObjects::SaveGameManager())
    {
        saves->SaveLocalSavegame(SaveGameManager::SaveEventType::kTriggeredByUser, true);
        saves->CopyDefaultSavegames();
        saves->ReloadGame();
    }
}

// ---------------------------------------------------------------- Failures

void CloudStorageManager::OnFailure(const char* text)
{
    // Set before the observers are told, since they can ask WhatFailed, and before
    // RetrySynchronize, which picks the final text by it.
    mFailure = text;
    TellObservers(&ICloudStorageObserver::OnCloudStorageFailure);
    RetrySynchronize();
}

void CloudStorageManager::OnFailedToReceiveSnapshots()
{
    if (!IsAllowed())
        return;
    // Otherwise the wish would stay, and the list of a later sync would be deleted instead of
    // opened.
    mDeleteAll = false;
    OnFailure("T_CLOUD_NETWORK_ERROR");
}

void CloudStorageManager::OnFailedToOpenSnapshot()
{
    // After AppPaused has given up the opening, a late failure isn't counted a second time.
    if (IsAllowed() && std::exchange(mIsOpeningSnapshot, false))
        OnFailure("T_CLOUD_NETWORK_ERROR");
}

void CloudStorageManager::OnFailedToSaveSnapshot()
{
    // The upload has already given its handle away; a retry gets a new one, because it starts from
    // the list again.
    if (IsAllowed())
        OnFailure("T_CLOUD_ERROR_UPLOAD");
}

// ---------------------------------------------------------------- Dialogs

template <class Parameters> static std::shared_ptr<Parameters> Dialog()
{
    auto parameters = std::make_shared<Parameters>();
    parameters->AddBackgroundPlane = true;
    if (const PauseButtonController* button = GlobalGameObjects::PauseButtonController())
        parameters->Target = button->object();
    return parameters;
}

void CloudStorageManager::ShowFirstCloudStoragePopup()
{
    if (!IsCloudStorageAvailable())
        return;
    auto question = Dialog<PopupQueue::PopupCloudStorageParameters>();
    question->Headline = kzutil::Language::Get("T_CLOUD_SETTINGS_HEADLINE");
    question->firstStart = true;
    if (GameState() == State::Game)
        question->ShopVisibility = question->ResourceDisplayVisibility = kHide;
    PopupQueue::CreatePopup<PopupCloudStorage>(question);
}

void CloudStorageManager::OpenPopup(bool fromSettingsPopup, bool reopenWithLocalConflict)
{
    ChangeNotification(Interrupted);
    mOpenPopup = true;
    StopSync(true);
    // Added to, not overwritten: OnCloudStoragePopupClosed reopens the dialog with false, and the
    // way back to the settings must outlast that.
    mReopenSettingsPopup |= fromSettingsPopup;
    ShowPopup(reopenWithLocalConflict ? ConflictType::Local : ConflictType::None);
}

// Builds the data for both sides, then decides between three ways: refresh the open dialog,
// replace it, or queue a new one. Without an opened snapshot the remote side keeps its defaults.
void CloudStorageManager::ShowPopup(ConflictType conflictType)
{
    auto parameters = Dialog<PopupCloudStorageExtendedParameters>();
    parameters->ShopVisibility = parameters->ResourceDisplayVisibility = kHide;
    parameters->conflictType = conflictType;
    parameters->hasLostGame = Config::IsFirstStart() || SaveGameManager::FoundGame() == SaveGameRescue::Result::kDamaged;
    parameters->CallbackClose = [](const PopupCloudStorageExtended& popup) { GlobalGameObjects::CloudStorageManager()->OnCloudStoragePopupClosed(popup); };
    if (conflictType == ConflictType::Remote)
    {
        const kzutil::CloudStorageConflictData& versions = *mRemoteSnapshotData->snapshot->ConflictData;
        parameters->local = GetSnapshotData(versions.LocalData);
        parameters->remote = GetSnapshotData(versions.RemoteData);
    }
    else
    {
        parameters->local = DescribeGame();
        if (mRemoteSnapshotData)
            parameters->remote = *mRemoteSnapshotData;
    }

    // Null also when some other popup is on top; then the queue is searched for a waiting dialog.
    auto* open = dynamic_cast<PopupCloudStorageExtended*>(PopupQueue::GetCurrentPopup());
    if (!open && PopupQueue::PopupAlreadyInQueue(*parameters))          // one is enough
        return;
    if (!open)
        mHasUnresolvedConflict = false;
    else if (conflictType == ConflictType::None && open->GetConflictType() == ConflictType::None)
        return open->UpdateSnapshotBox(*parameters);
    else
    {
        // A change of kind needs a new dialog. If a conflict pushes in, mReopenPopup brings the
        // plain comparison back after it; if the comparison replaces a conflict, it is told
        // whether that one is still unresolved.
        open->RemovePopup();
        mReopenPopup = conflictType != ConflictType::None;
        parameters->hasUnresolvedConflict = !mReopenPopup && mHasUnresolvedConflict;
    }
    PopupQueue::CreatePopup<PopupCloudStorageExtended>(parameters);
}

void CloudStorageManager::OnCloudStoragePopupClosed(const PopupCloudStorageExtended& popup)
{
    const bool wasConflict = popup.GetConflictType() != ConflictType::None;
    // Answers still on their way are for a dialog that is gone, so they are dropped from here on.
    mIsOpeningSnapshot = false;
    mOpenPopup = false;
    if (wasConflict && mPendingSync)
        ChangeNotification(Interrupted);
    if (std::exchange(mReopenPopup, false))
    {
        // Keeps the reopened dialog from starting an upload or a download by itself. The return
        // leaves mReopenSettingsPopup as it is, for when that dialog closes in turn.
        mManualSyncFlag = ManualSyncFlag::None;
        return OpenPopup(false, false);
    }
    // The exchange comes first in the condition, so the flag is cleared after a conflict too,
    // though the settings don't open then.
    if (std::exchange(mReopenSettingsPopup, false) && !wasConflict)
        GlobalGameObjects::MainMenuController()->OpenSettingsMenu(GameState() == State::Menu, true);
}

// ---------------------------------------------------------------- Who wants to know

CloudStorageDisplay::NotificationState CloudStorageManager::Notification() const { return mDisplay ? mDisplay->State() : None; }

void CloudStorageManager::ChangeNotification(CloudStorageDisplay::NotificationState state, const char* text)
{
    if (state == Failed)
        mFailedAt = Date::Now().ticks();
    // Only a beginning creates the display. Ends that come without one still set mFailedAt, but
    // show nothing.
    if (!mDisplay && state == Pending)
        mDisplay = CloudStorageDisplay::Create();
    if (mDisplay)
        mDisplay->ChangeNotification(state, text);
}

void CloudStorageManager::AddObserver(ICloudStorageObserver* observer)
{
    // Keeps an observer from being entered twice and called twice; adding it again moves it to the
    // end.
    RemoveObserver(observer);
    mObserver.push_back(observer);
}
void CloudStorageManager::RemoveObserver(ICloudStorageObserver* observer) { std::erase(mObserver, observer); }

void CloudStorageManager::TellObservers(void (ICloudStorageObserver::*operation)())
{
    // The loop runs over the copy, so changes to mObserver can't disturb it. One that is removed
    // during the round is still called if its reference holds; one that is added waits for the
    // next.
    const auto observers = mObserver;                   // they may leave when they're called
    for (const Ref<ICloudStorageObserver>& observer : observers)
        if (observer)
            (observer->*operation)();
}
