// CloudStorageService.h
// Keeps snapshots of saved games where all devices of a player see them. The module comes first.
//
// A snapshot is always described (15) before anything else is said about it.
#pragma once

#include "Host/PhoneService.h"

class CloudStorageService : public PhoneService
{
public:
    enum AnswerNumber
    {
        kLogin = 0,
        kLoginFailed = 1,
        kLogout = 2,
        kPageClosed = 3,
        kListed = 4,                    // all names
        kListFailed = 5,
        kOpened = 6,                    // name; "1" when it's new
        kOpenFailed = 7,                // name
        kOpenConflict = 8,              // name, conflict
        kSaved = 9,                     // name; so are the next three
        kSaveFailed = 10,
        kDeleted = 11,
        kDeleteFailed = 12,
        kSelected = 13,                 // name; "1" when it's new
        kPending = 14,                  // name
        kSnapshot = 15,                 // name, description, seconds played, time; content
        kCover = 16,                    // name; the picture
        kLocalVersion = 17,             // conflict, then the same
        kRemoteVersion = 18,
    };

    virtual void login(const std::string&) {}
    virtual void logout(const std::string&) {}
    virtual bool isCloudStorageAvailable(const std::string&) { return false; }
    virtual void showSnapshots(const std::string&, const std::string&, bool, bool) {}                   // title; may one add, delete?
    virtual void loadSnapshots(const std::string&, bool) {}                                             // forget what was loaded before?
    virtual void openSnapshot(const std::string&, const std::string&, bool) {}                          // name; make it if it's missing?
    virtual void saveSnapshot(const std::string&, const std::string&, const std::string&, int64_t, const Bytes&) {}     // name, description, seconds played, content
    virtual void deleteSnapshot(const std::string&, const std::string&) {}
    virtual void resolveSnapshotConflict(const std::string&, const std::string&, const std::string&, const std::string&, int64_t, const Bytes&) {}      // name, conflict, then as above
};
