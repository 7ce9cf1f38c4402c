// CloudStorageManager.h
// Snapshots of saved games that all devices of a player see. What is asked here is answered later, to the listeners.
//
// This is the service. When the game uses it is decided by the game's own CloudStorageManager.
#pragma once

#include "CloudStorageManager/CloudStorageConnector.h"
#include "CoreFramework/AbstractManager.h"

namespace kzutil
{
class CloudStorageManager : public kzinternal::AbstractManager<CloudStorageManager, kzinternal::CloudStorageConnector, CloudStorage::Delegate>, public CloudStorage
{
public:
    static void RegisterPlugin();

    void Login(Name module = "") { Ask(module, &Connector::Login); }
    void Logout(Name module = "") { Ask(module, &Connector::Logout); }
    bool IsCloudStorageAvailable(Name module = "") const;
    void ShowSnapshots(const std::string& title, bool allowAdd, bool allowDelete, Name module = "") { Ask(module, &Connector::ShowSnapshots, title, allowAdd, allowDelete); }

    void LoadSnapshots(bool forceReload, Name module = "") { Ask(module, &Connector::LoadSnapshots, forceReload); }
    void CreateSnapshot(Name fileName, Name module = "") { Ask(module, &Connector::OpenSnapshot, fileName, true); }       // or opens the one that is there
    void OpenSnapshot(const Snapshot& snapshot, Name module = "") { Ask(module, &Connector::OpenSnapshot, snapshot->SnapshotIdentifier, false); }
    void SaveSnapshot(const Snapshot& snapshot, Name module = "")
    {
        Ask(module, &Connector::SaveSnapshot, snapshot->SnapshotIdentifier, snapshot->Description, snapshot->PlaytimeInSeconds, snapshot->Data);
    }
    void DeleteSnapshot(const Snapshot& snapshot, Name module = "") { Ask(module, &Connector::DeleteSnapshot, snapshot->SnapshotIdentifier); }
    // With the snapshot's data, which are those of the chosen version.
    void ResolveSnapshotConflict(const Snapshot& snapshot, Name module = "") { Ask(module, &Connector::ResolveSnapshotConflict, snapshot); }

    const SnapshotList& GetSnapshots(Name module = "") const;
    Snapshot GetSnapshot(Name snapshotIdentifier, Name module = "") const;
    Snapshot GetPendingSnapshot() const { return mPendingSnapshot; }           // that the platform handed over by itself

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;

private:
    template <class... Taken, class... Given> void Ask(Name moduleIdentifier, void (Connector::*operation)(Taken...), const Given&... given)
    {
        if (Connector* module = ReadyModule(moduleIdentifier))
            (module->*operation)(given...);
    }
    void OnSnapshotMessage(Connector& module, int number, const MessageArguments& arguments, const Bytes& data);
    static void AddConflictData(Connector& module, bool isLocal, const MessageArguments& arguments, const Bytes& data);

    Snapshot mPendingSnapshot;
};
}
