/*
 * Shows the local and the cloud game side by side, to upload or download one by hand or to settle
 * a conflict. Without a conflict there is a switch on top, otherwise a question. The dialog
 * observes the storage manager while it is open. Choosing a box usually replaces the dialog by a
 * question, whose answer leaves a flag in the manager and opens the dialog again; Begin then finds
 * the flag and starts the transfer. Only a conflict within the cloud is settled directly.
 */
#include "Scripts/Menu/Popups/PopupCloudStorageExtended.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/SnapshotBox.h"
#include "Scripts/Menu/Popups/SwitchBox.h"

using Look = PopupConfiguration;
using kzutil::Language;
using ManualSyncFlag = CloudStorageManager::ManualSyncFlag;
using enum PopupQueue::Visibility;

const ComponentClass<PopupCloudStorageExtended> PopupCloudStorageExtended::registered =
    ComponentClass<PopupCloudStorageExtended>("PopupCloudStorageExtended").Base<PopupSettingsPage>();
static const PopupClass<PopupCloudStorageExtended> dialog(&PopupCloudStorageExtended::Create);

// Needs the manager to exist. Destroyed asks for the pointer itself, because the manager may be
// gone by then.
static CloudStorageManager& Manager() { return *GlobalGameObjects::CloudStorageManager(); }

// An empty device name stands for a game that isn't there.
static bool IsComplete(const SnapshotData::Texts& texts) { return !texts.deviceName.empty(); }

// ---------------------------------------------------------------- Building it

Popup* PopupCloudStorageExtended::Create(const PopupCloudStorageExtendedParameters& parameters)
{
    const Frame frame = { { 2.5f, 2 }, Look::CloudStorageExtendedHeadlineSize(), Look::CloudStorageIcon(), Look::CloseButtonGreen(), Color(194 / 255.f, 231 / 255.f, 62 / 255.f) };
    auto* popup = NewPage<PopupCloudStorageExtended>("Popup_CloudStorage", frame, "T_CLOUD_SETTINGS_HEADLINE", parameters.Target);
    // CreateHead and CreateBoxes both read the conflict type, so it has to be set before them.
    popup->conflictType = parameters.conflictType;
    popup->mCloseCallback = parameters.CallbackClose;
    popup->CreateHead(parameters.hasLostGame);
    popup->CreateBoxes(parameters);
    popup->PlaceInMiddle();
    // Until here OnSwitchToggled returns at once. The switch is made before the boxes, and a call
    // from it during construction would find none.
    popup->mInitialized = true;
    popup->Begin(parameters.hasUnresolvedConflict);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_CLOUD_STORAGE_RESOLVE_POPUP);
    return popup;
}

void PopupCloudStorageExtended::CreateHead(bool hasLostGame)
{
    if (conflictType == ConflictType::None)
    {
        const SwitchBox::Look look = { { 2, 0.3f }, { 0.5f, 0.15f }, Look::CloudStorageOn(), Look::CloudStorageOff(), Look::CloudStorageToggleMaterial() };
        // Who hasn't been asked yet sees the switch on; Begin then stores the same answer.
        const bool isOn = !Config::CloudStoragePopupShown() || Config::AllowCloudStorage();
        mToggle = SwitchBox::Create(object(), { 0.25f, 1.29f, -0.1f }, look, isOn, [this](bool enable) {
            Config::SetAllowCloudStorage(enable);
            OnSwitchToggled(enable);
        });
        defaultInputHandler = mToggle->GetInputHandler();
        return;
    }
    // The text is either a key or, after a lost game, two finished translations on two lines.
    std::string text = conflictType == ConflictType::Local ? "T_CLOUD_CONFLICT_HEADLINE" : "T_CLOUD_CONFLICT_IN_CLOUD";
    if (conflictType == ConflictType::Local && hasLostGame)
        text = Language::Get("T_CLOUD_FIRST_START1") + "\n" + Language::Get("T_CLOUD_FIRST_START2");
    float height = 0;
    SceneObject* question = CreateHeadline({ 2.5f, 0.5f }, text, height);
    question->SetParent(object(), Keep::Local);
    question->transform()->setLocalPosition({ 1.25f, 1.44f, -0.075f });
}

