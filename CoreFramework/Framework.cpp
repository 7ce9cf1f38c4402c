/*
 * Gives the game one place to ask the phone for facts, dialogs, pictures and requests, mostly by
 * passing the call to FrameworkWrapper. Where an answer is expected, AnswerTo registers a function
 * with the LambdaReceiver, and the resulting pair of numbers travels with the request. The answer
 * names that pair again and brings texts and bytes, which the registered function turns into the
 * arguments of the caller's callback. Results that are known without the phone take the same way
 * back through AnswerHere.
 */
#include "CoreFramework/Framework.h"

#include "CoreFramework/InteropUtil.h"
#include "CoreFramework/LambdaReceiver.h"
#include "CoreFramework/LibraryPump.h"
#include "CoreFramework/PluginRegistry.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Texture.h"
#include "Host/FrameworkWrapper.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Localization/Strings.h"

#include <algorithm>

using namespace kzutil;
using kzinternal::InteropUtil;
using kzinternal::LambdaReceiver;

// Where the answer to a request goes: who waits for it, and its number. Without a function nobody does.
namespace
{
// Both numbers stay zero when nobody waits, and requests are sent with them all the same.
struct Reply
{
    int receiver = 0;
    int number = 0;
};

// The callers wrap their function in a lambda, which is never empty itself. So they say in wanted
// whether there is a function inside; otherwise the answer would call an empty std::function,
// which throws.
Reply AnswerTo(LambdaReceiver::Callback callback, bool wanted = true)
{
    return wanted ? Reply{ LambdaReceiver::Instance().GetReceiverId(), LambdaReceiver::CreateReceiver(std::move(callback), true) } : Reply();
}

// The arguments need the order in which the phone would send them, because the same registered
// function reads them.
void AnswerHere(const Reply& reply, MessageArguments arguments)
{
    kzinternal::NativeMessageHandler::FireNativeCallback(reply.receiver, reply.number, "", std::move(arguments));
}
}

void Framework::Init() { kzinternal::LibraryPump<kzinternal::OlderFramework>::Start("kzutil::Framework"); }
SceneObject* Framework::GetFrameworkObject() { return kzinternal::LibraryPump<kzinternal::OlderFramework>::HostObject(); }

// ---------------------------------------------------------------- Facts

std::string Framework::GetVersionNumber() { return FrameworkWrapper::getVersionNumber(); }
std::string Framework::GetPackageName() { return FrameworkWrapper::getPackageName(); }
std::string Framework::GetDeviceName() { return FrameworkWrapper::getDeviceName(); }
std::string Framework::GetVendorName() { return FrameworkWrapper::getVendorName(); }
int Framework::GetSDKVersion() { return FrameworkWrapper::getSDKVersion(); }
int Framework::GetDisplayDensity() { return FrameworkWrapper::getDisplayDensity(); }
int64_t Framework::GetMemorySize() { return FrameworkWrapper::getMemorySize(); }
std::string Framework::GetExternalStorageDirectory() { return FrameworkWrapper::getExternalStorageDirectory(); }
std::string Framework::GetUniqueInstallationID() { return FrameworkWrapper::getUniqueInstallationID(); }
std::string Framework::GetRandomUUID() { return FrameworkWrapper::getRandomUUID(); }

// A bare language such as "de" is too short and gives Locale::US; "de-DE" has the five characters
// that are needed.
Locale Framework::GetCurrentLocale()
{
    const std::string locale = FrameworkWrapper::getCurrentLocale();
    return locale.size() < 5 ? Locale::US : Locale(locale);
}

// The phone's side gets milliseconds: 86400, the start of 2 January 1970, goes out as 86400000.
std::string Framework::FormatTimestampToLocalizedDate(Date pointInTime) { return FrameworkWrapper::formatTimestampToLocalizedDate(pointInTime.ToUnix() * 1000); }
std::string Framework::FormatTimestampToLocalizedDateLong(Date pointInTime) { return FrameworkWrapper::formatTimestampToLocalizedDateLong(pointInTime.ToUnix() * 1000); }

