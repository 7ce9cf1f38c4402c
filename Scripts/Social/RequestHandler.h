// RequestHandler.h
// Asks about each gift and wish, one after the other, without waiting for the player to tap their button. In place of the
// 'true' of the setting "services.gifts" stands "dialogs", for those of the system, or "panels", for the game's own.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Social/RequestManager.h"

class RequestHandler : public Behaviour
{
public:
    static bool IsWanted();
    static bool HasPanels();

protected:
    void Created() override;
    void Update() override;

private:
    static const ComponentClass<RequestHandler> registered;

    void Ask(const RequestManager::SocialRequest& request, const Request& content);
    void AskInPanel(const RequestManager::SocialRequest& request, const Request& content);
    std::function<void()> Finish(std::function<void()> answer);             // then the next one has its turn
    static std::string DescribeResources(const Request& content);

    std::queue<RequestHandlerQueueItem> mQueue;
    bool mIsAsking = false;
    std::string mAsked;                                 // the request that it asks about
};