void PopupCloudStorageExtended::CreateBoxes(const PopupCloudStorageExtendedParameters& parameters)
{
    const bool isRemote = conflictType == ConflictType::Remote;
    mHasCloudGame = IsComplete(parameters.remote.GetString());
    const auto version = [](const char* number) { return Language::GetStringWithParams("T_CLOUD_CONFLICT_SAVE", { { "number", number } }); };
    // In a conflict within the cloud, "local" just means version A and the other box version B,
    // and title and button read the same. The flag is captured by value, as the button is pressed
    // long after this call.
    const auto create = [&](bool local, float x) {
        const std::string title = isRemote ? version(local ? "A" : "B") : Language::Get(local ? "T_CLOUD_SAVE_LOCAL" : "T_CLOUD_SAVE_CLOUD");
        const std::string button = isRemote ? title : Language::Get(local ? "T_CLOUD_UPLOAD" : "T_CLOUD_DOWNLOAD");
        SnapshotBox* box = SnapshotBox::Create(object(), { x, 0.16f, -0.1f }, title, button, [this, local] { Choose(local); });
        const SnapshotData& game = local ? parameters.local : parameters.remote;
        box->Show(game.GetString());
        if (!local && !mHasCloudGame)
            box->ToggleOverlay(true, false);
        return box;
    };
    mSnapshotBoxLocal = create(true, 0.17f);
    mSnapshotBoxCloud = create(false, 1.28f);
    // Has to wait until both boxes exist and are filled.
    SnapshotBox::UseSameSizes(*mSnapshotBoxLocal, *mSnapshotBoxCloud);
}

void PopupCloudStorageExtended::Begin(bool hasUnresolvedConflict)
{
    Manager().AddObserver(this);
    // The flag is only cleared at the end. While it is set, OnSwitchToggled does nothing, so no
    // request for snapshots is started beside the manual transfer. With a conflict the flag is
    // dropped without any transfer.
    const ManualSyncFlag flag = Manager().GetManualSynchronizationFlag();
    if (hasUnresolvedConflict)
        OnCloudStorageFailure();
    else
    {
        // Whoever finds the way here has answered the first question, too.
        if (!Config::CloudStoragePopupShown())
        {
            Config::SetCloudStoragePopupShown(true);
            Config::SetAllowCloudStorage(true);
        }
        OnSwitchToggled(Config::AllowCloudStorage());
    }
    if (conflictType == ConflictType::None && flag == ManualSyncFlag::Upload)
        UploadToCloud();
    if (conflictType == ConflictType::None && flag == ManualSyncFlag::Download)
        DownloadFromCloud();
    Manager().SetManualSynchronizationFlag(ManualSyncFlag::None);
}

// ---------------------------------------------------------------- Its life

void PopupCloudStorageExtended::Destroyed()
{
    if (CloudStorageManager* manager = GlobalGameObjects::CloudStorageManager())
        manager->RemoveObserver(this);
    PopupSettingsPage::Destroyed();
}

// The callback is emptied before it is called, so it can't run twice, and it gets the dialog while
// that is still there.
void PopupCloudStorageExtended::ClosePopup()
{
    if (const auto close = std::exchange(mCloseCallback, nullptr))
        close(*this);
    RemovePopup();
}

// Closes without telling the owner, which Prompt needs when a question takes over. It stops
// observing at once instead of waiting for Destroyed. The base's method is hidden by this one,
// hence the qualified call.
void PopupCloudStorageExtended::RemovePopup()
{
    mCloseCallback = nullptr;
    Manager().RemoveObserver(this);
    PopupSettingsPage::RemovePopup(object());
}

// ---------------------------------------------------------------- What it shows

void PopupCloudStorageExtended::UpdateButtons(bool enable)
{
    mSnapshotBoxLocal->UpdateButton(enable);
    mSnapshotBoxCloud->UpdateButton(enable);
}

// Only reacts without a conflict and without a pending manual transfer. Both buttons go off in
// either case; after switching on, they stay off until UpdateSnapshotBox brings the games, and
// after switching off, the cloud box just shows dashes.
void PopupCloudStorageExtended::OnSwitchToggled(bool enable)
{
    if (!mInitialized || conflictType != ConflictType::None || Manager().GetManualSynchronizationFlag() != ManualSyncFlag::None)
        return;
    UpdateButtons(false);
    if (enable)
    {
        Manager().RequestSnapshots();
        mSnapshotBoxCloud->RemoveSnapshotMessage();
        mSnapshotBoxCloud->ToggleOverlay(true, false);
        mSnapshotBoxCloud->ToggleSpinner(true);
        return;
    }
    mSnapshotBoxCloud->CreateSnapshotMessage("---");
    mSnapshotBoxLocal->ToggleSpinner(false);
    mSnapshotBoxCloud->ToggleSpinner(false);
}

// Names of up to 15 characters stay whole; one of 16 becomes its first 12 and three dots, 15
// again. Counting in UTF-32 keeps the cut from splitting a character's UTF-8 bytes.
static SnapshotData::Texts Shortened(SnapshotData::Texts texts)
{
    const std::u32string name = Text::FromUtf8(texts.deviceName);
    if (name.size() > 15)
        texts.deviceName = Text::ToUtf8(name.substr(0, 12)) + "...";
    return texts;
}

