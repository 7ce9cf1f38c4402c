// RequestDisplay.h
// Gifts and wishes that wait for the player's answer, and the button that leads to them. Accepted ones are paid here.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Social/RequestManager.h"

class RequestDisplay : public Behaviour
{
public:
    using QueueType = std::queue<std::shared_ptr<RequestHandlerQueueItem>>;

    static Ref<RequestDisplay> instance;                        // none: gifts are switched off, or there's no pasture

    QueueType Queue() const;                                    // a copy, the oldest one first
    Event<int, int, int> RequestCountChanged;                   // all, the player's own, those of others
    static void ShowOverview(QueueType requests);

protected:
    void Created() override;
    void Start() override;
    void Destroyed() override;

private:
    static const ComponentClass<RequestDisplay> registered;

    void Init();
    void Add(const RequestManager::SocialRequest& request, const Request& content);
    void Remove(const RequestManager::SocialRequest& request);
    void TellCount();
    static void Receive(const Request& gift);
    static void Pay(const RequestManager::Costs& costs);

    std::vector<std::shared_ptr<RequestHandlerQueueItem>> mQueue;
};
