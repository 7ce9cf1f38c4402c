/*
 * Turns a saved game's numbers into display texts and an identity, and copies a local save over a
 * remote one.
 */
#include "Scripts/CloudStorage/SnapshotData.h"

#include "CloudStorageManager/CloudStorage.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Numbers.h"

SnapshotData::Texts SnapshotData::GetString() const
{
    // 5400 seconds give 1 hour and 1800 / 60 = 30 minutes: "01:30".
    return { Date(timestamp).Format("dd.MM.yyyy"), Format("{0:00}:{1:00}", secondsPlayed / 3600, secondsPlayed % 3600 / 60), std::to_string(sheep), std::to_string(gems), deviceName };
}

std::string SnapshotData::Identity() const { return deviceName.empty() ? "" : Format("{0}-{1}", timestamp, installationID); }

void SnapshotDataRemote::Update(const SnapshotDataLocal& local)
{
    // The cast copies only the shared summary; the snapshot pointer stays.
    static_cast<SnapshotData&>(*this) = local;
    snapshot->Data = local.data;
    snapshot->PlaytimeInSeconds = local.secondsPlayed;
}