void PopupCloudStorageExtended::UpdateSnapshotBox(const PopupCloudStorageExtendedParameters& parameters)
{
    mSnapshotBoxLocal->Show(Shortened(parameters.local.GetString()));
    mSnapshotBoxCloud->Show(Shortened(parameters.remote.GetString()));
    SnapshotBox::UseSameSizes(*mSnapshotBoxLocal, *mSnapshotBoxCloud);
    mSnapshotBoxLocal->ToggleSpinner(false);
    mSnapshotBoxCloud->ToggleSpinner(false);
    // Prompt uses this later to word its question, so it has to follow each new snapshot.
    mHasCloudGame = IsComplete(parameters.remote.GetString());
    if (mHasCloudGame)
    {
        // The overlays only fade if RemoveSnapshotMessage returns false; otherwise they go at
        // once.
        const bool fade = !mSnapshotBoxCloud->RemoveSnapshotMessage();
        mSnapshotBoxLocal->ToggleOverlay(false, fade);
        mSnapshotBoxCloud->ToggleOverlay(false, fade);
    }
    else
        mSnapshotBoxCloud->CreateSnapshotMessage("T_CLOUD_NO_SAVE");
    // Without a game in the cloud there is nothing to download, but uploading is still possible.
    mSnapshotBoxCloud->UpdateButton(mHasCloudGame);
    mSnapshotBoxLocal->UpdateButton(true);
    mToggle->SetEnabled(true);
}

// Both boxes are freed from spinner and overlay, whichever was busy, and the reason is shown in
// the cloud box. The buttons stay off.
void PopupCloudStorageExtended::OnCloudStorageFailure()
{
    for (SnapshotBox* box : { mSnapshotBoxLocal.get(), mSnapshotBoxCloud.get() })
    {
        box->ToggleSpinner(false);
        box->ToggleOverlay(false, false);
    }
    UpdateButtons(false);
    mSnapshotBoxCloud->CreateSnapshotMessage(Manager().WhatFailed());
}

// Only the box of the game that is being saved or loaded shows that it's busy.
void PopupCloudStorageExtended::SetBusy(SnapshotBox& box)
{
    UpdateButtons(false);
    // There is no switch in a conflict.
    if (mToggle)
        mToggle->SetEnabled(false);
    SnapshotBox& other = &box == mSnapshotBoxLocal ? *mSnapshotBoxCloud : *mSnapshotBoxLocal;
    other.ToggleSpinner(false);
    other.ToggleOverlay(false, false);
    mSnapshotBoxCloud->RemoveSnapshotMessage();
    box.ToggleOverlay(true, true);
    box.ToggleSpinner(true);
}

// ---------------------------------------------------------------- What the player chooses

void PopupCloudStorageExtended::Choose(bool local)
{
    // A conflict within the cloud needs no further question; the local box stands for A there.
    if (conflictType != ConflictType::Remote)
        return Prompt(local);
    SetBusy(local ? *mSnapshotBoxLocal : *mSnapshotBoxCloud);
    local ? Manager().ResolveCloudConflictWithA() : Manager().ResolveCloudConflictWithB();
}

// The question takes the dialog's place, and brings it back in any case.
void PopupCloudStorageExtended::Prompt(bool upload)
{
    // Keeps a second press from putting up another question.
    if (PopupQueue::IsOpenWith<PopupQueue::PopupYesNoTextParameters>())
        return;
    auto question = std::make_shared<PopupQueue::PopupYesNoTextParameters>();
    question->Title = "T_CLOUD_SETTINGS_HEADLINE";
    // An upload has its own wording if there is no cloud game yet that it would replace.
    question->Text = Language::Get(!upload ? "T_CLOUD_CONFIRM_DOWNLOAD" : mHasCloudGame ? "T_CLOUD_CONFIRM_UPLOAD" : "T_CLOUD_CONFIRM_UPLOAD_FIRST");
    question->AddBackgroundPlane = true;
    question->ShopVisibility = question->ResourceDisplayVisibility = kHide;
    // Captures only the direction and not the dialog, which is removed at the end of this method,
    // before the answer comes. The dialog is reopened without the conflict, since Begin only acts
    // on the flag then.
    question->CallbackConfirm = [upload] {
        Manager().SetManualSynchronizationFlag(upload ? ManualSyncFlag::Upload : ManualSyncFlag::Download);
        Manager().OpenPopup(true, false);
    };
    // Cancelling clears the flag, so that nothing is transferred, and goes back to the conflict if
    // there was one.
    question->CallbackCancel = [wasConflict = conflictType == ConflictType::Local] {
        Manager().SetManualSynchronizationFlag(ManualSyncFlag::None);
        Manager().OpenPopup(true, wasConflict);
    };
    PopupQueue::CreatePopup<PopupYesNoText>(question);
    RemovePopup();
}

// Begin calls this once the question has been confirmed. The cloud box is the busy one, since its
// game gets replaced.
void PopupCloudStorageExtended::UploadToCloud()
{
    SetBusy(*mSnapshotBoxCloud);
    Manager().UploadSavegame();
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_CLOUD_STORAGE_UPDATE, "manual upload", 0);
}

// The mirror image of the upload: here the local game gets replaced, so its box is busy.
void PopupCloudStorageExtended::DownloadFromCloud()
{
    SetBusy(*mSnapshotBoxLocal);
    Manager().DownloadSavegame();
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_CLOUD_STORAGE_UPDATE, "manual download", 0);
}
