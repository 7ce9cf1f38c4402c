// CloudStorageManager.h
// Keeps a copy of the game in the cloud, where the player's other devices find it. Once a day, or when the player asks,
// it looks there: the copy that this game put up, or that it came from, is renewed. About any other the player decides, in
// a dialog that shows both games.
//
// This is the game's side. The service that keeps the copy is kzutil::CloudStorageManager; what lies there is a CloudSnapshot.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/CloudStorage/CloudSnapshot.h"
#include "Scripts/CloudStorage/CloudStorageDisplay.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <vector>

class ICloudStorageObserver;
class PopupCloudStorageExtended;

class CloudStorageManager : public Behaviour, public ISavegameSerializeable, public CloudSnapshot
{
public:
    using Snapshot = std::shared_ptr<kzutil::CloudStorageSnapshot>;

    enum class ConflictType                     // what the dialog compares
    {
        Remote = 0,                             // two versions that the cloud holds
        Local = 1,                              // this game and the cloud's, which it doesn't know
        None = 2,                               // the same two, because the player wants to see them
    };
    enum class ManualSyncFlag                   // what the next dialog begins by itself
    {
        Upload = 0,
        Download = 1,
        None = 2,
    };

    // ---- for everybody; without a game they do nothing
    static bool IsCloudStorageAvailable();      // a player is signed in to a service that keeps saved games
    static void ShowFirstCloudStoragePopup();   // whether the player wants that
    static void Synchronize();
    static void ShowSnapshots(const std::string& title);        // this one and the next are for developers
    static void DeleteSnapshots();

    // ---- for the dialogs
    void OpenPopup(bool fromSettingsPopup, bool reopenWithLocalConflict);
    void OnCloudStoragePopupClosed(const PopupCloudStorageExtended& popup);
    void RequestSnapshots();                    // the dialog hears when the cloud's game is known
    void UploadSavegame();
    void DownloadSavegame();                    // and loads it
    void ResolveCloudConflictWithA();           // the version that the service calls local
    void ResolveCloudConflictWithB();
    void ResolveLocalConflictWithLocal();       // these two ask no more
    void ResolveLocalConflictWithCloud();
    bool IsOpeningPopup() const { return mOpenPopup; }
    void SetManualSynchronizationFlag(ManualSyncFlag flag) { mManualSyncFlag = flag; }
    ManualSyncFlag GetManualSynchronizationFlag() const { return mManualSyncFlag; }
    void AddObserver(ICloudStorageObserver* observer);
    void RemoveObserver(ICloudStorageObserver* observer);

    // ---- the service's answers
    void OnLogin(bool isLoggedIn);
    void OnReceivedSnapshots(const std::vector<Snapshot>& snapshots);
    void OnFailedToReceiveSnapshots();
    void OnSnapshotOpened(const Snapshot& snapshot);
    void OnFailedToOpenSnapshot();
    void OnSnapshotOpenConflict(const Snapshot& snapshot);
    void OnSnapshotSaved(const Snapshot& snapshot);
    void OnFailedToSaveSnapshot();

    int64_t LastAutoSyncTime() const { return lastAutoSyncTime; }       // ticks; 0: never
    void SetLastAutoSyncTime(int64_t ticks);
    CloudStorageDisplay::NotificationState Notification() const;
    const char* WhatFailed() const { return mFailure; }                 // the key of a text
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Created() override;
    void AppPaused(bool paused) override;

private:
    static const ComponentClass<CloudStorageManager> registered;
    static constexpr int MAX_SYNC_TRIES = 5;
    static constexpr float LONGEST_SYNC = 120;  // seconds; then nobody waits for the service any more

    bool IsAllowed() const;                     // by the player, and available
    Routine Begin();                            // once the player sees the game
    void CheckForAutosync();
    void StartSync();
    void StopSync(bool updateLastSyncTime);
    void RetrySynchronize();
    Routine RetryLater();
    Routine GiveUpLater();
    void OnFailure(const char* text);

    void OpenSnapshot();
    void ResolveCloudConflict(bool withLocal);
    SnapshotDataLocal DescribeGame() const;
    void UploadLocalSnapshotToCloud();
    void ShowPopup(ConflictType conflictType);
    void ChangeNotification(CloudStorageDisplay::NotificationState state, const char* text = nullptr);
    void TellObservers(void (ICloudStorageObserver::*operation)());

    int64_t lastAutoSyncTime = 0;
    int64_t uniqueID = 0;                       // kept for older saves
    // What the cloud may hold without a question: saved with the game, so that a lost or an older one doesn't know it.
    std::string mKnownGames;
    static std::string mFetched;                // the game that is being loaded was in the cloud as this

    const char* mFailure = "T_CLOUD_NETWORK_ERROR";
    std::optional<SnapshotDataRemote> mRemoteSnapshotData;              // none while nothing is open
    bool mLogin = false;
    bool mPendingSync = false;
    int64_t mFailedAt = 0;                      // ticks: whoever comes back within an hour need not see it fail again
    int mSyncTries = 0;
    RoutineHandle mRetrySyncCoroutine;
    RoutineHandle mGivingUp;
    bool mIsOpeningSnapshot = false;            // other answers about opening are out of date
    bool mDeleteAll = false;
    bool mHasUnresolvedConflict = false;
    bool mOpenPopup = false;                    // the player wants to see the dialog: what is opened goes there
    bool mReopenSettingsPopup = false;
    bool mReopenPopup = false;                  // after a conflict that came in between
    ManualSyncFlag mManualSyncFlag = ManualSyncFlag::None;
    std::vector<Ref<ICloudStorageObserver>> mObserver;
    Ref<CloudStorageDisplay> mDisplay;
};