std::string Framework::GetDefaultInfoText(const std::string& customText)
{
    std::string text;
    for (const char* key : { Strings::T_INFO_COPYRIGHT, Strings::T_INFO_VENDOR, Strings::T_APPNAME, Strings::T_INFO_SUPPORT_EMAIL })
        text += Language::Get(key) + "\n";
    // "v." is itself a key that is looked up, so the mark before the number can be translated.
    text += Language::Get("v.") + GetVersionNumber() + "\n\n";
    if (!customText.empty())
        text += customText + "\n\n";

    // Several plugins may share a disclaimer. It is recognised by its key, not by the translated
    // text, and keeps the place of the first plugin that has it.
    std::vector<std::string> macros;
    std::vector<std::string> disclaimers;
    for (const PluginDescriptor& plugin : PluginRegistry::GetRegisteredPlugins())
        if (!plugin.DisclaimerMacro.empty() && std::find(macros.begin(), macros.end(), plugin.DisclaimerMacro) == macros.end())
        {
            macros.push_back(plugin.DisclaimerMacro);
            disclaimers.push_back(Language::Get(plugin.DisclaimerMacro));
        }
    return text + Text::Join(disclaimers, "\n\n");
}

// ---------------------------------------------------------------- Consent and dialogs

bool Framework::CheckPermission(const std::string& permission) { return FrameworkWrapper::checkPermission(permission); }

void Framework::RequestPermission(const std::string& permission, const std::string& explanation, std::function<void(const std::string&, bool)> callback)
{
    // The answer holds the permission first and then whether it was granted.
    const Reply reply = AnswerTo(
        [callback](const MessageArguments& arguments, const Bytes&) { callback(arguments.Text(0), InteropUtil::StringToBool(arguments.Text(1))); }, callback != nullptr);
    FrameworkWrapper::requestPermission(reply.receiver, reply.number, permission, explanation);
}

void Framework::DisplaySystemDialog(const std::string& title, const std::string& message)
{
    DisplaySystemDialog(title, message, Language::Get(Strings::T_INFO_OK), nullptr);
}

void Framework::DisplaySystemDialog(const std::string& title, const std::string& message, const std::string& defaultButtonText, Action defaultButtonAction,
    const std::string& cancelButtonText, Action cancelButtonAction)
{
    // Registered if at least one button has an action, so the other may be empty and is tested
    // again when the answer comes. The actions are captured by value because this call has long
    // returned by then.
    const Reply reply = AnswerTo(
        [=](const MessageArguments& arguments, const Bytes&) {
            // 1 is the default button and 0 the cancel button. A missing argument becomes -1,
            // which would select the cancel action below, but the test of the number keeps it from
            // running.
            const int button = arguments.Has(0) ? arguments.Int(0) : -1;
            const Action& action = button == 1 ? defaultButtonAction : cancelButtonAction;
            if (action && (button == 0 || button == 1))
                action();
        },
        defaultButtonAction || cancelButtonAction);
    FrameworkWrapper::displaySystemDialog(reply.receiver, reply.number, title, message, defaultButtonText, cancelButtonText);
}

// ---------------------------------------------------------------- Pictures

static Reply AnswerTo(const Framework::SavedCallback& callback)
{
    // First comes whether it was saved, then the path; both forms of SaveToGallery rely on this
    // order when they answer by themselves.
    return AnswerTo([callback](const MessageArguments& arguments, const Bytes&) { callback(InteropUtil::StringToBool(arguments.Text(0)), arguments.Text(1)); }, callback != nullptr);
}

void Framework::SaveToGallery(const Texture* texture, const std::string& galleryName, std::string fileName, SavedCallback callback)
{
    LogInfo("SaveToGallery");
    if (callback)
        LogInfo("Create Callbacks SaveToGallery");
    // Made before the texture is tested, so that a missing one is also answered, with false and an
    // empty path.
    const Reply reply = AnswerTo(callback);
    if (!texture)
    {
        LogInfo("NO texture SaveToGallery");
        return AnswerHere(reply, { InteropUtil::STR_FALSE, "" });
    }
    // The data are always JPEG, so the name has to say so: "Sheep.JPG" stays as it is, "sheep.png"
    // becomes "sheep.png.jpg".
    const std::string lower = Text::Lower(fileName);
    if (!lower.ends_with(".jpg") && !lower.ends_with(".jpeg"))
        fileName += ".jpg";
    LogInfo("sFrameworkClass saveToGallery: " + galleryName);
    FrameworkWrapper::saveToGallery(reply.receiver, reply.number, texture->Read().ToJpeg(), galleryName, fileName, galleryName);
}

