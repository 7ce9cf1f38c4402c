// MoregamesManager.h
// Shows the maker's other games, and small pictures of them, one after the other.
#pragma once

#include "KZ.CoreFramework/Framework.h"

class Texture;

namespace KZ::Android
{
class MoregamesManager final : public INativeMessageReceiver
{
public:
    using InitCompletedHandler = std::function<void()>;
    using PlayButtonClickedHandler = std::function<void()>;

    static MoregamesManager& Instance();
    void Init(InitCompletedHandler handler);            // with what the project has set; that may be not at all
    void Init(const std::string& platform, const std::string& authority, InitCompletedHandler handler);

    void DisplayMoregames(PlayButtonClickedHandler handler);        // called when the player goes on; at once when there's nothing to show
    Texture* GetMoregamesIcon();                        // the caller's own; none at first. The next one is on its way then

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

private:
    bool initialized = false;
    int receiverIdentifier = -1;
    Ref<Texture> mMoregamesIcon;
    InitCompletedHandler initCompletedHandler;
    PlayButtonClickedHandler playButtonClickedHandler;
};
}
