/*
 * Hands the service's answers on to the game's manager through one helper, which looks the manager
 * up afresh for each answer. A login, a failed login and a logout all end in the same OnLogin
 * call, told apart by its flag. The names, and whether a snapshot is new, are left out on the way.
 */
#include "Scripts/CloudStorage/CloudStorageDelegate.h"

#include "Scripts/CloudStorage/CloudStorageManager.h"
#include "Scripts/General/GlobalGameObjects.h"

// Parameter types and argument types are deduced separately, so that a plain true converts in the
// call. An answer that comes while there is no manager is dropped, not kept for later.
template <class... Taken, class... Given> static void Tell(void (CloudStorageManager::*operation)(Taken...), const Given&... given)
{
    if (CloudStorageManager* manager = GlobalGameObjects::CloudStorageManager())
        (manager->*operation)(given...);
}

void CloudStorageDelegate::OnLogin(Name) { Tell(&CloudStorageManager::OnLogin, true); }
void CloudStorageDelegate::OnLoginFailed(Name) { Tell(&CloudStorageManager::OnLogin, false); }
void CloudStorageDelegate::OnLogout(Name) { Tell(&CloudStorageManager::OnLogin, false); }
void CloudStorageDelegate::OnReceivedSnapshots(Name, const kzutil::CloudStorage::SnapshotList& snapshots) { Tell(&CloudStorageManager::OnReceivedSnapshots, snapshots); }
void CloudStorageDelegate::OnFailedToReceiveSnapshots(Name) { Tell(&CloudStorageManager::OnFailedToReceiveSnapshots); }
void CloudStorageDelegate::OnSnapshotOpened(Name, AboutSnapshot snapshot, bool) { Tell(&CloudStorageManager::OnSnapshotOpened, snapshot); }
void CloudStorageDelegate::OnFailedToOpenSnapshot(Name, Name) { Tell(&CloudStorageManager::OnFailedToOpenSnapshot); }
void CloudStorageDelegate::OnSnapshotOpenConflict(Name, AboutSnapshot snapshot) { Tell(&CloudStorageManager::OnSnapshotOpenConflict, snapshot); }
void CloudStorageDelegate::OnSnapshotSaved(Name, AboutSnapshot snapshot) { Tell(&CloudStorageManager::OnSnapshotSaved, snapshot); }
void CloudStorageDelegate::OnFailedToSaveSnapshot(Name, Name) { Tell(&CloudStorageManager::OnFailedToSaveSnapshot); }
