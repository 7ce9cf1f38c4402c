/*
 * Connects the game with the cloud storage of the phone. Requests go through a connector to the
 * service, and the answers come back as numbered messages. Snapshots are built up in steps: one
 * message describes a snapshot, others may add the two versions of a conflict, and only a later
 * one announces the result to the listeners. That order matters, because an announcement that
 * names an undescribed snapshot is ignored. The list itself belongs to the connector; the manager
 * keeps only the pending snapshot.
 */
#include "CloudStorageManager/CloudStorageManager.h"

#include "CoreFramework/PhoneConnector.h"
#include "CoreFramework/PluginRegistry.h"
#include "Host/CloudStorageService.h"

using namespace kzinternal;
using kzutil::CloudStorageConflictData;
using kzutil::CloudStorageManager;
using kzutil::PluginRegistry;

namespace
{
// Leaves everything to the phone.
class CloudStorageConnectorJava : public PhoneConnector<CloudStorageManager, CloudStorageService>
{
public:
    using PhoneConnector::PhoneConnector;

    void Login() override { service().login(ModuleIdentifier); }
    void Logout() override { service().logout(ModuleIdentifier); }
    bool IsCloudStorageAvailable() override { return service().isCloudStorageAvailable(ModuleIdentifier); }
    void ShowSnapshots(const std::string& title, bool allowAdd, bool allowDelete) override { service().showSnapshots(ModuleIdentifier, title, allowAdd, allowDelete); }
    void LoadSnapshots(bool forceReload) override { service().loadSnapshots(ModuleIdentifier, forceReload); }
    void OpenSnapshot(Name name, bool createIfNotExists) override { service().openSnapshot(ModuleIdentifier, name, createIfNotExists); }
    void SaveSnapshot(Name name, const std::string& description, int64_t secondsPlayed, const Bytes& data) override
    {
        service().saveSnapshot(ModuleIdentifier, name, description, secondsPlayed, data);
    }
    void DeleteSnapshot(Name name) override { service().deleteSnapshot(ModuleIdentifier, name); }
    void ResolveSnapshotConflict(const CloudStorage::Snapshot& snapshot) override
    {
        // Without conflict data there is no conflict to name, and nothing is sent. Otherwise the
        // snapshot's own description, playtime and data go out as the outcome, not LocalData or
        // RemoteData, so the choice has to be copied into the snapshot first.
        if (snapshot->ConflictData)
            service().resolveSnapshotConflict(ModuleIdentifier, snapshot->SnapshotIdentifier, snapshot->ConflictData->ConflictIdentifier, snapshot->Description,
                snapshot->PlaytimeInSeconds, snapshot->Data);
    }
};

void RegisterGooglePlay()
{
    // Ties the type name "googleplay" to a factory, so a module of that type becomes a
    // CloudStorageConnectorJava.
    PluginRegistry::RegisterModuleType(
        { "googleplay",
            [](const std::string& moduleIdentifier, const std::string& moduleType) {
                return std::make_unique<CloudStorageConnectorJava>(moduleIdentifier, moduleType, "com.kz.framework.CloudStorageBackendGooglePlay");
            } },
        ClassInfo::Of<CloudStorageManager>());
    PluginRegistry::RegisterPlugin({ "CloudStorageBackend-GooglePlay", "2.0.0", "" });
}

const PluginAttribute plugins[] = { { 1, &CloudStorageManager::RegisterPlugin }, { 6, &RegisterGooglePlay } };
}

void CloudStorageManager::RegisterPlugin() { PluginRegistry::RegisterPlugin({ "CloudStorageManager", "2.0.0", "" }); }

ServiceManager::Module CloudStorageManager::CreateDummyConnector(const std::string& moduleIdentifier)
{
    // The plain connector has no cloud: it says so when asked, and its requests do nothing.
    return std::make_unique<BackendDummy<CloudStorageConnector>>(moduleIdentifier);
}

