// RequestHandler.h
// Asks for each gift and wish in a dialog of the system, one after the other, where the game has no button for them.
// In place of the 'true' of the setting "services.gifts" stands "dialogs" then.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Social/RequestManager.h"

class RequestHandler : public Behaviour
{
public:
    static bool IsWanted();

protected:
    void Created() override;
    void Update() override;

private:
    static const ComponentClass<RequestHandler> registered;

    void Ask(const RequestManager::SocialRequest& request, const Request& content);
    static std::string DescribeResources(const Request& content);

    std::queue<RequestHandlerQueueItem> mQueue;
    bool mIsAsking = false;
};
