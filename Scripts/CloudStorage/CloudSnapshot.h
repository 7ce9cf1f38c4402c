// CloudSnapshot.h
// The whole saved game in one piece, as it lies in the cloud. Also reachable as CloudStorageManager::...
//
// First stands how long the summary is (4 bytes, little-endian, like all lengths here), then the summary, a text. Behind
// it come the save files: packed and encrypted together, so that a damaged one is noticed before anything is replaced.
#pragma once

#include "Scripts/CloudStorage/SnapshotData.h"

#include <optional>

class CloudSnapshot
{
public:
    static constexpr int SNAPSHOT_VERSION = 2;
    static constexpr const char* SNAPSHOT_NAME = "pellmoor2.sav";

    enum class SavegameInfo                     // the summary's fields, between "#"
    {
        Version = 0,
        Date = 1,
        PlayTime = 2,
        Sheep = 3,
        Gems = 4,
        DeviceName = 5,
        InstallationID = 6,
    };

    // What can't be read counts as 0; nothing that can be read at all gives an empty summary.
    static SnapshotData GetSnapshotData(const Bytes& data);

    // These throw a FormatError, and have changed nothing then.
    static Bytes CreateSnapshot(const SnapshotData& summary);           // of the save files as they are now
    static bool RestoreSnapshot(const Bytes& data);                     // they are replaced all together. False: the disk refuses
    static Bytes CompressSavegame();
    static bool UncompressSavegame(const Bytes& container);
};