bool CloudStorageManager::IsCloudStorageAvailable(Name moduleIdentifier) const
{
    Connector* module = ReadyModule(moduleIdentifier);
    return module && module->IsCloudStorageAvailable();
}

const CloudStorageManager::SnapshotList& CloudStorageManager::GetSnapshots(Name moduleIdentifier) const
{
    // The method returns a reference, so the empty list has to outlive the call. With a module the
    // caller gets the living list, which later messages change; copy it before doing anything that
    // may bring some.
    static const SnapshotList none;
    const Connector* module = ReadyModule(moduleIdentifier);
    return module ? module->GetSnapshots() : none;
}

CloudStorageManager::Snapshot CloudStorageManager::GetSnapshot(Name snapshotIdentifier, Name moduleIdentifier) const
{
    const Connector* module = ReadyModule(moduleIdentifier);
    // Null means either that no module is ready or that the module doesn't know the name.
    return module ? module->GetSnapshot(snapshotIdentifier) : nullptr;
}

// ---------------------------------------------------------------- Answers

void CloudStorageManager::OnNativeMessageReceived(int callbackMethod, const std::string& module, const MessageArguments& arguments, const Bytes& data)
{
    // These answers need no stored snapshot and reach the listeners even if the module isn't
    // ready. Whatever reads or changes the module's list goes on to OnSnapshotMessage.
    switch (callbackMethod)
    {
    case Connector::CALLBACK_ON_LOGIN_SUCCESS: return Tell(&Delegate::OnLogin, module);
    case Connector::CALLBACK_ON_LOGIN_FAILURE: return Tell(&Delegate::OnLoginFailed, module);
    case Connector::CALLBACK_ON_LOGOUT_SUCCESS: return Tell(&Delegate::OnLogout, module);
    case Connector::CALLBACK_ON_SNAPSHOT_UI_CLOSED: return Tell(&Delegate::OnUIClosed, module);
    case Connector::CALLBACK_ON_LOAD_SNAPSHOTS_FAILURE: return Tell(&Delegate::OnFailedToReceiveSnapshots, module);
    // Failures pass on the bare name, since a snapshot that couldn't be opened may never have been
    // described.
    case Connector::CALLBACK_ON_OPEN_SNAPSHOT_FAILURE: return Tell(&Delegate::OnFailedToOpenSnapshot, module, arguments.Text(0));
    case Connector::CALLBACK_ON_SAVE_SNAPSHOT_FAILURE: return Tell(&Delegate::OnFailedToSaveSnapshot, module, arguments.Text(0));
    case Connector::CALLBACK_ON_DELETE_SNAPSHOT_FAILURE: return Tell(&Delegate::OnFailedToDeleteSnapshot, module, arguments.Text(0));
    default:
        // Without a ready module there is no list to work on, and the message is dropped.
        if (Connector* known = ReadyModule(module))
            OnSnapshotMessage(*known, callbackMethod, arguments, data);
    }
}