void Framework::SaveToGallery(const std::string& inputFilePath, const std::string& galleryName, const std::string& outputFileName, SavedCallback callback)
{
    // "Sheep" and "Sheep/" lead to the same folder. Unlike the form with a texture, this one
    // copies the file's bytes unchanged and adds no ending to the name.
    const std::string folder = GetExternalStorageDirectory() + "/Kelzaro/" + galleryName + (galleryName.ends_with("/") ? "" : "/");
    const std::string target = folder + outputFileName;
    LogInfo("CreateDirectory SaveToGallery: " + folder);
    LogInfo("Copy SaveToGallery: " + target);
    Bytes picture;
    // When the source can't be read, nothing is written to the target.
    const bool copied = Files::Read(inputFilePath, picture) && Files::Write(target, picture);
    // The gallery hears of the file only once it is completely written.
    if (copied)
    {
        LogInfo("UpdateDeviceGallery SaveToGallery: " + target);
        UpdateDeviceGallery(target);
    }
    // The path is empty after a failure, so listeners never get the name of a file that wasn't
    // copied.
    AnswerHere(AnswerTo(callback), { InteropUtil::BoolToString(copied), copied ? target : "" });
}

void Framework::UpdateDeviceGallery(const std::string& path) { FrameworkWrapper::updateDeviceGallery(path); }

void Framework::Share(const std::string& title, const std::string& message, const Texture* texture)
{
    if (!texture)
        return;
    const std::string folder = Files::InternalFolder() + "kzutil_shared/";
    for (const std::string& old : Files::List(folder, ".jpg", false))          // the game ended before they were read
        Files::Delete(old);
    // The random part gives each shared picture a file name of its own.
    const std::string path = folder + Language::Get(Strings::T_APPNAME) + "-" + GetRandomUUID() + ".jpg";
    if (!Files::Write(path, texture->Read().ToJpeg()))
        return;
    // The file has to outlive this call, since it is read while the player shares it. The answer
    // deletes it, whatever its arguments say; if none comes, the loop above does so at the next
    // share.
    const Reply reply = AnswerTo([path](const MessageArguments&, const Bytes&) { Files::Delete(path); });
    FrameworkWrapper::share(reply.receiver, reply.number, title, message, path);
}

// Asks for no answer and deletes nothing: the picture remains the caller's.
void Framework::Share(const std::string& title, const std::string& message, const std::string& imagePath) { FrameworkWrapper::share(0, 0, title, message, imagePath); }

// ---------------------------------------------------------------- The world outside

void Framework::OpenURL(const std::string& url) { FrameworkWrapper::openURL(url); }
void Framework::OpenRateMe(const std::string& param) { FrameworkWrapper::openRateMe(param); }

void Framework::HttpGetRequest(const std::string& url, std::function<void(int, const Bytes&)> completionCallback)
{
    // The number arrives as text among the arguments, the content separately as bytes, so binary
    // files come through unchanged.
    const Reply reply = AnswerTo([=](const MessageArguments& arguments, const Bytes& body) { completionCallback(arguments.Int(0), body); }, completionCallback != nullptr);
    FrameworkWrapper::httpGetRequest(reply.receiver, reply.number, url);
}

void Framework::CheckNewsItems(std::function<void(int, int)> completionCallback, const std::string& platform, const std::string& url)
{
    const Reply reply = AnswerTo([=](const MessageArguments& arguments, const Bytes&) { completionCallback(arguments.Int(0), arguments.Int(1)); }, completionCallback != nullptr);
    FrameworkWrapper::checkNewsItems(reply.receiver, reply.number, platform, url);
}

void Framework::ShowNewsPage(Action completionCallback, const std::string& platform, const std::string& url)
{
    // Only the arrival of the answer counts; its arguments are ignored.
    const Reply reply = AnswerTo([=](const MessageArguments&, const Bytes&) { completionCallback(); }, completionCallback != nullptr);
    FrameworkWrapper::showNewsPage(reply.receiver, reply.number, platform, url);
}

// ---------------------------------------------------------------- The device

void Framework::ScheduleNotification(const std::string& title, const std::string& message, int delayInSeconds)
{
    // The short form has no sound and no badge, and uses the icon "notification".
    ScheduleNotification(title, message, "", "notification", false, delayInSeconds);
}

void Framework::ScheduleNotification(const std::string& title, const std::string& message, const std::string& soundName, const std::string& iconName, bool displayBadge, int delayInSeconds)
{
    FrameworkWrapper::scheduleNotification(title, message, soundName, iconName, displayBadge, delayInSeconds, "");
}

bool Framework::CanNotify() { return FrameworkWrapper::canNotify(); }
void Framework::RemoveAllNotifications() { FrameworkWrapper::removeAllNotifications(); }
void Framework::SetKeepScreenOn(bool enable) { FrameworkWrapper::setKeepScreenOn(enable); }
bool Framework::IsVibraSupported() { return FrameworkWrapper::isVibraSupported(); }
void Framework::Vibrate(float timeInSeconds) { FrameworkWrapper::vibrate(timeInSeconds); }
