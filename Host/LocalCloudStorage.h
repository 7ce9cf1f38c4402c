// LocalCloudStorage.h
// Snapshots in a folder of this machine, for whoever is signed in. Setting "host.cloud": "fail" fails every request.
#pragma once

#include "Host/CloudStorageService.h"

#include <map>
#include <optional>

class LocalCloudStorage : public CloudStorageService
{
public:
    struct Snapshot
    {
        std::string description;
        int64_t secondsPlayed = 0;
        int64_t time = 0;                       // milliseconds since 1970
        Bytes content;
    };
    static LocalCloudStorage& Instance();

    bool create(const std::string&, const std::string&, const BackendData&) override { return true; }
    void login(const std::string& module) override;
    void logout(const std::string& module) override;
    bool isCloudStorageAvailable(const std::string& module) override;
    void showSnapshots(const std::string& module, const std::string& title, bool allowAdd, bool allowDelete) override;
    void loadSnapshots(const std::string& module, bool forceReload) override;
    void openSnapshot(const std::string& module, const std::string& name, bool createIfMissing) override;
    void saveSnapshot(const std::string& module, const std::string& name, const std::string& description, int64_t secondsPlayed, const Bytes& content) override;
    void deleteSnapshot(const std::string& module, const std::string& name) override;
    void resolveSnapshotConflict(const std::string& module, const std::string& name, const std::string& conflict, const std::string& description, int64_t secondsPlayed, const Bytes& content) override;

    // Another device saved at the same time: the next one who opens that snapshot has to choose.
    void SaveElsewhere(const std::string& name, const Snapshot& other) { mElsewhere[name] = other; }

private:
    static std::string PathOf(const std::string& name);
    static std::optional<Snapshot> Read(const std::string& name);
    static bool Write(const std::string& name, const Snapshot& snapshot);
    void Describe(const std::string& module, int number, MessageArguments arguments, const Snapshot& snapshot) const;

    std::map<std::string, Snapshot> mElsewhere;
};
