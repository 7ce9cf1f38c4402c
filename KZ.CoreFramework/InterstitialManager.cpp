/*
 * Passes requests for full-screen films to the phone's native library and turns the numbered
 * messages that come back into calls of the caller's handlers. Init registers the component as a
 * message receiver and gives the library its number; until then the other methods send nothing.
 * RequestInterstitial and ShowInterstitial store their handlers first and then call the library,
 * and OnNativeMessageReceived later picks the handler by the message's number. The arguments
 * arrive as texts, so small helpers turn them into numbers and error codes, with a fallback for
 * what can't be read.
 */
#include "KZ.CoreFramework/InterstitialManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Host/NativeLibrary.h"
#include "KZ.CoreFramework/Framework.h"

#include <charconv>
#include <utility>

using namespace KZ;

const ComponentClass<InterstitialManager> InterstitialManager::registered =
    ComponentClass<InterstitialManager>("KZ.InterstitialManager").Interface<kzinternal::INativeMessageReceiver>();

namespace
{
const EnumNames<InterstitialManager::InterstitialError> errorNames(InterstitialManager::InterstitialErrorMembers);

NativeFunction<void(int)> initLibrary("InterstitialManager_init");
NativeFunction<void(const char*, const char*)> addBackendData("InterstitialManager_addBackendData");
NativeFunction<void(const char*, const char*)> createBackend("InterstitialManager_createBackend");
NativeFunction<void(const char*)> requestInterstitial("InterstitialManager_requestInterstitial");
NativeFunction<void(const char*)> showInterstitial("InterstitialManager_showInterstitial");

// The library sends these as plain numbers, so the values have to stay as the library has them.
enum CallbackMethod
{
    CALLBACK_ON_INTERSTITIAL_INIT_SUCCESS = 0,
    CALLBACK_ON_INTERSTITIAL_INIT_FAILED = 1,
    CALLBACK_ON_INTERSTITIAL_LOAD_SUCCESS = 2,
    CALLBACK_ON_INTERSTITIAL_LOAD_FAILED = 3,
    CALLBACK_ON_INTERSTITIAL_SHOW_START = 4,
    CALLBACK_ON_INTERSTITIAL_SHOW_FAILED = 5,
    CALLBACK_ON_INTERSTITIAL_SHOW_COMPLETED = 6,
};

std::string TextAt(const MessageArguments& arguments, int index) { return arguments.Has(index) ? arguments.Text(index) : ""; }

// The whole text has to be a number: "25" gives 25, while "25x", a missing argument or one too big
// for an int gives otherwise.
int NumberAt(const MessageArguments& arguments, int index, int otherwise)
{
    const std::string text = TextAt(arguments, index);
    int number = otherwise;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : otherwise;
}

// Whatever isn't a known code becomes INTERSTITIAL_ERROR_UNKNOWN: 4 stays
// INTERSTITIAL_ERROR_NO_FILL, while 9, -1 and unreadable text all end as 6.
InterstitialManager::InterstitialError ErrorAt(const MessageArguments& arguments, int index)
{
    constexpr int kUnknown = static_cast<int>(InterstitialManager::InterstitialError::INTERSTITIAL_ERROR_UNKNOWN);
    const int number = NumberAt(arguments, index, kUnknown);
    return static_cast<InterstitialManager::InterstitialError>(number >= 0 && number < kUnknown ? number : kUnknown);
}

// An empty handler is passed over, so callers may leave out those they don't need.
template <class Handler, class... Arguments> void Tell(const Handler& handler, const Arguments&... arguments)
{
    if (const Handler call = handler)                   // it may ask for the next film, which brings other handlers
        call(arguments...);
}
}

InterstitialManager& InterstitialManager::Instance()
{
    // The object that carries the component exists only after this call.
    Framework::Init();
    return *Framework::GetFrameworkObject()->GetOrAdd<InterstitialManager>();
}

void InterstitialManager::Init()
{
    if (receiverIdentifier >= 0)
        return;
    // The library needs the receiver's number to address its messages. The member is set only
    // after initLibrary has returned; until then the other methods still behave as before Init.
    const int receiver = NativeMessageHandler::RegisterMessageReceiver(this);
    initLibrary(receiver);
    receiverIdentifier = receiver;
}

void InterstitialManager::Destroyed()
{
    // Without Init nothing was registered, and there is nothing to take back.
    if (receiverIdentifier >= 0)
        NativeMessageHandler::UnregisterMessageReceiver(receiverIdentifier);
}

void InterstitialManager::AddBackendData(const std::string& key, const std::string& value)
{
    if (receiverIdentifier >= 0)
        addBackendData(key.c_str(), value.c_str());
}

void InterstitialManager::CreateBackend(const std::string& itemIdentifier, const std::string& moduleClass)
{
    if (receiverIdentifier >= 0)
        createBackend(itemIdentifier.c_str(), moduleClass.c_str());
}

void InterstitialManager::RequestInterstitial(const std::string& itemIdentifier, ItemHandler success, FailureHandler failure)
{
    // Without Init only the log tells of it; neither handler is called.
    if (receiverIdentifier < 0)
        return LogError("RequestInterstitial NOT initialized!");
    // Stored before the library is asked, so that an answer that comes during the call finds the
    // new handlers.
    interstitialLoadSuccessHandler = std::move(success);
    interstitialLoadFailureHandler = std::move(failure);
    requestInterstitial(itemIdentifier.c_str());
}

void InterstitialManager::ShowInterstitial(const std::string& itemIdentifier, ItemHandler start, FailureHandler failure, CompleteHandler complete)
{
    if (receiverIdentifier < 0)
        return;
    interstitialShowStartHandler = std::move(start);
    interstitialShowFailureHandler = std::move(failure);
    interstitialShowCompleteHandler = std::move(complete);
    showInterstitial(itemIdentifier.c_str());
}

void InterstitialManager::OnNativeMessageReceived(int callbackMethod, const std::string&, const MessageArguments& arguments, const Bytes&)
{
    // For a failed init the first argument is the error number, not a film, and item goes unused.
    const std::string item = TextAt(arguments, 0);
    switch (callbackMethod)
    {
    case CALLBACK_ON_INTERSTITIAL_INIT_SUCCESS:
        return LogInfo("InterstitialManager init_success");
    case CALLBACK_ON_INTERSTITIAL_INIT_FAILED:
        return LogError(std::string("InterstitialManager init_failed    ") + NameOf(ErrorAt(arguments, 0)) + TextAt(arguments, 1));
    case CALLBACK_ON_INTERSTITIAL_LOAD_SUCCESS:
        return Tell(interstitialLoadSuccessHandler, item);
    case CALLBACK_ON_INTERSTITIAL_LOAD_FAILED:
        return Tell(interstitialLoadFailureHandler, item, ErrorAt(arguments, 1), TextAt(arguments, 2));
    case CALLBACK_ON_INTERSTITIAL_SHOW_START:
        return Tell(interstitialShowStartHandler, item);
    case CALLBACK_ON_INTERSTITIAL_SHOW_FAILED:
        return Tell(interstitialShowFailureHandler, item, ErrorAt(arguments, 1), TextAt(arguments, 2));
    case CALLBACK_ON_INTERSTITIAL_SHOW_COMPLETED:
        // A reward that is missing or unreadable counts as 0.
        return Tell(interstitialShowCompleteHandler, item, NumberAt(arguments, 1, 0));
    default:
        return;
    }
}
