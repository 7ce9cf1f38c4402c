/*
 * Tells the game about the device and carries out its requests. Facts come straight back from the
 * system, the settings or a constant. A request brings a receiver and a number, which go unchanged
 * through Answer to PhoneMessages, either directly or from a callback once a download or a waiting
 * time is over. Pictures pass through helpers that find the folder and a free name before anything
 * is written. Notifications are kept twice, in a list that the game can read and in Reminders, so
 * adding and removing must reach both.
 */
#include "Host/FrameworkWrapper.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Http.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Window.h"
#include "Engine/Platform/WindowState.h"
#include "Host/NativeLibrary.h"
#include "Host/PhoneMessages.h"
#include "Host/Reminders.h"

#include <cmath>
#include <cstdlib>
#include <ctime>
#include <locale.h>
#include <unistd.h>

static std::vector<FrameworkWrapper::Notification> sNotifications;
Event<int> FrameworkWrapper::OnForwardedKey;

static void Answer(int receiver, int number, const MessageArguments& arguments, const Bytes& data = {})
{
    PhoneMessages::Answer(receiver, number, "", arguments, data);
}

// ---------------------------------------------------------------- Facts

std::string FrameworkWrapper::getVersionNumber() { return "1.0.0"; }
std::string FrameworkWrapper::getPackageName() { return "com.kz.pellmoor2"; }
int FrameworkWrapper::getSDKVersion() { return 23; }                        // the first one that asks for permissions while a program runs
int FrameworkWrapper::getDisplayDensity() { return static_cast<int>(std::lround(Screen::Dpi())); }
// Widened before the multiplication, because the product passes 32 bits from 4 GB on.
int64_t FrameworkWrapper::getMemorySize() { return static_cast<int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE); }
std::string FrameworkWrapper::getRandomUUID() { return Numbers::Guid(); }
std::string FrameworkWrapper::getCurrentLocale() { return Device::Locale(); }
bool FrameworkWrapper::isVibraSupported() { return false; }
// One setting decides for every permission; the name isn't looked at.
bool FrameworkWrapper::checkPermission(const std::string&) { return Settings::Flag("host.permission", true); }

std::string FrameworkWrapper::getDeviceName()
{
    // The last byte is held back from gethostname, so the text ends with a zero even when a long
    // name is cut off.
    char name[256] = {};
    return gethostname(name, sizeof(name) - 1) == 0 && *name ? name : "Computer";
}

std::string FrameworkWrapper::getVendorName()
{
    std::string vendor;
    Files::ReadText("/sys/class/dmi/id/sys_vendor", vendor);
    return Settings::Text("host.vendor", Text::Trim(vendor));
}

std::string FrameworkWrapper::getExternalStorageDirectory()
{
    const std::string& folder = Files::SharedFolder();
    // Takes the slashes off the end: "/data/files/" becomes "/data/files". If there's nothing but
    // slashes, npos + 1 is 0 and the result is empty.
    return folder.substr(0, folder.find_last_not_of('/') + 1);
}

std::string FrameworkWrapper::getUniqueInstallationID()
{
    if (!Preferences::HasKey("installation"))
        Preferences::SetText("installation", Numbers::Guid());
    return Preferences::GetText("installation");
}

// In the form of the machine's language.
static std::string FormatDate(int64_t milliseconds, const char* pattern)
{
    // Made once, at the first date. An empty name means the language of the environment; if that
    // isn't installed, newlocale gives null and "C" steps in.
    static const locale_t language = [] {
        const locale_t own = newlocale(LC_TIME_MASK, "", nullptr);
        return own ? own : newlocale(LC_TIME_MASK, "C", nullptr);
    }();
    const time_t seconds = milliseconds / 1000;
    tm local{};
    char text[200] = {};
    // If the time can't be expressed as a date, the text keeps its zeros and the result is empty.
    if (localtime_r(&seconds, &local))
        strftime_l(text, sizeof(text), pattern, &local, language);
    return text;
}
std::string FrameworkWrapper::formatTimestampToLocalizedDate(int64_t milliseconds) { return FormatDate(milliseconds, "%x"); }
std::string FrameworkWrapper::formatTimestampToLocalizedDateLong(int64_t milliseconds) { return FormatDate(milliseconds, "%A, %x"); }

// ---------------------------------------------------------------- Requests

std::string FrameworkWrapper::askPlayer(const std::string& title, const std::string& message, const std::string& defaultButton, const std::string& cancelButton)
{
    LogInfo("Dialog of the system: " + title + ": " + message);
    const std::string decided = Settings::Text("host.dialog", "");
    // A text in the setting is returned as it stands and no window opens. Otherwise the player is
    // asked, with "OK" on a default button that has no name.
    return !decided.empty() ? decided : Window::Ask(title, message, defaultButton.empty() ? "OK" : defaultButton, cancelButton) ? "1" : "0";
}

void FrameworkWrapper::displaySystemDialog(int receiver, int number, const std::string& title, const std::string& message, const std::string& defaultButton, const std::string& cancelButton)
{
    Answer(receiver, number, { askPlayer(title, message, defaultButton, cancelButton) });
}

void FrameworkWrapper::requestPermission(int receiver, int number, const std::string& permission, const std::string&)
{
    // The permission goes back with the result, so that the receiver can tell which one was meant.
    Answer(receiver, number, { permission, checkPermission(permission) ? "1" : "0" });
}

