// SnapshotData.h
// One saved game in a few words: when it was saved, how far it got, and on which device.
#pragma once

#include "Engine/Files/Files.h"

#include <cstdint>
#include <memory>
#include <string>

namespace kzutil
{
struct CloudStorageSnapshot;
}

struct SnapshotData
{
    struct Texts
    {
        std::string date;                       // "15.06.2026"
        std::string playTime;                   // hours and minutes: "01:30"
        std::string sheep;
        std::string gems;
        std::string deviceName;
    };

    int64_t timestamp = 0;                      // ticks of the device's clock
    int64_t secondsPlayed = 0;
    int sheep = 0;
    int gems = 0;
    std::string deviceName;                     // empty: nothing has been saved
    std::string installationID;

    Texts GetString() const;
    std::string Identity() const;               // no other save has the same; empty when nothing has been saved
};

struct SnapshotDataLocal : SnapshotData
{
    Bytes data;                                 // the whole snapshot; empty when only the summary was made
};

struct SnapshotDataRemote : SnapshotData
{
    std::shared_ptr<kzutil::CloudStorageSnapshot> snapshot;         // the service's, whose data it was read from

    void Update(const SnapshotDataLocal& local);
};
