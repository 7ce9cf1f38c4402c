/*
 * Asks the native store library about content packages and turns its messages into the events
 * InitFinished, DlcLoaded and DlcUnloaded. StoreManager knows packages by their text identifiers
 * and passes the questions straight on; StoreManagerExtensions takes numbers, turns them into
 * identifiers and adds the packages that came with the program. Loading and unloading are answered
 * by message, so LoadDlcAsync and UnloadDlcAsync subscribe to the event, start the request and
 * wait for the answer with the same identifier.
 */
#include "KZ.CoreFramework/StoreManager.h"

#include "Engine/Core/Log.h"
#include "Host/NativeLibrary.h"
#include "KZ.ContentManagement/RuntimeSettings.h"
#include "KZ.CoreFramework/EventAnswer.h"

#include <stdexcept>

using namespace KZ;
using ContentManagement::AssetBundles::DLCUtil;
using ContentManagement::Runtime::DLCStoreMapping;

namespace
{
NativeFunction<void(const char*, const char*)> setBackendData("StoreManager_setBackendData");
NativeFunction<void(int)> initLibrary("StoreManager_init");
NativeFunction<int(const char*)> getDlcInstallState("StoreManager_getDlcInstallState");
NativeFunction<float(const char*)> getDlcDownloadProgress("StoreManager_getDlcDownloadProgress");
NativeFunction<int64_t(const char*)> getDlcDownloadSize("StoreManager_getDlcDownloadSize");
NativeFunction<int(const char*)> getDlcLoadState("StoreManager_getDlcLoadState");
NativeFunction<void(const char*)> loadDlc("StoreManager_loadDlc");
NativeFunction<void(const char*)> unloadDlc("StoreManager_unloadDlc");
NativeFunction<char*(const char*)> getDlcDataPath("StoreManager_getDlcDataPath");

// The numbers by which the library tells its messages apart; they have to stay as the library
// sends them.
enum CallbackMethod
{
    CALLBACK_FIRE_ON_INIT_FINISHED = 0,
    CALLBACK_FIRE_ON_DLC_LOADED = 1,
    CALLBACK_FIRE_ON_DLC_UNLOADED = 2,
};
}

StoreManager& StoreManager::Instance()
{
    static StoreManager instance;
    return instance;
}

void StoreManager::Init(const std::map<std::string, std::string>& backendData)
{
    // Registered first, because initLibrary takes the number under which its messages come back.
    // The backend data goes over before initLibrary as well.
    messageReceiverId = NativeMessageHandler::RegisterMessageReceiver(this);
    for (const auto& [key, value] : backendData)
        setBackendData(key.c_str(), value.c_str());
    initLibrary(messageReceiverId);
}

// The library's number is cast as it is, so the enum's values have to match the library's.
DlcInstallState StoreManager::GetDlcInstallState(const std::string& dlcIdentifier) const { return static_cast<DlcInstallState>(getDlcInstallState(dlcIdentifier.c_str())); }
float StoreManager::GetDlcDownloadProgress(const std::string& dlcIdentifier) const { return getDlcDownloadProgress(dlcIdentifier.c_str()); }
int64_t StoreManager::GetDlcDownloadSize(const std::string& dlcIdentifier) const { return getDlcDownloadSize(dlcIdentifier.c_str()); }
DlcLoadState StoreManager::GetDlcLoadState(const std::string& dlcIdentifier) const { return static_cast<DlcLoadState>(getDlcLoadState(dlcIdentifier.c_str())); }
void StoreManager::LoadDlc(const std::string& dlcIdentifier) { loadDlc(dlcIdentifier.c_str()); }
void StoreManager::UnloadDlc(const std::string& dlcIdentifier) { unloadDlc(dlcIdentifier.c_str()); }
std::string StoreManager::GetDlcDataPath(const std::string& dlcIdentifier) const { return NativeLibrary::TakeText(getDlcDataPath(dlcIdentifier.c_str())); }

void StoreManager::OnNativeMessageReceived(int callbackMethod, const std::string&, const MessageArguments& arguments, const Bytes&)
{
    switch (callbackMethod)
    {
    case CALLBACK_FIRE_ON_INIT_FINISHED:
        return InitFinished(InteropUtil::StringToBool(arguments.Text(0)));
    case CALLBACK_FIRE_ON_DLC_LOADED:
        return DlcLoaded(arguments.Text(0), InteropUtil::StringToBool(arguments.Text(1)));
    case CALLBACK_FIRE_ON_DLC_UNLOADED:
        return DlcUnloaded(arguments.Text(0), InteropUtil::StringToBool(arguments.Text(1)));
    default:
        LogError("Unknown Callback Method: " + std::to_string(callbackMethod));
    }
}

