// PopupCloudStorageExtended.h
// Shows the game of this device and the one in the cloud side by side; the player takes one up or the other one down.
// When the cloud itself holds two versions it shows those, and the player keeps one.
#pragma once

#include "Scripts/CloudStorage/CloudStorageManager.h"
#include "Scripts/CloudStorage/ICloudStorageObserver.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupSettingsPage.h"

class SnapshotBox;
class SwitchBox;

struct PopupCloudStorageExtendedParameters : PopupQueue::PopupParameters
{
    SnapshotData local;
    SnapshotData remote;
    CloudStorageManager::ConflictType conflictType = CloudStorageManager::ConflictType::None;
    Ref<SceneObject> Target;
    std::function<void(const PopupCloudStorageExtended&)> CallbackClose;
    bool hasUnresolvedConflict = false;
    bool hasLostGame = false;                   // on this device: the one in the cloud is what the player looks for
};

class PopupCloudStorageExtended : public PopupSettingsPage, public ICloudStorageObserver
{
public:
    using ConflictType = CloudStorageManager::ConflictType;

    static Popup* Create(const PopupCloudStorageExtendedParameters& parameters);

    ConflictType GetConflictType() const { return conflictType; }
    void UpdateSnapshotBox(const PopupCloudStorageExtendedParameters& parameters);      // what is known by now
    void ClosePopup() override;
    void RemovePopup();                         // something else takes its place: nobody is told

    void OnCloudStorageSuccess() override {}
    void OnCloudStorageFailure() override;

protected:
    void Destroyed() override;
    void UpdateFadeIn(float percentage) override { PopupSettingsPage::UpdateFadeIn(std::max(percentage, 0.001f)); }

private:
    static const ComponentClass<PopupCloudStorageExtended> registered;

    void CreateHead(bool hasLostGame);
    void CreateBoxes(const PopupCloudStorageExtendedParameters& parameters);
    void Begin(bool hasUnresolvedConflict);
    void OnSwitchToggled(bool enable);
    void UpdateButtons(bool enable);
    void SetBusy(SnapshotBox& box);
    void Choose(bool local);
    void Prompt(bool upload);
    void UploadToCloud();
    void DownloadFromCloud();

    ConflictType conflictType = ConflictType::None;
    std::function<void(const PopupCloudStorageExtended&)> mCloseCallback;
    Ref<SwitchBox> mToggle;                     // only when no conflict is shown
    Ref<SnapshotBox> mSnapshotBoxLocal;
    Ref<SnapshotBox> mSnapshotBoxCloud;
    bool mHasCloudGame = false;                 // else there's nothing up there that this one would replace
    bool mInitialized = false;
};
