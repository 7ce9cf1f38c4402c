// StoreManager.h
// Packages of content as the phone's store delivers them: which are there, how far the others have come, and where their
// files lie.
#pragma once

#include "Engine/Core/Event.h"
#include "KZ.ContentManagement/DLCUtil.h"
#include "KZ.CoreFramework/AsyncOp.h"
#include "KZ.CoreFramework/Framework.h"

namespace KZ
{
// These are the library's own numbers, cast without a check, so a value outside the list is
// possible.
enum class DlcInstallState
{
    UNKNOWN = -1,
    NOT_INSTALLED = 0,
    DOWNLOADING = 1,
    INSTALLED = 2,
};
// LOADED comes before LOADING, so the order of the values says nothing about progress; compare for
// equality only.
enum class DlcLoadState
{
    UNKNOWN = -1,
    NOT_LOADED = 0,
    LOADED = 1,
    LOADING = 2,
    UNLOADING = 3,
};

class StoreManager final : public INativeMessageReceiver
{
public:
    static StoreManager& Instance();
    // Registers the receiver and hands its number to the library, which needs it to send the
    // messages behind the events below.
    void Init(const std::map<std::string, std::string>& backendData);

    DlcInstallState GetDlcInstallState(const std::string& dlcIdentifier) const;
    float GetDlcDownloadProgress(const std::string& dlcIdentifier) const;               // 0..1
    int64_t GetDlcDownloadSize(const std::string& dlcIdentifier) const;                 // bytes
    DlcLoadState GetDlcLoadState(const std::string& dlcIdentifier) const;
    // Gives no result itself: DlcLoaded tells later, with the same identifier, whether it worked.
    void LoadDlc(const std::string& dlcIdentifier);
    void UnloadDlc(const std::string& dlcIdentifier);
    std::string GetDlcDataPath(const std::string& dlcIdentifier) const;

    // The three events are raised from OnNativeMessageReceived, and their flag tells of success.
    Event<bool> InitFinished;
    Event<const std::string&, bool> DlcLoaded;
    Event<const std::string&, bool> DlcUnloaded;

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

private:
    // What RegisterMessageReceiver returned; 0 until Init.
    int messageReceiverId = 0;
};

// The same by the packages' numbers, and with those that come with the program.
class StoreManagerExtensions
{
public:
    using DLCInstallationType = ContentManagement::AssetBundles::DLCUtil::DLCInstallationType;
    using DlcHandler = std::function<void(const std::string& dlcIdentifier, bool success)>;

    // The link between the two ways of naming: the store knows a package by its DLCName.
    static std::string DlcToIdentifier(int dlc) { return ContentManagement::AssetBundles::DLCUtil::DLCName(dlc); }
    static std::shared_ptr<ContentManagement::AssetBundles::AsyncOp<bool>> InitAsync(StoreManager& manager);

    // ANY looks at the preinstalled packages first and asks the store only about the rest.
    static DlcInstallState GetDlcInstallState(const StoreManager& manager, int dlc, DLCInstallationType installationType);
    static float GetDlcDownloadProgess(const StoreManager& manager, int dlc) { return manager.GetDlcDownloadProgress(DlcToIdentifier(dlc)); }
    static int64_t GetDlcDownloadSize(const StoreManager& manager, int dlc) { return manager.GetDlcDownloadSize(DlcToIdentifier(dlc)); }
    static void LoadDlc(StoreManager& manager, int dlc) { manager.LoadDlc(DlcToIdentifier(dlc)); }
    static void UnloadDlc(StoreManager& manager, int dlc) { manager.UnloadDlc(DlcToIdentifier(dlc)); }
    // Starts the request and then looks for the answer once a frame, for as long as none has come.
    static Routine LoadDlcAsync(StoreManager& manager, int dlc, DlcHandler callback = {});
    static Routine UnloadDlcAsync(StoreManager& manager, int dlc, DlcHandler callback = {});
    // Empty for one that is nowhere.
    static std::string GetDlcDataPath(const StoreManager& manager, int dlc, DLCInstallationType installationType);
};
}
