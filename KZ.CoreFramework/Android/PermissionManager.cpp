/*
 * Asks the native library about permissions and brings its answers back to the callers. Each
 * request gets a number, under which its callback waits in a map; the answer repeats that number,
 * so several requests can be open at once. CheckPermission needs no such detour, since the library
 * answers it directly.
 */
#include "KZ.CoreFramework/Android/PermissionManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Host/NativeLibrary.h"
#include "KZ.CoreFramework/RuntimeUtil.h"

#include <utility>

using namespace KZ::Android;

namespace
{
NativeFunction<void(int)> initLibrary("PermissionManager_init");
NativeFunction<bool(const char*)> checkPermission("PermissionManager_checkPermission");
NativeFunction<void(int, const char* const*, uint32_t)> requestPermissions("PermissionManager_requestPermissions");

constexpr int CALLBACK_FIRE_ON_REQUEST_ACHIEVEMENTS_FINISHED = 0;               // the end of a question for permissions
constexpr char kAnswer[] = "CALLBACK_FIRE_ON_REQUEST_ACHIEVEMENTS_FINISHED";

// None when the argument is missing, isn't a number or doesn't fit an int: 3000000000 is readable
// as 64 bits but lies above 2147483647.
std::optional<int> NumberAt(const MessageArguments& arguments, int index)
{
    const std::optional<int64_t> number = arguments.Has(index) ? Numbers::ReadInt(arguments.Text(index)) : std::nullopt;
    return number && std::in_range<int>(*number) ? std::optional(static_cast<int>(*number)) : std::nullopt;
}

// The question's number, how many there are, then the name of each and "1" when it's granted.
std::optional<std::map<std::string, bool>> ReadGranted(const MessageArguments& arguments)
{
    // Widened to 64 bits so that doubling it below can't overflow.
    const std::optional<int64_t> count = NumberAt(arguments, 1);
    // Two permissions make 2 * 2 + 2 = 6 arguments: the request's number, the count, and two pairs
    // of name and answer.
    const bool isWhole = count && arguments.size() == 2 * *count + 2 && arguments.Has(arguments.size() - 1);
    if (!isWhole)
    {
        LogError(count ? "Invalid array length" : "Failed to get array length");
        return {};
    }
    std::map<std::string, bool> granted;
    for (int i = 2; i < arguments.size(); i += 2)
        granted[arguments.Text(i)] = KZ::InteropUtil::StringToBool(arguments.Text(i + 1));
    return granted;
}
}

PermissionManager& PermissionManager::Instance() { return RuntimeUtil::Single<PermissionManager>(); }

void PermissionManager::Init()
{
    if (initialized)
        return;
    receiverIdentifier = NativeMessageHandler::RegisterMessageReceiver(this);
    initLibrary(receiverIdentifier);
    initialized = true;
}

bool PermissionManager::CheckPermission(const std::string& permission) const { return checkPermission(permission.c_str()); }

void PermissionManager::RequestPermissions(const std::vector<std::string>& permissions, RequestPermissionsFinishedHandler callback)
{
    // These pointers borrow the text of the caller's strings, so they hold no longer than this
    // call.
    std::vector<const char*> names;
    for (const std::string& permission : permissions)
        names.push_back(permission.c_str());
    // Ends the array with a null pointer that the count leaves out: two names give three pointers
    // and a count of 2.
    names.push_back(nullptr);
    const int id = nextCallbackId++;
    // Entered before the library is asked, so an early answer finds its callback.
    pendingRequests[id] = std::move(callback);
    requestPermissions(id, names.data(), static_cast<uint32_t>(permissions.size()));
}

void PermissionManager::OnNativeMessageReceived(int callbackMethod, const std::string&, const MessageArguments& arguments, const Bytes&)
{
    if (callbackMethod != CALLBACK_FIRE_ON_REQUEST_ACHIEVEMENTS_FINISHED)
        return;
    if (!arguments.Has(0))
        return LogError(Format("Invalid arguments for {0}", kAnswer));
    const std::optional<int> id = NumberAt(arguments, 0);
    if (!id)
        return LogError(Format("Invalid callback id for {0}: {1}", kAnswer, arguments.Text(0)));
    const auto request = pendingRequests.find(*id);
    if (request == pendingRequests.end())
        return LogError(Format("No callback with id {0} found for {1}", *id, kAnswer));
    // Moved out and erased before it's called, so the callback may make new requests. An
    // unreadable list of answers ends the request as well; the callback then gets none.
    const RequestPermissionsFinishedHandler callback = std::move(request->second);
    pendingRequests.erase(request);
    const auto granted = ReadGranted(arguments);
    if (callback)
        callback(granted);
}
