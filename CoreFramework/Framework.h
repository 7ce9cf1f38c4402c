// Framework.h
// What the game asks of the device it runs on.
//
// Functions that wait for an answer are called once, later, on the main thread. What may be gone by then they
// hold as a Ref.
#pragma once

#include "Engine/Core/Date.h"
#include "Engine/Files/Files.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Localization/Locale.h"

#include <functional>
#include <map>

class SceneObject;
class Texture;

namespace kzutil
{
enum class Platform
{
    UNKNOWN = 0,
    ANDROID = 1,
    IOS = 2,
    WINDOWS_PHONE_8 = 3,
    WINDOWS_RT = 4,
    LINUX = 5,
    PS4 = 6,
    XBOX_ONE = 7,
    EDITOR = 8,
    ALL = 9,
};

enum class ViewState
{
    VIEWSTATE_FULLSCREEN = 0,
    VIEWSTATE_FILLED = 1,
    VIEWSTATE_SNAPPED = 2,
};

class Framework
{
public:
    using Action = std::function<void()>;

    // Lets the older framework hear the native library too. The game doesn't: the newer one does that for it.
    static void Init();
    static SceneObject* GetFrameworkObject();           // none until Init

    // ---- facts
    static Platform GetPlatform() { return Platform::ANDROID; }                     // whose service settings count
    static ViewState GetViewState() { return ViewState::VIEWSTATE_FULLSCREEN; }
    static std::string GetVersionNumber();
    static std::string GetPackageName();
    static std::string GetDeviceName();
    static std::string GetVendorName();
    static int GetSDKVersion();
    static int GetDisplayDensity();
    static int64_t GetMemorySize();                     // bytes
    static std::string GetExternalStorageDirectory();   // where other programs see files
    static std::string GetUniqueInstallationID();
    static std::string GetRandomUUID();
    static Locale GetCurrentLocale();                   // Locale::US when the system names none
    static std::string FormatTimestampToLocalizedDate(Date pointInTime);
    static std::string FormatTimestampToLocalizedDateLong(Date pointInTime);
    static std::string GetDefaultInfoText(const std::string& customText);           // who made the game, and with what

    // ---- the player's consent, and dialogs of the system
    static bool CheckPermission(const std::string& permission);
    static void RequestPermission(const std::string& permission, const std::string& explanation, std::function<void(const std::string& permission, bool granted)> callback);
    static void RequestNotificationPermission() {}      // granted with the installation
    static void DisplaySystemDialog(const std::string& title, const std::string& message);
    static void DisplaySystemDialog(const std::string& title, const std::string& message, const std::string& defaultButtonText, Action defaultButtonAction,
        const std::string& cancelButtonText = "", Action cancelButtonAction = nullptr);

    // ---- pictures
    // As JPEG; the answer has the file's path. Without a picture it is "no".
    using SavedCallback = std::function<void(bool success, const std::string& path)>;
    static void SaveToGallery(const Texture* texture, const std::string& galleryName, std::string fileName, SavedCallback callback = nullptr);
    static void SaveToGallery(const std::string& inputFilePath, const std::string& galleryName, const std::string& outputFileName, SavedCallback callback = nullptr);
    static void UpdateDeviceGallery(const std::string& path);
    static void Share(const std::string& title, const std::string& message, const Texture* texture);
    static void Share(const std::string& title, const std::string& message, const std::string& imagePath);

    // ---- the world outside
    static void OpenURL(const std::string& url);        // web addresses only
    static void OpenRateMe(const std::string& param);
    static void HttpGetRequest(const std::string& url, std::function<void(int status, const Bytes& body)> completionCallback);
    static void CheckNewsItems(std::function<void(int, int)> completionCallback, const std::string& platform, const std::string& url);
    static void ShowNewsPage(Action completionCallback, const std::string& platform, const std::string& url);

    // ---- the device
    static bool CanNotify();                            // on this device
    static void ScheduleNotification(const std::string& title, const std::string& message, int delayInSeconds);
    static void ScheduleNotification(const std::string& title, const std::string& message, const std::string& soundName, const std::string& iconName, bool displayBadge, int delayInSeconds);
    static void RemoveAllNotifications();
    static void SetKeepScreenOn(bool enable);
    static bool IsVibraSupported();
    static void Vibrate(float timeInSeconds);

    // ---- what only other phones have
    static Vector2 GetMediumLiveTileSize() { return {}; }
    static Vector2 GetLargeLiveTileSize() { return {}; }
    static void UpdateLiveTiles(const std::string&, const std::string&, const std::string&, const std::string&, const std::string&, const std::string&, bool) {}
    static void HttpRequest(const std::string&, const std::string&, const Bytes&, const std::map<std::string, std::string>&, std::function<void(int, const Bytes&)>) {}
};
}
