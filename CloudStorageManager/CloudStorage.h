// CloudStorage.h
// What the cloud-storage service talks about: snapshots of saved games, and who hears of them.
#pragma once

#include "Engine/Files/Files.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace kzutil
{
// Two versions of one snapshot: its devices didn't know of each other. Somebody has to choose.
struct CloudStorageConflictData
{
    std::string ConflictIdentifier;

    std::string LocalDescription;
    int64_t LocalPlaytime = 0;
    int64_t LocalTimestamp = 0;
    Bytes LocalData;

    std::string RemoteDescription;
    int64_t RemotePlaytime = 0;
    int64_t RemoteTimestamp = 0;
    Bytes RemoteData;
};

struct CloudStorageSnapshot
{
    std::string ModuleIdentifier;               // who told of it
    std::string SnapshotIdentifier;             // its name
    std::string Description;
    int64_t PlaytimeInSeconds = 0;
    int64_t LastModificationTimestamp = 0;      // in the service's own unit
    Bytes Data;                                 // empty until it was opened
    std::optional<CloudStorageConflictData> ConflictData;
};

// The manager is made of it: CloudStorageManager::Delegate.
struct CloudStorage
{
    using Name = const std::string&;
    using Snapshot = std::shared_ptr<CloudStorageSnapshot>;
    using SnapshotList = std::vector<Snapshot>;         // in the order in which they became known

    // Everything is said with the module that says it. Whoever listens overrides what he wants to hear.
    class Delegate
    {
    public:
        using Name = CloudStorage::Name;
        using AboutSnapshot = const Snapshot&;

        virtual ~Delegate() = default;
        virtual void OnLogin(Name /*module*/) {}
        virtual void OnLoginFailed(Name /*module*/) {}
        virtual void OnLogout(Name /*module*/) {}
        virtual void OnReceivedSnapshots(Name /*module*/, const SnapshotList&) {}
        virtual void OnFailedToReceiveSnapshots(Name /*module*/) {}
        virtual void OnSnapshotOpened(Name /*module*/, AboutSnapshot, bool /*isNewSnapshot*/) {}
        virtual void OnFailedToOpenSnapshot(Name /*module*/, Name /*snapshot*/) {}
        virtual void OnSnapshotOpenConflict(Name /*module*/, AboutSnapshot) {}
        virtual void OnSnapshotSaved(Name /*module*/, AboutSnapshot) {}
        virtual void OnFailedToSaveSnapshot(Name /*module*/, Name /*snapshot*/) {}
        virtual void OnSnapshotDeleted(Name /*module*/, AboutSnapshot) {}
        virtual void OnFailedToDeleteSnapshot(Name /*module*/, Name /*snapshot*/) {}
        virtual void OnSnapshotSelected(Name /*module*/, AboutSnapshot, bool /*isNewSnapshot*/) {}
        virtual void OnUIClosed(Name /*module*/) {}             // the service's own list of snapshots
    };
};
}
