// LocalCloudStorage.h
// Snapshots in a folder of this machine, for whoever is signed in. Data folders with the same "host.cloud.folder" are
// devices of one player. Setting "host.cloud": "fail" fails every request.
//
// Whoever saves without having seen what another device has saved meanwhile loses nothing: both versions are kept, and
// the next one who opens that snapshot has to choose.
#pragma once

#include "Engine/Core/Event.h"
#include "Host/CloudStorageService.h"

#include <map>
#include <optional>
#include <set>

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
    LocalCloudStorage();
    ~LocalCloudStorage() override;

    void configure(int receiver) override;
    bool create(const std::string& module, const std::string&, const BackendData&) override { return mModules.insert(module), true; }
    void dispose(const std::string& module) override { mModules.erase(module); }
    void login(const std::string& module) override;
    void logout(const std::string& module) override;
    bool isCloudStorageAvailable(const std::string& module) override;
    void showSnapshots(const std::string& module, const std::string& title, bool allowAdd, bool allowDelete) override;
    void loadSnapshots(const std::string& module, bool forceReload) override;
    void openSnapshot(const std::string& module, const std::string& name, bool createIfMissing) override;
    void saveSnapshot(const std::string& module, const std::string& name, const std::string& description, int64_t secondsPlayed, const Bytes& content) override;
    void deleteSnapshot(const std::string& module, const std::string& name) override;
    void resolveSnapshotConflict(const std::string& module, const std::string& name, const std::string& conflict, const std::string& description, int64_t secondsPlayed, const Bytes& content) override;

private:
    static std::optional<Snapshot> Read(const std::string& path);
    bool Write(const std::string& name, const Snapshot& snapshot);
    void Describe(const std::string& module, int number, MessageArguments arguments, const Snapshot& snapshot) const;

    std::set<std::string> mModules;
    EventToken mAccount = 0;
    std::map<std::string, std::string> mSeen;           // by name: the checksum of what this device read or wrote last
};
