// CloudStorageConnector.h
// A module that keeps snapshots, and what it has told of them. As it stands here it never answers: there is no cloud.
#pragma once

#include "CloudStorageManager/CloudStorage.h"
#include "CoreFramework/AbstractBackendConnector.h"

namespace kzinternal
{
class CloudStorageConnector : public AbstractBackendConnector, public kzutil::CloudStorage
{
public:
    enum CallbackMethods
    {
        CALLBACK_ON_LOGIN_SUCCESS = 0,
        CALLBACK_ON_LOGIN_FAILURE = 1,
        CALLBACK_ON_LOGOUT_SUCCESS = 2,
        CALLBACK_ON_SNAPSHOT_UI_CLOSED = 3,
        CALLBACK_ON_LOAD_SNAPSHOTS_SUCCESS = 4,
        CALLBACK_ON_LOAD_SNAPSHOTS_FAILURE = 5,
        CALLBACK_ON_OPEN_SNAPSHOT_SUCCESS = 6,
        CALLBACK_ON_OPEN_SNAPSHOT_FAILURE = 7,
        CALLBACK_ON_OPEN_SNAPSHOT_CONFLICT = 8,
        CALLBACK_ON_SAVE_SNAPSHOT_SUCCESS = 9,
        CALLBACK_ON_SAVE_SNAPSHOT_FAILURE = 10,
        CALLBACK_ON_DELETE_SNAPSHOT_SUCCESS = 11,
        CALLBACK_ON_DELETE_SNAPSHOT_FAILURE = 12,
        CALLBACK_ON_SNAPSHOT_SELECTED = 13,
        CALLBACK_ON_PENDING_SNAPSHOT_RECEIVED = 14,
        CALLBACK_CREATE_NATIVE_SNAPSHOT = 15,
        CALLBACK_CREATE_NATIVE_COVER_IMAGE = 16,
        CALLBACK_CREATE_NATIVE_CONFLICT_DATA_LOCAL = 17,
        CALLBACK_CREATE_NATIVE_CONFLICT_DATA_REMOTE = 18,
    };

    using AbstractBackendConnector::AbstractBackendConnector;

    virtual void Login() {}
    virtual void Logout() {}
    virtual bool IsCloudStorageAvailable() { return false; }
    virtual void ShowSnapshots(const std::string& /*title*/, bool /*allowAdd*/, bool /*allowDelete*/) {}
    virtual void LoadSnapshots(bool /*forceReload*/) {}
    virtual void OpenSnapshot(Name, bool /*createIfNotExists*/) {}
    virtual void SaveSnapshot(Name, const std::string& /*description*/, int64_t /*secondsPlayed*/, const Bytes&) {}
    virtual void DeleteSnapshot(Name) {}
    virtual void ResolveSnapshotConflict(const CloudStorage::Snapshot&) {}

    // ---- what is known
    const SnapshotList& GetSnapshots() const { return mKnownSnapshots; }
    Snapshot GetSnapshot(Name snapshotIdentifier) const;
    Snapshot AddSnapshot(Name snapshotIdentifier, const std::string& description, int64_t duration, int64_t lastModified);     // or tells more of a known one
    void RemoveSnapshot(Name snapshotIdentifier);
    void CleanKnownSnapshots(const std::vector<std::string>& loadedSnapshots);      // forgets all others

private:
    SnapshotList mKnownSnapshots;
};
}