// ---------------------------------------------------------------- By number

std::shared_ptr<ContentManagement::AssetBundles::AsyncOp<bool>> StoreManagerExtensions::InitAsync(StoreManager&)
{
    // The manager isn't used here: the platform's runtime settings decide how the store is
    // started.
    return ContentManagement::Runtime::RuntimeSettings::Platform().InitStoreManager();
}

DlcInstallState StoreManagerExtensions::GetDlcInstallState(const StoreManager& manager, int dlc, DLCInstallationType installationType)
{
    // Both questions are lambdas, so that each is asked only when the case needs it: with ANY, a
    // preinstalled package never reaches the store.
    const auto installed = [&] { return DLCStoreMapping::IsDlcPreinstalled(dlc); };
    // The store isn't asked about the base game, which counts as NOT_INSTALLED among the
    // downloads.
    const auto downloaded = [&] { return DLCUtil::IsBaseGame(dlc) ? DlcInstallState::NOT_INSTALLED : manager.GetDlcInstallState(DlcToIdentifier(dlc)); };
    switch (installationType)
    {
    case DLCInstallationType::ANY:
        return installed() ? DlcInstallState::INSTALLED : downloaded();
    case DLCInstallationType::PREINSTALLED:
        return installed() ? DlcInstallState::INSTALLED : DlcInstallState::NOT_INSTALLED;
    case DLCInstallationType::DOWNLOADED:
        return downloaded();
    }
    // Reached by a value that none of the cases names.
    throw std::invalid_argument("Unknown Installation Type: " + std::to_string(static_cast<int>(installationType)));
}

std::string StoreManagerExtensions::GetDlcDataPath(const StoreManager& manager, int dlc, DLCInstallationType installationType)
{
    switch (installationType)
    {
    case DLCInstallationType::PREINSTALLED:
        // Built from the name alone, without a look at whether the package is there.
        return DLCUtil::StreamingAssetsPath() + "/AssetBundles/" + DLCUtil::DLCName(dlc);
    case DLCInstallationType::DOWNLOADED:
        return manager.GetDlcDataPath(DlcToIdentifier(dlc));
    case DLCInstallationType::ANY:
        // Preinstalled files win over downloaded ones. The inner call gets a definite type, so it
        // goes just one level deep. A package that is still DOWNLOADING yields no path.
        for (const DLCInstallationType type : { DLCInstallationType::PREINSTALLED, DLCInstallationType::DOWNLOADED })
            if (GetDlcInstallState(manager, dlc, type) == DlcInstallState::INSTALLED)
                return GetDlcDataPath(manager, dlc, type);
        return "";
    }
    throw std::invalid_argument("Unknown InstallType: " + std::to_string(static_cast<int>(installationType)));
}

// The identifier is taken by value, since the routine runs on after the caller has returned. An
// answer for the same package ends the wait even when another request brought it about; a failure
// ends it too and reaches the callback as false.
static Routine WaitForDlc(Event<const std::string&, bool>& event, std::string identifier, std::function<void()> ask, StoreManagerExtensions::DlcHandler callback)
{
    return WaitForAnswer(event, std::move(ask), [identifier](const std::string& dlc, bool) { return dlc == identifier; },
        [callback](const std::string& dlc, bool success) {
            if (callback)
                callback(dlc, success);
        });
}

Routine StoreManagerExtensions::LoadDlcAsync(StoreManager& manager, int dlc, DlcHandler callback)
{
    // The manager is held by reference and has to outlive the routine, as the one from Instance
    // does.
    return WaitForDlc(manager.DlcLoaded, DlcToIdentifier(dlc), [&manager, dlc] { LoadDlc(manager, dlc); }, std::move(callback));
}

Routine StoreManagerExtensions::UnloadDlcAsync(StoreManager& manager, int dlc, DlcHandler callback)
{
    return WaitForDlc(manager.DlcUnloaded, DlcToIdentifier(dlc), [&manager, dlc] { UnloadDlc(manager, dlc); }, std::move(callback));
}
