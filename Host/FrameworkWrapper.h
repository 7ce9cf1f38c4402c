// FrameworkWrapper.h
// The device itself: what it is, and what it does for the game. On this machine the gallery is the folder of
// pictures, permissions are granted, and dialogs of the system are answered by the settings.
//
// Requests with an answer take two numbers: who waits for it, and the answer's number. They are answered once, later.
#pragma once

#include "Engine/Core/Date.h"
#include "Engine/Core/Event.h"
#include "Engine/Files/Files.h"

class FrameworkWrapper
{
public:
    // ---- facts
    static std::string getVersionNumber();
    static std::string getPackageName();
    static std::string getDeviceName();
    static std::string getVendorName();
    static int getSDKVersion();
    static int getDisplayDensity();                     // dots per inch
    static int64_t getMemorySize();                     // bytes
    static std::string getExternalStorageDirectory();
    static std::string getUniqueInstallationID();       // made at the first question, then kept
    static std::string getRandomUUID();
    static std::string getCurrentLocale();              // "de_AT"
    static std::string formatTimestampToLocalizedDate(int64_t milliseconds);        // since 1970 in UTC
    static std::string formatTimestampToLocalizedDateLong(int64_t milliseconds);    // with the day of the week
    static bool isVibraSupported();
    static bool checkPermission(const std::string& permission);

    // ---- requests
    // "1": the default button was pressed, "0": the other one. The setting "host.dialog" decides ahead; without a window it's "0".
    static std::string askPlayer(const std::string& title, const std::string& message, const std::string& defaultButton, const std::string& cancelButton);
    static void displaySystemDialog(int receiver, int number, const std::string& title, const std::string& message, const std::string& defaultButton, const std::string& cancelButton);
    // The permission's name, and "1" when it's granted. Setting "host.permission".
    static void requestPermission(int receiver, int number, const std::string& permission, const std::string& explanation);
    static void httpGetRequest(int receiver, int number, const std::string& url);       // the status, 0 without an answer; and the bytes
    static void checkNewsItems(int receiver, int number, const std::string& platform, const std::string& url);
    static void showNewsPage(int receiver, int number, const std::string& platform, const std::string& url);
    // "1" and the new file's path, or "0". An old picture is never replaced. Setting "host.pictures": the folder.
    static void saveToGallery(int receiver, int number, const Bytes& jpeg, const std::string& galleryName, const std::string& fileName, const std::string& folder);
    static void share(int receiver, int number, const std::string& title, const std::string& message, const std::string& imagePath);

    // ---- without an answer
    static void openURL(const std::string& url);
    static void openRateMe(const std::string& page) { openURL(page); }
    static void setKeepScreenOn(bool enable);
    static void vibrate(float seconds);
    static void updateDeviceGallery(const std::string& path);

    struct Notification
    {
        std::string title;
        std::string message;
        std::string soundName;
        std::string iconName;
        bool displayBadge = false;
        Date due;
    };
    static bool canNotify();                            // also when the game is closed
    static void scheduleNotification(const std::string& title, const std::string& message, const std::string& soundName, const std::string& iconName, bool displayBadge, int delayInSeconds, const std::string& data);
    static void removeAllNotifications();
    static const std::vector<Notification>& notifications();            // those that are still to come

    static Event<int> OnForwardedKey;                   // keys that the game leaves to the device; 27: back
    static void onForwardKeyEvent(int keyCode) { OnForwardedKey.Raise(keyCode); }
};