// What names a snapshot that nobody has described is ignored.
void CloudStorageManager::OnSnapshotMessage(Connector& module, int number, const MessageArguments& arguments, const Bytes& data)
{
    const std::string& name = module.ModuleIdentifier;
    // Looks up the snapshot named by the first argument, at the moment it is called; null if
    // unknown.
    const auto named = [&] { return module.GetSnapshot(arguments.Text(0)); };
    switch (number)
    {
    case Connector::CALLBACK_CREATE_NATIVE_SNAPSHOT:
    {
        const int64_t duration = arguments.Long(2), lastModified = arguments.Long(3);
        // The arguments are name, description, playtime and time of change. Data is replaced by
        // whatever bytes came along, even by none. No listener hears of it yet.
        module.AddSnapshot(arguments.Text(0), arguments.Text(1), duration, lastModified)->Data = data;
        return;
    }
    case Connector::CALLBACK_CREATE_NATIVE_CONFLICT_DATA_LOCAL: return AddConflictData(module, true, arguments, data);
    case Connector::CALLBACK_CREATE_NATIVE_CONFLICT_DATA_REMOTE: return AddConflictData(module, false, arguments, data);
    case Connector::CALLBACK_ON_LOAD_SNAPSHOTS_SUCCESS:
    {
        // Every argument is the name of a snapshot that still exists. If A, B and C are known and
        // the message names A and C, B is forgotten. No arguments at all empty the list.
        std::vector<std::string> loaded;
        for (int i = 0; i < arguments.size(); ++i)
            loaded.push_back(arguments.Text(i));
        module.CleanKnownSnapshots(loaded);
        return Tell(&Delegate::OnReceivedSnapshots, name, SnapshotList(module.GetSnapshots()));        // a copy: listeners may ask for more
    }
    case Connector::CALLBACK_ON_OPEN_SNAPSHOT_SUCCESS:
        if (const Snapshot snapshot = named())
            Tell(&Delegate::OnSnapshotOpened, name, snapshot, arguments.Flag(1));
        return;
    case Connector::CALLBACK_ON_OPEN_SNAPSHOT_CONFLICT:
        // Both the snapshot and its versions must have come before. The identifiers are compared
        // so that listeners never get the versions of another conflict than the one announced.
        if (const Snapshot snapshot = named(); snapshot && snapshot->ConflictData && snapshot->ConflictData->ConflictIdentifier == arguments.Text(1))
            Tell(&Delegate::OnSnapshotOpenConflict, name, snapshot);
        return;
    case Connector::CALLBACK_ON_SAVE_SNAPSHOT_SUCCESS:
        if (const Snapshot snapshot = named())
            Tell(&Delegate::OnSnapshotSaved, name, snapshot);
        return;
    case Connector::CALLBACK_ON_DELETE_SNAPSHOT_SUCCESS:
        // The pointer is taken before the removal and keeps the snapshot alive for the listeners.
        // They are told afterwards, so a listener who asks for the list no longer finds it there.
        if (const Snapshot snapshot = named())
        {
            module.RemoveSnapshot(arguments.Text(0));
            Tell(&Delegate::OnSnapshotDeleted, name, snapshot);
        }
        return;
    case Connector::CALLBACK_ON_SNAPSHOT_SELECTED:
        if (const Snapshot snapshot = named())
            Tell(&Delegate::OnSnapshotSelected, name, snapshot, arguments.Flag(1));
        return;
    // An unknown name clears the pending snapshot instead of leaving the earlier one. Listeners
    // aren't told.
    case Connector::CALLBACK_ON_PENDING_SNAPSHOT_RECEIVED: mPendingSnapshot = named(); return;
    }
}

void CloudStorageManager::AddConflictData(Connector& module, bool isLocal, const MessageArguments& arguments, const Bytes& data)
{
    // The conflict comes first here and the snapshot's name second, unlike in the other messages
    // about a snapshot.
    const std::string& conflict = arguments.Text(0);
    const std::string& description = arguments.Text(2);
    const int64_t playtime = arguments.Long(3), timestamp = arguments.Long(4);
    const Snapshot snapshot = module.GetSnapshot(arguments.Text(1));
    if (!snapshot)
        return;
    // The two versions arrive in separate messages, in either order. The first one of conflict c1
    // makes a fresh record, and the second finds c1 there and fills the other half. A message for
    // c2 then starts anew, so no half of c1 is left beside it.
    if (!snapshot->ConflictData || snapshot->ConflictData->ConflictIdentifier != conflict)
        snapshot->ConflictData = CloudStorageConflictData{ .ConflictIdentifier = conflict };
    // Only the side that the message is about is written; the other keeps what it has, or its
    // empty defaults.
    CloudStorageConflictData& versions = *snapshot->ConflictData;
    (isLocal ? versions.LocalDescription : versions.RemoteDescription) = description;
    (isLocal ? versions.LocalPlaytime : versions.RemotePlaytime) = playtime;
    (isLocal ? versions.LocalTimestamp : versions.RemoteTimestamp) = timestamp;
    (isLocal ? versions.LocalData : versions.RemoteData) = data;
}
