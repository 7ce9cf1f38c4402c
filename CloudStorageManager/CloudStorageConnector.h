// CloudStorageConnector.h
// A module that keeps snapshots, and what it has told of them. As it stands here it never answers: there is no cloud.
#pragma once

#include "CloudStorageManager/CloudStorage.h"
#include "CoreFramework/AbstractBackendConnector.h"
#include "Host/CloudStorageService.h"

namespace kzinternal
{
// Two jobs in one: the virtual methods are requests that a real module overrides, and the rest is
// a list of the snapshots it has told of. The requests return no result; CloudStorageManager gets
// the answers as messages and keeps the list up to date.
class CloudStorageConnector : public AbstractBackendConnector, public kzutil::CloudStorage
{
public:
    // Takes its numbers from the service, so that the manager's switch and the phone agree on
    // them.
    enum CallbackMethods
    {
        CALLBACK_ON_LOGIN_SUCCESS = CloudStorageService::kLogin,
        CALLBACK_ON_LOGIN_FAILURE = CloudStorageService::kLoginFailed,
        CALLBACK_ON_LOGOUT_SUCCESS = CloudStorageService::kLogout,
        CALLBACK_ON_SNAPSHOT_UI_CLOSED = CloudStorageService::kPageClosed,
        CALLBACK_ON_LOAD_SNAPSHOTS_SUCCESS = CloudStorageService::kListed,
        CALLBACK_ON_LOAD_SNAPSHOTS_FAILURE = CloudStorageService::kListFailed,
        CALLBACK_ON_OPEN_SNAPSHOT_SUCCESS = CloudStorageService::kOpened,
        CALLBACK_ON_OPEN_SNAPSHOT_FAILURE = CloudStorageService::kOpenFailed,
        CALLBACK_ON_OPEN_SNAPSHOT_CONFLICT = CloudStorageService::kOpenConflict,
        CALLBACK_ON_SAVE_SNAPSHOT_SUCCESS = CloudStorageService::kSaved,
        CALLBACK_ON_SAVE_SNAPSHOT_FAILURE = CloudStorageService::kSaveFailed,
        CALLBACK_ON_DELETE_SNAPSHOT_SUCCESS = CloudStorageService::kDeleted,
        CALLBACK_ON_DELETE_SNAPSHOT_FAILURE = CloudStorageService::kDeleteFailed,
        CALLBACK_ON_SNAPSHOT_SELECTED = CloudStorageService::kSelected,
        CALLBACK_ON_PENDING_SNAPSHOT_RECEIVED = CloudStorageService::kPending,
        CALLBACK_CREATE_NATIVE_SNAPSHOT = CloudStorageService::kSnapshot,
        CALLBACK_CREATE_NATIVE_COVER_IMAGE = CloudStorageService::kCover,
        CALLBACK_CREATE_NATIVE_CONFLICT_DATA_LOCAL = CloudStorageService::kLocalVersion,
        CALLBACK_CREATE_NATIVE_CONFLICT_DATA_REMOTE = CloudStorageService::kRemoteVersion,
    };

    using AbstractBackendConnector::AbstractBackendConnector;

    virtual void Login() {}
    virtual void Logout() {}
    // The one request that is answered at once; without a cloud the answer is no.
    virtual bool IsCloudStorageAvailable() { return false; }
    virtual void ShowSnapshots(const std::string& /*title*/, bool /*allowAdd*/, bool /*allowDelete*/) {}
    virtual void LoadSnapshots(bool /*forceReload*/) {}
    virtual void OpenSnapshot(Name, bool /*createIfNotExists*/) {}
    virtual void SaveSnapshot(Name, const std::string& /*description*/, int64_t /*secondsPlayed*/, const Bytes&) {}
    virtual void DeleteSnapshot(Name) {}
    // The snapshot must already carry the chosen description, playtime and data in its own fields,
    // because these are sent as the result.
    virtual void ResolveSnapshotConflict(const CloudStorage::Snapshot&) {}

    // ---- what is known
    const SnapshotList& GetSnapshots() const { return mKnownSnapshots; }
    // Gives nullptr for an unknown name.
    Snapshot GetSnapshot(Name snapshotIdentifier) const;
    // Changes neither Data nor ConflictData of a known snapshot; the caller sets these.
    Snapshot AddSnapshot(Name snapshotIdentifier, const std::string& description, int64_t duration, int64_t lastModified);     // or tells more of a known one
    void RemoveSnapshot(Name snapshotIdentifier);
    // Only removes: a name that isn't known yet is not added.
    void CleanKnownSnapshots(const std::vector<std::string>& loadedSnapshots);      // forgets all others

private:
    // Holds each name once, since AddSnapshot is the only way in and looks for the name first. The
    // names must therefore not be changed afterwards.
    SnapshotList mKnownSnapshots;
};
}
