// PermissionManager.h
// Asks the player what the game may do on his phone.
#pragma once

#include "KZ.CoreFramework/Framework.h"

#include <optional>

namespace KZ::Android
{
class PermissionManager final : public INativeMessageReceiver
{
public:
    static constexpr const char* READ_STORAGE = "android.permission.READ_EXTERNAL_STORAGE";
    static constexpr const char* WRITE_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE";

    // Which of them are granted; none when the answer can't be read.
    using RequestPermissionsFinishedHandler = std::function<void(const std::optional<std::map<std::string, bool>>& granted)>;

    static PermissionManager& Instance();
    void Init();
    bool CheckPermission(const std::string& permission) const;
    void RequestPermissions(const std::vector<std::string>& permissions, RequestPermissionsFinishedHandler callback);

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

private:
    bool initialized = false;
    int receiverIdentifier = -1;
    int nextCallbackId = 0;
    std::map<int, RequestPermissionsFinishedHandler> pendingRequests;
};
}