void FrameworkWrapper::httpGetRequest(int receiver, int number, const std::string& url)
{
    // Captured by value, since the answer may come after this function has returned.
    Http::Get(url, [=](const Http::Answer& answer) { Answer(receiver, number, { std::to_string(answer.status) }, answer.bytes); });
}

// There's nothing to look up, but the request is answered all the same, so that its receiver
// needn't wait.
void FrameworkWrapper::checkNewsItems(int receiver, int number, const std::string&, const std::string&) { Answer(receiver, number, { "0", "0" }); }
void FrameworkWrapper::showNewsPage(int receiver, int number, const std::string&, const std::string&) { Answer(receiver, number, {}); }

// In the home folder, but called "Bilder" or "Images" where the desktop speaks German or French: it notes the name in a file.
static std::string DesktopsPictures(const std::string& home)
{
    static constexpr std::string_view kBegin = "XDG_PICTURES_DIR=\"";
    const char* settings = std::getenv("XDG_CONFIG_HOME");
    std::string text;
    if (const std::string file = (settings ? settings : home + "/.config") + "/user-dirs.dirs"; Files::Exists(file))
        Files::ReadText(file, text);
    for (const std::string& line : Text::Split(text, "\n"))
        if (line.starts_with(kBegin))
            return Text::Replace(line.substr(kBegin.size(), line.find('"', kBegin.size()) - kBegin.size()), "$HOME", home);
    return home + "/Pictures";
}

static std::string PicturesFolder()
{
    const char* home = std::getenv("HOME");
    const char* pictures = std::getenv("XDG_PICTURES_DIR");
    // The setting goes first, then the environment, then the desktop's own file. That file needs
    // the home folder, so without one the shared folder has to do.
    return Settings::Text("host.pictures", pictures ? pictures : home ? DesktopsPictures(home) : Files::SharedFolder() + "Pictures");
}

// A slash would otherwise lead into another folder: "a/b" becomes "a_b".
static std::string AsFileName(const std::string& name) { return Text::Replace(name, "/", "_"); }

void FrameworkWrapper::saveToGallery(int receiver, int number, const Bytes& jpeg, const std::string& galleryName, const std::string& fileName, const std::string&)
{
    const std::string name = AsFileName(fileName);
    // Without a dot rfind gives npos, which is cut down to the length, so the number goes to the
    // end. "shot.jpg" becomes "shot 2.jpg", and "shot" becomes "shot 2".
    const size_t ending = std::min(name.rfind('.'), name.size());
    const std::string folder = PicturesFolder() + "/" + AsFileName(galleryName) + "/";
    std::string path = folder + name;
    for (int i = 2; Files::Exists(path); ++i)
        path = folder + name.substr(0, ending) + " " + std::to_string(i) + name.substr(ending);
    // Empty data is turned down before writing, so no empty file is left in the gallery.
    const bool saved = !jpeg.empty() && Files::Write(path, jpeg);
    Answer(receiver, number, { saved ? "1" : "0", saved ? path : "" });
}

// The picture opens in the player's own program for pictures, and goes on from there. Whoever hears that it was shared may
// delete the file.
void FrameworkWrapper::share(int receiver, int number, const std::string& title, const std::string&, const std::string& imagePath)
{
    // How long the other program has to load the picture before the answer allows it to be
    // deleted. If no program was started, nobody reads the file and the answer needn't wait.
    constexpr double kSecondsToRead = 60;
    LogInfo("Shared: " + title + ", " + imagePath);
    const bool isShown = Window::IsSeen() && Device::StartProgram({ "xdg-open", imagePath });
    isShown ? NativeLibrary::After(kSecondsToRead, [=] { Answer(receiver, number, {}); }) : Answer(receiver, number, {});
}

// ---------------------------------------------------------------- Without an answer

void FrameworkWrapper::openURL(const std::string& url) { Device::OpenLink(url); }
void FrameworkWrapper::setKeepScreenOn(bool enable) { WindowState::KeepScreenOn(enable); }
void FrameworkWrapper::vibrate(float) {}
void FrameworkWrapper::updateDeviceGallery(const std::string&) {}              // the folder shows what is in it

// Clears the list alone. Calling removeAllNotifications here would also take back the reminders
// that are meant to appear after the game has closed.
static const FrameHook ending(Engine::Part::kStop, 0, [] { sNotifications.clear(); });          // the desktop has them

bool FrameworkWrapper::canNotify() { return Reminders::ArePossible(); }

void FrameworkWrapper::scheduleNotification(const std::string& title, const std::string& message, const std::string& soundName, const std::string& iconName, bool displayBadge, int delayInSeconds, const std::string&)
{
    sNotifications.push_back({ title, message, soundName, iconName, displayBadge, Date::Now().AddSeconds(delayInSeconds) });
    // Takes the time from the list instead of reckoning it again, so both copies are due at the
    // same moment.
    Reminders::Add(title, message, sNotifications.back().due);
}

void FrameworkWrapper::removeAllNotifications()
{
    sNotifications.clear();
    Reminders::RemoveAll();
}

const std::vector<FrameworkWrapper::Notification>& FrameworkWrapper::notifications()
{
    // Those that are due leave the list when somebody asks for it, not when they appear. The
    // caller gets the list itself, so it changes with the next call that adds or removes one.
    std::erase_if(sNotifications, [](const Notification& notification) { return notification.due <= Date::Now(); });
    return sNotifications;
}
