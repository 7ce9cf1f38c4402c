// CloudStorageDelegate.h
// Hears what the cloud-storage service says, for as long as the program runs, and tells the game's manager, if there is
// a game just now.
#pragma once

#include "CloudStorageManager/CloudStorage.h"

class CloudStorageDelegate : public kzutil::CloudStorage::Delegate
{
public:
    void OnLogin(Name) override;
    void OnLoginFailed(Name) override;
    void OnLogout(Name) override;
    void OnReceivedSnapshots(Name, const kzutil::CloudStorage::SnapshotList& snapshots) override;
    void OnFailedToReceiveSnapshots(Name) override;
    void OnSnapshotOpened(Name, AboutSnapshot snapshot, bool isNewSnapshot) override;
    void OnFailedToOpenSnapshot(Name, Name) override;
    void OnSnapshotOpenConflict(Name, AboutSnapshot snapshot) override;
    void OnSnapshotSaved(Name, AboutSnapshot snapshot) override;
    void OnFailedToSaveSnapshot(Name, Name) override;
};
