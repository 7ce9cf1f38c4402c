/*
 * Passes requests for the other games and their icons to the native library and keeps what comes
 * back. Init registers the receiver, but only if the project's settings ask for it; the other
 * methods test whether that has happened. Answers arrive in OnNativeMessageReceived, which calls
 * the stored handlers or replaces the stored icon.
 */
#include "KZ.CoreFramework/Android/MoregamesManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Texture.h"
#include "Host/NativeLibrary.h"
#include "KZ.ContentManagement/RuntimeSettingsAndroid.h"
#include "KZ.CoreFramework/RuntimeUtil.h"

using namespace KZ::Android;

namespace
{
NativeFunction<void(int, const char*, const char*)> initLibrary("MoregamesManager_init");
NativeFunction<void()> displayMoregames("MoregamesManager_displayMoregames");
NativeFunction<void()> loadNextMoregamesIcon("MoregamesManager_loadNextMoregamesIcon");

enum CallbackMethod
{
    CALLBACK_ON_INIT_COMPLETED = 0,
    CALLBACK_ON_PLAY_BUTTON_CLICKED = 1,
    CALLBACK_ON_ICON_LOADED = 2,
};
}

MoregamesManager& MoregamesManager::Instance() { return RuntimeUtil::Single<MoregamesManager>(); }

void MoregamesManager::Init(InitCompletedHandler handler)
{
    using Set = ContentManagement::Platforms::Android::RuntimeSettingsAndroid;
    // With the setting off nothing is registered, the handler isn't called and the manager stays
    // uninitialized.
    if (Set::UseMoregames())
        Init(Set::MoregamesPlatform(), Set::ContentProviderAuthority(), std::move(handler));
}

void MoregamesManager::Init(const std::string& platform, const std::string& authority, InitCompletedHandler handler)
{
    if (initialized)
        return;
    initCompletedHandler = std::move(handler);
    receiverIdentifier = NativeMessageHandler::RegisterMessageReceiver(this);
    initLibrary(receiverIdentifier, platform.c_str(), authority.c_str());
    initialized = true;
}

void MoregamesManager::DisplayMoregames(PlayButtonClickedHandler handler)
{
    // No click can come back without the library, so the handler runs now and the caller goes on
    // as if the player had clicked.
    if (!initialized)
    {
        if (handler)
            handler();
        return;
    }
    if (!handler)
        return LogError("MoregamesManager.DisplayMoregames(): Provided PlayButtonClickedHandler is not initialized.");
    playButtonClickedHandler = std::move(handler);
    displayMoregames();
}

Texture* MoregamesManager::GetMoregamesIcon()
{
    if (!initialized)
        return nullptr;
    // A copy, because the stored texture is destroyed when the next icon arrives. It's made before
    // that icon is requested, so the answer can't replace the picture in between.
    auto* copy = mMoregamesIcon ? new Texture(mMoregamesIcon->Read()) : nullptr;
    loadNextMoregamesIcon();
    return copy;
}

void MoregamesManager::OnNativeMessageReceived(int callbackMethod, const std::string&, const MessageArguments&, const Bytes& binaryData)
{
    switch (callbackMethod)
    {
    case CALLBACK_ON_INIT_COMPLETED:
        if (initCompletedHandler)
            initCompletedHandler();
        return;
    case CALLBACK_ON_PLAY_BUTTON_CLICKED:
        // Taken out before it's called: one display is answered once, and the handler may open the
        // next.
        if (const auto handler = std::exchange(playButtonClickedHandler, nullptr))
            return handler();
        return LogError("Play button was clicked but no handler found!");
    case CALLBACK_ON_ICON_LOADED:
        // Bytes that can't be decoded leave the earlier icon in place.
        if (std::optional<Image> picture = Image::Decode(binaryData))
        {
            Destroy(mMoregamesIcon);
            mMoregamesIcon = new Texture(std::move(*picture));
        }
        return;
    default:
        return;
    }
}
