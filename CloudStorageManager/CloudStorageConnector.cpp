/*
 * Keeps the module's list of snapshots, with the name as the key. Lists are searched from the
 * front, and callers share the snapshot objects with the list.
 */
#include "CloudStorageManager/CloudStorageConnector.h"

#include <algorithm>

using namespace kzinternal;

CloudStorageConnector::Snapshot CloudStorageConnector::GetSnapshot(Name snapshotIdentifier) const
{
    const auto found = std::ranges::find(mKnownSnapshots, snapshotIdentifier, &kzutil::CloudStorageSnapshot::SnapshotIdentifier);
    return found == mKnownSnapshots.end() ? nullptr : *found;
}

CloudStorageConnector::Snapshot CloudStorageConnector::AddSnapshot(Name snapshotIdentifier, const std::string& description, int64_t duration, int64_t lastModified)
{
    Snapshot snapshot = GetSnapshot(snapshotIdentifier);
    if (!snapshot)
    {
        // The list and the returned pointer share one object, so the fields set below show up in
        // both.
        snapshot = mKnownSnapshots.emplace_back(std::make_shared<kzutil::CloudStorageSnapshot>());
        snapshot->ModuleIdentifier = ModuleIdentifier;
        snapshot->SnapshotIdentifier = snapshotIdentifier;
    }
    // A known snapshot is updated in place and keeps its Data and ConflictData.
    snapshot->Description = description;
    snapshot->PlaytimeInSeconds = duration;
    snapshot->LastModificationTimestamp = lastModified;
    return snapshot;
}

void CloudStorageConnector::RemoveSnapshot(Name snapshotIdentifier)
{
    // Whoever still holds the pointer keeps a living snapshot.
    std::erase_if(mKnownSnapshots, [&](const Snapshot& known) { return known->SnapshotIdentifier == snapshotIdentifier; });
}

void CloudStorageConnector::CleanKnownSnapshots(const std::vector<std::string>& loadedSnapshots)
{
    // An empty list of names forgets everything.
    std::erase_if(mKnownSnapshots, [&](const Snapshot& known) { return std::ranges::find(loadedSnapshots, known->SnapshotIdentifier) == loadedSnapshots.end(); });
}
